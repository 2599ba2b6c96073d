import { type AppInBrowser, appLabels, expect, stopClock, test } from './app'
import { findLayoutDifferences } from './phone_layout'

const member = 'member@velmor.example'

async function openDashboard(app: AppInBrowser, username = member, flavor: 'dna' | 'care' = 'dna'): Promise<void> {
  await app.signIn(username, flavor)
  await app.open({ app: flavor })
  await app.page.getByTestId('navigation_bar').waitFor()
}

test('switches between tabs, keeps their scroll position and logs each switch once', async ({ app, page }) => {
  await openDashboard(app)
  const tab = (name: string) => page.getByRole('tab', { name })
  await expect(tab('Feed')).toHaveAttribute('aria-selected', 'true')
  await expect(tab('Profile, Premium')).toBeVisible()
  await page.getByTestId('feed_page').evaluate((view) => {
    view.insertAdjacentHTML(
      'beforeend',
      '<div id="scrollable" style="height: 9px; overflow: auto"><p style="height: 5000px">',
    )
    view.lastElementChild?.scrollTo(0, 1234)
  })

  for (const name of ['Shop', 'Profile', 'Reports', 'Reports']) await tab(name).click()
  await expect(page.getByTestId('report_page')).toBeVisible()
  await expect.poll(() => page.getByTestId('report_page').boundingBox()).toMatchObject({ x: 0 })
  await expect(page.getByTestId('feed_page')).toBeHidden()
  await tab('Feed').click()
  await expect(page.getByTestId('feed_page')).toBeVisible()
  expect(await page.locator('#scrollable').evaluate((view) => view.scrollTop)).toBe(1234)
  expect((await app.events()).filter((event) => String(event).startsWith('tap_'))).toEqual([
    'tap_marketplace_tab',
    'tap_profile_tab',
    'tap_report_tab',
    'tap_feed_tab',
  ])
})

for (const flavor of ['dna', 'care'] as const) {
  test(`has the same layout in browsers and on phones in all tabs of the ${appLabels[flavor]}`, async ({
    app,
    page,
  }) => {
    await page.setViewportSize({ width: 360, height: 640 })
    await openDashboard(app, 'care@velmor.example', flavor)
    for (const tab of await page.getByRole('tab').all()) {
      await tab.click()
      await app.settle()
      expect(await findLayoutDifferences(page)).toEqual([])
    }
  })
}

test('lets users switch tabs while the server does not respond, and offers to reload the shop', async ({
  app,
  page,
  sandbox,
}) => {
  await page.clock.install()
  sandbox.controls.addFaults({ path: '/api/users/features', hang: true })
  await openDashboard(app)
  await page.getByRole('tab', { name: 'Reports' }).click()
  await expect(page.getByTestId('report_page')).toBeVisible()
  await page.getByRole('tab', { name: 'Shop' }).click()
  const shop = page.getByTestId('marketplace_page')
  await page.clock.fastForward(10_000)
  await expect(shop.getByTestId('load_failed')).toBeVisible()
  await stopClock(page)
  const release = sandbox.controls.hold('/api/users/features', { status: 500 })
  await shop.getByTestId('reload').click()
  await expect(shop.getByTestId('load_failed')).toBeHidden()
  release()
  await page.clock.resume()
  await expect(shop.getByTestId('load_failed')).toBeVisible()
  sandbox.controls.clearFaults()
  await shop.getByTestId('reload').click()
  await expect(shop.getByTestId('load_failed')).toBeHidden()
  await expect(page.getByRole('button', { name: 'Scan a menu' })).toBeVisible()
})

test('closes the app when the back button is pressed twice within two seconds', async ({ app, page }) => {
  await page.clock.install()
  await openDashboard(app)
  await stopClock(page)
  const back = () => app.phone((phone) => phone.back())
  expect(await back()).toBe(false)
  await expect(page.getByText('Press back again to exit')).toBeVisible()
  await page.clock.fastForward(2100)
  expect(await back()).toBe(false)
  expect(await back()).toBe(true)

  await page.getByRole('button', { name: 'Notifications' }).first().click()
  await expect(page.getByText('Press back again to exit')).toHaveCount(0)
})

test('opens the menu scan only after the user has accepted its terms', async ({ app, page }) => {
  await openDashboard(app)
  const scan = page.getByRole('button', { name: 'Scan a menu' })
  const terms = page.getByRole('heading', { name: 'Before you scan a menu' })
  // The button fills a fifth of the tab bar. Test a tap at its edge.
  const { width = 0, height = 0 } = (await scan.boundingBox()) ?? {}
  expect(width).toBeCloseTo(390 / 5, 0)
  await scan.click({ position: { x: width - 2, y: height - 2 } })
  await expect(terms).toHaveCSS('color', 'rgb(11, 110, 105)')
  await page.getByText('How we protect your data').click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['https://member.velmor.example/privacy'])
  await page.getByRole('button', { name: 'Not now' }).click()
  await scan.click()
  await page.getByRole('button', { name: 'Accept and continue' }).click()
  await app.expectScreen('camera_overlay_page')
  await page.getByRole('button', { name: 'Let’s start' }).click()
  await app.phone((phone) => phone.back())
  await scan.click()
  await expect.poll(() => app.screens()).toMatchObject({ length: 5, 4: 'camera_overlay_page' })
  await expect(terms).toHaveCount(0)
})

