/*
 * Builds the cards that a Care member sees, in the language of the request, and records which
 * cards the user has closed. The list is computed again for each request: the profile-id header
 * selects a profile, that profile's Care member goes to cardsFor, and the card builders each add
 * what applies at that moment. Closing a card changes state that the builders read the next time,
 * either the isArchive flag of a consultation or a set of dismissed IDs. The walking tip page uses
 * the same texts as the tip card.
 */
import { Hono } from 'hono'
import * as v from 'valibot'
import { cardTexts } from '../data/care_cards'
import type { CareConsultation, CareMember } from '../data/care_members'
import { formatDate, type Localized, type Translate, textIn } from '../data/localized'
import { textPage } from '../pages/web_page'
import { bodyOf, requestLanguage, success } from '../replies'
import { thaiDay, thaiMidnight } from '../thai_midnight'
import { callerOf, memberOf } from '../world/accounts'
import { paymentStatusOf } from '../world/care_billing'
import { lastConsultationOf } from '../world/care_consultations'
import { careMemberOfProfile, currentBillOf, openCyclesOf, paidBillOf } from '../world/care_members'
import { cycleScheduleOf, supplementPlanOf } from '../world/care_plans'
import { familyOf, ownProfile } from '../world/profiles'
import { resettableState } from '../world/resettable_state'
import { subscriptionOf } from './care_subscriptions'

/**
 * The two sets use different keys on purpose. The start card is dismissed for one cycle, so it can
 * appear again for a later cycle. The tip card is dismissed for the profile, whatever cycle comes
 * next.
 */
const dismissed = resettableState(() => ({
  startCardCycleIds: new Set<number>(),
  tipCardProfileIds: new Set<number>(),
}))

export const calls = new Hono()
  .get('/api/care/card/all', (c) => {
    const caller = callerOf(c)
    // A caller who is not a member gets an empty family and so an empty list of cards, not an
    // error.
    const family = caller.kind === 'member' ? familyOf(caller.member) : []
    // Without the header, Number(undefined) is NaN, which equals no profile ID, so the list is
    // empty in this case too.
    const profile = family.find(({ profileId }) => profileId === Number(c.req.header('profile-id')))
    const careMember = profile && careMemberOfProfile(profile.profileId)
    const translate: Translate = (text) => textIn(requestLanguage(c), text)
    const cards = careMember ? cardsFor(careMember, translate) : []
    return success(
      c,
      cards.map((card, index) => ({ id: index + 1, hasCloseButton: false, ...card })),
    )
  })
  .post('/api/care/card/consultCard/close', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ kitId: v.null(), profileId: v.number() }))
    const consultation = lastConsultationOf(ownProfile(memberOf(c), profileId).profileId)
    // Closing succeeds even if the profile has no consultation. Archiving keeps the record and its
    // status, and consultationCards then returns nothing for it.
    if (consultation) consultation.isArchive = true
    return success(c)
  })
  .post('/api/care/card/changeStartDateCard/close', async (c) => {
    memberOf(c)
    dismissed.startCardCycleIds.add((await bodyOf(c, v.object({ cycleId: v.number() }))).cycleId)
    return success(c)
  })
  .post('/api/care/card/tipCard/close', (c) => {
    dismissed.tipCardProfileIds.add(ownProfile(memberOf(c), Number(c.req.header('profile-id'))).profileId)
    return success(c)
  })
  .get('/cdn/care/tips/walking', (c) => {
    const language = requestLanguage(c)
    const translate: Translate = (text) => textIn(language, text)
    return textPage(c, language, {
      title: translate(texts.tip).replaceAll('**', ''),
      lead: translate(texts.tipDetail),
      sections: texts.tipSections.map(({ heading, text }) => [translate(heading), translate(text)] as const),
    })
  })

/**
 * The handlers above use these constants although they are declared later. That works because
 * handlers run on a request, after the whole module has loaded.
 */
const texts = cardTexts
const teal = { backgroundColor: 0xff0a7870, textColor: 0xffffffff }
const orange = { backgroundColor: 0xffc2410c, textColor: 0xffffffff }
const pale = { backgroundColor: 0xffe3f3f0, textColor: 0xff0a7870, leadingIconColor: 0xff0a7870 }
const outlined = { textColor: 0xff0a7870, borderColor: 0xff0a7870 }
const icons = { calendar: 0xe927, truck: 0xe9f6, video: 0xea06 }

const picture = (name: string) => `/cdn/care/cards/${name}.svg`
const icon = (name: keyof typeof icons) => ({ leadingIcon: 'FeatherIcons', leadingIconData: icons[name] })
const route = (path: string, args = {}) => ({ navigationType: 'route', path, args })

