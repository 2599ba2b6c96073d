import type { Page } from '@playwright/test'
import { password } from '../sandbox/data/people'
import type { AppName } from '../src/session/build_settings'
import { appLabels, expect, test } from './app'

const email = 'member@velmor.example'
const emails = { dna: email, care: 'care@velmor.example' } as const

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** Types a text into each field of a form, and submits the form. */
async function typeIntoFields(page: Page, ...texts: string[]): Promise<void> {
  for (const text of texts) {
    await page.keyboard.type(text)
    await page.keyboard.press('Enter')
  }
}

async function signIn(page: Page, username: string, secret: string): Promise<void> {
  await page.getByTestId('loginPage.emailInput').click()
  await page.keyboard.press('ControlOrMeta+A')
  await typeIntoFields(page, username, secret)
}

for (const [flavor, username] of Object.entries(emails) as [AppName, string][]) {
  test(`resets a forgotten password in the ${appLabels[flavor]}`, async ({ app, page, sandbox }) => {
    await app.open({ app: flavor, link: `${sandbox.url}/login` })
    await signIn(page, username, 'forgotten')
    await expect(page.getByText('The email or the password is wrong.')).toBeVisible()
    await button(page, 'Close').click()
    await button(page, 'Forgot password?').click()
    await expect(page.getByTestId('forgot-email-input')).toHaveValue(username)
    await button(page, 'Send me the link').click()
    await expect(page.getByText(`We’ve sent a link to ${username}`)).toBeVisible()
    await button(page, 'Sign in').click()
    await expect(page.getByTestId('loginPage.emailInput')).toHaveValue(username)

    const link = sandbox.controls.outbox.at(-1)?.link
    await app.open({ app: flavor, link })
    await expect(page.getByTestId('reset-password-input')).toBeVisible()
    await expect(page.getByRole('textbox', { name: 'Account' })).toHaveValue(username)
    await page.getByTestId('reset-password-input').click()
    await typeIntoFields(page, 'second1', 'second2')
    await expect(page.getByText('The passwords don’t match')).toBeVisible()
    await page.getByTestId('reset-confirm-password-input').fill('second1')
    await button(page, 'Save password').click()
    await page.getByRole('dialog').getByRole('button', { name: 'Sign in' }).click()
    await expect(page.getByTestId('loginPage.passwordInput')).toBeFocused()
    await typeIntoFields(page, 'second1')
    await app.expectScreen('switch_profile_page')
  })

  test(`changes the password in the ${appLabels[flavor]}`, async ({ app, page, sandbox }) => {
    await app.signIn(username, flavor)
    await app.openExample('account/CurrentPassword', flavor)
    await expect(page.getByTestId('loginPage.passwordInput')).toBeFocused()
    await typeIntoFields(page, 'mistake')
    await expect(page.getByText('That’s not the right password')).toBeVisible()
    await button(page, 'Try again').click()
    await page.getByTestId('loginPage.passwordInput').fill(password)
    await button(page, 'Continue').click()
    await expect(page.getByTestId('settingChangePassword.newPassword')).toBeFocused()
    await typeIntoFields(page, 'second1', 'second1')
    await expect(page.getByText('Your password is changed')).toBeVisible()
    expect(await app.phone((phone) => phone.back())).toBe(false)
    await page.getByRole('dialog').getByRole('button', { name: 'Sign in' }).click()
    await expect.poll(async () => JSON.stringify(await app.readStorage())).not.toContain(username)

    await app.open({ app: flavor, link: `${sandbox.url}/login` })
    await signIn(page, username, 'second1')
    await app.expectScreen('switch_profile_page')
  })
}

test('signs in a new member who opens the link in a second confirmation email', async ({ app, page, sandbox }) => {
  await page.clock.install()
  await app.open({ link: `${sandbox.url}/login` })
  await signIn(page, 'unverified@velmor.example', password)
  await app.expectScreen('verify_account_page')
  await button(page, 'Send it again').click()
  await expect(page.getByText('It’s on its way.')).toBeVisible()
  const link = sandbox.controls.outbox.at(-1)?.link ?? ''

  const account = '/api/users/account'
  sandbox.controls.addFaults({ path: account, status: 500, times: 2 })
  const openMailedLink = () => app.phone((phone, url) => phone.openLink(url), link)
  const retry = button(page, 'Try again')
  await openMailedLink()
  await retry.click()
  await expect.poll(() => sandbox.controls.requests(account)).toHaveLength(2)
  await retry.waitFor()
  await page.clock.fastForward(2100) // the app ignores the same link for two seconds
  await openMailedLink()
  await app.expectScreen('switch_profile_page')

  await app.open({ link })
  await expect(page.getByText('This link has expired.')).toBeVisible()
  await button(page, 'Go to home').click()
  await app.expectScreen('switch_profile_page')
  await app.open({ link: `${sandbox.url}/forgot-password` })
  await button(page, 'Back').click()
  await app.expectScreen('switch_profile_page')
})

test('asks before a link for another account signs the current member out', async ({ app, page, sandbox }) => {
  const other = 'unverified@velmor.example'
  await fetch(`${sandbox.url}/api/users/resend-verification-email`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email: other }),
  })
  await app.signIn(email)
  await app.open({ link: sandbox.controls.outbox.at(-1)?.link })
  await expect(page.getByText(`This link is for ${other}.`)).toBeVisible()
  expect(JSON.stringify(await app.readStorage())).toContain(email)
  await app.phone((phone) => phone.push({ title: 'Your report is ready' }))
  const notificationsAndBadge = () => app.phone((phone) => [phone.notifications().length, phone.badge()])
  await expect.poll(notificationsAndBadge).toEqual([1, 3])
  // The badge must disappear even if the app can't load the unread count of the next member.
  sandbox.controls.addFaults({ path: '/api/notifications/summary', status: 500 })
  await button(page, 'Switch account').click()
  await app.expectScreen('switch_profile_page')
  expect(JSON.stringify(await app.readStorage())).not.toContain(email)
  await expect.poll(notificationsAndBadge).toEqual([0, 0])
})

test('shows why a sign-in has failed, and lets the user try again', async ({ app, page, sandbox }) => {
  await app.open({ link: `${sandbox.url}/login` })
  await page.getByTestId('loginPage.emailInput').fill(email)
  await page.getByTestId('loginPage.passwordInput').fill(password)
  await app.phone((phone) => phone.offline(true))
  await page.getByTestId('loginPage.loginButton').click()
  await expect(page.getByText('We can’t reach Velmor.')).toBeVisible()
  await button(page, 'Close').click()
  await app.phone((phone) => phone.offline(false))

  const failures = [
    ['We couldn’t sign you in.', { status: 500 }],
    ['We couldn’t sign you in.', { body: { status: 'success' } }],
  ] as const
  for (const [message, fault] of failures) {
    sandbox.controls.addFaults({ path: '/api/users/sign-in', ...fault, times: 1 })
    await page.getByTestId('loginPage.loginButton').click()
    await expect(page.getByText(message)).toBeVisible()
    await button(page, 'Close').click()
  }
  await page.getByTestId('loginPage.loginButton').dblclick()
  await app.expectScreen('switch_profile_page')
  expect(sandbox.controls.requests('/api/users/sign-in')).toHaveLength(failures.length + 1)
})
