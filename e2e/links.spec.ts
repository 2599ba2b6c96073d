import { type AppInBrowser, expect, test } from './app'

const arrive: Readonly<Record<string, (app: AppInBrowser) => Promise<void>>> = {
  'a member': (app) => app.signIn('member@velmor.example'),
  'a guest': (app) => app.startAsGuest(),
  'somebody signed out': async () => {},
}

/** When the same link comes sooner than this, in milliseconds, the app takes it for an echo of the first tap. */
const echo = 2000

/** Each opens the app, and is then tapped while it runs. */
const links = {
  'a member': { '/feed/42': 'feed_page/42', '/report/sleep': 'sleep_report_page', '/home': 'dashboard_page' },
  'a guest': { '/feed/42': 'feed_page/42', '/report/sleep': 'sample_report_page/sleep', '/login': 'login_page' },
  'somebody signed out': { '/register': 'register_page', '/reset-password/x': 'reset_password_page' },
}

for (const [who, pages] of Object.entries(links)) {
  test(`links lead ${who} to their pages, with the app closed and open`, async ({ app, sandbox }) => {
    await arrive[who]?.(app)
    for (const [link, screen] of Object.entries(pages)) {
      await app.open({ link: sandbox.url + link })
      await app.expectScreen(screen)
    }
    await app.open()
    await expect.poll(async () => (await app.screens()).length).toBeGreaterThan(1)
    for (const [link, screen] of Object.entries(pages)) {
      await app.phone((phone, url) => phone.openLink(url), sandbox.url + link)
      await app.expectScreen(screen)
    }
  })
}

test('a link fills the cart once, whatever happens to the app after', async ({ app, page, sandbox }) => {
  const products = encodeURIComponent('[{"productId":3,"quantity":1}]')
  const changes = () => sandbox.levers.requests('/api/marketplace/cart/items').length
  await app.signIn('member@velmor.example')
  sandbox.levers.state({ serverStatus: 'MAINTENANCE' })
  await app.open({ link: `${sandbox.url}/marketplace/update-cart?products=${products}` })
  await expect(page.getByRole('heading')).toBeVisible()
  expect(changes()).toBe(0)

  sandbox.levers.state({ serverStatus: 'NORMAL' })
  await app.phone((phone) => phone.foreground())
  await app.expectScreen('marketplace/checkout_page')
  await app.restart()
  await app.expectFirstScreen('dashboard_page')
  expect(changes()).toBe(1)
})

test('a link that is tapped again, because it takes long, does its work once', async ({ app, page, sandbox }) => {
  const link = 'velmordna://app/coupon-scan/WELCOME100'
  const apply = '/api/coupons/code/apply'
  await page.clock.install()
  await app.startAsGuest()
  const answer = sandbox.levers.hold(apply)
  await app.open({ link })
  await expect.poll(() => sandbox.levers.requests(apply)).toHaveLength(1)
  await page.clock.fastForward(echo)
  await app.phone((phone, url) => phone.openLink(url), link)
  answer()
  await app.expectScreen('marketplace/coupon_page/WELCOME100')
  expect(sandbox.levers.requests(apply)).toHaveLength(1)
})

test('a link that asks for an account leaves the way to look around without one', async ({ app, page }) => {
  await app.open({ link: 'velmordna://app/login' })
  await page.getByRole('button', { name: 'Back' }).click()
  await page.getByRole('button', { name: 'Get started' }).click()
  await app.expectScreen('dashboard_page')
  await app.phone((phone) => phone.openLink('velmordna://app/upgrade-now'))
  await page.getByRole('button', { name: 'Back' }).click()
  await app.expectScreen('dashboard_page')
})

test('a link that fails says so, can be tried again, and shows the way home', async ({ app, page, sandbox }) => {
  await app.startAsGuest()
  sandbox.levers.faults({ path: '/api/coupons', status: 500, times: 1 })
  await app.open({ link: 'velmordna://app/coupon-scan/WELCOME100' })
  await page.getByRole('button', { name: 'Try again' }).click()
  await app.expectScreen('marketplace/coupon_page/WELCOME100')

  await app.open({ link: 'velmordna://app/marketplace/update-cart?products=[' })
  await expect(page.getByText("We couldn't open this link")).toBeVisible()
  await page.getByRole('button', { name: 'Go to home' }).click()
  await app.expectScreen('dashboard_page')
})

test('a link that failed can be tapped again where it came from', async ({ app, page, sandbox }) => {
  const link = 'velmordna://app/coupon-scan/WELCOME100'
  await page.clock.install()
  await app.startAsGuest()
  sandbox.levers.faults({ path: '/api/coupons', status: 500, times: 1 })
  await app.open({ link })
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible()
  await page.clock.fastForward(echo)
  await app.phone((phone, url) => phone.openLink(url), link)
  await app.expectScreen('marketplace/coupon_page/WELCOME100')
})

test('a checkout link of Care asks before it signs somebody out', async ({ app, page }) => {
  const link = 'velmorcare://app/care-register/NEWCARE'
  const session = async () => (await app.kept())['velmor.app_data']
  await app.signIn('care@velmor.example', 'care')
  await app.open({ app: 'care', link })
  await page.getByRole('button', { name: 'Not now' }).click()
  await app.expectScreen('dashboard_page')
  expect(await session()).toContain('care@velmor.example')

  await app.open({ app: 'care', link })
  await page.getByRole('button', { name: 'Switch' }).click()
  await app.expectScreen('care_subscription_page')
  expect(await session()).not.toContain('care@velmor.example')
})
