import { randomUUID } from 'node:crypto'
import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { type Localized, textIn } from '../data/localized'
import { adviceFor, dishes } from '../data/menu_dishes'
import { scanIntroductions } from '../data/menu_scan'
import type { Member } from '../data/people'
import { type ScanPackage, scanPackages, scansLeft } from '../data/scan_packages'
import { bodyOf, RefusedCall, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { cards, chargeCard, saveCard } from '../world/card_tokens'
import { change, changeEach } from '../world/changes'
import { newId, partOfWorld } from '../world/parts'
import { ownProfile } from '../world/profiles'

interface Scans {
  balance: number
  status: 'ACTIVE' | 'EXPIRED'
}

interface Order {
  readonly profileId: number
  readonly package: ScanPackage
  readonly orderHash: string
  readonly lastDigits: string
  readonly createdAt: Date
  paymentStatus: 'SUCCESSFUL' | 'PENDING' | 'FAILED'
}

/** What a job may answer: still at it, with some dishes or none, or how it has ended. */
const jobAnswers = ['QUEUED', 'PARTIAL', 'FAILED', 'NO_TEXT', 'NO_DISH', 'READY'] as const
type JobAnswer = (typeof jobAnswers)[number]

const desk = partOfWorld(() => ({
  /** By the id of the profile. Whoever is missing has never had a package. */
  scans: new Map<number, Scans>(scansLeft.map(([id, balance]) => [id, { balance, status: 'ACTIVE' }])),
  /** The newest first. */
  orders: [] as Order[],
  /** Whose menu a job reads, and what it has yet to answer. */
  jobs: new Map<number, { readonly profileId: number; readonly answers: JobAnswer[]; readonly createdAt: string }>(),
  /** What the next jobs answer, in order; the last one stays. */
  answers: ['QUEUED', 'QUEUED', 'READY'] as readonly JobAnswer[],
  /** How the bank answers those who pay. */
  bank: 'SUCCESSFUL' as 'SUCCESSFUL' | 'PENDING',
}))

const purchase = v.strictObject({
  packageKey: v.string(),
  paymentMethod: v.literal('CREDIT_CARD'),
  paymentDetail: v.strictObject({
    cardToken: v.nullable(v.string()),
    shouldSaveCreditCard: v.boolean(),
    useDefaultCard: v.nullable(v.literal(true)),
    paymentInfo: v.strictObject({ email: v.string(), firstName: v.string(), lastName: v.string() }),
  }),
})

/** The scan of menus. */
export const calls = new Hono()
  .get('/api/ai/food-suggest/privacy', (c) => {
    callerOf(c)
    const texts = scanIntroductions[c.req.header('language') ?? 'en'] ?? scanIntroductions.en
    // Icon and pictures are the app's own unless the server names others.
    const looks = { velmorScanIcon: null, privacyImage: null, welcomeImage: null }
    return success(c, { ...looks, ...texts, privacyTitleColor: '0xFF0B6E69', welcomeTitleColor: '' })
  })
  .get('/api/ai/food-suggest/credit-balance', (c) => success(c, { balance: scansOf(c)?.balance ?? 0 }))
  .get('/api/ai/food-suggest/current-package', (c) => {
    const scans = scansOf(c)
    if (!scans) return success(c, null, { code: 'NO_PACKAGE' })
    return success(c, ownedPackage(scans))
  })
  .get('/api/ai/food-suggest/packages', (c) => {
    callerOf(c)
    return success(
      c,
      scanPackages.map(({ id, key, price, ...detail }) => ({
        id,
        key,
        packageType: 'SCAN',
        productKey: 'menu-scan',
        paymentPlanType: 'ONE_TIME',
        packagePlan: key.toUpperCase(),
        duration: detail.expiredInDays,
        name: read(c, detail.name),
        price,
        isActive: true,
        createdAt: firstDay,
        updatedAt: firstDay,
        packageDetail: {
          ...detailOf(c, detail),
          label: read(c, detail.label),
          pricePerScanLabel: read(c, detail.pricePerScan),
        },
      })),
    )
  })
  .post('/api/ai/food-suggest/process', async (c) => {
    const profileId = profileOf(c)
    const { file } = await c.req.parseBody()
    if (!(file instanceof File) || !/^image\//.test(file.type)) throw new RefusedCall('NO_IMAGE', 'There is no photo.')
    const scans = desk.scans.get(profileId)
    if (!scans?.balance || scans.status !== 'ACTIVE') throw new RefusedCall('NO_CREDIT')
    scans.balance -= 1
    const id = newId()
    desk.jobs.set(id, { profileId, answers: [...desk.answers], createdAt: new Date().toISOString() })
    return success(c, { id, status: 'QUEUED' })
  })
  .post('/api/ai/food-suggest/result', async (c) => {
    memberOf(c)
    const { jobId } = await bodyOf(c, v.strictObject({ jobId: v.number() }))
    const job = desk.jobs.get(jobId)
    if (!job) throw new RefusedCall('JOB_NOT_FOUND', 'This scan does not exist.')
    const [answer = 'READY'] = job.answers
    if (job.answers.length > 1) job.answers.shift()
    const times = { createdAt: job.createdAt, updatedAt: new Date().toISOString() }
    return success(c, {
      id: jobId,
      note: null,
      ...times,
      ...answerOf(answer, linesFor(job.profileId, c.req.query('language'))),
    })
  })
  .get('/api/ai/food-suggest/payment/history', (c) => {
    const profileId = profileOf(c)
    return success(
      c,
      desk.orders.filter((order) => order.profileId === profileId).map((order) => recordOf(c, order)),
    )
  })
  .post('/api/velmor-subscription/package/subscribe', async (c) => {
    const member = memberOf(c)
    const { packageKey, paymentDetail } = await bodyOf(c, purchase)
    const wanted = scanPackages.find(({ key }) => key === packageKey)
    if (!wanted) throw new RefusedCall('PACKAGE_NOT_FOUND')
    const { lastDigits, failureMessage } = pay(member, paymentDetail)
    const order: Order = {
      profileId: profileOf(c),
      package: wanted,
      orderHash: `VS${randomUUID().slice(0, 8).toUpperCase()}`,
      lastDigits,
      createdAt: new Date(),
      paymentStatus: failureMessage ? 'FAILED' : desk.bank,
    }
    desk.orders.unshift(order)
    if (order.paymentStatus === 'SUCCESSFUL') handOut(order)
    const message = failureMessage ? read(c, failureMessage) : undefined
    const scans = order.paymentStatus === 'SUCCESSFUL' ? desk.scans.get(order.profileId) : undefined
    const times = { createdAt: order.createdAt.toISOString(), updatedAt: order.createdAt.toISOString() }
    const userPackageResult = scans && { ...ownedPackage(scans), profileId: order.profileId, ...times }
    return success(c, { paymentOrder: recordOf(c, order), userPackageResult }, { message })
  })

export const changes = {
  /** `{ scans: { 2001: 0 } }`: this profile has used up its package. */
  scans: changeEach(v.number(), (id, balance) => desk.scans.set(Number(id), { balance, status: 'ACTIVE' })),
  scanPackages: changeEach(v.picklist(['EXPIRED', 'NONE']), (id, status) => {
    if (status === 'NONE') desk.scans.delete(Number(id))
    else desk.scans.set(Number(id), { balance: 5, status })
  }),
  /** What the next menus come to: `{ scanAnswers: ['QUEUED', 'PARTIAL', 'READY'] }`. */
  scanAnswers: change(v.array(v.picklist(jobAnswers)), (answers) => {
    desk.answers = answers
  }),
  /** The bank takes its time, or has come to a decision on all that is open. */
  scanBank: change(v.picklist(['SUCCESSFUL', 'PENDING']), (bank) => {
    desk.bank = bank
    if (bank === 'PENDING') return
    for (const order of desk.orders.filter(({ paymentStatus }) => paymentStatus === 'PENDING')) {
      order.paymentStatus = bank
      handOut(order)
    }
  }),
}

const DAY = 24 * 60 * 60 * 1000

/** Everybody in the family has scans of their own. */
function profileOf(c: Context): number {
  return ownProfile(memberOf(c), Number(c.req.header('profile-id'))).profileId
}

const firstDay = '2024-06-01T03:00:00.000Z'

const ownedPackage = ({ status }: Scans) => ({
  id: 6001,
  packageId: 61,
  packageType: 'SCAN',
  status,
  startDate: firstDay,
  endDate: '2030-06-01T03:00:00.000Z',
})

const scansOf = (c: Context): Scans | undefined => desk.scans.get(profileOf(c))

const read = (c: Context, text: Localized): string => textIn(c.req.header('language'), text)

function detailOf(c: Context, { name, discount, ...facts }: Omit<ScanPackage, 'id' | 'key' | 'price'>) {
  const { credit, expiredInDays, colors, isRecommend } = facts
  const discountLabel = discount ? read(c, discount) : null
  return { description: read(c, name), discountLabel, credit, expiredInDays, colors, isRecommend }
}

function recordOf(c: Context, { package: bought, orderHash, lastDigits, createdAt, paymentStatus }: Order) {
  const { key, price, label, expiredInDays } = bought
  const isPaid = paymentStatus === 'SUCCESSFUL'
  return {
    paymentMethodKey: 'CREDIT_CARD',
    packageKey: key,
    orderHash,
    amount: price,
    currency: 'THB',
    paymentStatus,
    lastDigits,
    createdAt: createdAt.toISOString(),
    expirationDate: isPaid ? new Date(createdAt.getTime() + expiredInDays * DAY).toISOString() : '',
    packageDetail: { ...detailOf(c, bought), label: { en: label.EN, th: label.TH } },
  }
}

function pay(member: Member, { cardToken, shouldSaveCreditCard }: v.InferOutput<typeof purchase>['paymentDetail']) {
  if (cardToken === null) {
    const saved = cards.saved.get(member.memberId)
    if (!saved) throw new RefusedCall('NO_DEFAULT_CARD', 'There is no saved card.')
    return { lastDigits: String(saved.lastDigits).padStart(4, '0'), failureMessage: null }
  }
  const { card, failureMessage } = chargeCard(cardToken)
  if (shouldSaveCreditCard && !failureMessage) saveCard(member, card)
  return { lastDigits: card.lastDigits, failureMessage }
}

function handOut({ profileId, package: { credit } }: Order): void {
  const scans = desk.scans.get(profileId)
  const balance = scans?.status === 'ACTIVE' ? scans.balance : 0
  desk.scans.set(profileId, { balance: balance + credit, status: 'ACTIVE' })
}

function linesFor(profileId: number, language: string | undefined) {
  return dishes.map((dish) => {
    const advice = adviceFor(profileId, dish)
    const reason = advice && textIn(language, advice.reason)
    return {
      foodName: dish.name.TH,
      foodNameTranslated: textIn(language, dish.name),
      reason,
      reasonTranslated: reason,
      consumptionScore: advice?.score ?? null,
      isFood: advice !== null,
      // For dishes the app chooses text and colors by the score.
      text: advice ? null : textIn(language, notADish),
      textColor: advice ? null : 0xff5b6766,
      backgroundColor: advice ? null : 0xfff5f6f9,
    }
  })
}

const notADish: Localized = { EN: 'Not a dish', TH: 'ไม่ใช่อาหาร', zh_HK: '並非菜式' }

function answerOf(answer: JobAnswer, lines: ReturnType<typeof linesFor>) {
  switch (answer) {
    case 'QUEUED':
      return { status: 'QUEUED', result: [] }
    case 'PARTIAL':
      return { status: 'QUEUED', result: lines.slice(0, 2) }
    case 'FAILED':
      return { status: 'FAILED', result: null }
    case 'NO_TEXT':
      return { status: 'COMPLETED', result: [] }
    case 'NO_DISH':
      return { status: 'COMPLETED', result: lines.filter(({ isFood }) => !isFood) }
    case 'READY':
      return { status: 'COMPLETED', result: lines }
  }
}
