import { testCards } from '../../../../sandbox/areas/card_vault'
import type { Fault } from '../../../../sandbox/controls'
import { until, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, createCardToken, signInAs } from '../../../../sandbox/test_users'
import type { CartData } from '../../../api/shop/cart'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { cardInCart } from '../../../api/shop/order_request'
import type { EventOf } from '../../../core/bloc'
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

async function collectAtBranch() {
  const contact = { fullName: 'Napat', email: 'member@velmor.example', phoneNumber: '0812345671' }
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
  const historyCall = '/api/marketplace/order/all'
  /** Prevents the app from finding out whether an order was placed. */
  const hideOrderOutcome = () =>
    sandbox.addFaults({ path: orderCall, loseResponse: true }, { path: historyCall, drop: true, skip: 1 })

  test('sends one order for the displayed price after several taps', async () => {
    const { cartData } = await readyToOrder()
    const { placeOrderStatus, placedOrder } = await settledAfter(placeOrder, placeOrder)
    await settledAfter(placeOrder)
    expect(placeOrderStatus).toBe('success')
    expect(placedOrder).toMatchObject({ paymentStatus: 'SUCCESSFUL', order: { totalAmount: cartData?.totalAmount } })
    expect(ordersSent()).toEqual([{ profileId: 2001, coinDiscount: 331 }])
  })

  test('shows the new price instead of ordering if the cart has changed', async () => {
    await readyToOrder()
    await shop().deepLinkUpdateCart([{ productId: products.vitamins, quantity: 3 }])
    const { placeOrderStatus, cartData } = await settledAfter(placeOrder)
    expect([placeOrderStatus, cartData?.subtotal, ordersSent()]).toEqual(['changed', 1170, []])
    expect((await settledAfter(placeOrder)).placedOrder?.order?.totalAmount).toBe(cartData?.totalAmount)
  })

  test.each([
    ['a lost response', {}],
    ['a response without data', { body: { status: 'success', data: {} } }],
  ])('finds the order after %s', async (_, fault) => {
    await readyToOrder()
    sandbox.addFaults({ path: orderCall, loseResponse: true, ...fault })
    const state = await settledAfter(placeOrder)
    expect(state).toMatchObject({ placeOrderStatus: 'success', placedOrder: { paymentStatus: 'SUCCESSFUL' } })
    expect(ordersSent()).toHaveLength(1)
  })

  test('looks for an order with an unknown outcome before sending another one', async () => {
    await readyToOrder()
    hideOrderOutcome()
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('unclear')
    sandbox.clearFaults()
    expect(await settledAfter(placeOrder)).toMatchObject({ earlierOrder: { outcome: 'done' }, placedOrder: null })
    expect(ordersSent()).toHaveLength(1)
  })

  test('reports a paid earlier order when the checkout opens, and a pending one before the next order', async () => {
    await readyToOrder()
    sandbox.changeState({ newOrderStatus: 'PENDING' })
    hideOrderOutcome()
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('unclear')
    bloc.close()
    sandbox.clearFaults()
    expect(await openCheckout()).toMatchObject({ status: 'success', earlierOrder: null })
    const { earlierOrder } = await settledAfter(placeOrder)
    expect(earlierOrder).toMatchObject({ outcome: 'pending', isAnswered: false })
    bloc.close()
    sandbox.changeState({ orderStatuses: ['SUCCESSFUL'] })
    await shop().getOrder(earlierOrder?.result.order?.orderHash ?? '')
    expect((await openCheckout()).earlierOrder?.outcome).toBe('done')
    bloc.close()
    expect((await openCheckout()).earlierOrder).toBeNull()
    expect(ordersSent()).toHaveLength(1)
  })

  test('reports an earlier order even if the price fails to load', async () => {
    await readyToOrder()
    hideOrderOutcome()
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('unclear')
    sandbox.clearFaults()
    sandbox.addFaults({ path: '/api/marketplace/cart/detail', drop: true })
    expect((await settledAfter(placeOrder)).earlierOrder?.outcome).toBe('done')
    expect(ordersSent()).toHaveLength(1)
  })

  test('orders again during a pending payment only if the customer confirms', async () => {
    await readyToOrder(testCards.mastercard)
    expect((await settledAfter(placeOrder)).placedOrder).toMatchObject({ paymentStatus: 'PENDING' })
    bloc.close()
    // The card token of the first order is used up.
    expect(nextStep(await openCheckout())).toBe('choosePayment')
    const { earlierOrder } = await settledAfter(placeOrder)
    expect([earlierOrder?.outcome, earlierOrder?.isAnswered, ordersSent().length]).toEqual(['pending', true, 1])
    await settledAfter(await payWith(testCards.visa))
    await settledAfter(new MarketplaceCheckoutPlaceOrder({ isAnother: true }))
    expect([bloc.state.placedOrder?.paymentStatus, ordersSent().length]).toEqual(['SUCCESSFUL', 2])
  })

  test('asks for another card before the next order if the response to a pending order was lost', async () => {
    await readyToOrder(testCards.mastercard)
    sandbox.addFaults({ path: orderCall, loseResponse: true, times: 1 })
    const pending = await settledAfter(placeOrder)
    expect([pending.earlierOrder?.outcome, nextStep(pending)]).toEqual(['pending', 'choosePayment'])
    await settledAfter(new MarketplaceCheckoutPlaceOrder({ isAnother: true }))
    expect(ordersSent()).toHaveLength(1)
    // The customer has already agreed to a second order.
    await settledAfter(await payWith(testCards.visa), placeOrder)
    expect([bloc.state.placedOrder?.paymentStatus, ordersSent().length]).toEqual(['SUCCESSFUL', 2])
  })

  test('sends the order again after a lost request only if the customer confirms', async () => {
    await readyToOrder()
    const before = (await shop().getOrders()).data.length
    sandbox.addFaults({ path: orderCall, drop: true, times: 1 })
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('unclear')
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('unclear')
    const orderAgain = new MarketplaceCheckoutPlaceOrder({ isAnother: true })
    expect((await settledAfter(orderAgain)).placeOrderStatus).toBe('success')
    expect((await shop().getOrders()).data).toHaveLength(before + 1)
  })

  test('sends no order while the order history fails to load', async () => {
    await readyToOrder()
    sandbox.addFaults({ path: historyCall, drop: true })
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('failure')
    expect(ordersSent()).toEqual([])
  })

  test('asks for another card if the bank declines the payment, but the response is lost', async () => {
    await readyToOrder(testCards.declined)
    sandbox.addFaults({ path: orderCall, loseResponse: true, times: 1 })
    const declined = await settledAfter(placeOrder)
    expect([declined.placeOrderStatus, nextStep(declined)]).toEqual(['failure', 'choosePayment'])

    await payWith(testCards.declined).then((chosen) => settledAfter(chosen))
    hideOrderOutcome()
    expect((await settledAfter(placeOrder)).placeOrderStatus).toBe('unclear')
    sandbox.clearFaults()
    bloc.close()
    expect(nextStep(await openCheckout())).toBe('choosePayment')
  })

  test('asks for another card if the bank declines the payment', async () => {
    await readyToOrder(testCards.declined)
    const state = await settledAfter(placeOrder)
    expect(state).toMatchObject({
      placeOrderStatus: 'failure',
      errorMessage: 'Your bank declined the payment. Please try another card.',
      placedOrder: null,
    })
    expect(nextStep(state)).toBe('choosePayment')

    // The server keeps the declined card in the cart, even if the app restarts.
    await cardInCart.init()
    expect(nextStep(await settledAfter(new MarketplaceCheckoutLoaded()))).toBe('choosePayment')
    expect((await settledAfter(await payWith(testCards.mastercard), placeOrder)).placedOrder).toMatchObject({
      paymentStatus: 'PENDING',
      authorizeUri: expect.stringContaining('http'),
    })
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

test('saves a selected address only if it is new or edited', async () => {
  await signInAs('member@velmor.example')
  const { cartData } = await openCheckout()
  const { data } = await shop().getAddresses()
  const home = resultOf(data.find(({ id }) => id === cartData?.shippingAddress?.id) ?? fail())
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
  expect(calls.slice(before, calls.indexOf(orderCall))).toEqual([
    '/api/marketplace/cart/detail',
    '/api/marketplace/order/all',
  ])
})
