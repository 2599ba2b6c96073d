import { expect, test } from './app'

const email = 'member@velmor.example'

const closedProfile = 'This profile was closed.'
for (const [cause, refusal, reason, button, screen] of [
  [
    'profile was closed',
    { status: 403, body: { message: closedProfile } },
    closedProfile,
    'OK',
    'dna_on_boarding_page',
  ],
  ['session has ended', { status: 401 }, 'Your sign-in has expired.', 'Sign in', 'login_page'],
] as const) {
  test(`signs members out and tells them that their ${cause}`, async ({ app, page, sandbox }) => {
    await app.signIn(email)
    // Without a selected profile, the app first shows the list of profiles.
    await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1001, username: email }) })
    sandbox.controls.addFaults({ path: '/api/users/v2/profiles', ...refusal })
    await app.open()
    const dialog = page.getByTestId('blocked_dialog')
    await expect(dialog).toContainText(reason)
    await page.getByTestId('dialog_outside').click({ position: { x: 5, y: 5 } })
    await dialog.getByRole('button', { name: button }).click()
    await app.expectScreen(screen)
    // The back button leads from the login page to the welcome page, and closes the app there.
    expect(await app.phone((phone) => phone.back())).toBe(screen !== 'login_page')
    await expect(page.getByRole('button', { name: 'Get started' })).toBeVisible()
  })
}

test('shows only one dialog if the user sends a form after the session has ended', async ({ app, page, sandbox }) => {
  await app.signIn(email)
  await app.open()
  await app.expectScreen('dashboard_page')
  await app.phone((phone, url) => phone.openLink(url), `${sandbox.url}/forgot-password`)
  const send = async () => {
    await page.getByTestId('forgot-email-input').fill(email)
    await page.getByTestId('forgot-email-input').press('Enter')
  }
  sandbox.controls.addFaults({ path: '/api/users', status: 401 })
  await send()

  const dialog = page.getByTestId('blocked_dialog')
  await expect(dialog).toContainText('Your sign-in has expired')
  await expect(page.getByRole('dialog')).toHaveCount(1)
  // The back button closes the dialog, but not the page.
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByTestId('forgot-email-input')).toHaveValue(email)
  await send()
  await dialog.getByRole('button', { name: 'Sign in' }).click()
  await app.expectScreen('login_page')
  // The events of the next user must not belong to this member.
  const events = await app.phone((phone) => phone.events())
  expect(events).toEqual(expect.arrayContaining([{ userId: null }, { property: 'member_id', value: null }]))
})

for (const user of ['member', 'guest'] as const) {
  test(`shows a ${user} only one message if the session has ended when the app is resumed`, async ({
    app,
    page,
    sandbox,
  }) => {
    await (user === 'guest' ? app.startAsGuest() : app.signIn(email))
    await page.clock.install()
    await app.open()
    await page.getByTestId('reportPage_list').waitFor({ state: 'attached' })
    await app.settle()
    sandbox.controls.addFaults({ path: '/api', status: 401 })
    await page.clock.fastForward(130_000)
    await app.phone((phone) => phone.foreground())
    await expect(page.getByTestId('blocked_dialog')).toContainText(/ended|expired/)
    await app.settle()
    // Don't use `toHaveCount(0)`. It would wait until the notice has disappeared.
    expect(await page.getByTestId('notice').count()).toBe(0)
  })
}
