import { expect, test } from './app'

const email = 'member@velmor.example'

for (const [who, refusal, reason] of [
  ['profile is closed', { status: 403, body: { message: 'This profile was closed.' } }, 'This profile was closed.'],
  ['session the servers have ended', { status: 401 }, 'Your session has ended.'],
] as const) {
  test(`somebody whose ${who} learns it, and is signed out`, async ({ app, page, sandbox }) => {
    await app.signIn(email)
    await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1001, username: email }) })
    sandbox.levers.faults({ path: '/api/users/v2/profiles', ...refusal })
    await app.open()
    const dialog = page.getByTestId('blocked_dialog')
    await expect(dialog).toContainText(reason)
    await page.getByTestId('dialog_outside').click({ position: { x: 5, y: 5 } })
    await dialog.getByRole('button', { name: 'OK' }).click()
    await app.expectScreen('dna_on_boarding_page')
    expect(await app.phone((phone) => phone.back())).toBe(true)
  })
}

test('a form that is sent after the end of the session says so, and nothing else', async ({ app, page, sandbox }) => {
  await app.signIn(email)
  await app.open()
  await app.expectScreen('dashboard_page')
  await app.phone((phone, url) => phone.openLink(url), `${sandbox.url}/forgot-password`)
  const send = async () => {
    await page.getByTestId('forgot-email-input').fill(email)
    await page.getByTestId('forgot-email-input').press('Enter')
  }
  sandbox.levers.faults({ path: '/api/users/forgot-password', status: 401 })
  await send()

  const dialog = page.getByTestId('blocked_dialog')
  await expect(dialog).toContainText('Your session has ended')
  await expect(page.getByRole('dialog')).toHaveCount(1)
  // Whoever wants to keep the text of the form can go back to it.
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByTestId('forgot-email-input')).toHaveValue(email)
  await send()
  await dialog.getByRole('button', { name: 'OK' }).click()
  await app.expectScreen('dna_on_boarding_page')
  // Whoever comes next is not counted as that member.
  const told = await app.phone((phone) => phone.events())
  expect(told).toEqual(expect.arrayContaining([{ userId: null }, { property: 'member_id', value: null }]))
})
