import { type AppInBrowser, expect, stopClock, test } from './app'

const member = 'member@velmor.example'

async function signInWithoutProfile(app: AppInBrowser, username = member): Promise<void> {
  await app.signIn(username)
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1001, username }) })
}

const savedUser = async (app: AppInBrowser) => JSON.parse((await app.readStorage())['velmor.app_data'] ?? '{}')

test('uses the selected profile in the app and in its requests', async ({ app, page, sandbox }) => {
  await signInWithoutProfile(app)
  await app.open()
  await app.expectFirstScreen('switch_profile_page')
  await expect(page.getByTestId(/switchProfilePage_profileItem_\d+$/)).toHaveCount(4)
  await expect(page.getByLabel('1 unread notification')).toHaveText('1')
  await page.getByRole('button', { name: /พลอยไพลิน/ }).click()

  await app.expectScreen('dashboard_page')
  expect(await savedUser(app)).toMatchObject({
    profileId: 2002,
    firstName: 'พลอยไพลิน',
    gender: 'female',
    kitCode: 'VD24A10388',
    profileImage: expect.stringContaining('ploypailin'),
  })
  await app.restart()
  await app.expectFirstScreen('dashboard_page')
  expect(sandbox.controls.requests('/api/').at(-1)?.headers['profile-id']).toBe('2002')
})

test('selects no profile if the server rejects the selection, and offers a retry', async ({ app, page, sandbox }) => {
  await signInWithoutProfile(app)
  await app.open()
  const child = page.getByRole('button', { name: /Tawan/ })
  await child.waitFor()
  const before = await savedUser(app)
  const refusal = { status: 'error', message: 'This profile is closed.' }
  sandbox.controls.addFaults({ path: '/api/users/v2/select-profile', body: refusal, times: 1 })
  await child.click()
  await expect(page.getByText(refusal.message)).toBeVisible()
  await page.getByTestId('reload').click()
  expect(await savedUser(app)).toMatchObject(before)
  await expect(page.getByText('Selected')).toHaveCount(0)

  await child.click()
  await app.expectScreen('dashboard_page')
  expect(await savedUser(app)).toMatchObject({ profileId: 2003 })
})

test('switches the whole app to another profile, or keeps the current one if the server rejects this', async ({
  app,
  page,
  sandbox,
}) => {
  const { controls } = sandbox
  const shop = page.frameLocator('iframe')
  const profileTab = page.getByRole('tab', { name: /Profile/ })
  async function switchProfile(name: RegExp): Promise<void> {
    await page.getByRole('tab', { name: 'Shop' }).click()
    await shop.getByRole('heading').first().waitFor()
    await shop.locator('body').evaluate("velmorApp.callHandler('Route', '/switch-profile')")
    await page.getByRole('button', { name }).click()
  }
  const profileSentToShop = () => controls.requests('/shop').at(-1)?.headers['member-profile-id']

  controls.changeState({ features: { marketplace: false } })
  await app.signIn(member)
  await app.open()
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await expect(profileTab).toHaveAccessibleName('Profile, Premium')
  await switchProfile(/พลอยไพลิน/)
  await expect(page.locator('iframe')).toHaveCount(0)
  await expect(profileTab).toHaveAccessibleName('Profile')
  expect(await savedUser(app)).toMatchObject({ profileId: 2002, firstName: 'พลอยไพลิน', isPremium: false })

  controls.addFaults({ path: '/api/users/v2/select-profile', body: { status: 'error' } })
  const before = await savedUser(app)
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await switchProfile(/Napat/)
  await expect(page.getByTestId('load_failed')).toBeVisible()
  expect(profileSentToShop()).toBe('2002')
  expect(await savedUser(app)).toMatchObject(before)

  const hasPaid = { status: 'success', data: 'COMPLETED' }
  controls.addFaults({ path: '/api/payment/upgrade-package-status', body: hasPaid })
  await app.restart()
  await expect(page.getByTestId('payment_completed_dialog').locator('img[src*="ploypailin"]')).toBeVisible()
  expect(controls.requests('/api/payment').at(-1)?.headers).toMatchObject({
    'profile-id': '2002',
    'kit-code': 'VD24A10388',
  })
})

