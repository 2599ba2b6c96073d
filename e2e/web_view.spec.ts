import type { FrameLocator } from '@playwright/test'
import { type AppInBrowser, expect, test } from './app'

async function openWebPage(app: AppInBrowser, example = 'WebView'): Promise<FrameLocator> {
  await app.openExample(`web_pages/${example}`)
  return app.page.frameLocator('iframe')
}

const openedUrls = (app: AppInBrowser) => app.phone((phone) => phone.opened())

test("sends the session data to the company's own web pages, and lets these pages use functions of the app", async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app)
  await expect(web.getByText('This is version 1.0.0 of the app.')).toBeVisible()
  const [request] = sandbox.controls.requests('/try')
  expect(request?.query).toEqual({ language: 'en' })
  expect(request?.headers).toMatchObject({
    'x-access-token': expect.stringMatching(/^member-/),
    'member-profile-id': '2001',
    'profile-id': '2001',
    'tracking-enabled': 'true',
    language: 'en',
    'app-version': '1.0.0',
    'app-name': 'dna',
    'app-locale': 'en_US',
  })
  // Embedded pages must not receive the token.
  expect(sandbox.controls.requests('/try/inner')[0]?.headers).not.toHaveProperty('x-access-token')

  await web.getByRole('button', { name: 'OpenBrowser' }).click()
  await expect.poll(() => openedUrls(app)).toEqual(['https://velmor.example/news'])
  await web.getByRole('button', { name: 'Route to a secret' }).click()
  await expect(web.getByText('Route: null')).toBeVisible()
  await web.getByRole('button', { name: 'Route', exact: true }).click()
  await expect(page.getByRole('heading', { name: 'Privacy policy' }).last()).toBeVisible()
  await expect.poll(() => sandbox.controls.requests('/privacy')[0]?.headers).toHaveProperty('x-access-token')
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(web.getByText('Route: null')).toBeVisible()

  // On iOS, tracking is off until the user allows it.
  await app.phone((phone) => phone.set({ platform: 'ios' }))
  await app.restart()
  const lastVisit = () => sandbox.controls.requests('/try').findLast(({ path }) => path === '/try')
  await expect.poll(() => lastVisit()?.headers['tracking-enabled']).toBe('false')
})

test('sends no session data to other websites, and does not let them use functions of the app', async ({
  app,
  page,
}) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app)
  await web.getByRole('link', { name: 'A page that leads to another site' }).click()
  await expect(web.getByRole('heading', { name: 'A stranger’s page' })).toBeVisible()
  await expect(web.getByRole('cell', { name: '–' })).toHaveCount(10)
  for (const call of ['OpenBrowser', 'Navigate', 'Route']) {
    await web.getByRole('button', { name: call, exact: true }).click()
    await expect(web.getByText(`${call}: null`)).toBeVisible()
  }
  await web.getByRole('link', { name: 'The app', exact: true }).click()
  await web.getByRole('link', { name: 'Phone' }).click()
  await expect.poll(() => openedUrls(app)).toEqual(['velmordna://app/feed/7?from=page', 'tel:021234567'])
  await expect(web.getByRole('heading', { name: 'A stranger’s page' })).toBeVisible()

  // The company's pages must not receive the member's token if another website has opened them.
  const memberToken = web.getByRole('cell', { name: /^member-\w+-\w+-/ })
  for (const link of ['Another site', 'A page of another site that leads on']) {
    await web.getByRole('link', { name: link, exact: true }).click()
    await expect(web.getByText('This is version')).toBeVisible()
    await expect(memberToken).toHaveCount(0)
    // Links between two pages of the company send the token. Until a page has loaded, its links count as redirects.
    await page.frame('web-view')?.waitForLoadState()
    await web.getByRole('link', { name: 'A window of its own' }).click()
    await expect(memberToken).toBeVisible()
    await web.getByRole('link', { name: 'Another site', exact: true }).click()
    await expect(web.getByRole('heading', { name: 'A stranger’s page' })).toBeVisible()
  }
})

