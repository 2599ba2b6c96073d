import { drawQrCode } from '../sandbox/drawings/qr_code'
import { AppInBrowser, expect, test } from './app'
import { openBrowserWithCamera } from './camera'
import { button, endFlashSale } from './shop'

const openShop = (app: AppInBrowser) => app.page.getByRole('tab', { name: 'Shop' }).click()

test('lets a guest browse the categories and add a product to the cart', async ({ app, page, sandbox }) => {
  await app.startAsGuest()
  await app.open()
  await openShop(app)
  await expect(page.getByText('Flash sale', { exact: true }).first()).toBeVisible()
  await button(page, 'Velmor Skin').click()
  await app.expectScreen('categories_page')
  await expect(page.getByRole('radio', { name: 'Velmor Skin' })).toBeChecked()
  await expect(button(page, 'Add to cart, Vitamin C serum')).toBeDisabled()
  const products = page.getByTestId('category_products')
  await expect(products.getByRole('button', { name: /^Add to cart/ })).toHaveCount(5)

  sandbox.controls.addFaults({ path: '/api/marketplace/cart/addToCart', status: 500, times: 1 })
  await button(page, 'Add to cart, Calm cream for sensitive skin').click()
  await expect(page.getByTestId('notice')).toContainText('couldn’t add this')
  await button(page, 'Add to cart, Calm cream for sensitive skin').click()
  await expect(page.getByTestId('notice')).toContainText('Added to your cart')
  await page.getByRole('radio', { name: 'Velmor Kitchen' }).click()
  await products.getByRole('button', { name: 'Evening tea', exact: true }).click()
  await app.expectScreen('marketplace/product_page/22')
  await app.phone((phone) => phone.back())
  await page.getByRole('button', { name: 'Cart, 1 item' }).click()
  await expect(page.getByText('Calm cream for sensitive skin x1')).toBeVisible()
  await app.phone((phone) => phone.back())
  await app.phone((phone) => phone.back())
  await app.expectScreen('dashboard_page')
})

test('opens the categories of the shop from a campaign banner, and offers to reload them after an error', async ({
  app,
  page,
  sandbox,
}) => {
  const banner = { campaignType: 'DEEPLINK', webviewTitle: { EN: 'Look around' }, buttonGotoPage: '/categories-page' }
  const campaign = { path: '/api/campaign/app-banner', body: { status: 'success', data: banner } }
  sandbox.controls.addFaults(campaign, { path: '/api/marketplace/product/all', status: 500 })
  await app.startAsGuest()
  await app.open()
  await page.getByRole('tab', { name: 'Reports' }).click()
  await button(page, 'Look around').click()
  await app.expectScreen('categories_page')
  await expect(page.getByTestId('reload')).toBeVisible()
  sandbox.controls.clearFaults()
  await page.getByTestId('reload').click()
  await page.getByRole('radio', { name: 'Velmor Move' }).click()
  await expect(button(page, 'Body scale')).toBeVisible()
})

test('opens a campaign, a coupon and the orders from the shop', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  sandbox.controls.changeState({ flashSale: null })
  await app.open()
  await openShop(app)
  await button(page, 'Family week').click()
  await app.expectScreen(`webview_page/${sandbox.url}/campaigns/12/family-week`)
  await app.phone((phone) => phone.back())
  await page.getByRole('button', { name: /^15% off/ }).click()
  await app.expectScreen('marketplace/coupon_page/FRIENDS15')
  await app.phone((phone) => phone.back())
  await page.getByRole('link', { name: 'My orders' }).click()
  await app.expectScreen('marketplace/payment_history_page')
})

test('reloads the products once when a flash sale ends', async ({ app, page, sandbox }) => {
  await page.clock.install()
  sandbox.controls.changeState({ flashSale: { endsIn: 600 } })
  await app.startAsGuest()
  await app.open()
  await openShop(app)
  await expect(page.getByTestId('count_down')).toBeVisible()
  const calls: string[] = []
  page.on('request', (request) => calls.push(new URL(request.url()).pathname))
  const reload = page.waitForResponse(/product.all/)
  await endFlashSale(app)
  await expect(page.getByTestId('notice')).toHaveText('Flash sale ended')
  await expect(page.getByText('Flash sale', { exact: true })).toHaveCount(0)
  await reload
  await page.clock.runFor(10_000)
  expect(calls.filter((path) => path.endsWith('/product/all'))).toHaveLength(1)
})

test('keeps the scroll position of the shop while a product is open', async ({ app, page }) => {
  await app.startAsGuest()
  await app.open()
  await openShop(app)
  const product = button(page, 'Vitamin D3 1,000 IU')
  await product.scrollIntoViewIfNeeded()
  await product.click()
  await app.expectScreen('marketplace/product_page/8')
  await app.phone((phone) => phone.back())
  await app.expectScreen('dashboard_page')
  await app.settle()
  await expect(product).toBeInViewport()
})

test('offers to reload the shop after an error', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/api/marketplace/product/all', drop: true })
  await app.startAsGuest()
  await app.open()
  await openShop(app)
  const reload = page.getByTestId('marketplace_page').getByTestId('reload')
  await expect(reload).toBeVisible()
  sandbox.controls.clearFaults()
  await reload.click()
  await expect(button(page, 'Premium DNA Test')).toBeVisible()
})

test.describe('scanned QR code', () => {
  test('opens a coupon', async ({ app: { sandbox }, page }, testInfo) => {
    const cameraPage = await openBrowserWithCamera(drawQrCode(`${sandbox.url}/c/WELCOME100`), page, testInfo)
    const app = new AppInBrowser(cameraPage, sandbox)
    await app.signIn('member@velmor.example')
    await app.open()
    await openShop(app)
    await button(cameraPage, 'Scan coupon').click()
    await expect(cameraPage.getByRole('heading', { name: '100 THB off your order' })).toBeVisible({ timeout: 30_000 })
    await app.expectScreen('marketplace/coupon_page/WELCOME100')
  })

  test('asks before it opens a web page', async ({ app: { sandbox }, page }, testInfo) => {
    const cameraPage = await openBrowserWithCamera(drawQrCode('https://cafe.example/menu?table=5'), page, testInfo)
    const app = new AppInBrowser(cameraPage, sandbox)
    await app.startAsGuest()
    await app.open()
    await openShop(app)
    await button(cameraPage, 'Scan coupon').click()
    await expect(cameraPage.getByRole('dialog')).toContainText('cafe.example')
    expect(await app.phone((phone) => phone.opened())).toEqual([])
    await button(cameraPage, 'Open').click()
    await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['https://cafe.example/menu?table=5'])
  })
})

test('opens the coupon of a link after a new user has continued as a guest', async ({ app, page }) => {
  await app.open({ link: 'velmordna://app/coupon-scan/WELCOME100' })
  await button(page, 'Get started').click()
  await app.expectScreen('marketplace/coupon_page/WELCOME100')
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})
