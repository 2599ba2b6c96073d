import { testCards } from '../../../sandbox/areas/card_vault'
import { useSandbox } from '../../../sandbox/test_helpers'
import { readDate, type ServerDate } from '../../core/server_date'
import { userRepository } from '../../session/user_repository'
import { AccountRepository } from '../accounts/account_repository'
import { OmiseCardInput } from '../payments/omise_card_input'
import { OmiseRepository } from '../payments/omise_repository'
import { readBody } from '../reply'
import { careBillingData } from './billing'
import { careSubscriptionHistoryData } from './history'
import { billingOfUpgrade, careSubscriptionUpgradeData } from './purchase'
import { careSubscriptionData } from './subscription'
import { CareSubscriptionRepository, type NewCareSubscription } from './subscription_repository'

const sandbox = useSandbox({ app: 'care' })
const care = () => new CareSubscriptionRepository()

const shippingAddress = {
  address: '25 Sukhumvit 39',
  subDistrict: 'Khlong Tan Nuea',
  district: 'Watthana',
  province: 'Bangkok',
  zipCode: '10110',
  phone: '0898765432',
}
const addressBody = {
  zipCode: '10110',
  subDistrict: 'Khlong Tan Nuea',
  country: 'thai',
  district: 'Watthana',
  address: '25 Sukhumvit 39',
  phoneNumber: '0898765432',
  province: 'Bangkok',
}
const kanya = { memberId: 1002, profileId: 2005, firstName: 'Kanya', lastName: 'Wongsakul' }
const order: NewCareSubscription = {
  ...kanya,
  email: 'nokit@velmor.example',
  shippingAddress,
  carePackage: 'silver',
  cycle: 3,
  couponCode: null,
  paymentType: 'creditCard',
  totalAmount: 6180,
}
const emptyAddress = { address: null, subDistrict: null, district: null, province: null, zipCode: '', phone: null }
const emptyAddressBody = {
  ...addressBody,
  zipCode: '',
  subDistrict: '',
  district: '',
  address: '',
  phoneNumber: '',
  province: '',
}

const api = '/api/care'
test.each<[string, unknown, () => Promise<unknown>]>([
  [`GET ${api}/subscriptions/42`, null, () => care().getSubscription(42)],
  [
    `POST ${api}/subscriptions/register`,
    {
      profileInfo: { firstName: 'Kanya', lastName: 'Wongsakul', profileId: 2005, email: 'nokit@velmor.example' },
      userPayments: { paymentType: 'QR', cardToken: null, totalAmount: 1990.5 },
      careMemberInfo: { memberId: 1002, profileId: 2005, ...addressBody },
      purchaseItem: { packageName: 'Silver', cycle: 3 },
      couponCode: '',
    },
    () =>
      care().register({
        ...order,
        paymentType: 'qrCode',
        totalAmount: 1990.5,
        carePackage: 'healthProblems',
        couponCode: '',
      }),
  ],
  [
    `POST ${api}/subscriptions/42/upgrade`,
    {
      addressInfo: { memberId: 1002, profileId: 2005, ...emptyAddressBody },
      purchaseItem: { packageName: 'No Subscription', cycle: 3 },
      couponCode: null,
    },
    () => care().upgrade(42, { ...order, carePackage: null, shippingAddress: emptyAddress }),
  ],
  [`POST ${api}/subscriptions/42/renew`, null, () => care().renewSubscription(42)],
  [`POST ${api}/subscriptions/42/cancel`, null, () => care().cancelSubscription(42)],
  [
    `POST ${api}/payments/charge`,
    { billingId: 7, omiseToken: null, upgrade: null },
    () => care().chargeSubscriptionBilling(7),
  ],
  [`POST ${api}/payments/checkQrBilling`, { billingId: 7 }, () => care().checkQrBilling(7)],
  [`POST ${api}/payments/listSuccess`, { careMemberId: 42 }, () => care().getSuccessPayments(42)],
  [
    `POST ${api}/payments/changetoken`,
    { careMemberId: 42, omiseToken: 'tokn_1' },
    () => care().updateCreditCard(42, 'tokn_1'),
  ],
  [
    `POST ${api}/coupons/validate`,
    { couponCode: null, purchasePackage: { packageName: 'Gold', cycle: 1 }, profileId: 7 },
    () => care().validateCoupon({ couponCode: '', carePackage: 'gold', cycle: 1, profileId: 7 }),
  ],
  [`GET ${api}/subscriptions/42/history/current`, null, () => care().getSubscriptionHistory(42, { current: true })],
  [`GET ${api}/subscriptions/42/history/history`, null, () => care().getSubscriptionHistory(42, { current: false })],
  [
    `POST ${api}/subscriptions/changeAddress`,
    { careMemberId: 42, addressInfo: emptyAddressBody },
    () => care().updateShippingAddress(42, emptyAddress),
  ],
])('sends %s', async (endpoint, body, call) => {
  sandbox.addFaults({ path: '/', body: { status: 'success', data: null }, times: 1 })
  expect(await call()).toMatchObject({ isSuccess: true })
  expect(sandbox.requests().map((sent) => [`${sent.method} ${sent.path}`, sent.body])).toEqual([[endpoint, body]])
})

