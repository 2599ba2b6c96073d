import { testCards } from '../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../sandbox/for_tests'
import { testSingleRequest } from '../../../sandbox/single_requests'
import { goOnAsGuest, signInAs, tokenOf } from '../../../sandbox/visitors'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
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
  await shop().addCreditCardPaymentMethodToCart('4242', await tokenOf(testCards.visa))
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
  ['a guest', goOnAsGuest],
])('of %s', (_, arrive) => {
  testSingleRequest('an order', sandbox, {
    call: '/api/marketplace/cart/placeOrder',
    lookup: '/api/marketplace/order/all',
    start: async () => {
      await arrive()
      await fillCart()
    },
    send: placeOrder,
    count: async () => (await shop().getOrders()).data.length,
    delayPayment: () => sandbox.state({ placedOrders: 'PENDING' }),
  })
})
