import type { Page } from '@playwright/test'
import { changeCart } from '../sandbox/world/shop_carts'
import { ordersOf } from '../sandbox/world/shop_orders'
import { type AppInBrowser, expect, test } from './app'
import { button, collectAtBranch, napat, openCheckout, signInWithSavedCard } from './shop'

const orderCall = '/api/marketplace/cart/placeOrder'
const historyCall = '/api/marketplace/order/all'
const ordersSent = ({ sandbox }: AppInBrowser) => sandbox.controls.requests(orderCall)
const total = (page: Page) => page.getByTestId('cart_total')

test('subtracts coins from the total, and places the order once if the user taps twice', async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithSavedCard(app)
  await openCheckout(app)
  await expect(total(page)).toHaveText('829.50 THB')
  await expect(page.getByLabel('1,200 Coins')).toBeVisible()
  await expect(page.getByText('Coins you get back').locator('..')).toContainText('6 Coins')
  await page.getByRole('switch', { name: 'Use 390 Velmor Coins' }).click()
  await expect(total(page)).toHaveText('439.50 THB')
  await button(page, 'Place order').dblclick()
  await app.expectScreen('marketplace/payment_complete_page')
  await expect(page.getByText('439.50 THB')).toBeVisible()
  await expect(page.getByText(`#${ordersOf(napat)[0]?.orderHash}`)).toBeVisible()
  expect(ordersSent(app)).toHaveLength(1)
  expect((await app.events()).filter((event) => event === 'purchase')).toHaveLength(1)
  // The shop has already loaded behind the receipt, so going back must not load it again.
  await app.settle()
  const banners = () => sandbox.controls.requests('/api/banners/getBanner').length
  expect(banners()).toBe(1)
  const shopTab = page.getByRole('tab', { name: 'Shop', includeHidden: true })
  await expect(shopTab).toHaveAttribute('aria-selected', 'true')
  await button(page, 'Back to the shop').click()
  await expect(shopTab).toBeVisible()
  await app.settle()
  expect(banners()).toBe(1)
})

test('disables the coin switch for a member without coins', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example')
  await openCheckout(app)
  await expect(total(page)).toHaveText(/THB/)
  await expect(page.getByRole('switch', { name: 'Use 0 Velmor Coins' })).toBeDisabled()
})

test('asks a guest for an address or a branch, then for the payment method', async ({ app, page, sandbox }) => {
  await app.startAsGuest()
  await openCheckout(app)
  await expect(total(page)).toHaveText('829.50 THB')
  await expect(page.getByRole('switch')).toHaveCount(0) // guests have no coins
  await button(page, 'Add address').click()
  await page.getByRole('radio', { name: 'Pick up in store' }).click()
  const release = sandbox.controls.hold('/api/marketplace/cart/detail')
  await collectAtBranch(page)
  await expect(page.getByTestId('shipping_address')).toContainText('Somchai Jaidee')
  release()
  await expect(total(page)).toHaveText('780 THB')
  await button(page, 'Choose payment').click()
  await expect(page.getByRole('radio', { name: 'Installments, From 3,000 THB' })).toBeDisabled()
  await page.getByRole('radio', { name: 'Credit or debit card' }).click()
  await app.expectScreen('marketplace/payment_method/credit_card_page')

  await app.startAsGuest()
  await openCheckout(app, 12, 1)
  await expect(page.getByText(/^One order can cost up to 150,000 THB/)).toBeVisible()
  await expect(button(page, 'Add address')).toBeEnabled()
})

const unconfirmed = (page: Page) => page.getByTestId('unconfirmed')

test('names the products of an order whose response was lost, and returns to the shop', async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithSavedCard(app)
  const before = ordersOf(napat).length
  await openCheckout(app)
  sandbox.controls.addFaults({ path: orderCall, loseResponse: true })
  await button(page, 'Place order').click()
  await expect(unconfirmed(page)).toContainText(/Your payment \(.*\) went through/)
  await expect(unconfirmed(page)).toContainText('Vitamin D3 1,000 IU × 2')
  await expect(page.getByRole('tab', { name: 'Shop', includeHidden: true })).toHaveAttribute('aria-selected', 'true')
  await button(page, 'See my orders').click()
  await app.expectScreen('marketplace/payment_history_page')
  // Count the orders instead of the requests, because browsers can resend a request after a connection error.
  expect(ordersOf(napat)).toHaveLength(before + 1)
})

