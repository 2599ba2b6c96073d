import type { Locator } from '@playwright/test'
import { expect, test } from './app'

test.use({ viewport: { width: 320, height: 568 } })

/** On how many lines a text stands. */
const linesOf = (text: Locator): Promise<number> =>
  text.evaluate((element) => {
    const range = document.createRange()
    range.selectNodeContents(element)
    return new Set([...range.getClientRects()].map(({ bottom }) => Math.round(bottom))).size
  })

test('on the narrowest phones, prices, labels and steps do not break', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  for (const [example, selector, language] of [
    ['shop_checkout/MoreThanAllowed', '[data-testid=cart_total]', 'en'],
    ['care_cards/Progress', 'text="Prescribed"', 'en'],
    ['care_entry/Plans', 'text=/^You save/', 'en'],
    ['rewards/Checkout', 'text="3,200 เหรียญ"', 'th'],
    ['care_purchase/CardReceipt', 'text="ผู้สมัคร"', 'th'],
  ] as const) {
    await app.openExample(example, 'dna', language)
    const found = page.locator(selector).first()
    await expect(found).toBeVisible()
    expect(await linesOf(found), selector).toBe(1)
  }
  // The time of payment has a Gregorian year, so no other date may have a Buddhist one.
  await expect(page.getByText(/\.\s(\d\d|25\d\d)(\s|$)/)).toHaveCount(0)
})

test('a button with a long label stays inside its dialog', async ({ app, page }) => {
  await app.openExample('dialogs/LongAlert')
  const widthOf = async (label: RegExp) => (await page.getByRole('button', { name: label }).boundingBox())?.width
  await expect(page.getByRole('dialog')).toBeVisible()
  expect(await widthOf(/^I have read/)).toBe(await widthOf(/^Not now/))
})

test('a card that can not be chosen does not disable the links in it', async ({ app, page }) => {
  await app.openExample('coupons/Discounts')
  await expect(page.getByRole('checkbox').last()).toBeDisabled()
  await expect(page.getByRole('button', { name: /^Details of/ }).last()).toBeEnabled()
})

test('the title of a card shows emphasis in place of its marks', async ({ app, page }) => {
  await app.openExample('care_cards/Normal')
  await expect(page.getByRole('heading', { name: 'Walk 20 minutes today' })).toBeVisible()
})
