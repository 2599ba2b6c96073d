import type { Page } from '@playwright/test'
import en from '../assets/translations/en/onboarding.json'
import th from '../assets/translations/th/onboarding.json'
import hk from '../assets/translations/zh-HK/onboarding.json'
import { password } from '../sandbox/data/people'
import { type AppInBrowser, appLabels, expect, stopClock, swipe, test } from './app'

const introduction = 'dna_pre_on_boarding_page'
const welcome = 'dna_on_boarding_page'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const pressBack = (app: AppInBrowser) => app.phone((phone) => phone.back())

for (const [flavor, logo, titles] of [
  [
    'dna',
    'full-logo-color',
    ['Your DNA, in plain words', 'Small habits that fit you', 'The whole family in one place'],
  ],
  ['care', 'care-logo', ['Supplements made for you', 'One sachet a day', 'A doctor by your side']],
] as const) {
  test(`shows the introduction to new users of the ${appLabels[flavor]}, and lets them continue as guests`, async ({
    app,
    page,
    sandbox,
  }) => {
    await app.open({ app: flavor })
    const pageWithTitle = (index: 0 | 1 | 2) => page.getByRole('heading', { name: titles[index] })
    await expect(pageWithTitle(0)).toBeVisible()
    await expect(page.locator(`img[src*="${logo}"]`)).toHaveCount(1)
    await expect(button(page, 'Previous page')).toBeHidden()
    await button(page, 'Next page').click()
    await expect(pageWithTitle(1)).toBeVisible()
    expect(await pressBack(app)).toBe(false)
    await expect(pageWithTitle(0)).toBeVisible()
    await button(page, 'Next page').click()
    await button(page, 'Next page').click()
    await button(page, 'Next page').click()
    await app.expectScreen(welcome)
    expect(await app.events()).toEqual([
      'onboarding_page_1_loaded',
      'onboarding_next_button_pressed',
      'onboarding_page_2_loaded',
      'onboarding_previous_button_pressed',
      'onboarding_page_1_loaded',
      'onboarding_next_button_pressed',
      'onboarding_page_2_loaded',
      'onboarding_next_button_pressed',
      'onboarding_page_3_loaded',
      'onboarding_completed',
    ])

    await pressBack(app)
    await expect(pageWithTitle(2)).toBeVisible()
    await button(page, 'Skip').click()
    sandbox.controls.addFaults({ path: '/api/guest/public-account', status: 500, times: 1 })
    await button(page, 'Get started').click()
    await expect(page.getByText('Something went wrong')).toBeVisible()
    await button(page, 'Get started').click()
    if (flavor === 'care') {
      await app.expectScreen('care_landing_page')
      await expect(button(page, 'Join now')).toBeVisible()
      await pressBack(app)
    }
    await app.expectScreen('dashboard_page')
    await expect(page.getByRole('tab', { selected: true })).toHaveText(flavor === 'dna' ? 'Reports' : 'Feed')
    expect(await page.getByTestId('notice').count()).toBe(0)
    await pressBack(app)
    await pressBack(app)
    await app.expectScreen('dashboard_page')
    expect(sandbox.controls.requests('/api/guest/public-account')).toHaveLength(2)
  })
}

for (const [locale, texts] of Object.entries({ 'en-US': en, 'th-TH': th, 'zh-HK': hk })) {
  test.describe(`with the locale ${locale}`, () => {
    test.use({ locale })
    for (const flavor of ['dna', 'care'] as const) {
      test(`lets members sign in to the ${appLabels[flavor]} from the introduction`, async ({ app, page }) => {
        await app.open({ app: flavor })
        await button(page, texts.dnaOnBoardingPage.skipButton).waitFor()
        await expect(page.getByRole('radio', { checked: true })).toHaveCount(1)
        await button(page, texts.dnaOnBoardingPage.skipButton).click()
        await page.getByRole('button', { name: texts.dnaOnBoardingPage.signIn }).click()
        await page.getByTestId('loginPage.emailInput').fill('care@velmor.example')
        await page.getByTestId('loginPage.passwordInput').fill(password)
        await page.getByTestId('loginPage.loginButton').click()
        await page.getByRole('button', { name: /Siriporn/ }).click()
        await app.expectScreen('dashboard_page')
        await app.restart()
        await app.expectFirstScreen('dashboard_page')
      })
    }
  })
}

