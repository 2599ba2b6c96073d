import { expect, test } from './app'
import { button, openCheckout, signInWithSavedCard } from './shop'

test('offers to reload the cards on the Care home page after an error', async ({ app, page, sandbox }) => {
  await app.signIn('care@velmor.example', 'care')
  sandbox.controls.addFaults({ path: '/api/care/card/all', status: 500 })
  await app.open({ app: 'care' })
  await page.getByRole('tab', { name: 'Care' }).click()
  const home = page.getByTestId('care_home')
  await expect(home).toContainText('Your plan')
  sandbox.controls.clearFaults()
  await home.getByTestId('reload').click()
  await expect(home).toContainText('Today’s supplements')
  await expect(home.getByTestId('load_failed')).toHaveCount(0)
})

for (const [routeOrTab, username, call, flavor = 'dna'] of [
  ['/change-language', 'member', '/api/users/get-languages'],
  ['/change-region-and-language', 'member', '/api/users/get-languages'],
  ['/terms_and_conditions', 'member', '/marketplace/payment/policy'],
  ['/register-kit', 'nokit', '/api/consent/consents-register-kit'],
  ['/care-select-package', 'care', '/api/care/packages', 'care'],
  ['/care_activity_page', 'care', '/api/care/payments/listSuccess', 'care'],
  ['/care/quiz-show-dna-result-page', 'care', '/api/care/members/dna-summary', 'care'],
  ['Shop', 'member', '/api/users/features'],
] as const) {
  const isRoute = routeOrTab.startsWith('/')
  test(`distinguishes a server error from a lost connection on the ${isRoute ? 'page' : 'tab'} ${routeOrTab}`, async ({
    app,
    page,
    sandbox,
  }) => {
    await app.signIn(`${username}@velmor.example`, flavor)
    sandbox.controls.addFaults({ path: call, status: 500 })
    if (isRoute) {
      // Web pages can open all of these routes directly.
      await app.openExample('web_pages/WebView', flavor)
      const web = page.frameLocator('iframe')
      await web.getByText(/^This is version/).waitFor()
      await web.locator('body').evaluate(`velmorApp.callHandler('Route', '${routeOrTab}')`)
    } else {
      await app.open()
      await page.getByRole('tab', { name: routeOrTab }).click()
    }
    const reload = page.getByTestId('reload')
    const failure = reload.locator('..')
    await app.settle()
    await expect(failure).toContainText('Something went wrong')
    sandbox.controls.addFaults({ path: call, drop: true })
    await reload.click()
    await expect(failure).toContainText('Please check your connection')
  })
}

test('keeps showing a kit as Premium if the server returns no account data', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  await app.open()
  const expectPremium = async () => {
    await page.getByRole('tab', { name: 'Reports' }).click()
    await expect(page.getByTestId('reportPage_kitPackageCard')).toContainText('Premium')
  }
  await expectPremium()
  sandbox.controls.addFaults({ path: '/api/users/account', body: { status: 'success', data: {} } })
  await app.restart()
  await expectPremium()
})

test('shows a dash instead of zero if the coin balance is unknown', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  sandbox.controls.addFaults({ path: '/api/referral/privilege-info', body: { status: 'success', data: {} } })
  await app.open({ link: `${sandbox.url}/velmor-coins-page` })
  await expect(page.getByTestId('coin_balance')).toHaveText('–')
  await expect(page.getByText('Coins to go')).toHaveCount(0)
})

test('shows a message if a category of the shop has no products', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  sandbox.controls.addFaults({ path: '/api/marketplace/product/all', body: { status: 'success', data: [] } })
  await app.openExample('shop_home/Categories')
  await expect(page.getByText('Something good is on its way')).toBeVisible()
})

test('tells members who open a web page that their session has ended', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  await app.open()
  await page.getByRole('tab', { name: /^Profile/ }).click()
  await page.getByTestId('profilePage_settings').click()
  const consent = page.getByText('Manage consent')
  await consent.waitFor()
  await app.settle()
  sandbox.controls.addFaults({ path: '/api/users/account', status: 401 })
  await consent.click()
  await expect(page.getByTestId('blocked_dialog')).toContainText('Your sign-in has expired')
})

test('shows only the message about the expired session if an order fails because of it', async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithSavedCard(app)
  await openCheckout(app)
  await expect(page.getByTestId('cart_total')).toHaveText('829.50 THB')
  sandbox.controls.addFaults({ path: '/api/marketplace', status: 401 }, { path: '/api/users/account', status: 401 })
  await button(page, 'Place order').click()
  const signIn = page.getByTestId('blocked_dialog').getByRole('button', { name: 'Sign in' })
  await signIn.waitFor()
  await app.settle()
  await expect(page.getByTestId('payment_failed')).toHaveCount(0)
  await signIn.click()
  await app.expectScreen('login_page')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})