test('asks before the next order if an earlier one is unconfirmed, and then sends it', async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithSavedCard(app)
  const before = ordersOf(napat).length
  await openCheckout(app)
  sandbox.controls.addFaults({ path: orderCall, status: 504 }, { path: historyCall, status: 500 })
  await button(page, 'Place order').click()
  await expect(unconfirmed(page)).toContainText('Your payment isn’t confirmed yet')
  await app.restart()
  await openCheckout(app, 1)
  await button(page, 'Place order').click()
  await expect(unconfirmed(page)).toContainText(/Your payment \(.*\) isn’t confirmed yet/)
  expect(ordersSent(app)).toHaveLength(1)
  sandbox.controls.clearFaults()
  await button(unconfirmed(page), 'Continue').click()
  await app.expectScreen('marketplace/payment_complete_page')
  expect(ordersOf(napat)).toHaveLength(before + 1)
})

test("opens the bank's page for a pending order, or waits for the payment if the order has no such page", async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithSavedCard(app)
  sandbox.controls.changeState({ newOrderStatus: 'PENDING' })
  await openCheckout(app)
  await button(page, 'Place order').click()
  await app.expectScreen('marketplace/payment_method/installment_webview_page')

  sandbox.controls.changeState({ omittedOrderFields: ['authorizeUri'] })
  await openCheckout(app)
  await button(page, 'Place order').click()
  await button(unconfirmed(page), 'Continue').click()
  await app.expectScreen('marketplace/processing_page')
})

test('asks the customer to accept a changed price before it places the order', async ({ app, page }) => {
  await signInWithSavedCard(app)
  changeCart(napat, { mpcId: 7004 }) // a coupon
  await openCheckout(app)
  await expect(total(page)).toHaveText('712.50 THB')
  changeCart(napat, { mpcId: null })
  await button(page, 'Place order').dblclick()
  await expect(page.getByTestId('price_changed')).toContainText('It is now 829.50 THB instead of 712.50 THB')
  expect(ordersSent(app)).toHaveLength(0)
  await button(page, 'Continue with 829.50 THB').click()
  await app.expectScreen('marketplace/payment_complete_page')
})

test('tells the customer if there is no connection or too few items are in stock, and keeps the payment method', async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithSavedCard(app)
  await openCheckout(app)
  await expect(total(page)).toHaveText('829.50 THB')
  await app.phone((phone) => phone.offline(true))
  await button(page, 'Place order').click()
  await expect(page.getByTestId('payment_failed')).toContainText('Please check your connection')
  await button(page, 'OK').click()
  await app.phone((phone) => phone.offline(false))
  sandbox.controls.changeState({ stock: { 'vitamin-d3': 1 } })
  await button(page, 'Place order').click()
  await expect(page.getByText('Error code: Only 1 of “Vitamin D3 1,000 IU” are left.')).toBeVisible()
  await button(page, 'OK').click()
  await expect(page.getByText('Card ending in 4242')).toBeVisible()

  await app.phone((phone) => phone.back())
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})

test('returns to the shop if the cart was emptied on another device', async ({ app, page }) => {
  await signInWithSavedCard(app)
  await openCheckout(app)
  await expect(total(page)).toHaveText('829.50 THB')
  changeCart(napat, { lines: [] })
  await button(page, 'Place order').click()
  await expect(page.getByTestId('notice')).toHaveText('Your cart is empty.')
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
  expect(ordersSent(app)).toEqual([])
})

test('returns to the open dashboard after an order, and reloads only the shop', async ({ app, page, sandbox }) => {
  await signInWithSavedCard(app)
  await app.open()
  await page.getByRole('tab', { name: 'Shop' }).click()
  await button(page, 'Standard DNA Test').click()
  await button(page, 'Buy now').click()
  await button(page, 'Place order').click()
  await button(page, 'Back to the shop').click()
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
  await app.settle()
  const count = (path: string) => sandbox.controls.requests(path).length
  expect([count('/api/banners/getBanner'), count('/api/marketplace/product/all')]).toEqual([1, 2])
})
