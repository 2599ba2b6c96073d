import { type AppInBrowser, expect, stopClock, test } from './app'
import { endFlashSale } from './shop'

const member = 'member@velmor.example'
const cartCall = '/api/marketplace/cart/detail'
const linkTo = (app: AppInBrowser, path: string) => `${app.sandbox.url}/marketplace/${path}`
const quantitiesSent = ({ sandbox }: AppInBrowser) =>
  sandbox.controls
    .requests('/api/marketplace/cart/items')
    .map(({ body }) => (body as { cartDetail: { quantity: number }[] }).cartDetail.map(({ quantity }) => quantity))

test('saves quick changes of the quantity in one request, and limits the quantity to the stock', async ({
  app,
  page,
}) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const quantity = page.getByTestId('cart_item_quantity')
  await page.clock.install()
  await app.signIn(member)
  await app.open({ link: linkTo(app, 'product/night-tea') })
  await expect(page.getByRole('heading', { name: 'Evening tea' })).toBeVisible()
  await button('Add to cart').dblclick()
  await button('View cart').click()
  await app.expectScreen('marketplace/cart_page')
  await expect(page.getByTestId('cart_total')).toHaveText('229.50 THB')
  await expect(page.getByText('49.50 THB')).toBeVisible() // the shipping fee

  await button('One more: Evening tea').click({ trial: true })
  await stopClock(page)
  await button('One more: Evening tea').dblclick()
  await button('One more: Evening tea').click()
  await button('One less: Evening tea').click()
  await expect(quantity).toHaveText('3')
  await button('Checkout (1)').click()
  await page.clock.resume()
  await app.expectScreen('marketplace/checkout_page')
  expect(quantitiesSent(app)).toEqual([[3]])

  await app.phone((phone) => phone.back())
  await expect(page.getByTestId('cart_total')).toHaveText('589.50 THB')
  app.sandbox.controls.changeState({ stock: { 'night-tea': 3 } })
  await button('One more: Evening tea').click()
  await expect(page.getByTestId('notice')).toHaveText('Only 3 of “Evening tea” are left.')
  await expect(quantity).toHaveText('3')

  await button('One less: Evening tea').dblclick()
  await button('Remove: Evening tea').click()
  await button('Keep').click()
  await button('Remove: Evening tea').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click()
  await expect(page.getByText('Your cart is empty')).toBeVisible()
  await expect(button(/^Checkout/)).toBeDisabled()
  await app.phone((phone) => phone.back())
  await expect(page.getByTestId('cart_action')).toHaveAccessibleName('Cart')
  // The link contains the key of the product. The app reloads it by its ID.
  await expect.poll(() => app.sandbox.controls.requests('/api/marketplace/product/22')).toHaveLength(1)
  await expect.poll(() => quantitiesSent(app).at(-1)).toEqual([])
})

test('opens the checkout from "Buy now" only if the product could be added to the cart', async ({ app, page }) => {
  const buyNow = page.getByRole('button', { name: 'Buy now' })
  await app.startAsGuest()
  await app.open({ link: linkTo(app, 'product/vitamin-d3') })
  app.sandbox.controls.changeState({ stock: { 'vitamin-d3': 0 } })
  await buyNow.click()
  await expect(page.getByTestId('notice')).toHaveText('Vitamin D3 1,000 IU is sold out.')
  app.sandbox.controls.changeState({ stock: { 'vitamin-d3': 1 } })
  await buyNow.dblclick()
  await app.expectScreen('marketplace/checkout_page')
  expect(app.sandbox.controls.requests('/api/marketplace/cart/addToCart')).toHaveLength(2)
})

test('tells customers if a product failed to load, does not exist or is sold out', async ({ app, page }) => {
  await app.startAsGuest()
  app.sandbox.controls.addFaults({ path: '/api/marketplace/product/key/premium', status: 500, times: 1 })
  await app.open({ link: linkTo(app, 'product/premium') })
  await page.getByTestId('reload').click()
  await expect(page.getByRole('heading', { name: 'Premium DNA Test' })).toBeVisible()
  await page.getByRole('button', { name: 'Back' }).click()
  await app.expectScreen('dashboard_page')

  await app.phone((phone, url) => phone.openLink(url), linkTo(app, 'product/moon-dust'))
  await expect(page.getByText('We couldn’t find this product')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Buy now' })).toHaveCount(0)

  await app.phone((phone, url) => phone.openLink(url), linkTo(app, 'product/vitamin-c-serum'))
  await expect(page.getByRole('button', { name: 'Sold out' })).toBeDisabled()
  await expect(page.getByRole('button', { name: 'Buy now' })).toBeDisabled()

  app.sandbox.controls.addFaults({ path: cartCall, status: 500, times: 1 })
  await app.phone((phone, url) => phone.openLink(url), linkTo(app, 'cart'))
  await page.getByTestId('reload').click()
  await page.getByRole('button', { name: 'Start shopping' }).click()
  await app.expectScreen('dashboard_page')
})

test('closes the product page when its flash sale ends, but not the checkout', async ({ app, page }) => {
  await page.clock.install()
  await app.startAsGuest()
  app.sandbox.controls.changeState({ flashSale: { endsIn: 600 } })
  await app.open({ link: linkTo(app, 'product/body-scale') })
  await expect(page.getByRole('timer')).toBeVisible()
  await page.getByRole('button', { name: 'Buy now' }).click()
  await app.expectScreen('marketplace/checkout_page')
  await expect(page.getByTestId('cart_total')).toHaveText('1,467.50 THB')
  await endFlashSale(app)
  await app.expectScreen('marketplace/checkout_page')
  await app.phone((phone) => phone.back())
  await app.expectScreen('dashboard_page')

  // `endFlashSale` has set the browser's clock 10 minutes ahead, so the new sale must last longer than that.
  app.sandbox.controls.changeState({ flashSale: { endsIn: 1200 } })
  await app.phone((phone, url) => phone.openLink(url), linkTo(app, 'product/skin-dna-test'))
  await expect(page.getByRole('timer')).toBeVisible()
  await endFlashSale(app)
  await app.expectScreen('dashboard_page')
})

test('shows the price of a product for each region, on its page and in the cart', async ({ app, page }) => {
  const prices = [
    ['TH', '5,900 THB', '5,900 THB'],
    ['HK', '1,418 HKD', '1,418 HKD'],
    ['ID', 'Rp 2.655.000', 'Rp 2.655.000'],
    // In Korea, product pages show the prices of DNA tests in won, but customers pay in US dollars.
    ['KR', '700,000 KRW', '177 USD'],
    ['EU', '165.90 EUR', '165.90 EUR'],
  ] as const
  for (const [location, onPage, inCart] of prices) {
    await app.startAsGuest()
    await app.writeStorage({ 'velmor.preferences': '{}' })
    app.sandbox.controls.changeState({ location })
    await app.open({ link: linkTo(app, 'product/standard') })
    await expect(page.getByText(onPage, { exact: true })).toBeVisible()
    await page.getByRole('button', { name: 'Add to cart' }).click()
    await page.getByRole('button', { name: 'View cart' }).click()
    await expect(page.getByTestId(/^cart_item_\d+$/)).toContainText(inCart)
    await expect(page.getByTestId('cart_total')).toHaveText(inCart)
  }
})
