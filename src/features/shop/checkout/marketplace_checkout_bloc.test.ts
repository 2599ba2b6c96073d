import { testCards } from '../../../../sandbox/areas/card_vault'
import type { Fault } from '../../../../sandbox/controls'
import { missing, until, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, createCardToken, signInAs } from '../../../../sandbox/test_users'
import { DioVelmorClient } from '../../../api/client'
import type { CartData } from '../../../api/shop/cart'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { EventOf } from '../../../core/bloc'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { resultOf } from '../address_selection/marketplace_address_selection_bloc'
import { isInProgress, nextStep } from './checkout_steps'
import {
  MarketplaceCheckoutBloc,
  MarketplaceCheckoutCoinbackToggled,
  MarketplaceCheckoutDiscountCodeApplied,
  MarketplaceCheckoutDiscountCodeRemoved,
  MarketplaceCheckoutLoaded,
  MarketplaceCheckoutPaymentMethodCreditCardSelected,
  MarketplaceCheckoutPaymentMethodInstallmentSelected,
  MarketplaceCheckoutPlaceOrder,
  MarketplaceCheckoutShippingAddressChanged,
  type MarketplaceCheckoutState,
} from './marketplace_checkout_bloc'

const sandbox = useSandbox()
const shop = () => new MarketplaceRepository()
const coupons = () => new MarketplaceCouponRepository()

type Choice = EventOf<MarketplaceCheckoutBloc>

let bloc: MarketplaceCheckoutBloc
afterEach(() => bloc.close())

const products = { vitamins: 8, standardTest: 2, premiumTest: 1 }
const addresses = { home: 801, berlin: 802 }

async function openCheckout(lines: Readonly<Record<number, number>> = { [products.vitamins]: 2 }) {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  await shop().deepLinkUpdateCart(Object.entries(lines).map(([id, quantity]) => ({ productId: Number(id), quantity })))
  bloc = new MarketplaceCheckoutBloc()
  return settledAfter(new MarketplaceCheckoutLoaded())
}

async function settledAfter(...events: Choice[]): Promise<MarketplaceCheckoutState> {
  for (const event of events) bloc.add(event)
  do await untilIdle()
  while (isInProgress(bloc.state))
  return bloc.state
}

const sendTo = (id: number, country = 'TH') => new MarketplaceCheckoutShippingAddressChanged({ id, country })

const contact = { fullName: 'Napat', email: 'member@velmor.example', phoneNumber: '0812345671' }

async function collectAtBranch() {
  const { data } = await shop().updatePickupAddressToCart(contact, 61)
  return sendTo(data?.id ?? 0, 'th')
}

async function payWith(card: string) {
  const creditCardToken = await createCardToken(card)
  return new MarketplaceCheckoutPaymentMethodCreditCardSelected({ creditCardSuffix: card.slice(-4), creditCardToken })
}

const payInMonths = new MarketplaceCheckoutPaymentMethodInstallmentSelected({
  selectedSourceType: 'installment_lotus',
  selectedInstallmentTermsLength: 6,
})

const spendCoins = async () => new MarketplaceCheckoutCoinbackToggled({ enabled: true })
const dropCoupon = async () => new MarketplaceCheckoutDiscountCodeRemoved()

async function useCoupon() {
  const { data } = await coupons().getDiscountCoupons()
  const memberProfileCouponId = data[0]?.coupon?.memberProfileCouponId ?? 0
  return new MarketplaceCheckoutDiscountCodeApplied({ memberProfileCouponId })
}

const placeOrder = new MarketplaceCheckoutPlaceOrder()
const orderCall = '/api/marketplace/cart/placeOrder'
const ordersSent = () => sandbox.requests(orderCall).map(({ body }) => body)