test('closes the app from the list of profiles only if the back button is pressed twice', async ({ app, page }) => {
  await page.clock.install()
  await signInWithoutProfile(app)
  await app.open()
  await page.getByRole('button', { name: /Tawan/ }).waitFor()
  await stopClock(page)
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(page.getByText('Press back again to exit')).toBeVisible()
  expect(await app.phone((phone) => phone.back())).toBe(true)
})

test('returns from the list of profiles to the page that has opened it', async ({ app, page }) => {
  await app.signIn(member)
  await app.open()
  await page.getByTestId('switch_profile_action').filter({ visible: true }).click()
  await page.getByRole('button', { name: /Tawan/ }).waitFor()
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('tab', { name: /Profile/ })).toBeVisible()
  await expect(page.getByText('Press back again to exit')).toBeHidden()
})

test('lets members without a kit continue from the list of profiles', async ({ app, page }) => {
  await signInWithoutProfile(app, 'nokit@velmor.example')
  await app.open()
  await page.getByRole('button', { name: 'Start without a kit' }).click()
  await app.expectScreen('dashboard_page')
})

test('lets an account without profiles register a kit', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults(
    { path: '/api/users/v2/profiles', body: { status: 'success', data: [] } },
    { path: '/api/users/account', body: { status: 'success', data: null } },
  )
  await signInWithoutProfile(app)
  await app.open()
  await page.getByRole('button', { name: 'Add a family member' }).click()
  await expect(page.getByTestId('registerKitPage_firstNameInput')).toHaveValue('')
})

for (const [carePurchase, paidConsultations, destination, screen] of [
  ['a paid consultation', [2003], 'the dashboard of the Care app', 'dashboard_page'],
  ['no Care purchase', [], 'the start of the Care quiz', 'quiz_start_page'],
] as const) {
  test(`opens ${destination} after the selection of a profile with ${carePurchase}`, async ({ app, page, sandbox }) => {
    sandbox.controls.changeState({ paidConsultations: [...paidConsultations] })
    await signInWithoutProfile(app)
    await app.open({ app: 'care' })
    await page.getByRole('button', { name: /Tawan/ }).click()
    await app.expectScreen(screen)
  })
}

test('hides the back arrow above the list of profiles if no other page is open', async ({ app, page }) => {
  await signInWithoutProfile(app)
  await app.open({ app: 'care' })
  await page.getByRole('button', { name: /Tawan/ }).click()
  await app.expectScreen('quiz_start_page')
  await app.phone((phone) => phone.back())
  await expect(page.getByText('Selected')).toBeVisible()
  await expect(page.getByTestId('back_button')).toHaveCount(0)
})

for (const [from, cancelLabel] of [
  ['/care/quiz', 'Cancel'],
  ['/care/quiz-have-dna-result', 'Choose again'],
] as const) {
  test(`selects no profile if the user taps "${cancelLabel}" before the Care quiz`, async ({ app, page, sandbox }) => {
    await app.signIn('care@velmor.example', 'care')
    await app.openExample('web_pages/WebView', 'care')
    const web = page.frameLocator('iframe')
    await web.getByText('This is version').waitFor()
    await web.locator('body').evaluate(`velmorApp.callHandler('Route', '/switch-profile', ${JSON.stringify({ from })})`)
    const selectionCount = () => sandbox.controls.requests('/api/users/v2/select-profile').length
    const siriporn = page.getByRole('button', { name: /Siriporn/ })
    await siriporn.click()
    await page.getByRole('dialog').getByRole('button', { name: cancelLabel }).click()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    expect(selectionCount()).toBe(0)
    await siriporn.click()
    await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).click()
    await expect.poll(selectionCount).toBe(1)
  })
}
