import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { createCardToken, signInAs } from '../../../../sandbox/test_users'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { phone } from '../../../platform/phone'
import {
  MarketplacePaymentProcessingBloc,
  MarketplacePaymentProcessingLoaded,
  type MarketplacePaymentProcessingState,
} from './marketplace_payment_processing_bloc'

const sandbox = useSandbox()
const call = '/api/marketplace/order/hash/'

async function placeUnconfirmedOrder(): Promise<string> {
  await signInAs('member@velmor.example')
  const shop = new MarketplaceRepository()
  await shop.addToCart(20)
  await shop.addShippingAddressToCart(801)
  await shop.addCreditCardPaymentMethodToCart('4444', await createCardToken('5555555555554444'))
  return (await shop.placeOrder(null)).data?.order?.orderHash ?? ''
}

const process = (orderHash: string, isExpected: (state: MarketplacePaymentProcessingState) => boolean) =>
  stateAfter(new MarketplacePaymentProcessingBloc(), new MarketplacePaymentProcessingLoaded({ orderHash }), isExpected)

const purchases = () => phone.events().filter((event) => 'event' in event && event.event === 'purchase').length

test.each([
  ['a lost connection', { drop: true, times: 2 }],
  ['a server error', { status: 500, times: 1 }],
  ['a refused request', { body: { status: 'error', message: 'Later' }, times: 1 }],
  ['a response without an order', { body: { status: 'success' }, times: 1 }],
  ['an unreadable response', { body: 'busy', times: 1 }],
])('continues to check the payment after %s', async (_, fault) => {
  const orderHash = await placeUnconfirmedOrder()
  const before = purchases()
  sandbox.changeState({ orderStatuses: ['INITIAL', 'PENDING', 'SUCCESSFUL'] })
  sandbox.addFaults({ path: call, ...fault })
  const isDecided = ({ status }: MarketplacePaymentProcessingState) => status === 'success' || status === 'error'
  expect(await process(orderHash, isDecided)).toMatchObject({ status: 'success', orderData: { orderHash } })
  expect(purchases()).toBe(before + 1)
})

test.each([
  ['FAILED', { orderData: { paymentStatus: 'FAILED' } }],
  ['CANCELLED', { orderData: null }],
  ['EXPIRED', { orderData: null }],
  ['REFUNDED', { orderData: null }],
] as const)('reports a failed payment for the status %s', async (status, outcome) => {
  const orderHash = await placeUnconfirmedOrder()
  sandbox.changeState({ orderStatuses: [status] })
  expect(await process(orderHash, (state) => state.status === 'error')).toMatchObject(outcome)
})

test('reports a timeout, and stops after five requests', async () => {
  const orderHash = await placeUnconfirmedOrder()
  const bloc = new MarketplacePaymentProcessingBloc()
  await stateAfter(
    bloc,
    new MarketplacePaymentProcessingLoaded({ orderHash }),
    ({ status }) => status === 'timeExceeded',
  )
  await untilIdle()
  expect(sandbox.requests(call)).toHaveLength(5)
  expect(bloc.state.status).toBe('timeExceeded')
})