test('asks for a kit, then for consent, when a link opens the menu scan', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example')
  await app.open({ link: 'velmordna://app/velmor-scan' })
  await expect(page.getByText('First, your DNA kit')).toBeVisible()
  await page.getByRole('button', { name: 'Close' }).click()
  await app.signIn(member)
  await app.open({ link: 'velmordna://app/velmor-scan' })
  await page.getByRole('button', { name: 'Accept and continue' }).click()
  await app.expectScreen('camera_overlay_page')
})

test('shows the feature tour, the announcements and a dismissed banner only once', async ({ app, page, sandbox }) => {
  const seenIds = () =>
    sandbox.controls.requests('/api/app-announcement/history').map(({ body }) => Object(body).appAnnouncementID)
  sandbox.controls.changeState({ seenAnnouncements: { 'push-token-of-this-browser': [] } })
  await openDashboard(app)
  await expect(page.getByTestId('feature_tour')).toHaveAccessibleName('Point at any menu')
  await page.getByRole('button', { name: 'Got it' }).click()
  const announcement = page.getByTestId('announcement_dialog')
  await announcement.getByRole('button', { name: 'Read it now' }).click()
  await app.expectScreen(/report/)
  await app.phone((phone) => phone.back())
  await announcement.getByRole('button', { name: 'Close' }).click()
  await expect(announcement).toHaveCount(0)
  await expect.poll(() => seenIds().sort()).toEqual([61, 62])

  const banner = page.getByTestId('announcement_banner')
  await page.getByRole('tab', { name: 'Profile' }).click()
  await expect(banner).toHaveCount(0)
  await page.getByRole('tab', { name: 'Reports' }).click()
  await banner.getByRole('checkbox', { name: 'Don’t show this again' }).click()
  await banner.getByRole('button', { name: 'Close' }).click()
  await expect(banner).toHaveCount(0)

  await app.settle()
  await app.restart()
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await app.settle()
  await expect(page.getByTestId(/^(feature_tour|announcement_(dialog|banner))$/)).toHaveCount(0)
})

test('opens the tab that an announcement links to, and does not repeat the announcement', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ seenAnnouncements: { 'push-token-of-this-browser': [61] } })
  await app.signIn(member)
  await page.route('**/api/app-announcement?*', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll('/report/sleep', '/dashboard/3') })
  })
  await app.open()
  await page.getByRole('button', { name: 'Read it now' }).click()
  await expect(page.getByRole('tab', { name: 'Shop', selected: true })).toBeVisible()
  await expect(page.getByTestId('navigation_bar')).toHaveCount(1)
  await app.settle()
  await expect(page.getByTestId('announcement_dialog')).toHaveCount(0)
})

test('shows the feature tour, the payment result and the announcement one at a time', async ({
  app,
  page,
  sandbox,
}) => {
  const status = '/api/payment/upgrade-package-status'
  sandbox.controls.changeState({ seenAnnouncements: { 'push-token-of-this-browser': [] } })
  await page.clock.install()
  await app.signIn(member)
  const release = sandbox.controls.hold(status, { body: { status: 'success', data: 'COMPLETED' }, times: 1 })
  await app.open({ pace: 1 })
  const [tour, dialogs] = [page.getByTestId('feature_tour'), page.getByRole('dialog')]
  await expect(tour).toBeVisible()
  release()
  await expect.poll(() => sandbox.controls.requests(status)).toHaveLength(1)
  await app.settle()
  await page.clock.runFor(5000)
  await expect(dialogs).toHaveCount(1)
  await page.getByRole('button', { name: 'Got it' }).click()
  for (const [text, button] of [
    ['Welcome to Premium!', 'Get Started'],
    ['Read it now', 'Close'],
  ] as const) {
    await dialogs.filter({ hasText: text }).getByRole('button', { name: button }).click()
  }
  await expect(dialogs).toHaveCount(0)
})

for (const [outcome, result, text, button] of [
  ['succeeded', 'COMPLETED', 'Welcome to Premium!', 'Get Started'],
  ['failed', 'FAILED', 'Sorry', 'Close'],
] as const) {
  test(`says only once that the payment for an upgrade has ${outcome}`, async ({ app, page, sandbox }) => {
    const data = { status: 'success', data: result }
    sandbox.controls.addFaults({ path: '/api/payment/upgrade-package-status', body: data, times: 1 })
    await openDashboard(app)
    await expect(page.getByRole('heading', { name: text })).toBeVisible()
    await page.getByRole('dialog').getByRole('button', { name: button }).click()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await app.settle()
    expect(sandbox.controls.requests('/api/payment/upgrade-package-isView')).toHaveLength(1)
  })
}

