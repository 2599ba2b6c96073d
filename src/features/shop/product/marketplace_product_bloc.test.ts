import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/for_tests'
import { goOnAsGuest, signInAs } from '../../../../sandbox/visitors'
import { phone } from '../../../platform/phone'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import type { MarketplaceProductPageArguments } from '../route_arguments'
import {
  MarketplaceProductAddToCart,
  MarketplaceProductBloc,
  MarketplaceProductFetched,
  type MarketplaceProductState,
} from './marketplace_product_bloc'

const sandbox = useSandbox()
const adding = '/api/marketplace/cart/addToCart'
const isLoaded = ({ status }: MarketplaceProductState) => status === 'success' || status === 'failure'
const isAdded = ({ addToCartStatus }: MarketplaceProductState) => ['success', 'failure'].includes(addToCartStatus)

async function openProduct(asked: MarketplaceProductPageArguments) {
  const bloc = new MarketplaceProductBloc()
  await stateAfter(bloc, new MarketplaceProductFetched(asked), isLoaded)
  return bloc
}

test('a product opens by its key or its id, and counts as seen once', async () => {
  await signInAs('member@velmor.example')
  const views = () => phone.events().filter((event) => 'event' in event && event.event === 'view_item').length
  const before = views()
  const bloc = await openProduct({ productKey: 'premium' })
  expect(bloc.state).toMatchObject({ product: { id: 1, price: 12_900 }, flashSalesStatus: { status: 'LIVE' } })

  sandbox.faults({ path: '/marketplace/flash-sale/status', status: 500 })
  await stateAfter(bloc, new MarketplaceProductFetched({ productId: 1 }), isLoaded)
  expect(bloc.state).toMatchObject({ status: 'success', product: { productKey: 'premium' }, flashSalesStatus: null })
  expect(views()).toBe(before + 1)
})

test.each<[string, MarketplaceProductPageArguments, string]>([
  ['is not there', { productKey: 'moon-dust' }, 'Product not found'],
  ['would need another address', { productKey: '..' }, ''],
  ['was never named', {}, ''],
])('a product that %s does not open', async (_, asked, errorMessage) => {
  await goOnAsGuest()
  expect((await openProduct(asked)).state).toMatchObject({ status: 'failure', errorMessage, product: null })
})

test('a double tap puts one piece into the cart; what is refused changes nothing', async () => {
  await goOnAsGuest()
  const bloc = await openProduct({ productKey: 'night-tea' })
  bloc.add(new MarketplaceProductAddToCart({ buysNow: false }))
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: true }), isAdded)
  expect(bloc.state).toMatchObject({ addToCartStatus: 'success', buysNow: false })
  expect(sandbox.requests(adding)).toHaveLength(1)
  expect(cartTotalBloc().state.items).toBe(1)

  sandbox.state({ stock: { 'night-tea': 0 } })
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: true }), isAdded)
  expect(bloc.state).toMatchObject({ addToCartStatus: 'failure', errorMessage: 'Evening tea is sold out.' })
  expect(cartTotalBloc().state.items).toBe(1)
})

test.each([
  ['lies in the cart', { loseAnswer: true }, 'success', 1],
  ['never got there', { drop: true }, 'failure', 0],
])('without an answer, the cart tells that the product %s', async (_, fault, addToCartStatus, items) => {
  await goOnAsGuest()
  const bloc = await openProduct({ productKey: 'premium' })
  await untilIdle()
  sandbox.faults({ path: adding, ...fault })
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: false }), isAdded)
  expect(bloc.state.addToCartStatus).toBe(addToCartStatus)
  expect(cartTotalBloc().state.items).toBe(items)
})
