import { AccountRepository } from '../src/api/accounts/account_repository'
import { MarketplaceCouponRepository } from '../src/api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../src/api/shop/marketplace_repository'
import { userRepository } from '../src/session/user_repository'
import { testCards } from './areas/card_vault'
import { bank } from './pages/bank'
import { useSandbox } from './test_helpers'
import { continueAsGuest, createCardToken, signInAs } from './test_users'

const sandbox = useSandbox()
const shop = () => new MarketplaceRepository()
const coupons = () => new MarketplaceCouponRepository()

const inRegion = (key: string) => userRepository.setRegion({ key, currency: null, countryCodes: [] })
beforeEach(() => inRegion('TH'))
const priceOfPremium = async () => (await shop().getProductByKey('premium')).data

test('prices are converted to the currency of the region', async () => {
  await signInAs('member@velmor.example')
  const prices: unknown[] = []
  for (const key of ['TH', 'HK', 'ID', 'EU', 'KR']) {
    inRegion(key)
    const product = await priceOfPremium()
    prices.push([product?.price, product?.originalPrice, product?.currency])
  }
  expect(prices).toEqual([
    [12_900, 14_900, 'THB'],
    [3_098, 3_580, 'HKD'],
    [5_805_000, 6_705_000, 'IDR'],
    [361.9, 418, 'EUR'],
    [387, 447, 'USD'],
  ])
})

test('flash sales lower prices only while they run', async () => {
  await signInAs('member@velmor.example')
  const probiotics = async () => (await shop().getProductById(11)).data
  const saleStatus = async () => (await shop().getFlashSalesStatus()).data?.status
  expect(await saleStatus()).toBe('LIVE')
  expect(await probiotics()).toMatchObject({ price: 968, originalPrice: 1290, flashSale: { progressValue: 87 } })
  expect((await shop().addToCart(16)).code).toBe('SOLD_OUT')
  sandbox.changeState({ flashSale: { startsIn: 60, endsIn: 120 } })
  expect(await saleStatus()).toBe('COMING_SOON')
  expect(await probiotics()).toMatchObject({ price: 1290, originalPrice: 1590, flashSale: null })
  sandbox.changeState({ flashSale: null, productCount: 500 })
  expect(await saleStatus()).toBeUndefined()
  expect((await shop().getProducts()).data).toHaveLength(500)
})

test('each buyer has a separate cart, limited by the stock', async () => {
  await continueAsGuest()
  await shop().addToCart(20)
  await continueAsGuest()
  expect((await shop().getCart()).data).toMatchObject({ products: [], totalAmount: 0, coinDiscountDetail: null })

  await signInAs('member@velmor.example')
  sandbox.changeState({ stock: { premium: 2 } })
  expect((await shop().addToCart(1)).data).toMatchObject({ items: 1, totalAmount: 12_900 })
  expect((await shop().addToCart(1)).data).toMatchObject({ items: 1, totalAmount: 25_800 })
  expect(await shop().addToCart(1)).toMatchObject({
    isSuccess: false,
    message: 'Only 2 of “Premium DNA Test” are left.',
  })
  sandbox.changeState({ stock: { premium: 0 } })
  expect(await shop().addToCart(20)).toMatchObject({ isSuccess: true, data: { items: 2 } })
  expect(await shop().updateCart([])).toMatchObject({ isSuccess: true, data: { items: 0, totalAmount: 0 } })
  expect(await shop().addToCart(1)).toMatchObject({ isSuccess: false, message: 'Premium DNA Test is sold out.' })
})