describe('choices', () => {
  const pricing = '/api/marketplace/cart/detail'
  const faults: readonly [name: string, fault: (call: string) => Fault][] = [
    ['none', () => ({ path: '/none' })],
    ['refused request', (path) => ({ path, body: { status: 'error', message: 'No.' }, times: 1 })],
    ['lost request', (path) => ({ path, drop: true, times: 1 })],
    ['lost response', (path) => ({ path, loseResponse: true, times: 1 })],
    ['price request fails once', () => ({ path: pricing, status: 500, times: 1 })],
    ['price request always fails', () => ({ path: pricing, drop: true })],
    [
      'request for payment options fails',
      () => ({ path: '/api/marketplace/cart/paymentOptions', drop: true, times: 1 }),
    ],
    ['request for the region fails', () => ({ path: '/api/location/country', drop: true })],
  ]

  interface Case {
    readonly earlier?: readonly (() => Promise<Choice>)[]
    readonly choose: () => Promise<Choice>
    /** Path of the request that saves the choice. */
    readonly call: string
    readonly isApplied: (state: MarketplaceCheckoutState) => boolean
  }
  const couponCall = '/api/coupons/isSelected/update'
  const addressCall = '/api/marketplace/cart/addShippingAddress'
  const cases: Readonly<Record<string, Case>> = {
    'spending coins with a coupon': {
      earlier: [useCoupon],
      choose: spendCoins,
      call: pricing,
      isApplied: ({ coinAmount }) => coinAmount === 331,
    },
    'applying a coupon with coins': {
      earlier: [spendCoins],
      choose: useCoupon,
      call: couponCall,
      isApplied: ({ cartData }) => cartData?.totalAmount === 381.5,
    },
    'removing the coupon': {
      earlier: [useCoupon, spendCoins],
      choose: dropCoupon,
      call: couponCall,
      isApplied: ({ coinAmount }) => coinAmount === 390,
    },
    'selecting a branch for pickup': {
      choose: collectAtBranch,
      call: addressCall,
      isApplied: ({ cartData }) => cartData?.shippingFee === 0,
    },
    'selecting an address in another country': {
      choose: async () => sendTo(addresses.berlin, 'DE'),
      call: addressCall,
      isApplied: ({ cartData }) => cartData?.currency === 'EUR',
    },
    'selecting a card': {
      choose: () => payWith(testCards.visa),
      call: '/api/marketplace/cart/addPaymentMethod',
      isApplied: ({ paymentInfo }) => paymentInfo?.creditCardSuffix === '4242',
    },
  }
  const summaryOf = (cart: CartData | null) => ({
    totalAmount: cart?.totalAmount,
    coupon: cart?.discountDetail?.discountCode,
    address: cart?.shippingAddress?.id,
  })

  test.each(Object.entries(cases))(
    'shows the right price or an error after %s',
    async (_, { earlier = [], choose, call, isApplied }) => {
      for (const [name, fault] of faults) {
        sandbox.reset()
        await signInAs('member@velmor.example')
        await openCheckout()
        for (const chooseEarlier of earlier) await settledAfter(await chooseEarlier())
        const choice = await choose()
        const failures = countFailures()
        sandbox.addFaults(fault(call))
        const state = await settledAfter(choice)
        sandbox.clearFaults()
        const { data: cart } = await shop().getCart(state.coinAmount)
        expect({ name, ...summaryOf(state.cartData ?? cart) }).toEqual({ name, ...summaryOf(cart) })
        expect({ name, status: state.status }).toEqual({ name, status: state.cartData ? 'success' : 'failure' })
        const isAppliedOrReported = isApplied(state) || (name !== 'none' && failures() > 0)
        expect({ name, isAppliedOrReported }).toEqual({ name, isAppliedOrReported: true })
        bloc.close()
      }
    },
  )

  function countFailures(): () => number {
    let count = 0
    bloc.subscribe((before, now) => {
      const isNew = ([name, value]: [string, unknown]) => value === 'failure' && Reflect.get(before, name) !== value
      count += Object.entries(now).filter(isNew).length
    })
    return () => count
  }
})

test('restores the card but not the installment plan when the checkout opens again', async () => {
  await signInAs('member@velmor.example')
  sandbox.addFaults({ path: '/api/users/features', status: 500 }) // the checkout must ignore this error
  const lines = { [products.standardTest]: 1 }
  await openCheckout(lines)
  expect((await settledAfter(await payWith(testCards.visa))).paymentInfo).toMatchObject({ creditCardSuffix: '4242' })
  bloc.close()
  const state = await openCheckout(lines)
  expect(state).toMatchObject({ status: 'success', paymentInfo: { method: 'CREDIT_CARD', creditCardSuffix: '4242' } })

  expect((await settledAfter(payInMonths)).paymentInfo).toMatchObject({ cardName: { en: 'Siam Lotus Bank' } })
  bloc.close()
  expect(await openCheckout(lines)).toMatchObject({ status: 'success', paymentInfo: null })
})

test('removes the installment plan if coins reduce the price too much', async () => {
  await signInAs('member@velmor.example')
  await openCheckout({ [products.vitamins]: 8 })
  expect((await settledAfter(payInMonths)).paymentInfo).toMatchObject({
    method: 'INSTALLMENT',
    installmentTermsLength: 6,
  })
  const state = await settledAfter(await spendCoins())
  expect([state.paymentInfo, nextStep(state)]).toEqual([null, 'choosePayment'])
})