test('lets a member continue as a guest if the server rejects the stored login twice', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example')
  sandbox.controls.addFaults({ path: '/api/users/register-fcm', body: { status: 'error' } })
  await app.open()
  await button(page, 'Skip').click()
  await button(page, 'Get started').click()
  await app.expectScreen('dashboard_page')
  await expect(button(page, 'Sign in')).toBeVisible()
})

test('opens or closes only one page if the user quickly taps a button three times', async ({ app, page }) => {
  const tapThreeTimes = async (name: string) => {
    const { x, y } = (await page.getByRole('button', { name }).boundingBox()) ?? { x: 0, y: 0 }
    await stopClock(page)
    for (let tap = 0; tap < 3; tap += 1) await page.touchscreen.tap(x + 20, y + 20)
    await page.clock.resume()
  }
  await page.clock.install()
  await app.open()
  await button(page, 'Skip').click()
  await page.getByRole('button', { name: 'Sign in' }).click({ trial: true })
  await tapThreeTimes('Sign in')
  await app.expectScreen('login_page')
  await button(page, 'Create an account').click()
  await button(page, 'Back').click({ trial: true })
  await tapThreeTimes('Back')
  await app.expectScreen('login_page')
  await button(page, 'Back').click()
  await app.expectScreen(welcome)
  await pressBack(app)
  await app.expectScreen(introduction)
  expect(await pressBack(app)).toBe(true)
})

test('dims buttons while they are pressed', async ({ app, page }) => {
  const press = async (name: string) => {
    await button(page, name).hover()
    await page.mouse.down()
    await expect(button(page, name)).toHaveCSS('opacity', '0.6')
    await page.mouse.up()
  }
  await app.open()
  await press('Skip')
  await press('Sign in with my account')
  await press('Forgot password?')
  await app.expectScreen('forgot_password_page')
})

test('lets users turn the pages of the introduction by touch and with the mouse', async ({ app, page }) => {
  await app.open()
  const first = page.getByRole('heading', { name: 'Your DNA, in plain words' })
  const second = page.getByRole('heading', { name: 'Small habits that fit you' })
  await first.click({ trial: true })
  await dragWithMouse(page, 100, 300)
  await expect(first).toBeVisible()
  await dragWithMouse(page, 300, 100)
  await expect(second).toBeVisible()
  await swipe(page, { x: 100, y: 400 }, { x: 300, y: 400 })
  await expect(first).toBeVisible()
  await swipe(page, { x: 300, y: 400 }, { x: 100, y: 400 })
  await expect(second).toBeVisible()
})

test('lets users change the language on the first page, and keeps the language after a restart', async ({
  app,
  page,
}) => {
  await app.open()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await expect(button(page, 'ข้าม')).toBeVisible()
  await app.restart()
  await expect(page.getByRole('radio', { name: 'ไทย' })).toBeChecked()
  await page.getByRole('radio', { name: 'Eng' }).click()
  await expect(button(page, 'Skip')).toBeVisible()
  await page.getByRole('radio', { name: '中文' }).click()
  await expect(button(page, '略過')).toBeVisible()
})

test('shows the introduction even if its animations fail to load', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/cdn/animations', status: 404 })
  await app.open()
  await expect(page.getByRole('heading', { name: 'Your DNA, in plain words' })).toBeInViewport()
  await expect(button(page, 'Skip')).toBeInViewport()
})

test('skips the introduction if the server disables it', async ({ app, sandbox }) => {
  sandbox.controls.changeState({ isOnboardingEnabled: false })
  await app.open()
  await app.expectScreen(welcome)
  expect(await pressBack(app)).toBe(true)
})

async function dragWithMouse(page: Page, from: number, to: number): Promise<void> {
  await page.mouse.move(from, 400)
  await page.mouse.down()
  await page.mouse.move(to, 400, { steps: 5 })
  await page.mouse.up()
}
