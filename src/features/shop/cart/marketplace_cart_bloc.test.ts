import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { DioVelmorClient } from '../../../api/client'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { flushDebounced } from '../../../core/debounce'
import { phone } from '../../../platform/phone'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import {
  MarketplaceCartBloc,
  MarketplaceCartCheckedOut,
  MarketplaceCartDiscountCleared,
  MarketplaceCartLoaded,
  MarketplaceCartProductAdded,
  MarketplaceCartProductDeleted,
  MarketplaceCartProductRemoved,
  type MarketplaceCartState,
} from './marketplace_cart_bloc'

const sandbox = useSandbox()
const granola = 20
const tea = 22
const itemsCall = '/api/marketplace/cart/items'
const sentQuantities = () =>
  sandbox
    .requests(itemsCall)
    .map(({ body }) => (body as { cartDetail: { quantity: number }[] }).cartDetail.map(({ quantity }) => quantity))
/** Quantities of the granola and the tea. */
const quantities = ({ products }: Pick<MarketplaceCartState, 'products'>) =>
  products.toSorted((item) => (item.product?.id === granola ? -1 : 1)).map(({ quantity }) => quantity)
const loadCart = async () => (await new MarketplaceRepository().getCart()).data

async function openCart() {
  await signInAs('member@velmor.example')
  const lines = [granola, tea].map((productId) => ({ productId, quantity: 1 }))
  await new MarketplaceRepository().deepLinkUpdateCart(lines)
  const bloc = new MarketplaceCartBloc()
  await stateAfter(bloc, new MarketplaceCartLoaded(), ({ status }) => status === 'success')
  return bloc
}

const isSaved = ({ updateCartStatus }: MarketplaceCartState) => ['success', 'failure'].includes(updateCartStatus)

/** Saves without the usual delay. */
async function saveNow(bloc: MarketplaceCartBloc) {
  const end = new Promise<MarketplaceCartState>((resolve) => {
    const stop = bloc.subscribe((_, now) => {
      if (!isSaved(now)) return
      stop()
      setImmediate(resolve, now)
    })
  })
  flushDebounced('updateCart')
  return end
}

test('shows changes immediately, and saves them in one request', async () => {
  const bloc = await openCart()
  const calls = sentQuantities().length
  for (const expected of [2, 3, 4]) {
    bloc.add(new MarketplaceCartProductAdded({ productId: granola }))
    expect(quantities(bloc.state)).toEqual([expected, 1])
  }
  bloc.add(new MarketplaceCartProductRemoved({ productId: granola }))
  // This event never removes the last item, so the tea stays in the cart.
  bloc.add(new MarketplaceCartProductRemoved({ productId: tea }))
  expect(await saveNow(bloc)).toMatchObject({ updateCartStatus: 'success', totalAmount: 3 * 245 + 180 + 49.5 })
  expect(sentQuantities().slice(calls)).toEqual([[1, 3]])
})

test('restores the cart from the server if a change is refused, and reports the reason', async () => {
  const bloc = await openCart()
  sandbox.changeState({ stock: { 'night-tea': 2 } })
  for (let taps = 0; taps < 3; taps += 1) bloc.add(new MarketplaceCartProductAdded({ productId: tea }))
  const state = await saveNow(bloc)
  expect(state).toMatchObject({ updateCartStatus: 'failure', errorMessage: 'Only 2 of “Evening tea” are left.' })
  expect(quantities(state)).toEqual([1, 1])
})

test.each([
  ['a lost response', { loseResponse: true }, 'success', [2, 1]],
  ['a lost request', { drop: true }, 'failure', [1, 1]],
])('checks the cart after %s', async (_, fault, updateCartStatus, expected) => {
  const bloc = await openCart()
  sandbox.addFaults({ path: itemsCall, ...fault })
  bloc.add(new MarketplaceCartProductAdded({ productId: granola }))
  const state = await saveNow(bloc)
  expect([state.updateCartStatus, quantities(state)]).toEqual([updateCartStatus, expected])
})

