import type { Locator } from '@playwright/test'
import { expect, test } from './app'

test.use({ viewport: { width: 320, height: 568 } })

const lineCount = (text: Locator): Promise<number> =>
  text.evaluate((element) => {
    const range = document.createRange()
    range.selectNodeContents(element)
    return new Set([...range.getClientRects()].map(({ bottom }) => Math.round(bottom))).size
  })

const gregorianYear = /\.\s20\d\d/

test('keeps prices, labels and steps on one line on a narrow phone', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  for (const [example, selector, language] of [
    ['shop_checkout/MoreThanAllowed', '[data-testid=cart_total]', 'en'],
    ['care_cards/Progress', 'text="Prescribed"', 'en'],
    ['care_entry/Plans', 'text=/^You save/', 'en'],
    ['rewards/Checkout', 'text="3,200 เหรียญ"', 'th'],
    ['care_purchase/CardReceipt', '[aria-label="ผู้สมัคร"]', 'th'],
  ] as const) {
    await app.openExample(example, 'dna', language)
    const found = page.locator(selector).first()
    await expect(found).toBeVisible()
    expect(await lineCount(found), selector).toBe(1)
    if (language === 'th') await expect(page.getByText(gregorianYear)).toHaveCount(0)
  }
})

test('keeps a button with a long label inside its dialog on a narrow phone', async ({ app, page }) => {
  await app.openExample('dialogs/LongAlert')
  const widthOf = async (label: RegExp) => (await page.getByRole('button', { name: label }).boundingBox())?.width
  await expect(page.getByRole('dialog')).toBeVisible()
  expect(await widthOf(/^I have read/)).toBe(await widthOf(/^Not now/))
})

test("lets users open the details of a coupon that they can't select", async ({ app, page }) => {
  await app.openExample('coupons/Discounts')
  await expect(page.getByRole('checkbox').last()).toBeDisabled()
  await expect(page.getByRole('button', { name: /^Details of/ }).last()).toBeEnabled()
})

test('shows the titles of Care cards without Markdown characters', async ({ app, page }) => {
  await app.openExample('care_cards/Normal')
  await expect(page.getByRole('heading', { name: 'Walk 20 minutes today' })).toBeVisible()
})
