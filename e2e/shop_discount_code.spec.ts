import type { Page } from '@playwright/test'
import { drawQrCode } from '../sandbox/drawings/qr_code'
import { AppInBrowser, expect, test } from './app'
import { openBrowserWithCamera } from './camera'
import { button, openCheckout, signInWithSavedCard } from './shop'

const total = (page: Page) => page.getByTestId('cart_total')
const vitamins = (page: Page) => page.getByRole('checkbox', { name: /^15% off vitamins/ })
const welcome = (page: Page) => page.getByRole('checkbox', { name: /^100 THB off/ })
const field = (page: Page) => page.getByTestId('discount_code')

async function openDiscounts(app: AppInBrowser, page: Page): Promise<void> {
  await button(page, 'Discount').click()
  await app.expectScreen('marketplace/discount_code_page')
}

test('applies a discount to the order, and removes it again', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ couponEndsIn: { FRIENDS15: 10_000 } })
  await signInWithSavedCard(app)
  await openCheckout(app)
  await openDiscounts(app, page)
  await expect(page.getByTestId('discount_7004')).toContainText('Ends within 3 hours')
  await vitamins(page).click()
  await expect(page.getByTestId('discount_saved')).toHaveText('You get 117 THB discount')
  await button(page, 'Details of 15% off vitamins').click()
  await app.expectScreen('marketplace/coupon_page/FRIENDS15')
  await app.phone((phone) => phone.back())
  await button(page, 'Done').click()
  await expect(total(page)).toHaveText('712.50 THB')
  await expect(page.getByRole('heading', { name: 'Order summary' }).locator('..')).toContainText('Discount-117 THB')
  await app.phone((phone, url) => phone.openLink(url), `${sandbox.url}/marketplace/product/vitamin-d3`)
  await expect(page.getByText('331.50 THB')).toBeVisible()
  await openCheckout(app)

  // If the discounts fail to load, the button "Done" keeps the current discount.
  sandbox.controls.addFaults({ path: '/api/coupons/discount/search', status: 500 })
  await openDiscounts(app, page)
  await expect(page.getByTestId('load_failed')).toBeVisible()
  await button(page, 'Done').click()
  await expect(total(page)).toHaveText('712.50 THB')

  sandbox.controls.clearFaults()
  await page.getByText('-117 THB').first().click()
  await expect(vitamins(page)).toBeChecked()
  await vitamins(page).click()
  await button(page, 'Done').click()
  await expect(total(page)).toHaveText('829.50 THB')
})

test('lets a guest correct a mistyped discount code', async ({ app, page }) => {
  await app.startAsGuest()
  await openCheckout(app)
  await openDiscounts(app, page)
  await expect(page.getByText('You have no discounts yet.')).toBeVisible()
  await field(page).fill('welce1')
  await button(page, 'Done').click()
  await expect(page.getByText('This coupon does not exist.')).toBeVisible()
  await field(page).fill('welce100')
  await field(page).press('Enter')
  await expect(page.getByText('This coupon does not exist.')).toBeVisible()
  await field(page).evaluate((input: HTMLInputElement) => input.setSelectionRange(4, 4))
  await field(page).pressSequentially('om')
  await expect(field(page)).toHaveValue('WELCOME100')
  await button(page, 'Apply').click()
  await expect(page.getByTestId('notice')).toHaveText('Discount code applied')
  await expect(welcome(page)).toBeChecked()
  await button(page, 'Done').click()
  await expect(total(page)).toHaveText('729.50 THB')
})

test('tells the customer if a scanned coupon does not apply to the products in the cart', async ({
  app,
  page,
}, testInfo) => {
  const { sandbox } = app
  const cameraPage = await openBrowserWithCamera(drawQrCode(`${sandbox.url}/c/KORVALATTE`), page, testInfo)
  const cameraApp = new AppInBrowser(cameraPage, sandbox)
  await signInWithSavedCard(cameraApp)
  await openCheckout(cameraApp)
  await openDiscounts(cameraApp, cameraPage)
  await button(cameraPage, 'Scan a coupon').click()
  const dialog = cameraPage.getByTestId('error_dialog')
  await expect(dialog).toContainText('This coupon doesn’t apply to the items in your cart.')
  await button(cameraPage, 'Close').click()
  await expect(vitamins(cameraPage)).not.toBeChecked()
})
