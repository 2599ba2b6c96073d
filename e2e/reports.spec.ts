import type { FrameLocator } from '@playwright/test'
import { type AppInBrowser, expect, swipe, test } from './app'

const reportsTabLink = 'velmordna://app/dashboard/1'
const card = (app: AppInBrowser, key: string) => app.page.getByTestId(`reportPage_report_${key}`)
const back = (app: AppInBrowser) => app.phone((phone) => phone.back())

async function openReports(app: AppInBrowser, member: string, profileId?: number): Promise<FrameLocator> {
  await app.signIn(`${member}@velmor.example`)
  if (profileId) {
    const { 'velmor.app_data': appData = '{}' } = await app.readStorage()
    await app.writeStorage({ 'velmor.app_data': JSON.stringify({ ...JSON.parse(appData), profileId }) })
  }
  await app.open({ link: reportsTabLink })
  return app.page.frameLocator('iframe')
}

test('goes back page by page in a report, and restarts the report when a link opens it again', async ({
  app,
  page,
  sandbox,
}) => {
  await page.clock.install()
  const web = await openReports(app, 'member')
  const heading = (name: string) => web.getByRole('heading', { name, exact: true })
  await card(app, 'sleep').click()
  await expect(heading('Sleep')).toBeVisible()
  await expect(web.getByText('Napat Srisuwan')).toBeVisible()
  await app.expectScreen('sleep_report_page')

  await web.getByRole('link', { name: 'Caffeine sensitivity' }).click()
  await web.getByRole('link', { name: 'Next: Sleep depth' }).click()
  await expect(heading('Sleep depth')).toBeVisible()
  await back(app)
  await expect(heading('Caffeine sensitivity')).toBeVisible()
  await page.getByTestId('back_button').last().click()
  await expect(heading('Sleep')).toBeVisible()
  await web.getByRole('link', { name: 'Want to do something' }).click()
  await expect(heading('Care packages')).toBeVisible()
  await back(app)
  await expect(heading('Sleep')).toBeVisible()
  const pages = sandbox.controls.requests('/api/report/sleep/').map(({ headers }) => headers['x-access-token'])
  expect(new Set(pages.map((token) => token?.slice(0, 7)))).toEqual(new Set(['member-']))

  await web.getByRole('link', { name: 'Evening type' }).click()
  await page.getByRole('button', { name: 'Close' }).click()
  await expect(page.locator('iframe')).toHaveCount(0)

  const link = 'velmordna://app/report/sleep'
  await app.phone((phone, url) => phone.openLink(url), link)
  await web.getByRole('link', { name: 'Evening type' }).click()
  await expect(heading('Evening type')).toBeVisible()
  await page.clock.fastForward(2000) // the app ignores the same link for two seconds
  await app.phone((phone, url) => phone.openLink(url), link)
  await expect(heading('Sleep')).toBeVisible()
  await web.getByRole('link', { name: 'All reports' }).click()
  await expect(page.getByTestId('reportPage_list')).toBeVisible()
})

test('shows the progress of a kit in the lab until its reports are ready', async ({ app, page, sandbox }) => {
  const web = await openReports(app, 'lab')
  const steps = page.getByTestId('reportPage_trackingList').getByRole('listitem')
  await expect(steps).toHaveText([/Done/, /Done/, /In progress/, /Up next/])
  await expect(card(app, 'skin')).toBeDisabled()
  await card(app, 'sleep').click()
  await expect(web.getByText('these are not your results')).toBeVisible()
  await back(app)
  await app.expectScreen('dashboard_page')

  sandbox.controls.changeState({ kits: { VD25C20777: 'READY' } })
  await page.getByTestId('reportPage_list').evaluate((list) => {
    list.scrollTop = 0
  })
  await swipe(page, { x: 200, y: 300 }, { x: 200, y: 600 })
  await expect(steps).toHaveCount(0)
  await card(app, 'skin').click()
  await expect(web.getByRole('link', { name: 'Loss of collagen' })).toBeVisible()
})

