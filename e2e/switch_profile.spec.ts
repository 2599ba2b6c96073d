import { type AppInBrowser, expect, stopClock, test } from './app'

const member = 'member@velmor.example'

/** The member has signed in before, but never said who in the family uses the app. */
async function signInWithoutProfile(app: AppInBrowser, username = member): Promise<void> {
  await app.signIn(username)
  await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1001, username }) })
}

const person = async (app: AppInBrowser) => JSON.parse((await app.kept())['velmor.app_data'] ?? '{}')

test('whoever is chosen from the family is the one whom the app and the servers speak of', async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithoutProfile(app)
  await app.open()
  await app.expectFirstScreen('switch_profile_page')
  await expect(page.getByTestId(/switchProfilePage_profileItem_\d+$/)).toHaveCount(4)
  await page.getByRole('button', { name: /พลอยไพลิน/ }).click()

  await app.expectScreen('dashboard_page')
  expect(await person(app)).toMatchObject({
    profileId: 2002,
    firstName: 'พลอยไพลิน',
    gender: 'female',
    kitCode: 'VD24A10388',
    profileImage: expect.stringContaining('ploypailin'),
  })
  await app.restart()
  await app.expectFirstScreen('dashboard_page')
  expect(sandbox.levers.requests('/api/').at(-1)?.headers['profile-id']).toBe('2002')
})

test('a choice that the server refuses changes nothing, and can be made again', async ({ app, page, sandbox }) => {
  await signInWithoutProfile(app)
  await app.open()
  const child = page.getByRole('button', { name: /Tawan/ })
  await child.waitFor()
  const before = await person(app)
  const refusal = { status: 'error', message: 'This profile is closed.' }
  sandbox.levers.faults({ path: '/api/users/v2/select-profile', body: refusal, times: 1 })
  await child.click()
  await expect(page.getByText(refusal.message)).toBeVisible()
  await page.getByTestId('reload').click()
  expect(await person(app)).toMatchObject(before)
  await expect(page.getByText('Selected')).toHaveCount(0)

  await child.click()
  await app.expectScreen('dashboard_page')
  expect(await person(app)).toMatchObject({ profileId: 2003 })
})

test('another person of the family takes over the whole app; one whom the server refuses, nothing', async ({
  app,
  page,
  sandbox,
}) => {
  const { levers } = sandbox
  const shop = page.frameLocator('iframe')
  const profileTab = page.getByRole('tab', { name: /Profile/ })
  /** The shop on the web, which leads to the choice of the profile. */
  async function chooseAnother(name: RegExp): Promise<void> {
    await page.getByRole('tab', { name: 'Shop' }).click()
    await shop.getByRole('heading').first().waitFor()
    await shop.locator('body').evaluate("velmorApp.callHandler('Route', '/switch-profile')")
    await page.getByRole('button', { name }).click()
  }
  const knownToShop = () => levers.requests('/shop').at(-1)?.headers['member-profile-id']

  levers.state({ features: { marketplace: false } })
  await app.signIn(member)
  await app.open()
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await expect(profileTab).toHaveAccessibleName('Profile, Premium')
  await chooseAnother(/พลอยไพลิน/)
  await expect(page.locator('iframe')).toHaveCount(0)
  await expect(profileTab).toHaveAccessibleName('Profile')
  expect(await person(app)).toMatchObject({ profileId: 2002, firstName: 'พลอยไพลิน', isPremium: false })

  levers.faults({ path: '/api/users/v2/select-profile', body: { status: 'error' } })
  const before = await person(app)
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await chooseAnother(/Napat/)
  await expect(page.getByTestId('load_failed')).toBeVisible()
  expect(knownToShop()).toBe('2002')
  expect(await person(app)).toMatchObject(before)

  const hasPaid = { status: 'success', data: 'COMPLETED' }
  levers.faults({ path: '/api/payment/upgrade-package-status', body: hasPaid })
  await app.restart()
  await expect(page.getByTestId('payment_completed_dialog').locator('img[src*="ploypailin"]')).toBeVisible()
  expect(levers.requests('/api/payment').at(-1)?.headers).toMatchObject({
    'profile-id': '2002',
    'kit-code': 'VD24A10388',
  })
})

test('the back button leaves the choice only when it is pressed twice', async ({ app, page }) => {
  await page.clock.install()
  await signInWithoutProfile(app)
  await app.open()
  await page.getByRole('button', { name: /Tawan/ }).waitFor()
  await stopClock(page)
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(page.getByText('Press back again to exit')).toBeVisible()
  expect(await app.phone((phone) => phone.back())).toBe(true)
})

test('the back button goes back from the choice to the page below', async ({ app, page }) => {
  await app.signIn(member)
  await app.open()
  await page.getByTestId('switch_profile_action').filter({ visible: true }).click()
  await page.getByRole('button', { name: /Tawan/ }).waitFor()
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('tab', { name: /Profile/ })).toBeVisible()
  await expect(page.getByText('Press back again to exit')).toBeHidden()
})

test('a family without any kit can go on all the same', async ({ app, page }) => {
  await signInWithoutProfile(app, 'nokit@velmor.example')
  await app.open()
  await page.getByRole('button', { name: 'Start without a kit' }).click()
  await app.expectScreen('dashboard_page')
})

for (const [whose, paidConsultations, screen] of [
  ['a paid consultation', [2003], 'dashboard_page'],
  ['nothing of Care yet', [], 'quiz_start_page'],
] as const) {
  test(`in the Care app somebody with ${whose} goes on to ${screen}`, async ({ app, page, sandbox }) => {
    sandbox.levers.state({ paidConsultations: [...paidConsultations] })
    await signInWithoutProfile(app)
    await app.open({ app: 'care' })
    await page.getByRole('button', { name: /Tawan/ }).click()
    await app.expectScreen(screen)
  })
}

test('whoever comes back to the choice with which the app began finds no arrow that leads nowhere', async ({
  app,
  page,
}) => {
  await signInWithoutProfile(app)
  await app.open({ app: 'care' })
  await page.getByRole('button', { name: /Tawan/ }).click()
  await app.expectScreen('quiz_start_page')
  await app.phone((phone) => phone.back())
  await expect(page.getByText('Selected')).toBeVisible()
  await expect(page.getByTestId('back_button')).toHaveCount(0)
})

for (const [from, no] of [
  ['/care/quiz', 'Cancel'],
  ['/care/quiz-have-dna-result', 'Choose again'],
] as const) {
  test(`whoever says "${no}" before the Care quiz has chosen nobody yet`, async ({ app, page, sandbox }) => {
    await app.signIn('care@velmor.example', 'care')
    await app.openExample('web_pages/WebView', 'care')
    const web = page.frameLocator('iframe')
    await web.getByText('This is version').waitFor()
    await web.locator('body').evaluate(`velmorApp.callHandler('Route', '/switch-profile', ${JSON.stringify({ from })})`)
    const choices = () => sandbox.levers.requests('/api/users/v2/select-profile').length
    const siriporn = page.getByRole('button', { name: /Siriporn/ })
    await siriporn.click()
    await page.getByRole('dialog').getByRole('button', { name: no }).click()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    expect(choices()).toBe(0)
    await siriporn.click()
    await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).click()
    await expect.poll(choices).toBe(1)
  })
}