describe('placing an order', () => {
  beforeEach(() => signInAs('member@velmor.example'))

  async function readyToOrder(card = testCards.visa) {
    await openCheckout()
    return settledAfter(await payWith(card), await useCoupon(), await spendCoins())
  }
  const orderAgain = new MarketplaceCheckoutPlaceOrder({ isAgreed: true })

  test('sends one order for the displayed price after several taps', async () => {
    const { cartData } = await readyToOrder()
    const { placeOrderStatus, placedOrder } = await settledAfter(placeOrder, placeOrder)
    await settledAfter(placeOrder)
    expect(placeOrderStatus).toBe('success')
    expect(placedOrder).toMatchObject({ paymentStatus: 'SUCCESSFUL', order: { totalAmount: cartData?.totalAmount } })
    expect(ordersSent()).toEqual([{ profileId: 2001, coinDiscount: 331 }])
  })

  const cartCall = '/api/marketplace/cart/detail'
  interface ServerCart {
    readonly totalAmount: number
    readonly products: readonly object[]
    readonly coinDiscountDetail: object
  }

  test.each<
    [name: string, change: (cart: ServerCart) => Partial<ServerCart> | null, isSent: boolean, isPrice?: boolean]
  >([
    ['asks before it orders for a higher price', ({ totalAmount }) => ({ totalAmount: totalAmount + 1 }), false, true],
    ['orders for a lower price', ({ totalAmount }) => ({ totalAmount: totalAmount - 1 }), true],
    ['ignores the order of the products', ({ products: lines }) => ({ products: lines.toReversed() }), true],
    ['does not order if a product is missing', ({ products: lines }) => ({ products: lines.slice(1) }), false],
    [
      'ignores a new limit for coins',
      ({ coinDiscountDetail: coins }) => ({ coinDiscountDetail: { ...coins, upperLimitAmount: 9 } }),
      true,
    ],
    ['orders if the cart fails to load', () => null, true],
  ])('%s', async (_, change, isSent, isPrice = false) => {
    await openCheckout({ [products.vitamins]: 1, [products.standardTest]: 1 })
    const { cartData, coinAmount } = await settledAfter(await payWith(testCards.visa), await spendCoins())
    const client = new DioVelmorClient(build().BASE_URL)
    const reply = Object(await client.post(cartCall, { profileId: 2001, coinDiscountAmount: coinAmount }))
    const changes = change(reply.data)
    const body = { ...reply, data: { ...reply.data, ...changes } }
    sandbox.addFaults({ path: cartCall, ...(changes ? { body } : { status: 500 }) })
    const state = await settledAfter(placeOrder)
    expect(state.placeOrderStatus).toBe(isSent ? 'success' : 'changed')
    expect(state.formerAmount).toBe(isPrice ? cartData?.totalAmount : null)
    expect(ordersSent()).toHaveLength(isSent ? 1 : 0)
    // The customer now sees the new cart, and confirms it.
    if (!isSent) expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('success')
  })

  test('asks only once about a new address if the payment options fail to load', async () => {
    await readyToOrder()
    const { data } = await shop().updatePickupAddressToCart(contact, 61)
    await shop().addShippingAddressToCart(data?.id ?? 0)
    sandbox.addFaults({ path: '/api/marketplace/cart/paymentOptions', status: 500 })
    const state = await settledAfter(placeOrder)
    expect(state).toMatchObject({ placeOrderStatus: 'changed', shippingAddress: { id: data?.id } })
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('success')
  })

  test('names the order that it has found after a lost response, and offers to order what is left in the cart', async () => {
    await readyToOrder()
    sandbox.addFaults({ path: orderCall, loseResponse: true, times: 1 })
    const { unconfirmed, cartData } = await settledAfter(placeOrder)
    expect(unconfirmed?.result?.order?.orderDetail).toMatchObject([{ productId: products.vitamins, quantity: 2 }])
    expect(cartData?.products).toEqual([])
    await shop().addToCart(products.vitamins)
    await settledAfter(new MarketplaceCheckoutLoaded())
    expect((await settledAfter(orderAgain)).placedOrder?.paymentStatus).toBe('SUCCESSFUL')
  })

  const usedCard = { path: orderCall, body: { status: 'error', message: 'token was already used' } }

  test('finds the order if the phone has sent it twice, after the server had refused an earlier one', async () => {
    await readyToOrder()
    sandbox.addFaults({ path: orderCall, body: { status: 'error', message: 'Only 1 left' }, times: 1 })
    expect((await settledAfter(placeOrder)).errorMessage).toBe('Only 1 left')
    sandbox.addFaults({ ...usedCard, loseResponse: true, times: 1 })
    expect((await settledAfter(placeOrder)).unconfirmed?.result?.paymentStatus).toBe('SUCCESSFUL')
  })

  test('finds the order although the server also lists an invalid one', async () => {
    await readyToOrder()
    const order = {
      orderHash: 'VS1',
      paymentStatus: 'SUCCESSFUL',
      createdAt: new Date(Date.now() + 1000).toISOString(),
    }
    const body = { status: 'success', data: [order, { orderHash: 1 }] }
    sandbox.addFaults({ path: orderCall, drop: true, times: 1 }, { path: '/api/marketplace/order/all', body })
    expect((await settledAfter(placeOrder)).unconfirmed?.result?.order?.orderHash).toBe('VS1')
  })

  test('keeps the card after an order, and asks for it again if the server refuses it then', async () => {
    await readyToOrder()
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('success')
    bloc.close()
    expect(nextStep(await openCheckout())).toBe('placeOrder')
    sandbox.addFaults(usedCard)
    const refused = await settledAfter(placeOrder)
    expect([refused.placeOrderStatus, refused.unconfirmed, nextStep(refused)]).toEqual([
      'failure',
      null,
      'choosePayment',
    ])
    bloc.close()
    expect(nextStep(await openCheckout())).toBe('choosePayment')
    sandbox.clearFaults()
    expect((await settledAfter(await payWith(testCards.visa), placeOrder)).placeOrderStatus).toBe('success')
  })

  test('keeps the card after an unclear order, and asks only once if the server then refuses the card', async () => {
    await readyToOrder()
    sandbox.addFaults({ path: orderCall, drop: true, times: 1 })
    const unclear = await settledAfter(placeOrder)
    expect([unclear.unconfirmed?.isEarlier, nextStep(unclear)]).toEqual([false, 'placeOrder'])
    sandbox.addFaults(usedCard)
    const refused = await settledAfter(orderAgain)
    expect([refused.unconfirmed?.result, nextStep(refused)]).toEqual([null, 'choosePayment'])
    sandbox.clearFaults()
    await settledAfter(orderAgain)
    await settledAfter(await payWith(testCards.visa), placeOrder)
    expect(bloc.state.placedOrder?.paymentStatus).toBe('SUCCESSFUL')
  })

  test("asks before the next order while the customer has not finished a payment on the bank's page", async () => {
    await readyToOrder(testCards.mastercard)
    expect((await settledAfter(placeOrder)).placedOrder).toMatchObject({
      paymentStatus: 'PENDING',
      authorizeUri: expect.stringContaining('http'),
    })
    bloc.close()
    await openCheckout()
    expect((await settledAfter(placeOrder)).unconfirmed).toMatchObject({ isEarlier: true, result: null })
    // The card has already been sent to the bank.
    const refused = await settledAfter(orderAgain)
    expect([refused.errorMessage, refused.unconfirmed, nextStep(refused)]).toEqual([
      'token was already used',
      null,
      'choosePayment',
    ])
    const asked = await settledAfter(await payWith(testCards.visa), placeOrder)
    expect(asked.unconfirmed).toMatchObject({ isEarlier: true, result: null })
    expect((await settledAfter(orderAgain)).placedOrder?.paymentStatus).toBe('SUCCESSFUL')
  })

  test.each([
    ['the response arrives', {}],
    ['the response is lost', { loseResponse: true }],
  ])('asks for another card if the bank declines the payment and %s', async (_, fault) => {
    await readyToOrder(testCards.declined)
    sandbox.addFaults({ path: orderCall, times: 1, ...fault })
    const { placeOrderStatus, unconfirmed, paymentInfo } = await settledAfter(placeOrder)
    expect([placeOrderStatus, unconfirmed, paymentInfo]).toEqual(['failure', null, null])
    // The server keeps the declined card in the cart.
    bloc.close()
    expect(nextStep(await openCheckout())).toBe('choosePayment')
  })

  test("does not take a declined order for the next one if the phone's clock is slow", async () => {
    await readyToOrder(testCards.declined)
    const serverClock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3 * 60_000)
    await settledAfter(placeOrder)
    serverClock.mockRestore()
    sandbox.addFaults({ path: orderCall, drop: true, times: 1 })
    const { unconfirmed } = await settledAfter(await payWith(testCards.visa), placeOrder)
    expect(unconfirmed).toMatchObject({ isEarlier: false, result: null })
  })
})