/**
 * The order here is the order in the response, so payment cards come first and the tip comes last.
 * The builders that are spread return an empty array when they have nothing to show.
 * subscriptionCard returns a single object, so each Care member has that card.
 */
function cardsFor(careMember: CareMember, translate: Translate) {
  return [
    ...paymentCards(careMember, translate),
    ...addressCards(careMember, translate),
    ...consultationCards(lastConsultationOf(careMember.profileId), translate),
    ...supplementCards(careMember, translate),
    ...parcelCards(careMember, translate),
    subscriptionCard(careMember, translate),
    ...tipCards(careMember, translate),
  ]
}

/**
 * Returns at most one card. A cancelled subscription that has a current bill gets a card to renew
 * it, and the early return keeps the request for payment off the list. Otherwise the payment
 * status decides.
 */
function paymentCards(careMember: CareMember, translate: Translate) {
  const bill = currentBillOf(careMember)
  // Both parts are needed: without a current bill, a cancelled member falls through to the payment
  // status below.
  if (careMember.canceledBill && bill) {
    const { canceledBill, cycle } = careMember
    return [
      {
        type: 'normal',
        imageUrl: picture('sachet'),
        title: `# ${translate(isInPaidPeriod(careMember) ? texts.canceled : texts.ended)}`,
        description: translate(isInPaidPeriod(careMember) ? texts.canceledDetail : texts.endedDetail),
        buttons: [
          {
            position: 'bottom',
            navigationType: 'open-modal',
            modalTemplate: 'RenewConfirmationModal',
            customAction: 'CareRenewSubscription',
            text: translate(texts.renew),
            ...orange,
          },
        ],
        data: {
          startBillingDate: canceledBill.startBillingDate,
          isRecurring: true,
          cycle,
          totalAmount: canceledBill.totalAmount,
        },
      },
    ]
  }
  const status = paymentStatusOf(careMember)
  // Only an open or a failed payment needs an action from the user. Both statuses share one card
  // and differ only in the title.
  if (status !== 'PENDING' && status !== 'FAILED') return []
  // The card carries the same records that the subscription area builds, so the payment page gets
  // its data without a different format.
  const { careMember: record, currentBilling } = subscriptionOf(careMember, translate)
  return [
    {
      type: 'payment',
      imageUrl: picture('bill'),
      title: translate(status === 'FAILED' ? texts.billFailed : texts.bill),
      description: translate(texts.billDetail),
      label: { text: translate(texts.due), textColor: 0xffa02c0a, backgroundColor: 0xffffe9df },
      buttons: [{ position: 'bottom', text: translate(texts.pay), ...route('/care-payment'), ...orange }],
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

/**
 * Compares the dates as strings, so both must have the same sortable format. An end date equal to
 * the current thaiMidnight() still counts as paid. Without a paid bill the empty string is used,
 * which sorts before any date, so the result is false.
 */
const isInPaidPeriod = (careMember: CareMember) => (paidBillOf(careMember)?.endBillingDate ?? '') >= thaiMidnight()

function addressCards({ address }: CareMember, translate: Translate) {
  // The postal code alone decides whether an address exists; the other address fields are not
  // checked.
  if (address.zipCode) return []
  return [
    {
      type: 'normal',
      imageUrl: picture('house'),
      title: translate(texts.address),
      description: translate(texts.addressDetail),
      buttons: [
        { position: 'bottom', customAction: 'OpenShippingAddress', text: translate(texts.addAddress), ...teal },
      ],
    },
  ]
}

/**
 * Shows one card for the last consultation, chosen by its status, or none if there is no
 * consultation or it is archived. The switch has no default: a new status needs its own case,
 * because otherwise the function returns undefined, and spreading that in cardsFor throws.
 */
function consultationCards(consultation: CareConsultation | undefined, translate: Translate) {
  if (!consultation || consultation.isArchive) return []
  const { status, consultId, date, startAt, endAt, doctorInfo, meetingLink } = consultation
  // Stays empty until a date is set, so that the text never contains undefined times.
  const time = date ? `${formatDate(date, translate)}, ${startAt} - ${endAt}${translate(texts.thaiTime)}` : ''
  const card = { type: 'normal', cardName: 'consultCard', imageUrl: picture('doctor') }
  // Each booking button opens the same page. The arguments tell the page which kind of booking it
  // is, and INITIAL passes none.
  const book = (text: Localized, args = {}) => ({
    position: 'bottom',
    text: translate(text),
    ...route('/care-appointment', args),
    ...teal,
  })
  switch (status) {
    case 'INITIAL':
      return [
        {
          ...card,
          title: translate(texts.consult),
          description: translate(texts.consultDetail),
          buttons: [book(texts.book)],
        },
      ]
    case 'PENDING': {
      const label = { text: translate(texts.waiting), textColor: 0xff7a5200, backgroundColor: 0xfffff1cf }
      return [{ ...card, title: translate(texts.requested), description: time, label }]
    }
    case 'DECLINED':
      return [
        {
          ...card,
          title: translate(texts.declined),
          description: time,
          buttons: [book(texts.chooseTime, { onlyBooking: true })],
        },
      ]
    case 'APPROVED':
      // The type comes after the spread and replaces 'normal', while cardName stays 'consultCard'.
      // The join button has no route; the link and the doctor's details for the call travel in
      // meetingModalData.
      return [
        {
          ...card,
          type: 'consult-now',
          title: translate(texts.call),
          description: time,
          label: { text: translate(texts.confirmed), textColor: 0xff0a7870, backgroundColor: 0xffe3f3f0 },
          buttons: [
            {
              position: 'bottom',
              text: translate(texts.join),
              ...icon('video'),
              leadingIconColor: 0xffffffff,
              ...teal,
            },
            {
              position: 'footer',
              text: translate(texts.changeTime),
              ...route('/care-appointment', { onlyBooking: true }),
              ...outlined,
            },
          ],
          footer: { type: 'consult-footer-zoom-instruction' },
          wording: {
            preparing: translate(texts.preparing),
            checkInstallation: translate(texts.checkInstallation),
            downloadZoom: translate(texts.downloadZoom),
          },
          data: {
            meetingModalData: {
              logo: '/cdn/care/icons/zoom.svg',
              app: 'Zoom',
              title: translate(texts.call),
              description: translate(texts.callDetail),
              meetingLink,
              doctorInfo,
              buttonText: translate(texts.join),
            },
          },
        },
      ]
    case 'FOLLOWUP':
      // The position after the spread moves the booking button from the bottom to the footer,
      // beside the skip button. The consultId in the data is the value that the skip-follow-up
      // call expects.
      return [
        {
          ...card,
          type: 'follow-up',
          title: translate(texts.followUp),
          description: translate(texts.followUpDetail),
          buttons: [
            { ...book(texts.book, { bookFreeConsult: true }), position: 'footer' },
            {
              position: 'footer',
              navigationType: 'open-modal',
              modalTemplate: 'SkipConsultModal',
              text: translate(texts.skip),
              ...outlined,
            },
          ],
          data: { consultId },
        },
      ]
    case 'SUCCESS':
      // Among the consultation cards, only this one can be closed. The earlier statuses still wait
      // for something to happen, so their cards stay until the status changes or the consultation
      // is archived.
      return [
        {
          ...card,
          title: translate(texts.consulted),
          description: translate(texts.consultedDetail),
          hasCloseButton: true,
        },
      ]
  }
}

/**
 * Looks at the open cycles in two ways: the ongoing cycle gives the card for today's intake, and a
 * delivered cycle that is not ongoing gives the card for choosing a start day. Both cards appear
 * together when the next box arrives while the current one is still in use.
 */
function supplementCards(careMember: CareMember, translate: Translate) {
  const openCycles = openCyclesOf(careMember)
  // Delivery and intake have separate statuses. SUCCESS in trackingStatus means that the box has
  // arrived, so the second condition leaves out a box that the user has already started.
  const deliveredCycle = openCycles.find(
    (cycle) => cycle.trackingStatus === 'SUCCESS' && cycle.cycleStatus !== 'ONGOING',
  )
  const ongoing = openCycles.find(({ cycleStatus }) => cycleStatus === 'ONGOING')
  const schedule = deliveredCycle && cycleScheduleOf(careMember, deliveredCycle)
  // Each part is an array of one card or no card, so a missing card leaves no gap. The start card
  // also stays away once its cycle ID is in the dismissed set; cycleId is repeated at the top
  // level of its data because the close call takes that ID.
  return [
    ...(ongoing
      ? [
          {
            type: 'vitamin',
            title: translate(texts.today),
            buttons: [
              {
                position: 'corner',
                text: translate(texts.calendar),
                ...route('/care-vitamin-schedule-page'),
                ...icon('calendar'),
                ...pale,
              },
            ],
            wording: {
              careCycle: translate(texts.cycle),
              cycleNo: translate(texts.cycleNo),
              morningIntake: translate(texts.morning),
              eveningIntake: translate(texts.evening),
              noIntake: translate(texts.noIntake),
            },
            data: supplementPlanOf(careMember, ongoing, translate),
          },
        ]
      : []),
    ...(schedule && !dismissed.startCardCycleIds.has(schedule.cycleData.cycleId)
      ? [
          {
            type: 'normal',
            cardName: 'changeStartDateCard',
            imageUrl: picture('box'),
            title: translate(texts.start),
            description: translate(texts.startDetail),
            hasCloseButton: true,
            buttons: [
              {
                position: 'bottom',
                text: translate(texts.chooseDay),
                ...route('/care-calendar-edit-page', { canStartNow: true }),
                ...teal,
              },
            ],
            data: { ...schedule, cycleId: schedule.cycleData.cycleId },
          },
        ]
      : []),
  ]
}

const DAYS_TO_PACK = 5
/**
 * Values are indexes in texts.steps, so the steps must stay in this order in every language.
 * PREPARING, APPROVED and PACKED share index 2: the user sees no progress between them.
 */
const stepByTrackingStatus = {
  PENDING: 0,
  PRESCRIBED: 1,
  PREPARING: 2,
  APPROVED: 2,
  PACKED: 2,
  SHIPPING: 3,
  SUCCESS: 4,
}

/**
 * Follows the first open cycle whose box has not arrived. When all open boxes have been delivered,
 * there is no parcel card.
 */
function parcelCards(careMember: CareMember, translate: Translate) {
  const nextCycle = openCyclesOf(careMember).find(({ trackingStatus }) => trackingStatus !== 'SUCCESS')
  if (!nextCycle) return []
  const { cycleData } = cycleScheduleOf(careMember, nextCycle)
  // Sorting puts the later date second, and that one is used. If the cycle starts in 3 days, the
  // date 5 days ahead wins, because the box cannot arrive before it is packed. If it starts in 20
  // days, the start date wins.
  const [, arrival = ''] = [nextCycle.cycleStartDate, thaiMidnight(DAYS_TO_PACK)].sort()
  return [
    {
      type: 'care-progress',
      title: translate(texts.nextBox),
      buttons: [
        { position: 'corner', text: translate(texts.track), ...route('/care-tracking'), ...icon('truck'), ...pale },
      ],
      progress: {
        currentStep: texts.steps.map(translate)[stepByTrackingStatus[nextCycle.trackingStatus]],
        allSteps: texts.steps.map(translate),
      },
      wording: { cycleNo: translate(texts.cycleNo) },
      footer: {
        type: 'care-cycle',
        noteTitle: translate(texts.arrival),
        note: formatDate(thaiDay(arrival), translate),
        custom: null,
      },
      data: { cycleData },
    },
  ]
}

/**
 * The wording depends on whether another bill will follow. A recurring subscription always shows
 * the next billing, even if the last paid period is over. A cancelled or non-recurring one shows
 * the date it is paid until, and counts as expired after that date.
 */
function subscriptionCard(careMember: CareMember, translate: Translate) {
  const paidUntil = paidBillOf(careMember)?.endBillingDate
  const isCanceled = careMember.canceledBill !== null
  const endsWithoutBill = isCanceled || !careMember.isRecurring
  const isPaid = isInPaidPeriod(careMember)
  // The app gets its own spelling of the package names, so a new package needs an entry in this
  // map. Without a paid bill, nextBillingDate is undefined.
  return {
    type: 'care-subscription',
    title: translate(texts.subscription),
    wording: { nextBilling: translate(endsWithoutBill && isPaid ? texts.paidUntil : texts.nextBilling) },
    data: {
      carePackage: { standard: 'Standard', silver: 'Silver', gold: 'Gold', healthProblems: 'HealthProblems' }[
        careMember.packageName
      ],
      nextBillingDate: paidUntil && formatDate(thaiDay(paidUntil), translate),
      isExpired: endsWithoutBill && !isPaid,
    },
  }
}

function tipCards({ profileId }: CareMember, translate: Translate) {
  if (dismissed.tipCardProfileIds.has(profileId)) return []
  // translate also picks the language code in the URL, so a card in Thai opens the page with
  // language=th. The white background comes after the outlined colours, which do not set one.
  return [
    {
      type: 'normal',
      cardName: 'tipCard',
      imageUrl: picture('walk'),
      title: `# ${translate(texts.tip)}`,
      description: translate(texts.tipDetail),
      label: { text: translate(texts.tipLabel), textColor: 0xff7a5200, backgroundColor: 0xfffff1cf },
      hasCloseButton: true,
      buttons: [
        {
          position: 'bottom',
          text: translate(texts.read),
          navigationType: 'open-in-app-browser',
          url: `/cdn/care/tips/walking?language=${translate({ EN: 'en', TH: 'th', zh_HK: 'zh-HK' })}`,
          args: { title: translate(texts.tipLabel) },
          ...outlined,
          backgroundColor: 0xffffffff,
        },
      ],
    },
  ]
}
