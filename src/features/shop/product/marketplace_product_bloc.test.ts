import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import { phone } from '../../../platform/phone'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { loadTexts } from '../../../ui/texts'
import type { MarketplaceProductPageArguments } from '../route_arguments'
import { shopTexts } from '../texts'
import {
  MarketplaceProductAddToCart,
  MarketplaceProductBloc,
  MarketplaceProductFetched,
  type MarketplaceProductState,
} from './marketplace_product_bloc'

const sandbox = useSandbox()
beforeAll(() => loadTexts(shopTexts))

const addToCartCall = '/api/marketplace/cart/addToCart'
const isLoaded = ({ status }: MarketplaceProductState) => status === 'success' || status === 'failure'
const isAdded = ({ addToCartStatus }: MarketplaceProductState) => ['success', 'failure'].includes(addToCartStatus)

async function openProduct(requested: MarketplaceProductPageArguments) {
  const bloc = new MarketplaceProductBloc()
  await stateAfter(bloc, new MarketplaceProductFetched(requested), isLoaded)
  return bloc
}

test('loads a product by its key or ID, and logs one view', async () => {
  await signInAs('member@velmor.example')
  const views = () => phone.events().filter((event) => 'event' in event && event.event === 'view_item').length
  const before = views()
  const bloc = await openProduct({ productKey: 'premium' })
  expect(bloc.state).toMatchObject({ product: { id: 1, price: 12_900 }, flashSalesStatus: { status: 'LIVE' } })

  sandbox.addFaults({ path: '/marketplace/flash-sale/status', status: 500 })
  await stateAfter(bloc, new MarketplaceProductFetched({ productId: 1 }), isLoaded)
  expect(bloc.state).toMatchObject({ status: 'success', product: { productKey: 'premium' }, flashSalesStatus: null })
  expect(views()).toBe(before + 1)
})

test.each<[string, MarketplaceProductPageArguments, boolean]>([
  ['an unknown product', { productKey: 'moon-dust' }, true],
  ['a key that would change the URL path', { productKey: '..' }, false],
  ['missing arguments', {}, false],
])('fails for %s', async (_, requested, isNotFound) => {
  await continueAsGuest()
  expect((await openProduct(requested)).state).toMatchObject({ status: 'failure', isNotFound, product: null })
})

test('adds a product once after a double tap, and not at all if the server refuses', async () => {
  await continueAsGuest()
  const bloc = await openProduct({ productKey: 'night-tea' })
  bloc.add(new MarketplaceProductAddToCart({ buysNow: false }))
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: true }), isAdded)
  expect(bloc.state).toMatchObject({ addToCartStatus: 'success', buysNow: false })
  expect(sandbox.requests(addToCartCall)).toHaveLength(1)
  expect(cartTotalBloc().state.items).toBe(1)

  sandbox.changeState({ stock: { 'night-tea': 0 } })
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: true }), isAdded)
  expect(bloc.state).toMatchObject({ addToCartStatus: 'failure', errorMessage: 'Evening tea is sold out.' })
  expect(cartTotalBloc().state.items).toBe(1)
})

test.each([
  ['a lost response', { loseResponse: true }, 'success', 1],
  ['a lost request', { drop: true }, 'failure', 0],
])('checks the cart after %s', async (_, fault, addToCartStatus, items) => {
  await continueAsGuest()
  const bloc = await openProduct({ productKey: 'premium' })
  await untilIdle()
  sandbox.addFaults({ path: addToCartCall, ...fault })
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: false }), isAdded)
  expect(bloc.state.addToCartStatus).toBe(addToCartStatus)
  expect(cartTotalBloc().state.items).toBe(items)
})

test('asks the customer to check the cart if the quantity of a product may have increased', async () => {
  await continueAsGuest()
  const bloc = await openProduct({ productKey: 'premium' })
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: false }), isAdded)
  sandbox.addFaults({ path: addToCartCall, loseResponse: true })
  await stateAfter(bloc, new MarketplaceProductAddToCart({ buysNow: false }), isAdded)
  expect(bloc.state).toMatchObject({
    addToCartStatus: 'failure',
    errorMessage: expect.stringContaining('check your cart'),
  })
})
