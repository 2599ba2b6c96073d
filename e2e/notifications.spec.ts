import type { Page } from '@playwright/test'
import { messages } from '../sandbox/data/notifications'
import { password } from '../sandbox/data/people'
import { type AppInBrowser, expect, test } from './app'

const bell = (page: Page) => page.getByTestId('notification_action').filter({ visible: true })
const message = (page: Page, title: string) => page.getByRole('button', { name: title })
const badge = (app: AppInBrowser) => app.phone((phone) => phone.badge())

test('opens the page of each kind of notification', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  await app.open()
  await bell(page).click()
  for (const [title, screen] of [
    ['Your sleep report is ready', 'sleep_report_page'],
    ['Bring a friend', 'referral_page'],
    ['We have updated our terms', /^webview_page.*terms-of-service$/],
    ['Early bird or night owl?', 'feed_page/140'],
  ] as const) {
    await message(page, title).click()
    await app.expectScreen(screen)
    await app.phone((phone) => phone.back())
    await expect(message(page, title)).toBeInViewport()
  }
  await message(page, 'Meet us at the Health Fair').click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['https://velmor.example/events'])
  const before = await app.screens()
  await message(page, 'There is more in your DNA').click() // does nothing, because Napat already has the premium kit
  await message(page, 'Our hotline takes a day off').click()
  await message(page, 'Early bird or night owl?').click()
  await expect.poll(() => app.screens()).toEqual([...before, 'feed_page/140'])

  // Select profile 2002, which has the standard kit.
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1001, profileId: 2002 }) })
  await app.open()
  await bell(page).click()
  await message(page, 'There is more in your DNA').click()
  await app.expectScreen('upgrade_package_page')
})

test('updates the number of unread notifications when one is read or arrives, and when the member logs out', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example')
  await app.open()
  await expect(bell(page)).toHaveAccessibleName('Notifications, 2 unread')
  await expect.poll(() => badge(app)).toBe(3) // includes a notification for another profile
  await bell(page).click()
  await message(page, 'Unread, Bring a friend').click()
  await app.expectScreen('referral_page')
  await expect.poll(() => badge(app)).toBe(2)
  await app.phone((phone) => phone.back())
  await expect(page.getByTestId('notification_unread')).toHaveCount(1)
  await app.phone((phone) => phone.back())
  await expect(bell(page)).toHaveAccessibleName('Notifications, 1 unread')

  sandbox.controls.changeState({ newMessage: 'Just in' })
  await app.phone((phone) => phone.push({ id: '9', title: 'Just in' }))
  await expect(bell(page)).toHaveAccessibleName('Notifications, 2 unread')

  await page.getByRole('tab', { name: 'Profile' }).click()
  await page.getByTestId('profilePage_settings').click()
  await page
    .getByTestId(/^settingPage\./)
    .filter({ hasText: 'Sign out' })
    .click()
  await app.expectScreen('dna_on_boarding_page')
  await expect.poll(() => badge(app)).toBe(0)

  await app.phone((phone, url) => phone.openLink(url), `${sandbox.url}/login`)
  await page.getByTestId('loginPage.emailInput').fill('nokit@velmor.example')
  await page.getByTestId('loginPage.passwordInput').fill(password)
  await page.getByTestId('loginPage.loginButton').click()
  await page.getByRole('button', { name: /Kanya/ }).click()
  await page.getByRole('tab', { name: 'Feed' }).click()
  await expect(bell(page)).toHaveAccessibleName('Notifications, 1 unread')
  await expect.poll(() => badge(app)).toBe(1)
})

test('loads all notifications for a guest, even if some requests fail', async ({ app, page, sandbox }) => {
  await app.startAsGuest()
  await app.open()
  await bell(page).click()
  await expect(page.getByTestId('notification_unread')).toHaveCount(1)
  sandbox.controls.addFaults({ path: '/api/guest/notification-log', drop: true, times: 2 })
  const last = message(page, messages.at(-1)?.title.EN ?? '')
  await page.getByTestId('notification_list').hover()
  const scrollDown = async () => {
    await page.mouse.wheel(0, 2000)
    return last.evaluateAll((found) => found.some((row) => row.getBoundingClientRect().top < innerHeight))
  }
  await expect.poll(scrollDown).toBe(true)
})

test('shows the QR code for partner cafes, and copies the kit ID', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  await app.open({ link: `${sandbox.url}/my-qr-korva` })
  await expect(page.getByRole('img', { name: 'Your code for partner cafes' })).toBeVisible()
  await expect(page.getByText('Korva Thonglor')).toBeAttached()
  await page.getByRole('button', { name: 'Copy kit ID VD24A10387' }).click()
  await expect(page.getByTestId('notice')).toHaveText('Kit ID copied')
  await page.getByTestId('close_button').click()
  await expect(page.getByRole('tab', { name: 'Feed', selected: true })).toBeVisible()

  await page.getByRole('button', { name: 'My QR' }).first().click()
  await app.expectScreen('my_qr_korva_page')
  await page.getByTestId('close_button').click()
  await expect(page.getByTestId('notification_action').filter({ visible: true })).toBeVisible()
  expect((await app.events()).filter((event) => event === 'open_my_qr_code')).toHaveLength(2)
})