test('opens the links to other apps and the new windows of a web page', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app)
  for (const name of ['The other app', 'Chat', 'Phone', 'Mail']) {
    await web.getByRole('link', { name }).click()
  }
  await expect
    .poll(() => openedUrls(app))
    .toEqual(['whatsapp://send?text=Hello', 'tel:021234567', 'mailto:hello@velmor.example'])

  await web.frameLocator('iframe').first().getByRole('link').click()
  await expect(web.frameLocator('iframe').first().getByRole('heading', { name: 'Privacy policy' })).toBeVisible()
  await expect(web.getByRole('heading', { name: 'Try the web view' })).toBeVisible()

  await web.getByRole('link', { name: 'The app', exact: true }).click()
  await expect(page.locator('iframe')).toBeHidden()
  await app.phone((phone) => phone.back())
  await web.getByRole('link', { name: 'A window of its own' }).click()
  await expect.poll(() => sandbox.controls.requests('/try').some(({ query }) => query.window === 'own')).toBe(true)
  await web.getByRole('button', { name: 'A window by script' }).click()
  await expect(web.getByRole('heading', { name: 'What your DNA can tell' })).toBeVisible()
})

test('goes back from a web page to the screen that its link specifies, or to the dashboard', async ({
  app,
  page,
  sandbox,
}) => {
  await openWebPage(app)
  const webPages = page.locator('iframe')
  async function openAbove(address: string, popRoute: string): Promise<void> {
    const count = await webPages.count()
    const values = JSON.stringify({ url: sandbox.url + address, popRoute })
    const body = webPages.last().contentFrame().locator('body')
    await body.evaluate(`velmorApp.callHandler('Route', '/webview', ${values})`)
    await expect(webPages).toHaveCount(count + 1)
    await expect(webPages.last().contentFrame().getByRole('heading').first()).toBeVisible()
  }
  const arrow = page.getByTestId('back_button').last()
  await expect(webPages.contentFrame().getByText('This is version')).toBeVisible()
  await openAbove('/try?second', '')
  await openAbove('/privacy', '/try')
  await arrow.click()
  await expect(webPages).toHaveCount(1)
  await openAbove('/privacy', 'gone_page')
  await arrow.click()
  await expect(webPages).toHaveCount(0)
  await expect(page.getByRole('tab').first()).toBeVisible()
})

test('opens the target of a slow link only after the user has closed a page that was opened in the meantime', async ({
  app,
  page,
}) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app)
  await web.getByText('This is version').waitFor()
  const release = app.sandbox.controls.hold('/api/report')
  const response = page.waitForResponse(/api.report/)
  await web
    .locator('body')
    .evaluate("velmorApp.callHandler('Navigate', '/report/sleep'); velmorApp.callHandler('Route', '/change-language')")
  await expect(page.getByRole('radio', { name: 'ไทย' })).toBeVisible()
  release()
  await response
  await expect(page.getByRole('radio', { name: 'ไทย' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('heading', { name: 'Sleep' })).toBeVisible()
})

test('sends web forms, and keeps the input on the next page', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app, 'DeleteAccount')
  await web.getByRole('textbox').fill('Too many vitamins & co.')
  await Promise.all([page.waitForEvent('framenavigated'), web.getByRole('button').click()])
  await expect(web.getByRole('textbox')).toHaveValue('Too many vitamins & co.')
  await web.getByRole('checkbox').check()
  await web.getByRole('button').click()
  await expect(web.getByRole('status')).toContainText('We have your request')

  await openWebPage(app, 'ManageConsent')
  await web.getByLabel('Send me news').check()
  await web.getByRole('button').click()
  await expect(web.getByRole('status')).toHaveText('Saved. Thank you.')
  await openWebPage(app, 'ManageConsent')
  await expect(web.getByLabel('Send me news')).toBeChecked()
})

test('offers to reload a web page that failed to load', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/try', drop: true })
  const web = await openWebPage(app)
  await expect(page.getByTestId('load_failed')).toBeVisible()
  sandbox.controls.clearFaults()
  await page.getByTestId('reload').click()
  await expect(web.getByText('This is version')).toBeVisible()
})

test("shows the text of the company's error pages", async ({ app, sandbox }) => {
  sandbox.controls.addFaults({ path: '/try', status: 503, body: { message: 'Back at noon' } })
  const web = await openWebPage(app)
  await expect(web.getByText('Back at noon')).toBeVisible()
})

test.describe('in Thai', () => {
  test.use({ locale: 'th-TH' })

  test('shows the payment terms in the language of the app, and offers to reload them after an error', async ({
    app,
    page,
    sandbox,
  }) => {
    sandbox.controls.addFaults({
      path: '/marketplace/payment/policy/th',
      body: { status: 'error', data: ['old'] },
      times: 1,
    })
    await openWebPage(app, 'PaymentTerms')
    await page.getByTestId('reload').click()
    await expect(page.getByText('รับบัตร Visa')).toBeVisible()
  })
})