test('opens the shop, and explains why the coupon of a link was rejected', async ({ app, page }) => {
  await app.startAsGuest()
  await app.open({ link: 'velmordna://app/coupon-scan/OLD' })
  const dialog = page.getByTestId('error_dialog')
  await expect(dialog).toContainText('This coupon does not exist.')
  await page.getByTestId('dialog_outside').click({ position: { x: 10, y: 10 } })
  await dialog.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})

test('opens the web shop from the shop tab if the built-in shop is disabled', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ features: { marketplace: false } })
  await openDashboard(app)
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await page.getByRole('tab', { name: 'Shop' }).click()
  await app.expectScreen('marketplace_page')
  await app.open({ link: 'velmordna://app/marketplace' })
  await page.getByRole('button', { name: 'Open the shop' }).click()
  await app.expectScreen('marketplace_page')
})

test('opens the shop in the browser for users in Indonesia, but shows them all tabs of the Care app', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ location: 'ID' })
  await openDashboard(app)
  await page.getByRole('tab', { name: 'Shop' }).click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual([`${sandbox.url}/shop/shop/`])
  await expect(page.getByTestId('feed_page')).toBeVisible()

  await openDashboard(app, 'care@velmor.example', 'care')
  await page.getByRole('tab', { name: 'My plan' }).click()
  await expect(page.getByTestId('subscription_page')).toBeVisible()
  await page.getByRole('tab', { name: 'Care' }).click()
  await expect(page.getByTestId('care_page')).toBeVisible()
})

test('opens the landing page from the Care tab for members without a Care package', async ({ app, page }) => {
  await openDashboard(app, member, 'care')
  await page.getByRole('tab', { name: 'Feed' }).click()
  await app.settle()
  await page.getByRole('tab', { name: 'Care' }).click()
  await app.expectScreen('care_landing_page')
})

test('reloads the enabled features when another page closes, and the server status when the app is resumed', async ({
  app,
  page,
  sandbox,
}) => {
  const requestCount = (path: string) => sandbox.controls.requests(path).length
  // If the region is unknown, the dashboard reloads the list of enabled features each time it opens.
  sandbox.controls.addFaults({ path: '/api/location', status: 500 })
  await openDashboard(app)
  // Wait for the texts of the tutorial, because the app can't show the tutorial without them.
  await app.settle()
  await page.getByRole('button', { name: 'Scan a menu' }).click()
  await page.getByRole('button', { name: 'Accept and continue' }).click()
  await app.expectScreen('camera_overlay_page')
  await page.getByRole('button', { name: 'Let’s start' }).click()
  expect(requestCount('/api/users/features')).toBe(1)
  await app.phone((phone) => phone.back())
  await expect.poll(() => requestCount('/api/users/features')).toBe(2)

  sandbox.controls.changeState({ serverStatus: 'MAINTENANCE' })
  await app.phone((phone) => {
    phone.background()
    phone.foreground()
  })
  await app.expectScreen('server_offline_page')
})

test('shows the banner at once, but does not move the content for it after the first touch', async ({
  app,
  page,
  sandbox,
}) => {
  const release = sandbox.controls.hold('/api/banners/getBanner')
  await openDashboard(app)
  const post = page.getByTestId('feed_page').getByRole('heading').last()
  await post.click()
  const before = await post.boundingBox()
  await Promise.all([page.waitForResponse('**/api/banners/getBanner'), release()])
  await app.settle()
  expect(await post.boundingBox()).toEqual(before)
  const views = () => sandbox.controls.requests('/api/banners/onViewed').length
  expect(views()).toBe(0)
  await page.getByTestId('feed_page').getByRole('button', { name: 'Notifications' }).click()
  await app.settle()
  await app.phone((phone) => phone.back())
  await expect(page.getByTestId('announcement_banner')).toBeVisible()
  await expect.poll(views).toBe(1)

  await app.restart()
  await expect(page.getByTestId('announcement_banner')).toBeVisible()
})

for (const [occasion, act] of [
  ['the user taps the tab again', ({ page }) => page.getByRole('tab', { name: 'Reports' }).click()],
  ['the app is resumed', (app) => app.phone((phone) => phone.foreground())],
  [
    'the phone is online again',
    (app) =>
      app.phone((phone) => {
        phone.offline(true)
        phone.offline(false)
      }),
  ],
] as const satisfies [string, (app: AppInBrowser) => Promise<void>][]) {
  test(`reloads a tab that has failed to load when ${occasion}`, async ({ app, page, sandbox }) => {
    await app.signIn(member)
    sandbox.controls.addFaults({ path: '/api', drop: true })
    await app.open()
    await page.getByRole('tab', { name: 'Reports' }).click()
    const reports = page.getByTestId('report_page')
    await expect(reports.getByTestId('load_failed')).toBeVisible()
    await app.settle()
    sandbox.controls.clearFaults()
    await act(app)
    await expect(reports.getByTestId('reportPage_list')).toBeVisible()
  })
}