test('the total of a cart includes coupon, coins and shipping', async () => {
  await signInAs('member@velmor.example')
  await shop().deepLinkUpdateCart([{ productId: 8, quantity: 2 }])
  expect((await shop().getCart()).data).toMatchObject({
    subtotal: 780,
    shippingFee: 49.5,
    totalAmount: 829.5,
    coinDiscountDetail: { upperLimitAmount: 390, coinBalance: 1200, discountAmount: 0 },
  })
  const { data } = await coupons().getDiscountCoupons()
  const [vitamins] = data
  expect(vitamins).toMatchObject({ coupon: { couponCode: 'FRIENDS15' }, discount: { discount: 117, isValid: true } })
  await coupons().selectDiscountCoupon(vitamins?.coupon?.memberProfileCouponId ?? 0)
  expect((await shop().getCart(390)).data).toMatchObject({
    discountDetail: { discount: 117, isValid: true },
    coinDiscountDetail: { upperLimitAmount: 331 },
    totalAmount: 381.5,
  })
  await shop().deepLinkUpdateCart([{ productId: 20, quantity: 1 }])
  expect((await shop().getCart()).data).toMatchObject({
    discountDetail: { discount: null, isValid: false, warningMessage: { en: 'Only for Velmor Care.' } },
    totalAmount: 294.5,
  })
})

async function prepareOrder(cardNumber: string) {
  await shop().addToCart(2)
  await shop().addShippingAddressToCart(801)
  await payWith(cardNumber)
}

async function payWith(cardNumber: string) {
  await shop().addCreditCardPaymentMethodToCart(cardNumber.slice(-4), await createCardToken(cardNumber))
}

const placeOrder = async (coins: number | null = null) => (await shop().placeOrder(coins)).data
const statusOf = async (hash: string | null | undefined) => (await shop().getOrder(hash ?? '')).data?.paymentStatus

