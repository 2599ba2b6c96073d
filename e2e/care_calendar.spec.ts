import type { Page } from '@playwright/test'
import { thaiDay, thaiMidnight } from '../sandbox/thai_midnight'
import { spokenDay } from '../src/core/date_format'
import { type AppInBrowser, expect, test } from './app'

const subscriber = 'care@velmor.example'

async function openCalendar(app: AppInBrowser): Promise<void> {
  await app.signIn(subscriber, 'care')
  await app.open({ app: 'care' })
  await app.page.getByRole('tab', { name: 'Care' }).click()
  await app.page.getByTestId('care_card_vitamin').getByRole('button', { name: 'Calendar' }).click()
  await app.expectScreen('care_vitamin_schedule_page')
}

async function chooseDay(page: Page, name: string | RegExp, neighbor: 'Previous month' | 'Next month'): Promise<void> {
  await page.getByRole('radio', { checked: true }).waitFor()
  const day = page.getByRole('radio', { name })
  if (!(await day.isVisible())) await page.getByRole('button', { name: neighbor }).click()
  await day.click()
}

/** Last day of the subscriber's current box of supplements. */
const lastDay = () => thaiDay(thaiMidnight(19))
const spoken = (day: string) => spokenDay({ day }, 'en')

for (const [timezoneId, offset] of [
  ['Asia/Bangkok', '+07:00'],
  ['Asia/Hong_Kong', '+08:00'],
  ['America/New_York', '-05:00'],
] as const) {
  test.describe(`in the time zone ${timezoneId}`, () => {
    test.use({ timezoneId })

    test('selects today in the supplement calendar, even on the last day of a box', async ({ app, page, sandbox }) => {
      const morningOf = (day: string) => page.clock.setFixedTime(`${day}T06:30:00${offset}`)
      await morningOf(thaiDay(thaiMidnight(18)))
      await openCalendar(app)
      await expect(page.getByTestId('day_panel')).toContainText('Day 29')
      await morningOf(lastDay())
      await app.phone((phone) => phone.foreground())
      const today = page.getByRole('radio', { name: `today, ${spoken(lastDay())}, Day 30, Morning, Evening` })
      await expect(today).toBeChecked()
      await expect(page.getByTestId('day_panel')).toContainText('Vitamin D3 1,000 IU')
      for (const link of ['/vitamin-calendar/6003', '/vitamin-calendar/6003?day=30']) {
        await app.open({ app: 'care', link: sandbox.url + link })
        await expect(today).toBeChecked()
      }
    })
  })
}

test('changes the start date of the next box of supplements', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ deliveries: [subscriber] })
  await openCalendar(app)
  const panel = page.getByTestId('day_panel')
  await chooseDay(page, /, Day 14, Morning$/, 'Next month')
  await expect(panel).toContainText('Day 14')
  await expect(panel).toContainText('Nothing to take')
  await panel.getByRole('button', { name: 'Close' }).click()
  await expect(panel).not.toBeInViewport()

  await page.getByRole('button', { name: 'Next box' }).click()
  await expect(page.getByText('3 / 3')).toBeVisible()
  await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName(/, Day 01, /)

  const start = thaiDay(thaiMidnight(22))
  const chooseStart = async () => {
    await page.getByTestId('edit_start_date').click()
    await page.getByRole('heading', { name: 'Edit start date' }).waitFor()
    await chooseDay(page, spoken(start), 'Previous month')
  }
  await chooseStart()
  const box = page.getByText('3 / 3')
  await page.getByRole('button', { name: 'Cancel' }).click()
  // Wait until the old page has disappeared, because it contains the same text.
  await expect(box).toHaveText(['3 / 3'])

  await chooseStart()
  sandbox.controls.addFaults({ path: '/api/care/editStartCycle', status: 500 })
  await page.getByRole('button', { name: 'Confirm' }).click()
  await page.getByTestId('error_dialog').getByRole('button', { name: 'Close' }).click()
  sandbox.controls.clearFaults()
  await expect(page.getByRole('radio', { name: spoken(start) })).toBeChecked()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(box).toHaveText(['3 / 3'])
  await expect(page.getByRole('radio', { name: `${spoken(start)}, Day 01, Morning, Evening` })).toBeChecked()
})

test('offers to reload the supplement calendar after an error', async ({ app, page, sandbox }) => {
  const plans = '/api/care/card/vitaminPlan/'
  await openCalendar(app)
  sandbox.controls.addFaults({ path: plans, status: 500, times: 1 })
  await page.getByRole('button', { name: 'Previous box' }).click()
  await page.getByTestId('reload').click()
  await expect(page.getByText('2 / 3')).toBeVisible()

  sandbox.controls.addFaults({ path: plans, status: 500, times: 1 })
  await app.open({ app: 'care', link: `${sandbox.url}/vitamin-calendar/6002?day=3` })
  await page.getByTestId('reload').click()
  await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName(/, Day 03, /)
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('tab', { name: 'Care' })).toHaveAttribute('aria-selected', 'true')
})