test.each([
  ['DE', addresses.berlin, 'EUR'],
  ['TH', addresses.home, 'THB'],
])('switches from the international region to the region of an address in %s', async (country, id, currency) => {
  await signInAs('member@velmor.example')
  await openCheckout()
  await settledAfter(sendTo(id, country))
  bloc.close()
  const international = () => userRepository.setRegion({ key: 'INTER', currency: 'USD', countryCodes: [] })
  international()
  bloc = new MarketplaceCheckoutBloc()
  expect((await settledAfter(new MarketplaceCheckoutLoaded())).cartData?.currency).toBe(currency)
  international()
  const state = await settledAfter(sendTo(id, country))
  expect([state.cartData?.currency, userRepository.currency]).toEqual([currency, currency])
})

test('opens in the international region if the request for the region of the address fails', async () => {
  await signInAs('member@velmor.example')
  await openCheckout()
  userRepository.setRegion({ key: 'INTER', currency: 'USD', countryCodes: [] })
  sandbox.addFaults({ path: '/api/location/country', body: { status: 'error' } })
  expect((await settledAfter(new MarketplaceCheckoutLoaded())).status).toBe('success')
  expect((await settledAfter(sendTo(addresses.berlin, 'DE'))).addShippingAddressStatus).toBe('failure')
})

