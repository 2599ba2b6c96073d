import { testCards } from '../../../sandbox/areas/card_vault'
import { outcomeOf, testSingleRequest } from '../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { continueAsGuest, createCardToken, signInAs } from '../../../sandbox/test_users'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
import { userRepository } from '../../session/user_repository'
import { isInProgress } from './checkout/checkout_steps'
import {
  MarketplaceCheckoutBloc,
  MarketplaceCheckoutLoaded,
  MarketplaceCheckoutPaymentMethodCreditCardSelected,
  MarketplaceCheckoutPaymentMethodInstallmentSelected,
  MarketplaceCheckoutPlaceOrder,
  type MarketplaceCheckoutState,
} from './checkout/marketplace_checkout_bloc'

const sandbox = useSandbox()
const shop = () => new MarketplaceRepository()

async function fillCart() {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  await shop().deepLinkUpdateCart([{ productId: 1, quantity: 1 }])
  const contact = { fullName: 'Napat', email: 'member@velmor.example', phoneNumber: '0812345671' }
  const { data } = await shop().updatePickupAddressToCart(contact, 61)
  await shop().addShippingAddressToCart(data?.id ?? 0)
}

const newCard = async () =>
  new MarketplaceCheckoutPaymentMethodCreditCardSelected({
    creditCardSuffix: '4242',
    creditCardToken: await createCardToken(testCards.visa),
  })
const newPlan = async () =>
  new MarketplaceCheckoutPaymentMethodInstallmentSelected({
    selectedSourceType: 'installment_lotus',
    selectedInstallmentTermsLength: 6,
  })

async function order(choosePayment: typeof newCard | typeof newPlan, taps = 1, isAgreed = false) {
  const bloc = new MarketplaceCheckoutBloc()
  const isReady = (state: MarketplaceCheckoutState) => !isInProgress(state)
  await stateAfter(bloc, new MarketplaceCheckoutLoaded(), isReady)
  await stateAfter(bloc, await choosePayment(), isReady)
  const event = new MarketplaceCheckoutPlaceOrder({ isAgreed })
  for (let tap = 1; tap < taps; tap += 1) bloc.add(event)
  const { unconfirmed, placedOrder } = await stateAfter(bloc, event, isReady)
  bloc.close()
  if (unconfirmed) return outcomeOf(unconfirmed)
  if (!placedOrder) return 'refused'
  return placedOrder.paymentStatus === 'SUCCESSFUL' ? 'done' : 'unclear'
}

const signInAsMember = () => signInAs('member@velmor.example')
const countOrders = async () => (await shop().getOrders()).data.length
const orderCall = '/api/marketplace/cart/placeOrder'

describe.each([
  ['a member with a card', signInAsMember, newCard],
  ['a guest with a card', continueAsGuest, newCard],
  ['a member with an installment plan', signInAsMember, newPlan],
])('%s', (_, signIn, choosePayment) => {
  testSingleRequest('an order', sandbox, {
    call: orderCall,
    lookup: '/api/marketplace/order/all',
    isPayment: true,
    start: async () => {
      await signIn()
      await fillCart()
      sandbox.changeState({ newOrderStatus: 'SUCCESSFUL' })
    },
    send: (taps, isAgreed) => order(choosePayment, taps, isAgreed),
    count: countOrders,
    delayPayment: () => sandbox.changeState({ newOrderStatus: 'PENDING' }),
  })
})

test('asks before the next order if the outcome of an order from before the sign-in is unknown', async () => {
  await continueAsGuest()
  await fillCart()
  sandbox.addFaults({ path: orderCall, drop: true, times: 1 })
  expect(await order(newCard)).toBe('unclear')
  await signInAsMember()
  await fillCart()
  const before = await countOrders()
  expect(await order(newCard)).toBe('unclear')
  expect(await countOrders()).toBe(before)
  expect(await order(newCard, 1, true)).toBe('done')
})
