import { Hono } from 'hono'
import * as v from 'valibot'
import { cardTexts } from '../data/care_cards'
import type { CareConsultation, CareMember } from '../data/care_members'
import { dayIn, type Localized, type Say, textIn } from '../data/localized'
import { languageOf, textPage } from '../pages/web_page'
import { bodyOf, success } from '../replies'
import { thaiDay, thaiMidnight } from '../thai_midnight'
import { callerOf, memberOf } from '../world/accounts'
import { paymentStatusOf } from '../world/care_billing'
import { lastConsultationOf } from '../world/care_consultations'
import { careMemberOfProfile, currentBillOf, openCyclesOf, paidBillOf } from '../world/care_members'
import { planOf, startOf } from '../world/care_plans'
import { partOfWorld } from '../world/parts'
import { ownProfile } from '../world/profiles'
import { subscriptionOf } from './care_subscriptions'

const closed = partOfWorld(() => ({
  /** Ids of the cycles whose start nobody wants to choose. */
  starts: new Set<number>(),
  /** Ids of the profiles that have seen the tip of the day. */
  tips: new Set<number>(),
}))

/** The home of Care, composed anew for each member and moment. */
export const calls = new Hono()
  .get('/api/care/card/all', (c) => {
    callerOf(c)
    const careMember = careMemberOfProfile(Number(c.req.header('profile-id')))
    const say: Say = (text) => textIn(c.req.header('language'), text)
    const cards = careMember ? cardsFor(careMember, say) : []
    return success(
      c,
      cards.map((card, place) => ({ id: place + 1, hasCloseButton: false, ...card })),
    )
  })
  .post('/api/care/card/consultCard/close', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ kitId: v.null(), profileId: v.number() }))
    const consultation = lastConsultationOf(ownProfile(memberOf(c), profileId).profileId)
    if (consultation) consultation.isArchive = true
    return success(c)
  })
  .post('/api/care/card/changeStartDateCard/close', async (c) => {
    memberOf(c)
    closed.starts.add((await bodyOf(c, v.object({ cycleId: v.number() }))).cycleId)
    return success(c)
  })
  .post('/api/care/card/tipCard/close', (c) => {
    closed.tips.add(ownProfile(memberOf(c), Number(c.req.header('profile-id'))).profileId)
    return success(c)
  })
  .get('/cdn/care/tips/walking', (c) => {
    const language = languageOf(c)
    const say: Say = (text) => textIn(language, text)
    return textPage(c, language, {
      title: say(t.tip).replaceAll('**', ''),
      lead: say(t.tipDetail),
      sections: t.tipSections.map(({ heading, text }) => [say(heading), say(text)] as const),
    })
  })

const t = cardTexts
const teal = { backgroundColor: 0xff0a7870, textColor: 0xffffffff }
const orange = { backgroundColor: 0xffc2410c, textColor: 0xffffffff }
const pale = { backgroundColor: 0xffe3f3f0, textColor: 0xff0a7870, leadingIconColor: 0xff0a7870 }
const outlined = { textColor: 0xff0a7870, borderColor: 0xff0a7870 }
/** Code points of the icons that the app has. */
const icons = { calendar: 0xe927, truck: 0xe9f6, video: 0xea06 }

const picture = (name: string) => `/cdn/care/cards/${name}.svg`
const icon = (name: keyof typeof icons) => ({ leadingIcon: 'FeatherIcons', leadingIconData: icons[name] })
const route = (path: string, args = {}) => ({ navigationType: 'route', path, args })

function cardsFor(careMember: CareMember, say: Say) {
  return [
    ...paymentCards(careMember, say),
    ...addressCards(careMember, say),
    ...consultationCards(lastConsultationOf(careMember.profileId), say),
    ...supplementCards(careMember, say),
    ...parcelCards(careMember, say),
    subscriptionCard(careMember, say),
    ...tipCards(careMember, say),
  ]
}

