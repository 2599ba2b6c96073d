import type { Locator } from '@playwright/test'
import { expect, test } from './app'

test.use({ viewport: { width: 320, height: 568 } })

const lineCount = (text: Locator): Promise<number> =>
  text.evaluate((element) => {
    const range = document.createRange()
    range.selectNodeContents(element)
    return new Set([...range.getClientRects()].map(({ bottom }) => Math.round(bottom))).size
  })

/** Thai dates must show Buddhist years instead. */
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

test('scrolls the header and the announcement of the Care home page out of view on a short screen', async ({
  app,
  page,
}) => {
  await app.signIn('care@velmor.example', 'care')
  await app.open({ app: 'care' })
  await app.settle()
  await page.getByRole('tab', { name: 'Care' }).click()
  const above = [page.getByTestId('announcement_banner'), page.getByTestId('find_out')]
  for (const view of above) await expect(view).toBeInViewport()
  const [firstStep, lastStep] = [page.getByText('Planned'), page.getByText('Delivered')]
  await firstStep.scrollIntoViewIfNeeded()
  for (const view of above) await expect(view).not.toBeInViewport()
  // A part of the last step is visible, so that users notice that the list continues.
  await expect(lastStep).toBeInViewport()
  await page.setViewportSize({ width: 360, height: 568 })
  await firstStep.scrollIntoViewIfNeeded()
  await expect(lastStep).toBeInViewport({ ratio: 1 })

  await page.getByRole('tab', { name: 'Profile' }).click()
  const edit = page.getByRole('button', { name: 'Edit profile' })
  await expect(edit).not.toBeInViewport()
  await edit.scrollIntoViewIfNeeded()
  await expect(edit).toBeInViewport({ ratio: 1 })
})

test('wraps the label of the button that registers a kit', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example')
  await app.open()
  await page.getByRole('tab', { name: 'Reports' }).click()
  const label = page.getByTestId('reportPage_registerKitButton').getByText('Register kit')
  await expect(label).toBeInViewport({ ratio: 1 })
})

test('leaves space for the text of the tutorial on a short screen', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  await app.openExample('care/TutorialOnce')
  await expect(page.getByText('Your results show')).toBeInViewport({ ratio: 0.9 })
})

test('hides the logo in the shop, and shows the old price above the new one, on a phone with a width of 360', async ({
  app,
  page,
}) => {
  await page.setViewportSize({ width: 360, height: 740 })
  await app.signIn('member@velmor.example')
  await app.open()
  await page.getByRole('tab', { name: 'Shop' }).click()
  const shop = page.getByTestId('marketplace_page')
  const topOf = async (text: string) => Number((await shop.getByText(text).boundingBox())?.y)
  const distance = async () => (await topOf('12,900')) - (await topOf('14,900'))
  await expect(shop.getByText('18.4K sold')).toBeVisible()
  await expect(shop.getByRole('img', { name: 'Velmor', exact: true })).toHaveCount(0)
  await expect.poll(distance).toBeGreaterThan(10)
  expect(await lineCount(shop.getByText('18.4K sold'))).toBe(1)
})

test('shows Thai texts in a readable size', async ({ app, page }) => {
  await app.openExample('coupons/Coupons', 'dna', 'th')
  await page.getByText('เก็บคูปอง').first().waitFor()
  const sizes = await page
    .getByText(/[ก-๙]/)
    .filter({ hasNotText: /^ถึง / }) // the expiry date of a coupon shrinks to one line
    .evaluateAll((texts) => texts.map((text) => getComputedStyle(text).fontSize))
  expect(Math.min(...sizes.map(parseFloat))).toBe(12)
})

test('keeps a button with a long label inside its dialog on a narrow phone', async ({ app, page }) => {
  await app.openExample('dialogs/LongAlert')
  const widthOf = async (label: RegExp) => (await page.getByRole('button', { name: label }).boundingBox())?.width
  await expect(page.getByRole('dialog')).toBeVisible()
  expect(await widthOf(/^I have read/)).toBe(await widthOf(/^Not now/))
})

test('scrolls a dialog that is taller than the screen', async ({ app, page }) => {
  await app.openExample('dashboard/PaymentFailed')
  await page.getByRole('heading', { name: 'Sorry' }).hover()
  await page.mouse.wheel(0, 500)
  await expect(page.getByRole('button', { name: 'Call' })).toBeInViewport({ ratio: 1 })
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