test.each([
  ['no address', null],
  ['an address without ID', { fullName: 'Napat', address: '1 Rama IV', country: 'TH' }],
])('keeps the selected address if the cart contains %s', async (_, shippingAddress) => {
  await signInAs('member@velmor.example')
  sandbox.addFaults({
    path: '/api/marketplace/cart/detail',
    body: { status: 'success', data: { products: [], locationKey: 'TH', shippingAddress } },
  })
  expect(nextStep(await openCheckout())).toBe('addShippingAddress')
  expect(nextStep(await settledAfter(sendTo(addresses.home)))).toBe('choosePayment')
  expect((await settledAfter(new MarketplaceCheckoutLoaded())).shippingAddress.id).toBe(addresses.home)
  userRepository.setRegion({ key: 'DE', currency: 'EUR', countryCodes: ['DE'] })
  expect(nextStep(bloc.state)).toBe('changeShippingAddress')
  const state = await settledAfter(new MarketplaceCheckoutLoaded({ hasNoAddress: true }))
  expect(nextStep(state)).toBe('addShippingAddress')
})

test('saves a selected address only if it is new or edited', async () => {
  await signInAs('member@velmor.example')
  const { cartData } = await openCheckout()
  const { data } = await shop().getAddresses()
  const home = resultOf(data.find(({ id }) => id === cartData?.shippingAddress?.id) ?? missing('saved address'))
  if (!home) throw new Error('The address is incomplete')
  const saves = () => sandbox.requests('/api/marketplace/cart/addShippingAddress').length
  await settledAfter(new MarketplaceCheckoutShippingAddressChanged(home))
  expect(saves()).toBe(0)
  await settledAfter(new MarketplaceCheckoutShippingAddressChanged({ ...home, phoneNumber: '0899999999' }))
  expect(saves()).toBe(1)

  // After a lost response, the server may have saved the other address.
  sandbox.addFaults({ path: '/api/marketplace/cart/addShippingAddress', loseResponse: true, times: 1 })
  const release = sandbox.hold('/api/marketplace/cart/detail')
  bloc.add(sendTo(addresses.berlin, 'DE'))
  await until(() => bloc.state.addShippingAddressStatus === 'failure')
  bloc.add(new MarketplaceCheckoutShippingAddressChanged(home))
  release()
  await untilIdle()
  expect(saves()).toBe(3)
})

test('asks guests for an address before the order', async () => {
  await continueAsGuest()
  const state = await openCheckout()
  expect([nextStep(state), state.cartData?.coinDiscountDetail]).toEqual(['addShippingAddress', null])
  expect(nextStep(await settledAfter(await collectAtBranch()))).toBe('choosePayment')
  const { placedOrder } = await settledAfter(await payWith(testCards.visa), placeOrder)
  expect(placedOrder).toMatchObject({ paymentStatus: 'SUCCESSFUL', order: { totalAmount: 780 } })
})

test('sends only the necessary requests when the customer places an order', async () => {
  await signInAs('member@velmor.example')
  await openCheckout()
  await settledAfter(await payWith(testCards.visa))
  const before = sandbox.requests().length
  await settledAfter(placeOrder)
  const calls = sandbox.requests().map(({ path }) => path)
  expect(calls.slice(before, calls.indexOf(orderCall))).toEqual(['/api/marketplace/cart/detail'])
})