test('shows a sample report to guests, and offers them a kit and an account', async ({ app, page }) => {
  await app.startAsGuest()
  await app.open({ link: reportsTabLink })
  await expect(card(app, 'skin')).toBeDisabled()
  await expect(page.getByTestId('reportPage_referYourFriends')).toHaveCount(0)
  await card(app, 'heart').click()
  await app.expectScreen('sample_report_page/heart')
  await page.getByRole('button', { name: 'Go Premium' }).click()
  await app.expectScreen('marketplace/product_page/premium')
  await back(app)
  await app.expectScreen('sample_report_page/heart')
  await back(app)
  for (const name of ['Guest', 'Get started here Create account']) {
    await page.getByRole('button', { name }).click()
    await app.expectScreen('register_page')
    await back(app)
  }
  await page.getByRole('button', { name: 'Cart' }).click()
  await app.expectScreen('marketplace/cart_page')
})

test('unlocks the reports after the member has paid for the Premium upgrade', async ({ app, page, sandbox }) => {
  const web = await openReports(app, 'member', 2002)
  await expect(page.getByTestId('reportPage_kitPackageCard')).toContainText('Standard')
  await card(app, 'skin').click()
  await web.getByRole('link', { name: 'Chat with us' }).click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual([expect.stringContaining('/line')])

  const pay = web.getByRole('button', { name: 'Pay 6,900 THB' })
  await pay.click()
  await web.getByRole('button', { name: 'Cancel' }).click()
  await web.getByRole('button', { name: 'To my reports' }).click()
  await page.getByRole('dialog').filter({ hasText: 'Sorry' }).getByRole('button', { name: 'Close' }).click()

  await page.getByTestId('reportPage_upgradeBanner').click()
  await pay.click()
  await expect(web.getByRole('heading', { name: 'Chao Phraya Bank' })).toBeVisible()
  await back(app)
  await page.getByRole('button', { name: 'Stay' }).click()
  await web.getByRole('button', { name: 'Confirm the payment' }).click()
  await expect(web.getByRole('heading', { name: 'Thank you!' })).toBeVisible()
  // The dashboard detects the payment even if the member closes the web page.
  const release = sandbox.controls.hold('/api/report')
  await page.getByTestId('back_button').last().click()
  await page.getByRole('button', { name: 'Leave' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Get Started' }).click()
  await expect(page.getByTestId('reportPage_upgradeBanner')).toHaveCount(0)
  await expect(card(app, 'skin')).toBeDisabled() // a tap must not start another payment
  release()
  await card(app, 'skin').click()
  await expect(web.getByRole('link', { name: 'Loss of collagen' })).toBeVisible()
  expect(sandbox.controls.requests('/api/payment/upgrade-package-now')[0]?.headers).toMatchObject({
    'x-access-token': expect.stringMatching(/^member-/),
    'member-profile-id': '2002',
    'kit-code': 'VD24A10388',
  })
})

test("opens the web page of a campaign banner, and then the screen that the page's button links to", async ({
  app,
  page,
}) => {
  const web = await openReports(app, 'nokit')
  await page.getByRole('button', { name: 'Family week' }).click()
  await expect(web.getByRole('heading', { name: 'Two kits, one family' })).toBeVisible()
  expect(await app.phone((phone) => phone.events())).toContainEqual({
    event: 'tap_campaign_banner',
    parameters: expect.objectContaining({
      campaign_type: 'CampaignBannerType.webview',
      campaign_title: 'Family week',
    }),
  })
  await page.getByTestId('webview_bottom_action').click()
  await app.expectScreen('visit_store_page')
})

test('reloads the reports after an error, and when the language changes', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/api/report', status: 500 })
  const web = await openReports(app, 'member')
  const failure = page.getByTestId('report_page').getByTestId('load_failed')
  await expect(failure).toBeVisible()
  sandbox.controls.clearFaults()
  await failure.getByTestId('reload').click()
  await expect(page.getByRole('heading', { name: 'Eat well' })).toBeVisible()

  await card(app, 'sleep').click()
  await web.getByRole('heading', { name: 'Sleep' }).waitFor()
  await web.locator('body').evaluate("velmorApp.callHandler('Route', '/change-language')")
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await app.expectScreen('sleep_report_page')
  await back(app)
  await expect(page.getByRole('heading', { name: 'กินให้ดี' })).toBeVisible()
})

test('saves the notification settings of Care members', async ({ app, page }) => {
  await app.signIn('care@velmor.example', 'care')
  await app.openExample('reports/NotificationSettings', 'care')
  const web = page.frameLocator('iframe')
  await web.getByLabel('Calls with my doctor').check()
  await web.getByRole('button', { name: 'Save' }).click()
  await expect(web.getByRole('status')).toHaveText('Saved. Thank you.')
  await expect(web.getByLabel('Calls with my doctor')).toBeChecked()
})
