import { expect, test } from './app'

test.use({ viewport: { width: 1280, height: 720 }, isMobile: false, hasTouch: false })

test('shows the app inside a phone frame with a back button if the browser window is wide', async ({ app, page }) => {
  await app.openExample('web_pages/WebView', 'care')
  const phone = page.frameLocator('iframe')
  await expect(phone.frameLocator('iframe').getByText('This is version 1.0.0')).toBeVisible()
  expect(await phone.locator('body').evaluate(() => [innerWidth, innerHeight])).toEqual([390, 844])
  await page.getByRole('button', { name: 'Back' }).click()
  await expect(phone.locator('iframe')).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'care@velmor.example' })).toBeVisible()

  await page.setViewportSize({ width: 390, height: 844 })
  await expect(page.frameLocator('iframe').getByText('This is version 1.0.0')).toBeVisible()
})
