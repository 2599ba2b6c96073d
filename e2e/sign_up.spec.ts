import type { Page } from '@playwright/test'
import { password } from '../sandbox/data/people'
import { appLabels, expect, test } from './app'
import { newEmail as email, fillInBodyData, fillInSignUp, submitSignUp as submit, tapUnfinished } from './forms'

const screenAfterSignUp = { dna: 'dashboard_page', care: 'quiz_start_page' } as const

for (const flavor of ['dna', 'care'] as const) {
  test(`signs up a member of the ${appLabels[flavor]}, who confirms the email address and selects a profile`, async ({
    app,
    page,
    sandbox,
  }) => {
    await app.open({ app: flavor, link: `${sandbox.url}/register` })
    await tapUnfinished(submit(page))
    await expect(page.getByTestId('notice')).toHaveText('Please check the fields marked in red.')
    await expect(page.getByText('Please tick this box')).toBeVisible()
    await page.getByTestId('consent_privacy-consent').click()
    await page.getByTestId('consent_marketing-consent').click()

    await fillInSignUp(page)
    await page.getByTestId('registerPage_genderInput').click()
    await page.getByRole('radio', { name: 'Female' }).click()
    await page.getByTestId('registerPage_heightInput').pressSequentially('170,555')
    await expect(page.getByTestId('registerPage_heightInput')).toHaveValue('170.55')
    await page.getByTestId('registerPage_weightInput').pressSequentially('5e2')
    await page.getByTestId('registerPage_phoneInput').fill('08-1234 5678')
    await submit(page).dblclick()
    await app.expectScreen('verify_account_page')
    const consentAccepted = [
      { key: 'privacy-consent', status: true },
      { key: 'research-consent', status: true },
      { key: 'marketing-consent', status: false },
    ]
    expect(sandbox.controls.requests('/api/users/account')).toMatchObject([
      { body: { firstName: 'Tai Man', height: 170.55, weight: 52, phone: '0812345678', consentAccepted } },
    ])

    const [mail] = sandbox.controls.outbox
    expect(mail?.to).toBe(email)
    await app.phone((phone, url) => phone.openLink(url), mail?.link ?? '')
    await page.getByRole('button', { name: /Tai Man/ }).click()
    await app.expectScreen(screenAfterSignUp[flavor])
  })
}

test('says that the email address already has an account, and offers to sign in to the Care app', async ({
  app,
  page,
  sandbox,
}) => {
  for (const flavor of ['dna', 'care'] as const) {
    await app.open({ app: flavor, link: `${sandbox.url}/register` })
    await page.getByTestId('consent_privacy-consent').click()
    await fillInSignUp(page, 'care@velmor.example')
    await fillInBodyData(page)
    await submit(page).click()
    if (flavor === 'dna') await expect(page.getByTestId('error_dialog')).toContainText('already a Velmor account')
  }
  await page.getByTestId('email_exists_dialog').getByRole('button', { name: 'Sign in' }).click()
  await expect(page.getByTestId('loginPage.emailInput')).toHaveValue('care@velmor.example')
})

test('offers to reload the sign-up page if the consents failed to load', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/api/consent/', status: 500, times: 1 })
  await app.open({ link: `${sandbox.url}/register` })
  await page.getByTestId('reload').click()
  await expect(submit(page)).toBeVisible()
  await page.getByRole('button', { name: 'Back' }).click()
  await app.expectScreen('login_page')
})

test.describe('sign-up with a Care voucher', () => {
  const checkout = (page: Page) => page.getByTestId(/^care_subscription_(continue|redeem)$/)

  test('creates only one account if the packages fail to load, then opens the checkout', async ({
    app,
    page,
    sandbox,
  }) => {
    await app.startAsGuest()
    await app.openExample('sign_up/VoucherSignUp', 'care')
    await expect(page.getByText('CARE Gold')).toBeVisible()
    await fillInSignUp(page)
    await page.getByTestId('consent_privacy-consent').click()
    sandbox.controls.addFaults({ path: '/api/care/packages', status: 500, times: 1 })
    await submit(page).dblclick()
    await page.getByTestId('error_dialog').getByRole('button').click()
    await submit(page).click()
    await expect(checkout(page)).toBeVisible()
    expect(sandbox.controls.requests('/api/care/activation/register-account')).toHaveLength(1)
    expect(JSON.stringify(await app.readStorage())).toContain(email)
  })

  for (const [cause, reply, message] of [
    ['the account already exists', {}, 'already a Velmor account'],
    ['the server returns no session', { body: { status: 'success' } }, 'Your account is ready.'],
  ] as const) {
    test(`asks the user to sign in before the checkout if ${cause}`, async ({ app, page, sandbox }) => {
      await app.startAsGuest()
      await app.openExample('sign_up/VoucherSignUp', 'care')
      await fillInSignUp(page, 'member@velmor.example')
      await page.getByTestId('consent_privacy-consent').click()
      sandbox.controls.addFaults({ path: '/api/care/activation/register-account', ...reply })
      await submit(page).click()
      await expect(page.getByRole('dialog')).toContainText(message)
      await page.getByRole('dialog').getByRole('button', { name: 'Sign in' }).click()
      await expect(page.getByTestId('registerPage_emailInput')).toHaveValue('member@velmor.example')
      await page.getByTestId('registerPage_newPasswordInput').fill(password)
      const signIns = () => sandbox.controls.requests('/api/users/sign-in').length
      const signInsBefore = signIns()
      await submit(page).dblclick()
      await expect(checkout(page)).toBeVisible()
      expect(signIns()).toBe(signInsBefore + 1)
    })
  }
})
