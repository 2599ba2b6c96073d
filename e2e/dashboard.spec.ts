import { type AppInBrowser, expect, stopClock, test } from './app'

const member = 'member@velmor.example'

async function openDashboard(app: AppInBrowser, username = member, flavour: 'dna' | 'care' = 'dna'): Promise<void> {
  await app.signIn(username, flavour)
  await app.open({ app: flavour })
  await app.page.getByTestId('navigation_bar').waitFor()
}

test('each tab has its page, and keeps it as it was left', async ({ app, page }) => {
  await openDashboard(app)
  const tab = (name: string) => page.getByRole('tab', { name })
  await expect(tab('Feed')).toHaveAttribute('aria-selected', 'true')
  await expect(tab('Profile, Premium')).toBeVisible()
  // The news may come only now.
  await page.getByTestId('feed_page').evaluate((view) => {
    view.insertAdjacentHTML(
      'beforeend',
      '<div id="scrolls" style="height: 9px; overflow: auto"><p style="height: 5000px">',
    )
    view.lastElementChild?.scrollTo(0, 1234)
  })

  for (const name of ['Shop', 'Profile', 'Reports', 'Reports']) await tab(name).click()
  await expect(page.getByTestId('report_page')).toBeVisible()
  await expect.poll(() => page.getByTestId('report_page').boundingBox()).toMatchObject({ x: 0 })
  await expect(page.getByTestId('feed_page')).toBeHidden()
  await tab('Feed').click()
  await expect(page.getByTestId('feed_page')).toBeVisible()
  expect(await page.locator('#scrolls').evaluate((view) => view.scrollTop)).toBe(1234)
  expect((await app.events()).filter((event) => String(event).startsWith('tap_'))).toEqual([
    'tap_marketplace_tab',
    'tap_profile_tab',
    'tap_report_tab',
    'tap_feed_tab',
  ])
})

test('the tabs answer before the servers do, and the shop can be asked for again', async ({ app, page, sandbox }) => {
  await page.clock.install()
  sandbox.levers.faults({ path: '/api/users/features', hang: true })
  await openDashboard(app)
  await page.getByRole('tab', { name: 'Reports' }).click()
  await expect(page.getByTestId('report_page')).toBeVisible()
  await page.getByRole('tab', { name: 'Shop' }).click()
  const shop = page.getByTestId('marketplace_page')
  await page.clock.fastForward(10_000)
  await expect(shop.getByTestId('load_failed')).toBeVisible()
  await stopClock(page)
  const release = sandbox.levers.hold('/api/users/features', { status: 500 })
  await shop.getByTestId('reload').click()
  await expect(shop.getByTestId('load_failed')).toBeHidden()
  release()
  await page.clock.resume()
  await expect(shop.getByTestId('load_failed')).toBeVisible()
  sandbox.levers.clearFaults()
  await shop.getByTestId('reload').click()
  await expect(shop.getByTestId('load_failed')).toBeHidden()
  await expect(page.getByRole('button', { name: 'Scan a menu' })).toBeVisible()
})

test('two presses of the back button leave the app, but only close together', async ({ app, page }) => {
  await page.clock.install()
  await openDashboard(app)
  await stopClock(page)
  const back = () => app.phone((phone) => phone.back())
  expect(await back()).toBe(false)
  await expect(page.getByText('Press back again to exit')).toBeVisible()
  await page.clock.fastForward(2100)
  expect(await back()).toBe(false)
  expect(await back()).toBe(true)
})

test('the scan of menus opens once its terms are accepted', async ({ app, page }) => {
  await openDashboard(app)
  const scan = page.getByRole('button', { name: 'Scan a menu' })
  const terms = page.getByRole('heading', { name: 'Before you scan a menu' })
  // All of its place in the bar answers.
  const { width = 0, height = 0 } = (await scan.boundingBox()) ?? {}
  expect(width).toBeCloseTo(390 / 5, 0)
  await scan.click({ position: { x: width - 2, y: height - 2 } })
  await expect(terms).toHaveCSS('color', 'rgb(11, 110, 105)')
  await page.getByText('How we protect your data').click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['https://member.velmor.example/privacy'])
  await page.getByRole('button', { name: 'Not now' }).click()
  await scan.click()
  await page.getByRole('button', { name: 'Accept and go on' }).click()
  await app.expectScreen('camera_overlay_page')
  await page.getByRole('button', { name: "Let's start" }).click()
  await app.phone((phone) => phone.back())
  await scan.click()
  await expect.poll(() => app.screens()).toMatchObject({ length: 5, 4: 'camera_overlay_page' })
  await expect(terms).toHaveCount(0)
})

test('a link to the scan asks for the same consent', async ({ app, page }) => {
  await app.signIn(member)
  await app.open({ link: 'velmordna://app/velmor-scan' })
  await page.getByRole('button', { name: 'Accept and go on' }).click()
  await app.expectScreen('camera_overlay_page')
})

