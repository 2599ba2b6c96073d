import { type AppInBrowser, expect, test } from './app'
import { button, collectAtBranch } from './shop'

const redeemCall = '/api/rewards/redeem'
const openCoins = (app: AppInBrowser) => app.open({ link: `${app.sandbox.url}/velmor-coins-page` })
const shopTab = { name: 'Shop', selected: true }

test.beforeEach(({ app }) => app.signIn('member@velmor.example'))

test('lets members share the invitation code, and lists the invited friends', async ({ app, page }) => {
  await app.open({ link: `${app.sandbox.url}/refer-friends` })
  await button(page, 'Share').click()
  await expect
    .poll(() => app.phone((phone) => phone.sharedTexts))
    .toEqual([expect.stringContaining('/invite/VELMOR1001')])
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await button(page, 'Copy the code: VELMOR1001').click()
  await expect(page.getByTestId('notice')).toHaveText('The code is copied')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('VELMOR1001')
  await button(page, 'How it works').click()
  await app.expectScreen(/terms-and-usage$/)
  await app.phone((phone) => phone.back())
  await button(page, 'History').click()
  await expect(page.getByText('3 people')).toBeVisible()
  await expect(page.getByText('1,500 Coins')).toBeVisible()
  await expect(page.getByText('+500 Coins')).toHaveCount(3)
  await expect(page.getByText('Kanya W.')).toBeVisible()
})

test('exchanges coins for a coupon only once if the user taps twice', async ({ app, page, sandbox }) => {
  await openCoins(app)
  await expect(page.getByTestId('coin_balance')).toHaveText('1,200')
  await button(page, 'A coffee at Korva, 300 Coins, Redeem').click()
  await page.getByTestId('redeem').click()
  await button(page.getByTestId('confirm_exchange'), 'Redeem').dblclick()
  await expect(page.getByText('Your coupon is ready.')).toBeVisible()
  expect(sandbox.controls.requests(redeemCall)).toHaveLength(1)
  // The app ignores the back button here, so that the user does not miss the coupon.
  await app.phone((phone) => phone.back())
  await button(page, 'Back to the shop').click()
  await expect(page.getByRole('tab', shopTab)).toBeVisible()
  await button(page, 'My coupons').click()
  await expect(button(page, 'A coffee at Korva').first()).toBeVisible()
})

test('ships a reward to the selected address, and lists it in the history', async ({ app, page, sandbox }) => {
  await openCoins(app)
  await button(page, 'Velmor tote bag, 800 Coins, Redeem').click()
  await page.getByTestId('redeem').click()
  await app.phone((phone) => phone.back())
  await app.settle()
  expect((await app.events()).filter((event) => event === 'view_reward_detail_page')).toHaveLength(1)
  await page.getByTestId('redeem').click()
  await page.getByTestId('shipping_address').click()
  await page.getByRole('radio', { name: /Berlin/ }).click()
  await expect(page.getByTestId('shipping_address')).toContainText('Berlin')
  await expect(page.getByText('400 Coins')).toBeVisible()
  await page.getByTestId('redeem').last().click()
  await expect(page.getByTestId('confirm_exchange')).toContainText('Redeem for 800 Coins?')
  await button(page.getByTestId('confirm_exchange'), 'Redeem').click()
  await app.expectScreen('coins_exchange_complete_page')
  await expect(page.getByText('Balance before').last().locator('..')).toContainText('1,200 Coins')
  await expect(page.getByText('400 Coins').last()).toBeVisible()
  expect(sandbox.controls.requests(redeemCall)).toMatchObject([{ body: { rewardId: 803, shippingId: 802 } }])
  await app.phone((phone) => phone.back())
  await button(page, 'Back to the shop').click()
  await expect(page.getByRole('tab', shopTab)).toBeVisible()

  await openCoins(app)
  await button(page, 'History').click()
  await page.getByRole('radio', { name: 'Spending' }).click()
  await expect(page.getByText('-800 Coins')).toBeVisible()
  await expect(page.getByText('Being packed')).toBeVisible()
})

