import type { Page } from '@playwright/test'
import { type AppInBrowser, expect, test } from './app'
import { enterAddress, fillInSignUp, submitSignUp, tapUnfinished } from './forms'

const openPackages = (app: AppInBrowser) => app.open({ app: 'care', link: `${app.sandbox.url}/care-select-package` })
const codeField = (page: Page) => page.getByRole('textbox', { name: 'Your code' })

test('lets a guest redeem a pasted Care voucher and sign up, without logging the code', async ({
  app,
  page,
  sandbox,
}) => {
  const logs: string[] = []
  page.on('console', (message) => logs.push(message.text()))
  await app.startAsGuest()
  await openPackages(app)
  await page.getByRole('button', { name: 'I have a code' }).click()
  const field = codeField(page)
  const apply = page.getByRole('button', { name: 'Check code' })
  await tapUnfinished(apply)
  await expect(page.getByText('Please enter your code')).toBeVisible()
  const refusal = { status: 'error', code: 'PAUSED', message: 'Vouchers are paused until Monday.' }
  sandbox.controls.addFaults({ path: '/api/care/activation/validate', body: refusal, times: 1 })
  await field.fill('lzda-1std-used-2024')
  await apply.click()
  await expect(page.getByText(refusal.message)).toBeVisible()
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
  await fillInSignUp(page)
  await page.getByTestId('consent_privacy-consent').click()
  await submitSignUp(page).click()
  await enterAddress(page)
  await page.getByTestId('care_subscription_redeem').click()
  await expect(page.getByText('Thank you! You’re all set.')).toBeVisible()
  await expect(page.getByText('SHOPEE')).toBeVisible()
  await page.getByRole('button', { name: 'Back to Care' }).click()
  await expect(page.getByTestId('care_home')).toBeVisible()
  expect(logs.filter((line) => line.includes('SHPE6GLD'))).toEqual([])
})

test('opens the checkout for a member with a Care voucher, and keeps the code when the member goes back', async ({
  app,
  page,
}) => {
  await app.signIn('member@velmor.example', 'care')
  await openPackages(app)
  await page.getByRole('button', { name: 'Redeem a code' }).click()
  await codeField(page).fill('JDTH2STDVLMR2025')
  await page.getByRole('button', { name: 'Check code' }).click()
  const redeem = page.getByTestId('redeem_sheet').getByRole('button', { name: 'Redeem' })
  await redeem.click()
  await app.expectScreen('care_subscription_page')
  await app.phone((phone) => phone.back())
  await expect(redeem).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(codeField(page)).toHaveValue('JDTH2STDVLMR2025')

  await page.getByRole('button', { name: 'Check code' }).click()
  await redeem.click()
  await page.getByTestId('care_subscription_continue').click()
  await enterAddress(page)
  await page.getByTestId('care_subscription_redeem').click()
  await page.getByRole('button', { name: 'Back to Care' }).click()
  await page.getByRole('tab', { name: 'My plan' }).click()
  await expect(page.getByTestId('subscription_plan')).toContainText('2-month plan')
})