describe('parsing of replies', () => {
  const fieldsOf = (date: ServerDate | null) => {
    if (!date) return null
    const { year, month, day, hour } = readDate(date)
    return [year, month, day, hour]
  }

  test('reads the dates of a subscription in Thai time, and unknown values as null', () => {
    const midnight = '2024-01-31T17:00:00.000Z'
    const { careMember, currentBilling, consultStatus } = readBody(careSubscriptionData)({
      careMember: {
        packageName: 'GOLD',
        paymentType: 'cc',
        paymentStatus: 'paid',
        MemberProfile: { firstName: 'Kanya' },
        startBillingCycle: 'soon',
        endBillingCycle: midnight,
      },
      currentBilling: {
        billingStatus: 'success',
        paymentType: 'QR',
        createdAt: midnight,
        startBillingDate: midnight,
        endBillingDate: midnight,
      },
      consultStatus: { status: 'none', scheduleDate: '2024-03-01T09:00:00Z' },
    })
    expect(careMember).toMatchObject({
      packageName: 'gold',
      paymentType: null,
      paymentStatus: 'PAID',
      memberProfile: { firstName: 'Kanya' },
      startBillingCycle: null,
    })
    expect(currentBilling).toMatchObject({ billingStatus: 'SUCCESS', paymentType: 'qrCode' })
    const { createdAt, startBillingDate, endBillingDate } = currentBilling ?? {}
    for (const date of [careMember?.endBillingCycle, createdAt, startBillingDate, endBillingDate]) {
      expect(fieldsOf(date ?? null)).toEqual([2024, 2, 1, 0])
    }
    expect(consultStatus?.status).toBeNull()
    expect(fieldsOf(consultStatus?.scheduleDate ?? null)).toEqual([2024, 3, 1, 9])
  })

  test('converts the dates of an upgrade to Thai time once, when it becomes a bill', () => {
    const upgrade = readBody(careSubscriptionUpgradeData)({
      packageName: 'Gold',
      startBillingDate: '2024-05-01T00:00:00Z',
      createdAt: '2024-04-30T17:00:00Z',
    })
    expect(fieldsOf(upgrade.startBillingDate)).toEqual([2024, 5, 1, 0])
    const bill = billingOfUpgrade(upgrade)
    expect(fieldsOf(bill.startBillingDate)).toEqual([2024, 5, 1, 7])
    expect(fieldsOf(bill.createdAt)).toEqual([2024, 5, 1, 0])
  })

  test.each([
    ['a bill', careBillingData, { createdAt: 'soon' }],
    ['a history entry', careSubscriptionHistoryData, { cycleStartDate: 'soon' }],
  ])('rejects %s with %j', (_, field, body) => {
    expect(() => readBody<unknown>(field)(body)).toThrow('not a date')
  })
})

