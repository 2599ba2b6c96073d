import { type AppInBrowser, expect, test } from './app'
import { dateIn } from './dates'

const subscriber = 'care@velmor.example'

async function openCare(app: AppInBrowser, username = subscriber): Promise<void> {
  await app.signIn(username, 'care')
  await app.open({ app: 'care' })
  await app.page.getByRole('tab', { name: 'Care' }).click()
}

test('shows the Care landing page and the packages to members without a Care package', async ({
  app,
  page,
  sandbox,
}) => {
  await openCare(app, 'member@velmor.example')
  await app.expectScreen('care_landing_page')
  const web = page.frameLocator('iframe')
  await expect(web.getByRole('heading', { name: 'Supplements made for you' })).toBeVisible()
  const [landing] = sandbox.controls.requests('/api/care/landing')
  expect(landing?.query).toEqual({ lang: 'en' })
  expect(landing?.headers).toMatchObject({ 'member-profile-id': '2001', 'tracking-enabled': 'true' })
  await web.getByRole('link', { name: '+66 2 000 0000' }).click()
  await web.getByRole('link', { name: 'Compare the packages' }).click()
  await expect(web.getByRole('heading', { name: 'Care packages' })).toBeVisible()
  expect(await app.phone((phone) => phone.opened())).toEqual([])

  await page.getByRole('button', { name: 'Join now' }).click()
  await expect(page.getByText('CARE Gold')).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('button', { name: 'Join now' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(page.getByTestId('feed_page')).toBeVisible()
})

test('opens the Care landing page first for members without a Care package, and then returns to the feed', async ({
  app,
  page,
}) => {
  await app.signIn('nokit@velmor.example', 'care')
  await app.open({ app: 'care' })
  await expect(page.getByRole('button', { name: 'Join now' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(page.getByTestId('feed_page')).toBeVisible()
})

for (const careCard of [true, false]) {
  test(`tells members that their plan has expired, with feature careCard = ${careCard}`, async ({
    app,
    page,
    sandbox,
  }) => {
    for (const [situation, label] of [
      ['qrDue', `Next billing date, ${careCard ? '' : 'Expired'}`],
      ['ended', 'Next billing date, Expired'],
    ] as const) {
      sandbox.controls.reset()
      sandbox.controls.changeState({ features: { careCard }, care: { [subscriber]: situation } })
      await openCare(app)
      await expect(page.getByRole('button', { name: `Your plan, ${label}` })).toBeVisible()
    }
  })
}

test('keeps showing the Care subscription while the phone is offline', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ features: { careCard: false } })
  await openCare(app)
  const home = page.getByTestId('care_home')
  await expect(home.getByRole('button', { name: `Your plan, Next billing date, ${dateIn(49)}` })).toBeVisible()
  await home.getByRole('button', { name: 'CARE Silver' }).click()
  await expect(page.getByTestId('subscription_page')).toBeVisible()

  await app.phone((phone) => phone.offline(true))
  await page.getByRole('tab', { name: 'Care' }).click()
  await expect(home.getByText('CARE Silver')).toBeVisible()
  await app.phone((phone) => {
    phone.background()
    phone.foreground()
  })
  await expect(page.getByTestId('notice')).toBeVisible()
  await expect(home.getByText('CARE Silver')).toBeVisible()

  await app.restart()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByRole('tab', { name: 'Care' }).click()
  await expect(home.getByTestId('load_failed')).toBeVisible()
  await app.phone((phone) => phone.offline(false))
  await expect(home.getByText('CARE Silver')).toBeVisible()
})

test('reloads the Care cards when the language changes or the app is resumed, even while another tab is open', async ({
  app,
  page,
  sandbox,
}) => {
  await openCare(app)
  await expect(page.getByTestId('care_home').getByRole('button').first()).toBeVisible()
  await page.getByRole('tab', { name: 'Feed' }).click()
  await page.getByRole('button', { name: /^Language: / }).click()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  const requestedLanguages = () =>
    sandbox.controls.requests('/api/care/card/all').map(({ headers }) => headers.language)
  await expect.poll(requestedLanguages).toEqual(['en', 'th'])
  await app.phone((phone) => {
    phone.background()
    phone.foreground()
  })
  await expect.poll(requestedLanguages).toEqual(['en', 'th', 'th'])
})

test('opens the right page for each pending task on the Care home page', async ({ app, page, sandbox }) => {
  const features = { careCard: false }
  sandbox.controls.changeState({
    features,
    care: { [subscriber]: 'cardRefused' },
    consultations: { [subscriber]: 'DECLINED' },
  })
  await openCare(app)
  await expect(page.getByText(`the bill of ${dateIn(0)}`)).toBeVisible()
  await expect(page.getByTestId('consult_card')).toContainText('13:00 - 13:30')
  await page.getByRole('button', { name: 'Change card' }).click()
  await app.expectScreen('care_payment_page')
  sandbox.controls.changeState({ consultations: { [subscriber]: 'PENDING' } })
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('button', { name: 'Join the call' })).toBeDisabled()

  sandbox.controls.changeState({ consultations: { [subscriber]: 'DECLINED' }, care: { [subscriber]: 'ended' } })
  await app.phone((phone) => {
    phone.background()
    phone.foreground()
  })
  await page.getByRole('button', { name: 'Choose another time' }).click()
  await page.getByTestId('reschedule_sheet').getByRole('button', { name: 'Change time' }).click()
  await app.expectScreen('care_appointment_page')
  await page.getByTestId('reschedule_notice').getByRole('button', { name: 'Not now' }).click()
  await page.getByRole('button', { name: 'Renew' }).click()
  await page.getByRole('button', { name: 'Choose a package' }).click()
  await app.expectScreen('care_landing_page')
})

for (const [state, careCard] of [
  ['disabled', false],
  ['enabled', true],
] as const) {
  test(`shows the next steps after a paid pre-consultation if the Care cards are ${state}`, async ({
    app,
    page,
    sandbox,
  }) => {
    sandbox.controls.changeState({ features: { careCard }, paidConsultations: [2001] })
    await openCare(app, 'member@velmor.example')
    await page.getByRole('button', { name: 'Chat on LINE' }).click()
    await expect.poll(() => app.phone((phone) => phone.opened())).toEqual([expect.stringMatching(/line$/)])
    await page.getByRole('button', { name: 'Take the quiz' }).click()
    await app.expectScreen('quiz_page')
  })
}

test('offers to reload the Care tutorial after an error', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/api/care/tutorial', status: 500, times: 1 })
  sandbox.controls.changeState({ paidConsultations: [2001] })
  await openCare(app, 'member@velmor.example')
  await page.getByRole('button', { name: 'See how' }).click()
  const dialog = page.getByTestId('tutorial_dialog')
  await dialog.getByTestId('reload').click()
  await expect(dialog.getByRole('heading', { name: 'It begins with your DNA' })).toBeVisible()
  await dialog.getByRole('button', { name: 'Next page' }).click()
  await expect(dialog.getByRole('img', { name: 'Morning' })).toBeVisible()
  await dialog.getByRole('button', { name: 'Next page' }).click()
  await dialog.getByRole('link', { name: 'Write to us on LINE' }).click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['https://line.me/R/ti/p/@velmor'])
  await dialog.getByRole('button', { name: 'Got it' }).click()
  await expect(dialog).toBeHidden()
})