test('shows the country of the first address if the region has several countries', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example')
  await app.writeStorage({ 'velmor.preferences': JSON.stringify({ country: 'EU', countryCodes: ['DE', 'FR'] }) })
  await app.openExample('rewards/Checkout')
  await page.getByTestId('shipping_address').click()
  await expect(page.getByText('Delivery within Germany')).toBeVisible()
})

test('says that an exchange of coins is not confirmed yet if the response of the server was lost', async ({
  app,
  page,
  sandbox,
}) => {
  await openCoins(app)
  await button(page, 'A coffee at Korva, 300 Coins, Redeem').click()
  await expect(page.getByTestId('redeem')).toBeEnabled()
  const history = '/api/coins/history/spending'
  await page.route(`**${redeemCall}?*`, (route) => route.fetch().then(() => route.abort()))
  sandbox.controls.addFaults({ path: history, status: 500 })
  await page.getByTestId('redeem').click()
  await button(page.getByTestId('confirm_exchange'), 'Redeem').click()
  await expect(page.getByText('Your redemption isn’t confirmed yet')).toBeVisible()
  sandbox.controls.clearFaults()
  await button(page, 'See history').click()
  await app.expectScreen('vemor_coins_history_page')
  for (const screen of ['reward_detail_page', 'vemor_coins_page']) {
    await app.phone((phone) => phone.back())
    await app.expectScreen(screen)
  }
  await expect(page.getByTestId('coin_balance')).toHaveText('900')
})

test('asks before it spends more coins than the customer has confirmed', async ({ app, page, sandbox }) => {
  await openCoins(app)
  await button(page, 'A coffee at Korva, 300 Coins, Redeem').click()
  await page.getByTestId('redeem').click()
  const data = { id: 801, type: 'COUPON', title: 'A coffee at Korva', coin: 350, canRedeem: true }
  sandbox.controls.addFaults({ path: '/api/rewards/801', body: { status: 'success', data } })
  // The price on the page changes, but the customer has confirmed the former one.
  await app.phone((phone) => phone.background())
  await app.phone((phone) => phone.foreground())
  await expect(page.getByText('350 Coins')).toBeVisible()
  await button(page.getByTestId('confirm_exchange'), 'Redeem').click()
  await expect(page.getByTestId('price_changed')).toContainText('It is now 350 Coins instead of 300 Coins.')
  expect(sandbox.controls.requests(redeemCall)).toHaveLength(0)
  await button(page, 'Continue with 350 Coins').click()
  await expect(page.getByText('Your coupon is ready.')).toBeVisible()
})

test('lets members without an address collect a reward at a branch', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({
    path: '/api/marketplace/shipping/getShippingAddress',
    body: { status: 'success', data: [] },
  })
  await openCoins(app)
  await button(page, 'Velmor tote bag, 800 Coins, Redeem').click()
  await page.getByTestId('redeem').click()
  await button(page, 'Add address').click()
  await app.expectScreen('marketplace/shipping_address_page')
  await app.phone((phone) => phone.back())
  await button(page, 'Add address').click()
  await page.getByRole('radio', { name: 'Pick up in store' }).click()
  await collectAtBranch(page)
  await expect(page.getByTestId('shipping_address')).toContainText('Velmor สาขาสยาม')
  await page.getByTestId('redeem').last().click()
  await button(page.getByTestId('confirm_exchange'), 'Redeem').click()
  await app.expectScreen('coins_exchange_complete_page')
})

test('shows placeholders if there are no rewards and the coin balance is unknown', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults(
    { path: '/api/rewards/all', body: { status: 'success', data: [] } },
    { path: '/api/referral/privilege-info', body: { status: 'success', data: {} } },
  )
  await openCoins(app)
  await expect(page.getByTestId('coin_balance')).toHaveText('–')
  await expect(page.getByText(/^New rewards are on their way/)).toBeVisible()
})

test('tells guests that coins are for members', async ({ app, page }) => {
  await app.startAsGuest()
  await openCoins(app)
  await expect(page.getByText('Coins are for members')).toBeVisible()
  await button(page, 'Close').click()
  await expect(page.getByRole('tab', { name: 'Reports', selected: true })).toBeVisible()
})