describe('Care subscription', () => {
  const signIn = async (email: string) => {
    const { data } = await new AccountRepository().checkPassword(email, 'velmor123')
    await userRepository.beginSession({ token: data[0]?.token })
  }
  const cardToken = async (cardNumber = testCards.visa) => {
    const expiry = { expirationMonth: '12', expirationYear: '47' }
    const holder = { firstName: 'Kanya', lastName: 'Wongsakul' }
    const card = new OmiseCardInput({ cardNumber, cardType: null, ...expiry, securityCode: '123', ...holder })
    return (await new OmiseRepository().createToken(card)).id
  }
  const siriporn = 4001

  test('can be bought by card only once and only for the correct price', async () => {
    await signIn('nokit@velmor.example')
    const refused = [
      { ...order },
      { ...order, cardToken: await cardToken(), totalAmount: 1 },
      { ...order, cardToken: await cardToken(testCards.declined) },
      { ...order, cardToken: await cardToken(), couponCode: 'SUMMER24' },
      { ...order, cardToken: await cardToken(), profileId: 2001 },
    ]
    for (const purchase of refused) expect(await care().register(purchase)).toMatchObject({ isSuccess: false })

    const purchase = { ...order, cardToken: await cardToken() }
    const { data } = await care().register(purchase)
    expect(data).toMatchObject({
      careMember: { packageName: 'silver', paymentStatus: 'PAID', isConsultComplete: false, zipCode: '10110' },
      successBilling: { totalAmount: 6180, cycleNo: 3, billingStatus: 'SUCCESS' },
      currentCycle: { cycleStatus: 'PENDING' },
    })
    expect(await care().register(purchase)).toMatchObject({ isSuccess: false })
    expect((await care().getSubscription(data?.careMember?.id ?? 0)).data).toEqual(data)
  })

  test('can be paid with a new QR code that replaces the old one', async () => {
    await signIn('nokit@velmor.example')
    const price = await care().validateCoupon({ ...order, couponCode: 'welcome10' })
    expect(price.data).toMatchObject({ originalPrice: 6180, discountCoupon: 618, totalAmount: 5562 })
    const { data } = await care().register({
      ...order,
      paymentType: 'qrCode',
      couponCode: 'welcome10',
      totalAmount: 5562,
    })
    expect(data).toMatchObject({
      careMember: { paymentStatus: 'PENDING', isConsultComplete: null },
      successBilling: null,
    })

    const oldBillingId = data?.currentBilling?.billingId ?? 0
    const renewed = (await care().chargeSubscriptionBilling(oldBillingId)).data
    expect(renewed?.successBilling).toBeNull()
    const { billingId, qrLink } = renewed?.chargeData ?? {}
    expect(await (await fetch(qrLink ?? '')).text()).toMatch(/^<svg/)

    const statusOf = async (id = 0) => (await care().checkQrBilling(id)).data?.billingStatus
    expect([await statusOf(billingId ?? 0), await statusOf(billingId ?? 0)]).toEqual(['PENDING', 'SUCCESS'])
    expect(await care().checkQrBilling(oldBillingId)).toMatchObject({ isSuccess: false })
    expect(await care().chargeSubscriptionBilling(oldBillingId)).toMatchObject({ isSuccess: false })
    expect((await care().getSubscription(data?.careMember?.id ?? 0)).data).toMatchObject({
      careMember: { paymentStatus: 'PAID', isConsultComplete: false },
      successBilling: { billingId },
    })
  })

  test('can be upgraded immediately for the months that have not started', async () => {
    await signIn('care@velmor.example')
    const change = { ...order, memberId: 1004, profileId: 2007, carePackage: 'gold' } as const
    const { data: quote } = await care().upgrade(siriporn, change)
    expect(quote).toMatchObject({ paidAmount: 6180, remainPaidPrice: 2060, currentCycle: 2, allCycle: 3 })
    expect(quote?.totalAmount).toBe((quote?.newPackagePrice ?? 0) - 2060)
    expect((await care().getSubscription(siriporn)).data).toMatchObject({ careMember: { packageName: 'silver' } })

    const paid = await care().chargeSubscriptionBilling(quote?.billingId ?? 0, { upgrade: true })
    expect(paid.data?.successBilling).toMatchObject({ totalAmount: quote?.totalAmount, packageName: 'gold' })
    expect((await care().getSubscription(siriporn)).data).toMatchObject({ careMember: { packageName: 'gold' } })
    const { data: parcels } = await care().getSubscriptionHistory(siriporn, { current: true })
    expect(parcels.map((parcel) => parcel.package)).toEqual(['silver', 'gold'])
    expect((await care().getSuccessPayments(siriporn)).data).toHaveLength(3)
  })

  test('can be paid with a new card after the old one was declined', async () => {
    await signIn('care@velmor.example')
    sandbox.changeState({ care: { 'care@velmor.example': 'cardRefused' } })
    const { data } = await care().getSubscription(siriporn)
    expect(data).toMatchObject({ careMember: { paymentStatus: 'FAILED' }, currentBilling: { billingStatus: 'FAILED' } })
    const billingId = data?.currentBilling?.billingId ?? 0
    expect(await care().chargeSubscriptionBilling(billingId)).toMatchObject({ isSuccess: false })

    const omiseToken = await cardToken(testCards.mastercard)
    await care().updateCreditCard(siriporn, omiseToken)
    expect(await care().updateCreditCard(siriporn, omiseToken)).toMatchObject({ message: 'Token was already used.' })
    const paid = await care().chargeSubscriptionBilling(billingId, { omiseToken })
    expect(paid.data?.successBilling).toMatchObject({ billingId, billingStatus: 'SUCCESS' })
    expect((await care().getSubscription(siriporn)).data?.careMember).toMatchObject({
      paymentStatus: 'PAID',
      omiseTokenDetail: { lastDigits: '4444' },
    })
  })

  test('can be canceled and renewed, and its delivery address changed', async () => {
    await signIn('care@velmor.example')
    expect(await care().cancelSubscription(siriporn)).toMatchObject({ isSuccess: true })
    expect((await care().getSubscription(siriporn)).data).toMatchObject({
      careMember: { paymentStatus: 'EXPIRED', isSubscriptionActive: false },
      lastCancelBilling: { totalAmount: 6180 },
    })
    expect((await care().renewSubscription(siriporn)).data).toMatchObject({ type: 'ACTIVE' })
    expect(await care().updateShippingAddress(siriporn, emptyAddress)).toMatchObject({ isSuccess: false })
    await care().updateShippingAddress(siriporn, shippingAddress)
    expect((await care().getSubscription(siriporn)).data?.careMember).toMatchObject({
      paymentStatus: 'PAID',
      subDistrict: 'Khlong Tan Nuea',
    })
    await signIn('member@velmor.example')
    expect(await care().getSubscription(siriporn)).toMatchObject({ isSuccess: false, data: null })
  })
})