describe('an order', () => {
  beforeEach(() => signInAs('member@velmor.example'))

  test('charges the total of the cart, earns coins, and empties the cart but keeps the card', async () => {
    await prepareOrder(testCards.visa)
    const { data: cart } = await shop().getCart(200)
    const placed = await placeOrder(200)
    expect(placed).toMatchObject({
      paymentStatus: 'SUCCESSFUL',
      authorizeUri: null,
      order: { totalAmount: cart?.totalAmount, coinbackAmount: 59, paymentInfo: { creditCardSuffix: '4242' } },
    })
    const orders = (await shop().getOrders()).data
    expect(orders.find(({ orderHash }) => orderHash === placed?.order?.orderHash)).toMatchObject({
      orderStatus: 'PREPARING',
    })
    expect((await shop().getCart()).data).toMatchObject({
      products: [],
      coinDiscountDetail: { coinBalance: 1200 - 200 + 59 },
      paymentInfo: { method: 'CREDIT_CARD', creditCardSuffix: '4242' },
    })
    await shop().addToCart(20)
    expect(await placeOrder()).toMatchObject({ paymentStatus: 'SUCCESSFUL' })

    sandbox.changeState({ latestOrderStatus: 'SHIPPED' })
    const shipped = (await shop().getOrders()).data.at(-1)
    expect(shipped).toMatchObject({
      orderStatus: 'SHIPPED',
      shippingCompany: 'KERRY',
      trackingCode: expect.any(String),
    })
  })

  test('keeps the cart but uses up the card token if the bank declines', async () => {
    await prepareOrder(testCards.declined)
    expect(await placeOrder()).toMatchObject({
      paymentStatus: 'FAILED',
      message: 'Your bank declined the payment. Please try another card.',
    })
    expect(await shop().placeOrder(null)).toMatchObject({ isSuccess: false, message: 'token was already used' })
    expect((await shop().getCart()).data?.products).toHaveLength(1)
  })

  test.each([
    ['approved', 'SUCCESSFUL', 0],
    ['declined', 'FAILED', 1],
  ])('is pending until the payment is %s on the bank’s page, then %s', async (result, status, linesLeft) => {
    await prepareOrder(testCards.mastercard)
    const placed = await placeOrder()
    expect(placed?.paymentStatus).toBe('PENDING')
    const page = placed?.authorizeUri ?? ''
    expect(new URL(page).hostname).toBe('bank.localhost')
    const response = await bank.request(page, { method: 'POST', body: new URLSearchParams({ result }) })
    expect(response.headers.get('location')).toContain(
      `/marketplace/payment/credit-card/${placed?.order?.orderHash}/completed`,
    )
    expect(await statusOf(placed?.order?.orderHash)).toBe(status)
    expect((await shop().getCart()).data?.products).toHaveLength(linesLeft)
  })

  test('can be paid in installments in Thailand, above a minimum total', async () => {
    await shop().addToCart(20)
    expect((await shop().getPaymentOptions(null)).data).toMatchObject([{ isActive: true }, { isActive: false }])
    await prepareOrder(testCards.visa)
    const [, installments] = (await shop().getPaymentOptions(null)).data
    expect(installments).toMatchObject({ type: 'INSTALLMENT', isActive: true })
    const [bank] = installments?.installmentBanks ?? []
    expect(await shop().addInstallmentPaymentMethodToCart(bank?.sourceType ?? '', 5)).toMatchObject({
      isSuccess: false,
    })
    await shop().addInstallmentPaymentMethodToCart(bank?.sourceType ?? '', 6)
    expect(await placeOrder()).toMatchObject({ paymentStatus: 'PENDING', order: { paymentMethod: 'INSTALLMENT' } })
    userRepository.setRegion({ key: 'HK', currency: 'HKD', countryCodes: ['HK'] })
    expect((await shop().getPaymentOptions(null)).data).toMatchObject([{ type: 'CREDIT_CARD' }])
  })

  test('gets the payment status that a test has set', async () => {
    await prepareOrder(testCards.visa)
    sandbox.changeState({ newOrderStatus: 'PENDING', omittedOrderFields: ['authorizeUri', 'paymentMethod'] })
    const placed = await placeOrder()
    expect(placed).toMatchObject({ paymentStatus: 'PENDING', authorizeUri: null, order: { paymentMethod: null } })
    sandbox.changeState({ orderStatuses: ['PENDING', 'SUCCESSFUL'] })
    const hash = placed?.order?.orderHash
    expect([await statusOf(hash), await statusOf(hash), await statusOf(hash)]).toEqual([
      'PENDING',
      'SUCCESSFUL',
      'SUCCESSFUL',
    ])
  })

  test('is rejected without an address, to another region, with too many coins, or if sold out', async () => {
    await shop().addToCart(2)
    await payWith(testCards.visa)
    await shop().deleteShippingAddress(801) // the default address
    const refusals = [await shop().placeOrder(null)]
    await shop().addShippingAddressToCart(802) // in Berlin
    refusals.push(await shop().placeOrder(null))
    const { data: pickup } = await shop().updatePickupAddressToCart(
      { fullName: 'Napat', email: 'member@velmor.example', phoneNumber: '0812345671' },
      61,
    )
    await shop().addShippingAddressToCart(pickup?.id ?? 0)
    expect((await shop().getCart()).data).toMatchObject({ shippingFee: 0, shippingAddress: { fullName: 'Napat' } })
    refusals.push(await shop().placeOrder(5_000))
    sandbox.changeState({ stock: { standard: 0 } })
    refusals.push(await shop().placeOrder(null))
    expect(refusals.map(({ code }) => code)).toEqual(['NO_ADDRESS', 'WRONG_COUNTRY', 'TOO_MANY_COINS', 'SOLD_OUT'])
  })
})

