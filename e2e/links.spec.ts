import { type AppInBrowser, expect, test } from './app'

const startAs: Readonly<Record<string, (app: AppInBrowser) => Promise<void>>> = {
  'a member': (app) => app.signIn('member@velmor.example'),
  'a guest': (app) => app.startAsGuest(),
  'a signed-out user': async () => {},
}

/** The app ignores a second tap on the same link for this number of milliseconds. */
const doubleTapTime = 2000

const screensByLink = {
  'a member': { '/feed/42': 'feed_page/42', '/report/sleep': 'sleep_report_page', '/home': 'dashboard_page' },
  'a guest': { '/feed/42': 'feed_page/42', '/report/sleep': 'sample_report_page/sleep', '/login': 'login_page' },
  'a signed-out user': { '/register': 'register_page', '/th/reset-password/x': 'reset_password_page' },
}

for (const [user, screens] of Object.entries(screensByLink)) {
  test(`opens the screens of links for ${user}, whether the app is closed or running`, async ({ app, sandbox }) => {
    await startAs[user]?.(app)
    for (const [link, screen] of Object.entries(screens)) {
      await app.open({ link: sandbox.url + link })
      await app.expectScreen(screen)
    }
    await app.open()
    await expect.poll(async () => (await app.screens()).length).toBeGreaterThan(1)
    for (const [link, screen] of Object.entries(screens)) {
      await app.phone((phone, url) => phone.openLink(url), sandbox.url + link)
      await app.expectScreen(screen)
    }
  })
}

test('fills the cart from a link only once, despite server maintenance and a restart of the app', async ({
  app,
  page,
  sandbox,
}) => {
  const products = encodeURIComponent('[{"productId":3,"quantity":1}]')
  const cartChanges = () => sandbox.controls.requests('/api/marketplace/cart/items').length
  await app.signIn('member@velmor.example')
  sandbox.controls.changeState({ serverStatus: 'MAINTENANCE' })
  await app.open({ link: `${sandbox.url}/marketplace/update-cart?products=${products}` })
  await expect(page.getByRole('heading')).toBeVisible()
  expect(cartChanges()).toBe(0)

  sandbox.controls.changeState({ serverStatus: 'NORMAL' })
  await app.phone((phone) => phone.foreground())
  await app.expectScreen('marketplace/checkout_page')
  await app.restart()
  await app.expectFirstScreen('dashboard_page')
  expect(cartChanges()).toBe(1)
})

test('applies the coupon of a link only once if the user taps the link again while the server is slow', async ({
  app,
  page,
  sandbox,
}) => {
  const link = 'velmordna://app/coupon-scan/WELCOME100'
  const apply = '/api/coupons/code/apply'
  await page.clock.install()
  await app.startAsGuest()
  const release = sandbox.controls.hold(apply)
  await app.open({ link })
  await expect.poll(() => sandbox.controls.requests(apply)).toHaveLength(1)
  await page.clock.fastForward(doubleTapTime)
  await app.phone((phone, url) => phone.openLink(url), link)
  release()
  await app.expectScreen('marketplace/coupon_page/WELCOME100')
  expect(sandbox.controls.requests(apply)).toHaveLength(1)
})

test('lets signed-out users continue as guests after a link to a page that requires an account', async ({
  app,
  page,
}) => {
  await app.open({ link: 'velmordna://app/login' })
  await page.getByRole('button', { name: 'Back' }).click()
  await page.getByRole('button', { name: 'Get started' }).click()
  await app.expectScreen('dashboard_page')
  await app.phone((phone) => phone.openLink('velmordna://app/upgrade-now'))
  await page.getByRole('button', { name: 'Back' }).click()
  await app.expectScreen('dashboard_page')
})

test('offers a retry or the home page if a link fails to open', async ({ app, page, sandbox }) => {
  await app.startAsGuest()
  sandbox.controls.addFaults({ path: '/api/coupons', status: 500, times: 1 })
  await app.open({ link: 'velmordna://app/coupon-scan/WELCOME100' })
  await page.getByRole('button', { name: 'Try again' }).click()
  await app.expectScreen('marketplace/coupon_page/WELCOME100')

  await app.open({ link: 'velmordna://app/marketplace/update-cart?products=[' })
  await expect(page.getByText('We couldn’t open this link')).toBeVisible()
  await page.getByRole('button', { name: 'Go to home' }).click()
  await app.expectScreen('dashboard_page')
})

test('retries a failed link when the user taps it again', async ({ app, page, sandbox }) => {
  const link = 'velmordna://app/coupon-scan/WELCOME100'
  await page.clock.install()
  await app.startAsGuest()
  sandbox.controls.addFaults({ path: '/api/coupons', status: 500, times: 1 })
  await app.open({ link })
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible()
  await page.clock.fastForward(doubleTapTime)
  await app.phone((phone, url) => phone.openLink(url), link)
  await app.expectScreen('marketplace/coupon_page/WELCOME100')
})

test('asks before a Care checkout link signs the member out', async ({ app, page }) => {
  const link = 'velmorcare://app/care-register/NEWCARE'
  const session = async () => (await app.readStorage())['velmor.app_data']
  await page.clock.install()
  await app.signIn('care@velmor.example', 'care')
  await app.open({ app: 'care', link })
  await page.getByRole('button', { name: 'Not now' }).click()
  await app.expectScreen('dashboard_page')
  expect(await session()).toContain('care@velmor.example')

  await app.settle()
  await page.clock.fastForward(doubleTapTime)
  await app.phone((phone, url) => phone.openLink(url), link)
  await page.getByRole('button', { name: 'Switch account' }).click()
  await app.expectScreen('care_subscription_page')
  expect(await session()).not.toContain('care@velmor.example')
  // The home screen of the former member must not stay open below the checkout.
  await expect(page.getByRole('tab', { includeHidden: true })).toHaveCount(0)
})
