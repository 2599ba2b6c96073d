import { appLabels, expect, test } from './app'

const introduction = 'dna_pre_on_boarding_page'

for (const flavor of ['dna', 'care'] as const) {
  test(`shows the introduction to new users of the ${appLabels[flavor]}`, async ({ app }) => {
    await app.open({ app: flavor })
    await app.expectFirstScreen(introduction)
  })
}

test('opens the dashboard for guests, even after a restart', async ({ app }) => {
  await app.startAsGuest()
  await app.open()
  await app.expectFirstScreen('dashboard_page')
  await app.restart()
  await app.expectFirstScreen('dashboard_page')
})

test('keeps a member signed in after a restart, even if the phone is offline or the server renews the token', async ({
  app,
  page,
  sandbox,
}) => {
  const email = 'member@velmor.example'
  await app.signIn(email)
  await app.open()
  await app.expectFirstScreen('dashboard_page')

  await app.phone((phone) => phone.offline(true))
  await app.restart()
  await app.expectFirstScreen('dashboard_page')

  // When the app returns to the foreground, it retries the requests that failed at the start.
  const scan = page.getByRole('button', { name: 'Scan a menu' })
  await expect(scan).toBeHidden()
  await app.phone((phone) => phone.offline(false))
  await app.phone((phone) => phone.foreground())
  await expect(scan).toBeVisible()
  await expect.poll(() => app.phone((phone) => phone.badge())).toBe(3)

  const before = await app.readStorage()
  sandbox.controls.changeState({ tokens: { [email]: 'renewed' } })
  await app.restart()
  await app.expectFirstScreen('dashboard_page')
  const tokens = 'velmor.secure.app_data_tokens'
  expect((await app.readStorage())[tokens]).not.toBe(before[tokens])
  await app.restart()
  await app.expectFirstScreen('dashboard_page')
})

test('signs a member out and deletes the session data if the server revokes the token', async ({
  app,
  page,
  sandbox,
}) => {
  const email = 'member@velmor.example'
  await app.signIn(email)
  sandbox.controls.changeState({ tokens: { [email]: 'revoked' } })
  await app.open()
  await app.expectFirstScreen(introduction)
  await page.getByRole('dialog', { name: 'Your sign-in has expired' }).getByRole('button', { name: 'Sign in' }).click()
  await app.expectScreen('login_page')
  expect(JSON.stringify(await app.readStorage())).not.toContain(email)
  expect(JSON.stringify(await app.readStorage())).not.toContain('member-')
})

for (const serverStatus of ['MAINTENANCE', 'INCIDENT', 'OUTAGE'] as const) {
  test(`shows a message while the server status is ${serverStatus}, and then opens the dashboard`, async ({
    app,
    page,
    sandbox,
  }) => {
    await app.signIn('member@velmor.example')
    sandbox.controls.changeState({ serverStatus })
    await app.open()
    await app.expectFirstScreen('server_offline_page')
    await expect(page.getByRole('heading')).toBeVisible()

    sandbox.controls.changeState({ serverStatus: 'NORMAL' })
    await app.phone((phone) => phone.background())
    await app.phone((phone) => phone.foreground())
    await app.expectScreen('dashboard_page')
  })
}
