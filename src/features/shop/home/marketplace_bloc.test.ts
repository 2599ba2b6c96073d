import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import { SessionUpdated, sessionBloc } from '../../../authentication/session_bloc'
import { phone } from '../../../platform/phone'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { DashboardBloc, GetFeatureEnable } from '../../../state/dashboard_bloc'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { shopTexts } from '../texts'
import {
  MarketplaceAddToCart,
  MarketplaceBloc,
  MarketplaceCouponScanned,
  MarketplaceFetched,
  MarketplaceOpened,
  type MarketplaceState,
} from './marketplace_bloc'

const sandbox = useSandbox()
beforeAll(async () => {
  await loadTexts(shopTexts)
  await showLanguage('en')
})

const isLoaded = ({ status }: MarketplaceState) => status === 'success'
const calls = (path: string) => sandbox.requests(path).length

async function openShop(dashboard = new DashboardBloc()) {
  const bloc = new MarketplaceBloc(dashboard)
  await stateAfter(dashboard, new GetFeatureEnable(), ({ isReloading }) => !isReloading)
  await stateAfter(bloc, new MarketplaceFetched(), isLoaded)
  return { bloc, dashboard }
}

test('loads products, coupons and offers for guests', async () => {
  await continueAsGuest()
  const { state } = (await openShop()).bloc
  expect(state.products).toHaveLength(30)
  expect(state.marketplaceCategories).toHaveLength(5)
  expect(state.coupons.length).toBeGreaterThan(3)
  expect(state.banners).toHaveLength(3)
  expect(state.flashSalesStatus).toMatchObject({ status: 'LIVE' })
})

test('loads coupons as soon as the server enables them', async () => {
  await signInAs('member@velmor.example')
  sandbox.changeState({ features: { coupon: false } })
  const { bloc, dashboard } = await openShop()
  expect(calls('/api/coupons/search')).toBe(0)
  expect(bloc.state.couponAPIStatus).toBe('inProgress')
  sandbox.changeState({ features: { coupon: true } })
  dashboard.add(new GetFeatureEnable())
  await stateAfter(bloc, new MarketplaceFetched(), ({ coupons }) => coupons.length > 0)
  expect(bloc.state.couponAPIStatus).toBe('success')
})

test('keeps its content if requests fail, and reports an error only if the products fail to load', async () => {
  await signInAs('member@velmor.example')
  const { bloc } = await openShop()
  const { products, marketplaceCategories, flashSalesStatus, coupons, banners } = bloc.state
  sandbox.addFaults(
    { path: '/api/marketplace/category/all', status: 500 },
    { path: '/marketplace/flash-sale/status', drop: true },
    { path: '/api/coupons/search', status: 500 },
    { path: '/marketplace/campaign/app-banner', body: { status: 'error' } },
  )
  const state = await stateAfter(bloc, new MarketplaceFetched(), isLoaded)
  expect(state).toMatchObject({ products, marketplaceCategories, flashSalesStatus, coupons, banners })
  sandbox.addFaults({ path: '/api/marketplace/product/all', body: { status: 'error', message: 'Closed for today.' } })
  const closed = await stateAfter(bloc, new MarketplaceFetched(), ({ status }) => status === 'failure')
  expect(closed).toMatchObject({ errorMessage: 'Closed for today.', products })
})

test.each([
  ['the server returns none', null],
  ['it has ended', { startsIn: -60, endsIn: -1, status: 'LIVE' as const }],
])('removes the flash sale if %s', async (_, flashSale) => {
  await signInAs('member@velmor.example')
  const { bloc } = await openShop()
  sandbox.changeState({ flashSale })
  await stateAfter(bloc, new MarketplaceFetched(), ({ flashSalesStatus }) => flashSalesStatus === null)
})

test('adds a product once after a double tap, and reports the reason if the server refuses', async () => {
  await signInAs('member@velmor.example')
  const { bloc } = await openShop()
  const [product] = bloc.state.products
  if (!product) throw new Error('The shop is empty')
  const added = stateAfter(bloc, new MarketplaceAddToCart({ product }), (state) => state.addToCartStatus === 'success')
  bloc.add(new MarketplaceAddToCart({ product }))
  await added
  expect(calls('/api/marketplace/cart/addToCart')).toBe(1)
  expect(phone.events().findLast((event) => 'event' in event && event.event === 'add_to_cart')).toMatchObject({
    parameters: { currency: 'THB', items: [{ item_id: product.key, quantity: 1, currency: 'THB' }] },
  })
  expect(cartTotalBloc().state.items).toBe(1)
  sandbox.changeState({ stock: { premium: 1 } })
  const refused = await stateAfter(
    bloc,
    new MarketplaceAddToCart({ product }),
    (state) => state.addToCartStatus === 'failure',
  )
  expect(refused.errorMessage).toContain('Premium DNA Test')
})

describe('scanning a code', () => {
  const notACoupon = 'This coupon doesn’t exist. Please check the code.'
  const hasEnded = ({ couponStatus }: MarketplaceState) => ['success', 'failure'].includes(couponStatus)
  const scan = async (url: string) => {
    await signInAs('member@velmor.example')
    return stateAfter(new MarketplaceBloc(), new MarketplaceCouponScanned({ url }), hasEnded)
  }

  test('applies the coupon of a link', async () => {
    expect(await scan(`${sandbox.url}/c/WELCOME100?metadata=5`)).toMatchObject({
      couponStatus: 'success',
      couponCode: 'WELCOME100',
    })
    expect(sandbox.requests('/api/coupons/code/apply')).toMatchObject([
      { body: { couponCode: 'WELCOME100', metadata: 5, method: 'MARKETPLACE_SCAN' } },
    ])
    expect(phone.events()).toContainEqual(expect.objectContaining({ event: 'coupon_scanned' }))
  })

  test('returns the URL of a web page', async () => {
    const url = 'https://cafe.example/menu'
    expect(await scan(url)).toMatchObject({ couponStatus: 'success', couponCode: null, urlToOpenFromScanned: url })
  })

  test.each([
    ['text without a link', 'WIFI:T:WPA;S:Café;P:secret;;', notACoupon],
    ['a link with JavaScript', 'javascript:alert(1)', notACoupon],
    ['an incomplete link', 'https://', notACoupon],
    ['an unknown coupon', '/c/NOBODY', 'This coupon does not exist.'],
  ])('shows an error for %s', async (_, text, errorMessage) => {
    const url = text.startsWith('/') ? sandbox.url + text : text
    expect(await scan(url)).toMatchObject({ couponStatus: 'failure', errorMessage })
  })

  test('does not report a code as invalid if the connection is lost', async () => {
    sandbox.addFaults({ path: '/api/coupons/code/apply', drop: true })
    expect(await scan(`${sandbox.url}/c/WELCOME100`)).toMatchObject({ couponStatus: 'failure', errorMessage: null })
  })
})

test('applies the coupon of a link that was opened before the shop, but only once', async () => {
  await signInAs('member@velmor.example')
  sessionBloc().add(new SessionUpdated({ couponCode: 'WELCOME100' }))
  const bloc = new MarketplaceBloc()
  const { couponCode } = await stateAfter(bloc, new MarketplaceOpened(), (state) => state.couponStatus === 'success')
  expect(couponCode).toBe('WELCOME100')
  bloc.add(new MarketplaceOpened())
  await untilIdle()
  expect(calls('/api/coupons/code/apply')).toBe(1)
})
