import type { FrameLocator } from '@playwright/test'
import { type AppInBrowser, expect, test } from './app'

/** Opens an example of the gallery that shows a web page. */
async function openWebPage(app: AppInBrowser, example = 'WebView'): Promise<FrameLocator> {
  await app.openExample(`web_pages/${example}`)
  return app.page.frameLocator('iframe')
}

const opened = (app: AppInBrowser) => app.phone((phone) => phone.opened())

test('a page of the operator learns who is there, and can call the app', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app)
  await expect(web.getByText('This is version 1.0.0 of the app.')).toBeVisible()
  const [request] = sandbox.levers.requests('/try')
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
  // A page within the page is nobody's business.
  expect(sandbox.levers.requests('/try/inner')[0]?.headers).not.toHaveProperty('x-access-token')

  await web.getByRole('button', { name: 'OpenBrowser' }).click()
  await expect.poll(() => opened(app)).toEqual(['https://velmor.example/news'])
  await web.getByRole('button', { name: 'Route to a secret' }).click()
  await expect(web.getByText('Route: null')).toBeVisible()
  await web.getByRole('button', { name: 'Route', exact: true }).click()
  await expect(page.getByRole('heading', { name: 'Privacy policy' }).last()).toBeVisible()
  await expect.poll(() => sandbox.levers.requests('/privacy')[0]?.headers).toHaveProperty('x-access-token')
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(web.getByText('Route: null')).toBeVisible()

  // Here nobody has agreed yet.
  await app.phone((phone) => phone.set({ platform: 'ios' }))
  await app.restart()
  const lastVisit = () => sandbox.levers.requests('/try').findLast(({ path }) => path === '/try')
  await expect.poll(() => lastVisit()?.headers['tracking-enabled']).toBe('false')
})

test('a stranger’s page learns nothing, and can do nothing', async ({ app }) => {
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
  await expect.poll(() => opened(app)).toEqual(['tel:021234567'])
  await expect(web.getByRole('heading', { name: 'A stranger’s page' })).toBeVisible()

  // It gets to the operator's pages, but not on behalf of the member, be it by a detour.
  const member = web.getByRole('cell', { name: /^member-\w+-\w+-/ })
  for (const link of ['Another site', 'A page of another site that leads on']) {
    await web.getByRole('link', { name: link, exact: true }).click()
    await expect(web.getByText('This is version')).toBeVisible()
    await expect(member).toHaveCount(0)
    // From there it is the operator that leads on.
    await web.getByRole('link', { name: 'A window of its own' }).click()
    await expect(member).toBeVisible()
    await web.getByRole('link', { name: 'Another site', exact: true }).click()
    await expect(web.getByRole('heading', { name: 'A stranger’s page' })).toBeVisible()
  }
})

test('every kind of link does what it says', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app)
  for (const name of ['The other app', 'A kind that nobody knows', 'Phone', 'Mail']) {
    await web.getByRole('link', { name }).click()
  }
  await expect.poll(() => opened(app)).toEqual(['tel:021234567', 'mailto:hello@velmor.example'])

  await web.frameLocator('iframe').first().getByRole('link').click()
  await expect(web.frameLocator('iframe').first().getByRole('heading', { name: 'Privacy policy' })).toBeVisible()
  await expect(web.getByRole('heading', { name: 'Try the web view' })).toBeVisible()

  await web.getByRole('link', { name: 'The app', exact: true }).click()
  await expect(page.locator('iframe')).not.toBeInViewport()
  await app.phone((phone) => phone.back())
  await web.getByRole('link', { name: 'A window of its own' }).click()
  await expect.poll(() => sandbox.levers.requests('/try').some(({ query }) => query.window === 'own')).toBe(true)
  await web.getByRole('button', { name: 'A window by script' }).click()
  await expect(web.getByRole('heading', { name: 'What your DNA can tell' })).toBeVisible()
})

test('the arrow leads back to the screen that asked, and to the dashboard when that is gone', async ({
  app,
  page,
  sandbox,
}) => {
  await openWebPage(app)
  const webPages = page.locator('iframe')
  /** The page on top opens another one above it. */
  async function openAnother(address: string, popRoute: string): Promise<void> {
    const count = await webPages.count()
    const values = JSON.stringify({ url: sandbox.url + address, popRoute })
    const body = webPages.last().contentFrame().locator('body')
    await body.evaluate(`velmorApp.callHandler('Route', '/webview', ${values})`)
    await expect(webPages).toHaveCount(count + 1)
    await expect(webPages.last().contentFrame().getByRole('heading').first()).toBeVisible()
  }
  const arrow = page.getByTestId('back_button').last()
  await expect(webPages.contentFrame().getByText('This is version')).toBeVisible()
  await openAnother('/try?second', '')
  await openAnother('/privacy', '/try')
  await arrow.click()
  await expect(webPages).toHaveCount(1)
  await openAnother('/privacy', 'gone_page')
  await arrow.click()
  await expect(webPages).toHaveCount(0)
  await expect(page.getByRole('tab').first()).toBeVisible()
})

test('a link that takes long leads on once the user is back from what has opened above it', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  const web = await openWebPage(app)
  await web.getByText('This is version').waitFor()
  const release = app.sandbox.levers.hold('/api/report')
  const isAnswered = page.waitForResponse(/api.report/)
  await web
    .locator('body')
    .evaluate("velmorApp.callHandler('Navigate', '/report/sleep'); velmorApp.callHandler('Route', '/change-language')")
  await expect(page.getByRole('radio', { name: 'ไทย' })).toBeVisible()
  release()
  await isAnswered
  await expect(page.getByRole('radio', { name: 'ไทย' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('heading', { name: 'Sleep' })).toBeVisible()
})

test('forms keep what is written in them', async ({ app, page }) => {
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

test('a page that does not load says so, and loads when it can', async ({ app, page, sandbox }) => {
  for (const trouble of [{ drop: true }, { status: 500 }]) {
    sandbox.levers.reset()
    sandbox.levers.faults({ path: '/try', ...trouble })
    const web = await openWebPage(app)
    await expect(page.getByTestId('load_failed')).toBeVisible()
    sandbox.levers.clearFaults()
    await page.getByTestId('reload').click()
    await expect(web.getByText('This is version')).toBeVisible()
  }
})

test.describe('in Thai', () => {
  test.use({ locale: 'th-TH' })

  test('the terms of payment come in the language of the app, also at the second try', async ({
    app,
    page,
    sandbox,
  }) => {
    sandbox.levers.faults({
      path: '/marketplace/payment/policy/th',
      body: { status: 'error', data: ['old'] },
      times: 1,
    })
    await openWebPage(app, 'PaymentTerms')
    await page.getByTestId('reload').click()
    await expect(page.getByText('รับบัตร Visa')).toBeVisible()
  })
})