describe('a coupon', () => {
  beforeEach(() => signInAs('member@velmor.example'))

  test('has a separate status for each copy', async () => {
    const [first, second] = [{ mpcId: 7002 }, { mpcId: 7003 }]
    expect((await coupons().getCoupon(first)).data).toMatchObject({ status: 'CLAIMED', usageCode: null })
    await coupons().redeemCoupon(first)
    const { data: redeemed } = await coupons().getCoupon(first)
    expect(redeemed).toMatchObject({ status: 'REDEEMED', usageCode: expect.any(String) })
    expect(((redeemed?.profileCouponExpiredAt?.moment ?? 0) - Date.now()) / 60_000).toBeCloseTo(15, 0)
    expect((await coupons().validateCoupon(first, 'CLAIMED')).isSuccess).toBe(false)
    expect((await coupons().completeCoupon(first)).isSuccess).toBe(true)
    expect((await coupons().completeCoupon(first)).isSuccess).toBe(false)
    expect((await coupons().getCoupon(second)).data?.status).toBe('CLAIMED')
    const past = (await coupons().getCoupons('history')).data.map(({ memberProfileCouponId: id, status }) => [
      id,
      status,
    ])
    expect(past).toEqual(
      expect.arrayContaining([
        [7002, 'COMPLETED'],
        [7006, 'EXPIRED'],
      ]),
    )
  })

  test('stays redeemed but can’t be used after it has expired', async () => {
    await coupons().redeemCoupon({ mpcId: 7001 })
    sandbox.changeState({ couponEndsIn: { KORVALATTE: -1 } })
    expect((await coupons().getCoupon({ mpcId: 7001 })).data?.status).toBe('REDEEMED')
    expect((await coupons().completeCoupon({ mpcId: 7001 })).code).toBe('EXPIRED')
  })

  test('has no copy until it is claimed', async () => {
    const premium = { couponCode: 'PREMIUM1000' }
    expect((await coupons().getCoupon(premium)).data).toMatchObject({
      status: 'CLAIMABLE',
      memberProfileCouponId: null,
    })
    await coupons().claimCoupon('PREMIUM1000')
    const { data: claimed } = await coupons().getCoupon(premium)
    const use = () => coupons().useDiscountCoupon(claimed?.memberProfileCouponId ?? 0)
    expect((await use()).data?.action).toBe('SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG')
    expect((await shop().getProductByKey('premium')).data).toMatchObject({ discountedPrice: 11_900 })
    await shop().addToCart(1)
    expect((await use()).data?.action).toBe('GO_TO_CART')
    expect((await coupons().claimCoupon('MASSAGE200')).code).toBe('COMPLETED')
    expect((await coupons().claimCoupon('BIRTHDAY')).code).toBe('LOCKED')
  })

  test('can be a friend’s referral code, but not the buyer’s own', async () => {
    const apply = (code: string) => coupons().applyCoupon(code, null, 'MARKETPLACE_CHECKOUT_TYPE')
    expect((await apply('VELMOR1001')).isSuccess).toBe(false)
    const { data } = await apply('VELMOR1004')
    expect(data?.couponCode).toBe('VELMOR1004')
    await shop().addToCart(2)
    await coupons().selectDiscountCoupon(data?.memberProfileCouponId ?? 0)
    expect((await shop().getCart()).data).toMatchObject({ totalAmount: 5_400 })
    expect((await apply('TEAMVELMOR')).isSuccess).toBe(true)
  })
})

test('signing up moves the orders of a guest to the new account', async () => {
  await continueAsGuest()
  await shop().addToCart(20)
  const contact = { fullName: 'Somchai Jaidee', email: 'somchai@velmor.example', phoneNumber: '0812345678' }
  const { data: pickup } = await shop().updatePickupAddressToCart(contact, 61)
  await shop().addShippingAddressToCart(pickup?.id ?? 0)
  await shop().addCreditCardPaymentMethodToCart('4242', await createCardToken(testCards.visa))
  const order = (await shop().placeOrder(null)).data?.order
  const person = { firstName: 'Somchai', lastName: 'Jaidee', gender: 'male', birthDate: { day: '1990-03-05' } } as const
  const body = { height: 170, weight: 65, phone: contact.phoneNumber }
  await new AccountRepository().createAccount(
    { ...person, ...body, email: contact.email, password: 'secret' },
    [],
    null,
  )
  await fetch(`${sandbox.url}/api/users/confirm-email/${sandbox.outbox().at(-1)?.link.split('/').at(-1)}`)
  await signInAs(contact.email, 'secret')
  expect((await shop().getOrders()).data).toMatchObject([{ orderHash: order?.orderHash }])
})
