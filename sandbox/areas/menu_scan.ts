import { randomUUID } from 'node:crypto'
import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import type { Language } from '../../src/core/language'
import { type Localized, textIn } from '../data/localized'
import { adviceFor, dishes } from '../data/menu_dishes'
import { scanIntroductions } from '../data/menu_scan'
import type { Member } from '../data/people'
import { initialScans, type ScanPackage, scanPackages } from '../data/scan_packages'
import { bodyOf, inAnyOrder, RefusedCall, requestLanguage, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { cards, chargeCard, setDefaultCard } from '../world/card_tokens'
import { change, changeEach } from '../world/changes'
import { familyOf, ownProfile } from '../world/profiles'
import { newId, resettableState } from '../world/resettable_state'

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

/** Possible results of a scan. PARTIAL means that the scan is still in progress, but the first dishes are ready. */
const jobResults = ['QUEUED', 'PARTIAL', 'FAILED', 'NO_TEXT', 'NO_DISH', 'READY'] as const
type JobResult = (typeof jobResults)[number]

const state = resettableState(() => ({
  scansByProfile: new Map<number, Scans>(initialScans.map(([id, balance]) => [id, { balance, status: 'ACTIVE' }])),
  orders: [] as Order[],
  /** The app requests the result of a scan repeatedly. Each time, the app gets the next entry of `results`. */
  jobsById: new Map<
    number,
    { readonly profileId: number; readonly results: JobResult[]; readonly createdAt: string }
  >(),
  resultsOfNewScans: ['QUEUED', 'QUEUED', 'READY'] as readonly JobResult[],
  nextPaymentStatus: 'SUCCESSFUL' as 'SUCCESSFUL' | 'PENDING',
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

export const calls = new Hono()
  .get('/api/ai/food-suggest/privacy', (c) => {
    callerOf(c)
    const texts = scanIntroductions[requestLanguage(c)]
    // If these are null, the app shows its built-in images.
    const images = { velmorScanIcon: null, privacyImage: null, welcomeImage: null }
    return success(c, { ...images, ...texts, privacyTitleColor: '0xFF0B6E69', welcomeTitleColor: '' })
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
        name: translate(c, detail.name),
        price,
        isActive: true,
        createdAt: pastDate,
        updatedAt: pastDate,
        packageDetail: {
          ...detailOf(c, detail),
          label: translate(c, detail.label),
          pricePerScanLabel: translate(c, detail.pricePerScan),
        },
      })),
    )
  })
  .post('/api/ai/food-suggest/process', async (c) => {
    const profileId = profileOf(c)
    const { file } = await c.req.parseBody()
    if (!(file instanceof File) || !/^image\//.test(file.type)) throw new RefusedCall('NO_IMAGE', 'There is no photo.')
    const scans = state.scansByProfile.get(profileId)
    if (!scans?.balance || scans.status !== 'ACTIVE') throw new RefusedCall('NO_CREDIT')
    scans.balance -= 1
    const id = newId()
    state.jobsById.set(id, { profileId, results: [...state.resultsOfNewScans], createdAt: new Date().toISOString() })
    return success(c, { id, status: 'QUEUED' })
  })
  .post('/api/ai/food-suggest/result', async (c) => {
    const family = familyOf(memberOf(c))
    const { jobId } = await bodyOf(c, v.strictObject({ jobId: v.number() }))
    const job = state.jobsById.get(jobId)
    if (!job || !family.some(({ profileId }) => profileId === job.profileId))
      throw new RefusedCall('JOB_NOT_FOUND', 'This scan does not exist.')
    const [result = 'READY'] = job.results
    if (job.results.length > 1) job.results.shift()
    const times = { createdAt: job.createdAt, updatedAt: new Date().toISOString() }
    return success(c, {
      id: jobId,
      note: null,
      ...times,
      ...resultRecord(result, menuLinesFor(job.profileId, requestLanguage(c))),
    })
  })
  .get('/api/ai/food-suggest/payment/history', (c) => {
    const profileId = profileOf(c)
    return success(
      c,
      inAnyOrder(state.orders.filter((order) => order.profileId === profileId)).map((order) => orderRecord(c, order)),
    )
  })
  .post('/api/velmor-subscription/package/subscribe', async (c) => {
    const member = memberOf(c)
    const { packageKey, paymentDetail } = await bodyOf(c, purchase)
    const scanPackage = scanPackages.find(({ key }) => key === packageKey)
    if (!scanPackage) throw new RefusedCall('PACKAGE_NOT_FOUND')
    const { lastDigits, failureMessage } = pay(member, paymentDetail)
    const order: Order = {
      profileId: profileOf(c),
      package: scanPackage,
      orderHash: `VS${randomUUID().slice(0, 8).toUpperCase()}`,
      lastDigits,
      createdAt: new Date(),
      paymentStatus: failureMessage ? 'FAILED' : state.nextPaymentStatus,
    }
    state.orders.unshift(order)
    if (order.paymentStatus === 'SUCCESSFUL') addScans(order)
    const message = failureMessage ? translate(c, failureMessage) : undefined
    const scans = order.paymentStatus === 'SUCCESSFUL' ? state.scansByProfile.get(order.profileId) : undefined
    const times = { createdAt: order.createdAt.toISOString(), updatedAt: order.createdAt.toISOString() }
    const userPackageResult = scans && { ...ownedPackage(scans), profileId: order.profileId, ...times }
    return success(c, { paymentOrder: orderRecord(c, order), userPackageResult }, { message })
  })

export const changes = {
  scans: changeEach(v.number(), (id, balance) => state.scansByProfile.set(Number(id), { balance, status: 'ACTIVE' })),
  scanPackages: changeEach(v.picklist(['EXPIRED', 'NONE']), (id, status) => {
    if (status === 'NONE') state.scansByProfile.delete(Number(id))
    else state.scansByProfile.set(Number(id), { balance: 5, status })
  }),
  /**
   * Results of every new scan. The app requests the result repeatedly: with ['QUEUED', 'READY'], the first response is
   * "QUEUED", and all later responses are "READY".
   */
  scanResults: change(v.array(v.picklist(jobResults)), (results) => {
    state.resultsOfNewScans = results
  }),
  /** Payment status of new orders. "SUCCESSFUL" also completes all pending orders. */
  scanPaymentStatus: change(v.picklist(['SUCCESSFUL', 'PENDING']), (status) => {
    state.nextPaymentStatus = status
    if (status === 'PENDING') return
    for (const order of state.orders.filter(({ paymentStatus }) => paymentStatus === 'PENDING')) {
      order.paymentStatus = status
      addScans(order)
    }
  }),
}

const DAY = 24 * 60 * 60 * 1000

function profileOf(c: Context): number {
  return ownProfile(memberOf(c), Number(c.req.header('profile-id'))).profileId
}

const pastDate = '2024-06-01T03:00:00.000Z'

const ownedPackage = ({ status }: Scans) => ({
  id: 6001,
  packageId: 61,
  packageType: 'SCAN',
  status,
  startDate: pastDate,
  endDate: '2030-06-01T03:00:00.000Z',
})

const scansOf = (c: Context): Scans | undefined => state.scansByProfile.get(profileOf(c))

const translate = (c: Context, text: Localized): string => textIn(requestLanguage(c), text)

function detailOf(c: Context, { name, discount, ...facts }: Omit<ScanPackage, 'id' | 'key' | 'price'>) {
  const { credit, expiredInDays, colors, isRecommend } = facts
  const discountLabel = discount ? translate(c, discount) : null
  return { description: translate(c, name), discountLabel, credit, expiredInDays, colors, isRecommend }
}

function orderRecord(c: Context, { package: bought, orderHash, lastDigits, createdAt, paymentStatus }: Order) {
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
    const saved = cards.defaultCardByMember.get(member.memberId)
    if (!saved) throw new RefusedCall('NO_DEFAULT_CARD', 'There is no saved card.')
    return { lastDigits: String(saved.lastDigits).padStart(4, '0'), failureMessage: null }
  }
  const { card, failureMessage } = chargeCard(cardToken)
  if (shouldSaveCreditCard && !failureMessage) setDefaultCard(member, card)
  return { lastDigits: card.lastDigits, failureMessage }
}

function addScans({ profileId, package: { credit } }: Order): void {
  const scans = state.scansByProfile.get(profileId)
  const balance = scans?.status === 'ACTIVE' ? scans.balance : 0
  state.scansByProfile.set(profileId, { balance: balance + credit, status: 'ACTIVE' })
}

function menuLinesFor(profileId: number, language: Language) {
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
      // The app has its own texts and colors for dishes.
      text: advice ? null : textIn(language, notADish),
      textColor: advice ? null : 0xff5b6766,
      backgroundColor: advice ? null : 0xfff5f6f9,
    }
  })
}

const notADish: Localized = { EN: 'Not a dish', TH: 'ไม่ใช่อาหาร', zh_HK: '並非菜式' }

function resultRecord(result: JobResult, lines: ReturnType<typeof menuLinesFor>) {
  switch (result) {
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
