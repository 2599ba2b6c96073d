import { type AppInBrowser, expect, test } from './app'

const member = 'member@velmor.example'
const linkTo = (couponCode: string) => `velmordna://app/coupon/${couponCode}`
const couponCalls = ({ sandbox }: AppInBrowser, path = '') => sandbox.controls.requests(`/api/coupons/${path}`)

test('redeems the coupon of a partner only once, despite double taps and a lost response', async ({
  app,
  page,
  sandbox,
}) => {
  const button = (name: string) => page.getByRole('button', { name })
  await app.signIn(member)
  await app.open({ link: linkTo('KORVALATTE') })
  await button('Use coupon').click()
  await expect(page.getByRole('dialog')).toContainText('You will have 15 minutes')
  await button('Not yet').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(couponCalls(app, 'v2/7001/redeem')).toHaveLength(0)

  await button('Use coupon').click()
  await button('Use now').dblclick()
  await app.expectScreen('marketplace/coupon_apply_page')
  const usageCode = (await page.getByTestId('usage_code').textContent()) ?? ''
  await expect(page.getByRole('img', { name: 'QR code of the coupon' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await button('Show QR code').click()
  await expect(page.getByTestId('usage_code')).toHaveText(usageCode)
  // The button must not be where "Show QR code" was.
  const code = await page.getByRole('img', { name: 'QR code of the coupon' }).boundingBox()
  const confirm = await button('Confirm use').boundingBox()
  expect(confirm?.y).toBeGreaterThan((code?.y ?? 0) + (code?.height ?? 0))

  sandbox.controls.addFaults({ path: '/api/coupons/v2/7001/complete', loseResponse: true, status: 504, times: 1 })
  await button('Confirm use').dblclick()
  await expect(page.getByTestId('coupon_used')).toContainText(usageCode)
  await app.phone((phone) => phone.back())
  await app.expectScreen('dashboard_page')
  expect(couponCalls(app, 'v2/7001/redeem')).toHaveLength(1)
  expect((await app.events()).filter((name) => /coupon/.test(`${name}`))).toEqual([
    'view_coupon',
    'coupon_redeemed',
    'coupon_show_qr_code',
    'coupon_completed',
  ])
})

test('lets guests claim a coupon, and opens the shop when they use it', async ({ app, page, sandbox }) => {
  const button = (name: string) => page.getByRole('button', { name })
  await app.startAsGuest()
  await app.open({ link: linkTo('WELCOME100') })
  await expect(button('Claim coupon')).toBeVisible()
  sandbox.controls.changeState({ couponStatus: { WELCOME100: 'FULLY_CLAIMED' } })
  await button('Claim coupon').click()
  await expect(page.getByRole('dialog')).toContainText('all of these coupons are gone')
  await button('Close').click()

  sandbox.controls.changeState({ couponStatus: { WELCOME100: '' } })
  await button('Claim coupon').click()
  await expect(page.getByTestId('notice')).toHaveText('The coupon is yours')
  await button('Use coupon').click()
  await button('Later').click()
  await button('Use coupon').click()
  await button('Go shopping').click()
  await app.expectScreen('dashboard_page')
})

test('says once that a coupon has expired, and then sends no more requests', async ({ app, page, sandbox }) => {
  await page.clock.install()
  await app.signIn(member)
  sandbox.controls.changeState({ couponEndsIn: { KORVALATTE: 600 } })
  await app.open({ link: linkTo('KORVALATTE') })
  await expect(page.getByRole('timer')).toBeVisible()
  // Let the coupon expire on the server and in the browser.
  sandbox.controls.changeState({ couponEndsIn: { KORVALATTE: -1 } })
  await page.clock.fastForward(600_000)
  await page.clock.runFor(2000)
  await expect(page.getByText(/^Expired on/)).toBeVisible()
  await expect(page.getByText('This coupon has expired')).toBeVisible()
  await page.clock.runFor(5000)
  await app.settle()
  // Ignore the requests of the shop page, which is still open.
  expect(couponCalls(app).filter(({ path }) => /KORVALATTE|7001/.test(path))).toHaveLength(2)
})

test('offers to reload a coupon after an error, and goes back to the dashboard', async ({ app, page, sandbox }) => {
  await app.startAsGuest()
  sandbox.controls.addFaults({ path: '/api/coupons/FITDAY', status: 500, times: 1 })
  await app.open({ link: linkTo('FITDAY') })
  await page.getByTestId('reload').click()
  await expect(page.getByRole('heading', { name: 'A day at Ground Floor Gym' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await app.expectScreen('dashboard_page')
  await app.phone((phone) => phone.openLink('velmordna://app/coupon/NOSUCH'))
  await expect(page.getByTestId('load_failed')).toContainText('This coupon does not exist.')
})