test('leads guests from the Care landing page to the quiz', async ({ app, page }) => {
  await app.startAsGuest()
  await app.open({ app: 'care' })
  await app.expectScreen('care_landing_page')
  await page.getByRole('button', { name: 'Join now' }).click()
  await app.expectScreen('quiz_start_page')
})

test('opens the Care landing page if the server does not renew a subscription', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ care: { [subscriber]: 'ended' } })
  await openCare(app)
  const renewCall = { path: '/api/care/subscriptions/4001/renew', times: 1 }
  const renew = async () => {
    await page.getByTestId('care_home').getByRole('button', { name: 'Renew' }).click()
    await page.getByTestId('renew_confirm').click()
  }
  sandbox.controls.addFaults({ ...renewCall, status: 500 })
  await renew()
  const payAgain = page.getByTestId('unconfirmed').getByRole('button', { name: 'Pay again' })
  await expect(payAgain).toBeVisible()
  sandbox.controls.addFaults({ ...renewCall, body: { status: 'success', data: { type: 'INACTIVE' } } })
  await payAgain.click()
  await expect(page.getByRole('button', { name: 'Join now' })).toBeVisible()

  await app.phone((phone) => phone.back())
  await page.getByRole('tab', { name: 'Care' }).click()
  sandbox.controls.addFaults({ ...renewCall, body: { status: 'error', message: 'This plan is no longer available.' } })
  await renew()
  await app.expectScreen('care_landing_page')
  await expect(page.getByTestId('notice')).toHaveText('This plan is no longer available.')
})

test('loads the Care home page while another tab is open, and shows the announcement together with the header', async ({
  app,
  page,
  sandbox,
}) => {
  const release = sandbox.controls.hold('/api/care/card/all')
  await app.signIn(subscriber, 'care')
  await Promise.all([page.waitForResponse('**/api/banners/getBanner'), app.open({ app: 'care' })])
  await expect(page.getByRole('tab', { name: 'Feed' })).toHaveAttribute('aria-selected', 'true')
  await expect.poll(() => sandbox.controls.requests('/api/care/card/all').length).toBe(1)
  await page.getByRole('tab', { name: 'Care' }).click()
  const home = page.getByTestId('care_home')
  await expect(home).toBeVisible()
  await expect(home.getByTestId('announcement_banner')).toHaveCount(0)
  release()
  for (const view of ['find_out', 'announcement_banner']) await expect(home.getByTestId(view)).toBeVisible()
})
