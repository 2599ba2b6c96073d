import { giveReportConsent } from '../sandbox/world/report_consents'
import { type AppInBrowser, expect, test } from './app'

const signInMember = (app: AppInBrowser) => app.signIn('member@velmor.example')
const signInCareMember = (app: AppInBrowser) => app.signIn('care@velmor.example', 'care')
const startAsGuest = (app: AppInBrowser) => app.startAsGuest()

async function openSettings(app: AppInBrowser, flavor: 'dna' | 'care', user: string): Promise<void> {
  await app.open({ app: flavor })
  if (user === 'guest of the Care app') {
    // The Care app shows guests its landing page first.
    await app.page.getByTestId('join_now').waitFor()
    await app.phone((phone) => phone.back())
  }
  await app.page.getByRole('tab', { name: /^Profile/ }).click()
  await app.page.getByTestId('profilePage_settings').click()
  await app.expectScreen('setting_page')
}

const support = ['Contact support', 'Terms of service', 'Delete account', 'Update the app', 'Sign out']
for (const [user, flavor, start, entries] of [
  [
    'guest of the DNA app',
    'dna',
    startAsGuest,
    ['Region and language', 'Contact support', 'Update the app', 'Sign out'],
  ],
  [
    'guest of the Care app',
    'care',
    startAsGuest,
    ['Region and language', 'Contact support', 'Update the app', 'Sign out'],
  ],
  [
    'member of the DNA app',
    'dna',
    signInMember,
    ['My orders', 'Region and language', 'Change password', 'Manage consent', 'Report summary', ...support],
  ],
  [
    'member of the Care app',
    'care',
    signInCareMember,
    ['My plan', 'Region and language', 'Notifications', 'Change password', 'Manage consent', ...support],
  ],
] as const) {
  test(`lets a ${user} open each setting and log out`, async ({ app, page, sandbox }) => {
    await start(app)
    await openSettings(app, flavor, user)
    const rows = page.getByTestId(/^settingPage\./)
    await expect(rows).toHaveText([...entries])

    for (const [name, screen] of Object.entries(screens)) {
      if (!entries.some((entry) => entry === name)) continue
      await rows.filter({ hasText: name }).click()
      await app.expectScreen(screen)
      await app.phone((phone) => phone.back())
      await rows.first().waitFor()
    }
    await rows.filter({ hasText: 'Contact support' }).click()
    await rows.filter({ hasText: 'Update the app' }).click()
    await expect
      .poll(() => app.phone((phone) => phone.opened()))
      .toEqual([expect.stringContaining('line'), expect.stringContaining('play-store')])

    await rows.filter({ hasText: 'Sign out' }).dblclick()
    await app.expectScreen(flavor === 'dna' ? 'dna_on_boarding_page' : 'quiz_start_page')
    expect(Object.keys(await app.readStorage())).toEqual(['velmor.preferences'])
    const logouts = () => sandbox.controls.requests(/guest/.test(user) ? '/api/guest/logout' : '/api/users/logout')
    await expect.poll(logouts).toHaveLength(1)
    expect(await app.phone((phone) => phone.back())).toBe(true)
    await app.restart()
    await app.expectFirstScreen('dna_pre_on_boarding_page')
    expect(logouts()).toHaveLength(1)
    // After the log-out, the profile page must not send requests.
    expect(sandbox.controls.requests('/api/rewards').filter(({ headers }) => !headers['x-access-token'])).toEqual([])
  })
}

const screens = {
  'My orders': 'marketplace/payment_history_page',
  'Region and language': 'change_region_and_language_page',
  Notifications: 'care-notification-settings',
  'Change password': 'enter_current_password_page',
  'Manage consent': 'manage_consent_page',
  'Terms of service': 'term_of_service_page',
  'Delete account': 'delete_account_page',
}

test('lets members request a summary of their reports only after they have agreed to see each report', async ({
  app,
  page,
  sandbox,
}) => {
  const { controls } = sandbox
  const request = page.getByTestId('report_summary_request')
  await signInMember(app)
  await openSettings(app, 'dna', 'member of the DNA app')
  await page.getByTestId('settingPage.reportSummary').click()
  await expect(request).toBeDisabled()
  await page.getByRole('button', { name: /Heart/ }).click()
  await app.expectScreen('heart_report_page')
  giveReportConsent('VD24A10387', 'heart')
  await app.phone((phone) => phone.back())
  await expect(request).toBeEnabled()

  await page.getByRole('radio', { name: 'ไทย' }).click()
  controls.addFaults({
    path: '/api/users/request-summary-pdf',
    body: { status: 'error', message: 'Not today' },
    times: 1,
  })
  await request.click()
  await page.getByRole('dialog').filter({ hasText: 'Not today' }).getByRole('button', { name: 'Close' }).click()
  await request.click()
  await expect(page.getByText('Your summary is on its way')).toBeVisible()
  expect(controls.requests('/api/users/request-summary-pdf').at(-1)?.body).toMatchObject({ language: 'th' })
  await page.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('opens the plan tab from the Care settings, and restarts the dashboard when the language changes', async ({
  app,
  page,
}) => {
  await signInCareMember(app)
  await openSettings(app, 'care', 'member of the Care app')
  await page.getByTestId('settingPage.subscription').click()
  await expect(page.getByRole('tab', { name: 'My plan' })).toHaveAttribute('aria-selected', 'true')

  await page.getByRole('tab', { name: /^Profile/ }).click()
  await page.getByTestId('profilePage_settings').click()
  await page.getByTestId('settingPage.regionAndLanguage').click()
  await page.getByTestId('language_field').click()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await page.getByTestId('region_save').click()
  await expect(page.getByRole('tab', { name: 'แพ็กเกจ' })).toBeVisible()
  await expect(page.getByRole('tab', { name: 'Care' })).toHaveAttribute('aria-selected', 'true')
})

test('loads the tabs only once after a change of the language, and only in the new language', async ({
  app,
  page,
  sandbox,
}) => {
  await startAsGuest(app)
  await openSettings(app, 'dna', 'guest')
  await page.getByText('Region and language').click()
  await page.getByTestId('language_field').click()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await app.settle()
  const before = sandbox.controls.requests().length
  // Delay the file with the translated texts, because the tabs must wait for it.
  let showTexts = () => {}
  const isReady = new Promise<void>((resolve) => {
    showTexts = resolve
  })
  await page.route('**/app-*.js', (route) => isReady.then(() => route.continue()))
  await Promise.all([page.waitForRequest('**/app-*.js'), page.getByTestId('region_save').click()])
  showTexts()
  await expect(page.getByRole('tab', { name: 'โปรไฟล์' })).toBeVisible()
  await app.settle()
  const feeds = sandbox.controls.requests('/api/guest/feeds').filter((request) => {
    return sandbox.controls.requests().indexOf(request) >= before
  })
  expect(feeds.map(({ headers }) => headers.language)).toEqual(['th'])
})