test('the operator has its say once: a tour, then the news, and a banner that can be put away', async ({
  app,
  page,
  sandbox,
}) => {
  const seen = () =>
    sandbox.levers.requests('/api/app-announcement/history').map(({ body }) => Object(body).appAnnouncementID)
  sandbox.levers.state({ seenAnnouncements: { 'push-token-of-this-browser': [] } })
  await openDashboard(app)
  await expect(page.getByTestId('feature_tour')).toHaveAccessibleName('Point at any menu')
  await page.getByRole('button', { name: 'Got it' }).click()
  const news = page.getByTestId('announcement_dialog')
  await news.getByRole('button', { name: 'Read it now' }).click()
  await app.expectScreen(/report/)
  await app.phone((phone) => phone.back())
  await news.getByRole('button', { name: 'Close' }).click()
  await expect(news).toHaveCount(0)
  await expect.poll(() => seen().sort()).toEqual([61, 62])

  const banner = page.getByTestId('announcement_banner')
  await page.getByRole('tab', { name: 'Profile' }).click()
  await expect(banner).toHaveCount(0)
  await page.getByRole('tab', { name: 'Reports' }).click()
  await banner.getByRole('checkbox', { name: "Don't show this again" }).click()
  await banner.getByRole('button', { name: 'Close' }).click()
  await expect(banner).toHaveCount(0)

  await app.settle()
  await app.restart()
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await app.settle()
  await expect(page.getByTestId(/^(feature_tour|announcement_(dialog|banner))$/)).toHaveCount(0)
})

test('news that lead to a tab land there, and are not told again', async ({ app, page, sandbox }) => {
  sandbox.levers.state({ seenAnnouncements: { 'push-token-of-this-browser': [61] } })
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

test('one thing after the other is said, at real pace too', async ({ app, page, sandbox }) => {
  const status = '/api/payment/upgrade-package-status'
  sandbox.levers.state({ seenAnnouncements: { 'push-token-of-this-browser': [] } })
  await page.clock.install()
  await app.signIn(member)
  const release = sandbox.levers.hold(status, { body: { status: 'success', data: 'COMPLETED' }, times: 1 })
  await app.open({ pace: 1 })
  const [tour, dialogs] = [page.getByTestId('feature_tour'), page.getByRole('dialog')]
  await expect(tour).toBeVisible()
  release()
  await expect.poll(() => sandbox.levers.requests(status)).toHaveLength(1)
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

for (const [result, text, button] of [
  ['COMPLETED', 'Welcome to Premium!', 'Get Started'],
  ['FAILED', 'Sorry', 'Close'],
] as const) {
  test(`a payment for the upgrade that is ${result} is told once`, async ({ app, page, sandbox }) => {
    const data = { status: 'success', data: result }
    sandbox.levers.faults({ path: '/api/payment/upgrade-package-status', body: data, times: 1 })
    await openDashboard(app)
    await expect(page.getByRole('heading', { name: text })).toBeVisible()
    await page.getByRole('dialog').getByRole('button', { name: button }).click()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await app.settle()
    expect(sandbox.levers.requests('/api/payment/upgrade-package-isView')).toHaveLength(1)
  })
}

test('a coupon that is refused says why, over the shop', async ({ app, page }) => {
  await app.startAsGuest()
  await app.open({ link: 'velmordna://app/coupon-scan/OLD' })
  const dialog = page.getByTestId('error_dialog')
  await expect(dialog).toContainText('This coupon does not exist.')
  await page.getByTestId('dialog_outside').click({ position: { x: 10, y: 10 } })
  await dialog.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})

test('where the app has no shop, its tab leads to the one on the web', async ({ app, page, sandbox }) => {
  sandbox.levers.state({ features: { marketplace: false } })
  await openDashboard(app)
  await page.getByRole('button', { name: 'Scan a menu' }).waitFor()
  await page.getByRole('tab', { name: 'Shop' }).click()
  await app.expectScreen('marketplace_page')
  await app.open({ link: 'velmordna://app/marketplace' })
  await page.getByRole('button', { name: 'Open the shop' }).click()
  await app.expectScreen('marketplace_page')
})

test('in Indonesia the shop is a site outside, but Care has all its tabs', async ({ app, page, sandbox }) => {
  sandbox.levers.state({ location: 'ID' })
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

test('whoever has nothing of Care yet reads about it first', async ({ app, page }) => {
  await openDashboard(app, member, 'care')
  await page.getByRole('tab', { name: 'Feed' }).click()
  await app.settle()
  await page.getByRole('tab', { name: 'Care' }).click()
  await app.expectScreen('care_landing_page')
})

test('coming back asks anew what may have changed meanwhile', async ({ app, page, sandbox }) => {
  const times = (path: string) => sandbox.levers.requests(path).length
  // While the country is unknown, each page above may have changed it.
  sandbox.levers.faults({ path: '/api/location', status: 500 })
  await openDashboard(app)
  // The scan introduces itself once the servers have sent the words for it.
  await app.settle()
  await page.getByRole('button', { name: 'Scan a menu' }).click()
  await page.getByRole('button', { name: 'Accept and go on' }).click()
  await app.expectScreen('camera_overlay_page')
  await page.getByRole('button', { name: "Let's start" }).click()
  expect(times('/api/users/features')).toBe(1)
  await app.phone((phone) => phone.back())
  await expect.poll(() => times('/api/users/features')).toBe(2)

  sandbox.levers.state({ serverStatus: 'MAINTENANCE' })
  await app.phone((phone) => {
    phone.background()
    phone.foreground()
  })
  await app.expectScreen('server_offline_page')
})