function paymentCards(careMember: CareMember, say: Say) {
  const bill = currentBillOf(careMember)
  if (careMember.cancelledBill && bill) {
    const { cancelledBill, cycle } = careMember
    return [
      {
        type: 'normal',
        imageUrl: picture('sachet'),
        title: `# ${say(isPaidToday(careMember) ? t.cancelled : t.ended)}`,
        description: say(isPaidToday(careMember) ? t.cancelledDetail : t.endedDetail),
        buttons: [
          {
            position: 'bottom',
            navigationType: 'open-modal',
            modalTemplate: 'RenewConfirmationModal',
            customAction: 'CareRenewSubscription',
            text: say(t.renew),
            ...orange,
          },
        ],
        data: {
          startBillingDate: cancelledBill.startBillingDate,
          isRecurring: true,
          cycle,
          totalAmount: cancelledBill.totalAmount,
        },
      },
    ]
  }
  const status = paymentStatusOf(careMember)
  if (status !== 'PENDING' && status !== 'FAILED') return []
  const { careMember: record, currentBilling } = subscriptionOf(careMember, say)
  return [
    {
      type: 'payment',
      imageUrl: picture('bill'),
      title: say(status === 'FAILED' ? t.billFailed : t.bill),
      description: say(t.billDetail),
      label: { text: say(t.due), textColor: 0xffa02c0a, backgroundColor: 0xffffe9df },
      buttons: [{ position: 'bottom', text: say(t.pay), ...route('/care-payment'), ...orange }],
      data: {
        billingId: currentBilling?.billingId,
        careMemberId: careMember.careMemberId,
        careMember: record,
        careCurrentBillData: currentBilling,
        isUpgrade: false,
      },
    },
  ]
}

const isPaidToday = (careMember: CareMember) => (paidBillOf(careMember)?.endBillingDate ?? '') >= thaiMidnight()

function addressCards({ address }: CareMember, say: Say) {
  if (address.zipCode) return []
  return [
    {
      type: 'normal',
      imageUrl: picture('house'),
      title: say(t.address),
      description: say(t.addressDetail),
      buttons: [{ position: 'bottom', customAction: 'OpenShippingAddress', text: say(t.addAddress), ...teal }],
    },
  ]
}

function consultationCards(consultation: CareConsultation | undefined, say: Say) {
  if (!consultation || consultation.isArchive) return []
  const { status, consultId, date, startAt, endAt, doctorInfo, meetingLink } = consultation
  const time = date ? `${dayIn(date, say)}, ${startAt} - ${endAt}${say(t.thaiTime)}` : ''
  const card = { type: 'normal', cardName: 'consultCard', imageUrl: picture('doctor') }
  const book = (text: Localized, args = {}) => ({
    position: 'bottom',
    text: say(text),
    ...route('/care-appointment', args),
    ...teal,
  })
  switch (status) {
    case 'INITIAL':
      return [{ ...card, title: say(t.consult), description: say(t.consultDetail), buttons: [book(t.book)] }]
    case 'PENDING': {
      const label = { text: say(t.waiting), textColor: 0xff7a5200, backgroundColor: 0xfffff1cf }
      return [{ ...card, title: say(t.requested), description: time, label }]
    }
    case 'DECLINED':
      return [
        { ...card, title: say(t.declined), description: time, buttons: [book(t.bookAnew, { onlyBooking: true })] },
      ]
    case 'APPROVED':
      return [
        {
          ...card,
          type: 'consult-now',
          title: say(t.call),
          description: time,
          label: { text: say(t.confirmed), textColor: 0xff0a7870, backgroundColor: 0xffe3f3f0 },
          buttons: [
            { position: 'bottom', text: say(t.join), ...icon('video'), leadingIconColor: 0xffffffff, ...teal },
            {
              position: 'footer',
              text: say(t.move),
              ...route('/care-appointment', { onlyBooking: true }),
              ...outlined,
            },
          ],
          footer: { type: 'consult-footer-zoom-instruction' },
          wording: {
            preparing: say(t.preparing),
            checkInstallation: say(t.checkInstallation),
            downloadZoom: say(t.downloadZoom),
          },
          data: {
            meetingModalData: {
              logo: '/cdn/care/icons/zoom.svg',
              app: 'Zoom',
              title: say(t.call),
              description: say(t.callDetail),
              meetingLink,
              doctorInfo,
              buttonText: say(t.join),
            },
          },
        },
      ]
    case 'FOLLOWUP':
      return [
        {
          ...card,
          type: 'follow-up',
          title: say(t.followUp),
          description: say(t.followUpDetail),
          buttons: [
            { ...book(t.book, { bookFreeConsult: true }), position: 'footer' },
            {
              position: 'footer',
              navigationType: 'open-modal',
              modalTemplate: 'SkipConsultModal',
              text: say(t.skip),
              ...outlined,
            },
          ],
          data: { consultId },
        },
      ]
    case 'SUCCESS':
      return [{ ...card, title: say(t.consulted), description: say(t.consultedDetail), hasCloseButton: true }]
  }
}

