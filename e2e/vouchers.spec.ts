import type { Page } from '@playwright/test'
import { type AppInBrowser, expect, test } from './app'

const openPackages = (app: AppInBrowser) => app.open({ app: 'care', link: `${app.sandbox.url}/care-select-package` })
const codeOn = (page: Page) => page.getByRole('textbox', { name: 'Your code' })

test('a guest pastes a code as the shop has printed it, and signs up with it', async ({ app, page }) => {
  await app.startAsGuest()
  await openPackages(app)
  await page.getByRole('button', { name: 'Find my package' }).click()
  await page.getByRole('button', { name: 'I have a code' }).click()
  const field = codeOn(page)
  const apply = page.getByRole('button', { name: 'Check code' })
  await expect(apply).toBeDisabled()
  await field.fill('lzda-1std-used-2024')
  await apply.click()
  await expect(page.getByText('This code has already been used.')).toBeVisible()

  await field.fill('SHPE-6GLD-VLMR-2025')
  await expect(field).toHaveValue('SHPE6GLDVLMR2025')
  await app.phone((phone) => phone.offline(true))
  await field.press('Enter')
  await expect(page.getByText(/We couldn’t check your code/)).toBeVisible()
  await app.phone((phone) => phone.offline(false))
  await apply.dblclick()

  const sheet = page.getByTestId('redeem_sheet')
  await expect(sheet).toContainText('CARE Gold')
  await expect(sheet).toContainText('6 Months')
  await expect(sheet.getByLabel('SHOPEE')).toBeVisible()
  await sheet.getByRole('button', { name: 'Redeem' }).click()
  await app.expectScreen('/register-v2')
  await expect(page.getByTestId('subscription_period')).toBeVisible()
})

test('a member goes on to the checkout, and finds the code again on the way back', async ({ app, page }) => {
  await app.signIn('member@velmor.example', 'care')
  await openPackages(app)
  await page.getByRole('button', { name: 'Redeem a code' }).click()
  await codeOn(page).fill('JDTH2STDVLMR2025')
  await page.getByRole('button', { name: 'Check code' }).click()
  const redeem = page.getByTestId('redeem_sheet').getByRole('button', { name: 'Redeem' })
  await redeem.click()
  await app.expectScreen('care_subscription_page')
  await app.phone((phone) => phone.back())
  await expect(redeem).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(codeOn(page)).toHaveValue('JDTH2STDVLMR2025')
})