test('saves all changes before the checkout opens', async () => {
  const bloc = await openCart()
  const checkOut = () =>
    stateAfter(bloc, new MarketplaceCartCheckedOut(), ({ checkoutStatus }) =>
      ['success', 'failure'].includes(checkoutStatus),
    )
  bloc.add(new MarketplaceCartProductAdded({ productId: granola }))
  expect((await checkOut()).checkoutStatus).toBe('success')
  expect(quantities((await loadCart()) ?? { products: [] })).toEqual([2, 1])

  const release = sandbox.hold(itemsCall, { times: 1 })
  bloc.add(new MarketplaceCartProductAdded({ productId: granola }))
  const opening = checkOut()
  await untilIdle()
  bloc.add(new MarketplaceCartProductAdded({ productId: granola }))
  release()
  expect((await opening).checkoutStatus).toBe('success')
  expect(quantities((await loadCart()) ?? { products: [] })).toEqual([4, 1])

  sandbox.changeState({ stock: { 'night-tea': 0 } })
  bloc.add(new MarketplaceCartProductAdded({ productId: tea }))
  expect(await checkOut()).toMatchObject({ checkoutStatus: 'failure', errorMessage: 'Evening tea is sold out.' })
})

test('opens the checkout, and moves no products, if the server returns them in another order', async () => {
  const bloc = await openCart()
  const idsOf = ({ products }: MarketplaceCartState) => products.map(({ product }) => product?.id)
  const before = idsOf(bloc.state)
  const path = '/api/marketplace/cart/detail'
  const client = new DioVelmorClient(build().BASE_URL)
  const reply = Object(await client.post(path, { profileId: userRepository.profileId, coinDiscountAmount: 0 }))
  sandbox.addFaults({ path, body: { ...reply, data: { ...reply.data, products: reply.data.products.toReversed() } } })
  bloc.add(new MarketplaceCartProductAdded({ productId: granola }))
  bloc.add(new MarketplaceCartProductRemoved({ productId: granola }))
  const hasEnded = ({ checkoutStatus }: MarketplaceCartState) => ['success', 'failure'].includes(checkoutStatus)
  const state = await stateAfter(bloc, new MarketplaceCartCheckedOut(), hasEnded)
  expect(state).toMatchObject({ updateCartStatus: 'success', checkoutStatus: 'success' })
  expect(idsOf(state)).toEqual(before)
})

test('saves pending changes when the page closes, unless the profile has changed', async () => {
  const bloc = await openCart()
  bloc.add(new MarketplaceCartProductDeleted({ productId: tea }))
  bloc.close()
  await untilIdle()
  expect(quantities((await loadCart()) ?? { products: [] })).toEqual([1])

  const other = await openCart()
  other.add(new MarketplaceCartProductDeleted({ productId: tea }))
  await userRepository.update({ profileId: 2002 })
  other.close()
  await untilIdle()
  expect((await loadCart())?.products).toEqual([])
})

test('updates the number on the cart button after deletions', async () => {
  const bloc = await openCart()
  expect(cartTotalBloc().state.items).toBe(2)
  bloc.add(new MarketplaceCartProductDeleted({ productId: tea }))
  expect(cartTotalBloc().state.items).toBe(1)
  bloc.add(new MarketplaceCartProductDeleted({ productId: granola }))
  expect(await saveNow(bloc)).toMatchObject({ products: [], totalAmount: 0 })
  expect(cartTotalBloc().state.items).toBe(0)
})

test.each([
  ['removes the discount', {}, 'success', null],
  ['restores the discount if the server refuses to remove it', { body: { status: 'error' } }, 'failure', 'WELCOME100'],
])('%s', async (_, fault, updateCartStatus, discountCode) => {
  const coupons = new MarketplaceCouponRepository()
  await signInAs('member@velmor.example')
  const { data } = await coupons.applyCoupon('WELCOME100', null, 'MARKETPLACE_SCAN')
  await coupons.selectDiscountCoupon(data?.memberProfileCouponId ?? 0)
  const bloc = await openCart()
  expect(bloc.state.discountDetail?.discountCode).toBe('WELCOME100')
  sandbox.addFaults({ path: '/api/coupons/isSelected/update', ...fault })
  bloc.add(new MarketplaceCartDiscountCleared())
  expect(bloc.state.discountDetail).toBeNull()
  await untilIdle()
  expect(bloc.state.updateCartStatus).toBe(updateCartStatus)
  expect(bloc.state.discountDetail?.discountCode ?? null).toBe(discountCode)
})

test('can reload after a failure, but logs a view only if the first request succeeds', async () => {
  await signInAs('member@velmor.example')
  const views = () => phone.events().filter((event) => 'event' in event && event.event === 'view_cart').length
  const before = views()
  const bloc = new MarketplaceCartBloc()
  sandbox.addFaults({ path: '/api/marketplace/cart/detail', drop: true, times: 1 })
  await stateAfter(bloc, new MarketplaceCartLoaded(), ({ status }) => status === 'failure')
  await stateAfter(bloc, new MarketplaceCartLoaded(), ({ status }) => status === 'success')
  expect(views()).toBe(before)
  await openCart()
  expect(views()).toBe(before + 1)
})