function supplementCards(careMember: CareMember, say: Say) {
  const open = openCyclesOf(careMember)
  const waiting = open.find((cycle) => cycle.trackingStatus === 'SUCCESS' && cycle.cycleStatus !== 'ONGOING')
  const taken = open.find(({ cycleStatus }) => cycleStatus === 'ONGOING')
  const begin = waiting && startOf(careMember, waiting)
  return [
    ...(taken
      ? [
          {
            type: 'vitamin',
            title: say(t.today),
            buttons: [
              {
                position: 'corner',
                text: say(t.calendar),
                ...route('/care-vitamin-schedule-page'),
                ...icon('calendar'),
                ...pale,
              },
            ],
            wording: {
              careCycle: say(t.cycle),
              cycleNo: say(t.cycleNo),
              morningIntake: say(t.morning),
              eveningIntake: say(t.evening),
              noIntake: say(t.noIntake),
            },
            data: planOf(careMember, taken, say),
          },
        ]
      : []),
    ...(begin && !closed.starts.has(begin.cycleData.cycleId)
      ? [
          {
            type: 'normal',
            cardName: 'changeStartDateCard',
            imageUrl: picture('box'),
            title: say(t.start),
            description: say(t.startDetail),
            hasCloseButton: true,
            buttons: [
              {
                position: 'bottom',
                text: say(t.chooseDay),
                ...route('/care-calendar-edit-page', { canStartNow: true }),
                ...teal,
              },
            ],
            data: { ...begin, cycleId: begin.cycleData.cycleId },
          },
        ]
      : []),
  ]
}

const DAYS_TO_PACK = 5
const stepOf = { PENDING: 0, PRESCRIBED: 1, PREPARING: 2, APPROVED: 2, PACKED: 2, SHIPPING: 3, SUCCESS: 4 }

function parcelCards(careMember: CareMember, say: Say) {
  const next = openCyclesOf(careMember).find(({ trackingStatus }) => trackingStatus !== 'SUCCESS')
  if (!next) return []
  const { cycleData } = startOf(careMember, next)
  const [, arrival = ''] = [next.cycleStartDate, thaiMidnight(DAYS_TO_PACK)].sort()
  return [
    {
      type: 'care-progress',
      title: say(t.nextBox),
      buttons: [{ position: 'corner', text: say(t.track), ...route('/care-tracking'), ...icon('truck'), ...pale }],
      progress: { currentStep: t.steps.map(say)[stepOf[next.trackingStatus]], allSteps: t.steps.map(say) },
      wording: { cycleNo: say(t.cycleNo) },
      footer: { type: 'care-cycle', noteTitle: say(t.arrival), note: dayIn(thaiDay(arrival), say), custom: null },
      data: { cycleData },
    },
  ]
}

function subscriptionCard(careMember: CareMember, say: Say) {
  const paidUntil = paidBillOf(careMember)?.endBillingDate
  const isCancelled = careMember.cancelledBill !== null
  const endsWithoutBill = isCancelled || !careMember.isRecurring
  const isPaid = isPaidToday(careMember)
  return {
    type: 'care-subscription',
    title: say(t.subscription),
    wording: { nextBilling: say(endsWithoutBill && isPaid ? t.paidUntil : t.nextBilling) },
    data: {
      carePackage: { standard: 'Standard', silver: 'Silver', gold: 'Gold', healthProblems: 'HealthProblems' }[
        careMember.packageName
      ],
      nextBillingDate: paidUntil && dayIn(thaiDay(paidUntil), say),
      isExpired: isCancelled && !isPaid,
    },
  }
}

function tipCards({ profileId }: CareMember, say: Say) {
  if (closed.tips.has(profileId)) return []
  return [
    {
      type: 'normal',
      cardName: 'tipCard',
      imageUrl: picture('walk'),
      title: `# ${say(t.tip)}`,
      description: say(t.tipDetail),
      label: { text: say(t.tipLabel), textColor: 0xff7a5200, backgroundColor: 0xfffff1cf },
      hasCloseButton: true,
      buttons: [
        {
          position: 'bottom',
          text: say(t.read),
          navigationType: 'open-in-app-browser',
          url: `/cdn/care/tips/walking?language=${say({ EN: 'en', TH: 'th', zh_HK: 'zh-HK' })}`,
          args: { title: say(t.tipLabel) },
          ...outlined,
          backgroundColor: 0xffffffff,
        },
      ],
    },
  ]
}
