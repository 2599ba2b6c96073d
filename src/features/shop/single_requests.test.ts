import { testCards } from '../../../sandbox/areas/card_vault'
import { letAttemptsAge, testSingleRequest } from '../../../sandbox/single_requests'
import { stateAfter, until, untilIdle, useSandbox } from '../../../sandbox/test_helpers'
import { continueAsGuest, createCardToken, signInAs } from '../../../sandbox/test_users'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
import { attemptsInProgress } from '../../api/single_request'
import { AuthenticationRepository } from '../../authentication/authentication_repository'
import { takeGuestOrder, unseenOrder } from '../../authentication/guest_order'
import { startMemberSession } from '../../authentication/member_session'
import { userRepository } from '../../session/user_repository'
import { isInProgress } from './checkout/checkout_steps'
import {
  MarketplaceCheckoutBloc,
  MarketplaceCheckoutLoaded,
  MarketplaceCheckoutPlaceOrder,
} from './checkout/marketplace_checkout_bloc'

const sandbox = useSandbox()
const shop = () => new MarketplaceRepository()

async function fillCart() {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  await shop().deepLinkUpdateCart([{ productId: 8, quantity: 2 }])
  const contact = { fullName: 'Napat', email: 'member@velmor.example', phoneNumber: '0812345671' }
  const { data } = await shop().updatePickupAddressToCart(contact, 61)
  await shop().addShippingAddressToCart(data?.id ?? 0)
  await shop().addCreditCardPaymentMethodToCart('4242', await createCardToken(testCards.visa))
}

async function placeOrder(taps: number) {
  const bloc = new MarketplaceCheckoutBloc()
  const { earlierOrder } = await stateAfter(
    bloc,
    new MarketplaceCheckoutLoaded(),
    ({ status }) => status !== 'inProgress',
  )
  if (earlierOrder) return earlierOrder.outcome === 'done' ? 'done' : 'pending'
  for (let tap = 1; tap < taps; tap += 1) bloc.add(new MarketplaceCheckoutPlaceOrder())
  const state = await stateAfter(bloc, new MarketplaceCheckoutPlaceOrder(), (now) => !isInProgress(now))
  bloc.close()
  if (state.placeOrderStatus === 'unclear') return 'unclear'
  if (state.placeOrderStatus === 'failure') return 'refused'
  const outcome =
    state.earlierOrder?.outcome ?? (state.placedOrder?.paymentStatus === 'SUCCESSFUL' ? 'done' : 'pending')
  return outcome
}

describe.each([
  ['a member', () => signInAs('member@velmor.example')],
  ['a guest', continueAsGuest],
])('as %s', (_, signIn) => {
  testSingleRequest('an order', sandbox, {
    call: '/api/marketplace/cart/placeOrder',
    lookup: '/api/marketplace/order/all',
    start: async () => {
      await signIn()
      await fillCart()
    },
    send: placeOrder,
    count: async () => (await shop().getOrders()).data.length,
    delayPayment: () => sandbox.changeState({ newOrderStatus: 'PENDING' }),
  })
})

test('places an order in installments once if the app restarts while the server still works', async () => {
  await signInAs('member@velmor.example')
  await fillCart()
  await shop().deepLinkUpdateCart([{ productId: 1, quantity: 1 }])
  await shop().addInstallmentPaymentMethodToCart('installment_lotus', 6)
  const { length: before } = (await shop().getOrders()).data
  const call = '/api/marketplace/cart/placeOrder'
  const release = sandbox.hold(call, { loseResponse: true, hang: true, times: 1 })
  void placeOrder(1)
  await until(() => sandbox.requests(call).length > 0)
  attemptsInProgress.clear()
  await placeOrder(1)
  release()
  await untilIdle()
  expect((await shop().getOrders()).data).toHaveLength(before + 1)
})

test.each([
  ['a paid order', true, false, { isPaid: true, orderHash: expect.any(String) }],
  ['an order that the server is still processing', false, false, { isPaid: false, orderHash: null }],
  ['an older order that the app can not look up', true, true, { isPaid: false, orderHash: null }],
])('tells a member about %s from before the sign-in', async (_, isProcessed, isLookupDown, order) => {
  await continueAsGuest()
  await fillCart()
  const call = '/api/marketplace/cart/placeOrder'
  const release = sandbox.hold(call, { loseResponse: true, hang: true })
  void placeOrder(1)
  await until(() => sandbox.requests(call).length > 0)
  if (isProcessed) release()
  await untilIdle()
  if (isLookupDown) {
    await letAttemptsAge()
    sandbox.addFaults({ path: '/api/marketplace/order/all', status: 500 })
  }
  const { data } = await new AuthenticationRepository().logInWithEmail('member@velmor.example', 'velmor123')
  await startMemberSession({ token: null, ...data[0] })
  await unseenOrder.init() // as after a restart of the app
  expect(takeGuestOrder()).toMatchObject(order)
  expect(takeGuestOrder()).toBeNull()
})
