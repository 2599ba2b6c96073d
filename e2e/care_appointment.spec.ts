import type { Page } from '@playwright/test'
import type { Change } from '../sandbox/controls'
import { type AppInBrowser, expect, test } from './app'

const subscriber = 'care@velmor.example'
const booking = '/api/care/appointments/submit'

async function openHome(app: AppInBrowser, status: NonNullable<Change['consultations']>[string]): Promise<void> {
  app.sandbox.controls.changeState({ consultations: { [subscriber]: status } })
  await app.signIn(subscriber, 'care')
  await app.open({ app: 'care' })
  await app.page.getByRole('tab', { name: 'Care' }).click()
}

async function answerQuestions(page: Page): Promise<void> {
  await page.getByTestId('information_next').click()
  for (const answer of ['I wake up at night', 'Stress', '5 to 8 glasses', 'None of these']) {
    await page.getByLabel(answer).click()
    await page.getByTestId('question_next').click()
  }
}

const times = (page: Page) => page.getByRole('radio', { name: /^\d\d:\d\d$/ })

test('offers other times for a consultation if another user has just booked the selected one', async ({
  app,
  page,
  sandbox,
}) => {
  await openHome(app, 'INITIAL')
  await page.getByRole('button', { name: 'Book a call' }).click()
  await page.getByLabel('Allergies').fill('Shrimp, peanuts')
  await page.getByLabel('Weight (kg)').fill('')
  await page.getByTestId('information_next').click()
  await expect(page.getByText('Please enter weight')).toBeVisible()
  await page.getByLabel('Weight (kg)').pressSequentially('5x4.567')
  await expect(page.getByLabel('Weight (kg)')).toHaveValue('54.56')

  // Going back keeps all answers.
  await answerQuestions(page)
  await page.getByTestId('book_consultation').waitFor()
  for (const number of [4, 3, 2, 1]) {
    await app.phone((phone) => phone.back())
    await expect(page.getByText(`${number}/4`)).toBeVisible()
  }
  await app.phone((phone) => phone.back())
  await expect(page.getByLabel('Allergies')).toHaveValue('Shrimp, peanuts')
  await page.getByTestId('information_next').click()
  await expect(page.getByLabel('I wake up at night')).toBeChecked()
  for (const number of [1, 2, 3, 4]) {
    await expect(page.getByText(`${number}/4`)).toBeVisible()
    await page.getByTestId('question_next').click()
  }

  await page.getByTestId('book_consultation').click()
  const time = (await times(page).first().textContent()) ?? ''
  await times(page).first().click()
  const day = await page.getByRole('radio', { name: / \d{4}$/, checked: true }).getAttribute('aria-label')
  const date = new Date(`${day} UTC`).toISOString().slice(0, 10)
  sandbox.controls.changeState({ bookedTime: { date, time } })
  await page.getByTestId('confirm_booking').click()
  await expect(page.getByTestId('notice')).toContainText('Somebody has just taken this time')
  await expect(times(page).getByText(time, { exact: true })).toHaveCount(0)
  await times(page).first().click()
  await page.getByTestId('confirm_booking').dblclick()
  await page.getByTestId('booked_sheet').getByRole('button', { name: 'Close' }).click()
  await expect(page.getByText('We’re asking your doctor')).toBeVisible()
  expect(sandbox.controls.requests(booking)).toHaveLength(2)
  expect(await app.phone((phone) => phone.back())).toBe(false)
})

test('changes the time of a consultation', async ({ app, page, sandbox }) => {
  await openHome(app, 'APPROVED')
  const changeTime = page.getByRole('button', { name: 'Change the time' })
  await changeTime.click()
  const notice = page.getByTestId('reschedule_notice')
  await notice.waitFor()
  await app.phone((phone) => phone.back())
  await notice.getByRole('button', { name: 'Not now' }).click()
  await changeTime.click()
  await notice.getByTestId('reschedule').click()
  await page
    .getByRole('radio', { name: / \d{4}$/ })
    .last()
    .click()
  await times(page).last().click()
  await page.getByTestId('confirm_booking').click()
  await page.getByTestId('booked_sheet').getByRole('button', { name: 'Close' }).click()
  await expect(page.getByText('We’re asking your doctor')).toBeVisible()
  expect(sandbox.controls.requests(booking)).toMatchObject([{ body: { isFollowUp: false } }])
})

test('books a follow-up consultation after connection errors, and keeps the note for the doctor', async ({
  app,
  page,
  sandbox,
}) => {
  await openHome(app, 'FOLLOWUP')
  sandbox.controls.addFaults({ path: '/api/care/appointments/availability', drop: true })
  await page.getByTestId('care_card_follow-up').getByRole('button', { name: 'Book a call' }).click()
  await expect(page.getByText('Failed to fetch calendar data')).toBeVisible()
  sandbox.controls.clearFaults()
  await page.getByTestId('reload').click()
  const note = page.getByTestId('note_for_doctor')
  await note.fill('My head aches in the morning')
  await times(page).first().click()
  await app.phone((phone) => phone.offline(true))
  await page.getByTestId('confirm_booking').click()
  await expect(page.getByTestId('notice')).toContainText('Tap again to check')
  await app.phone((phone) => phone.offline(false))
  await page.getByTestId('confirm_booking').click()
  await page.getByTestId('booked_sheet').waitFor()
  const body = { isFollowUp: true, note: 'My head aches in the morning' }
  expect(sandbox.controls.requests(booking)).toMatchObject([{ body }])
})

test('lets the user skip the consultation, even if the first attempt fails', async ({ app, page, sandbox }) => {
  await openHome(app, 'INITIAL')
  await page.getByRole('button', { name: 'Book a call' }).click()
  await answerQuestions(page)
  await page.getByTestId('skip_consultation').click()
  const sheet = page.getByTestId('skip_sheet')
  await sheet.getByText('Ask us on LINE').click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toHaveLength(1)
  sandbox.controls.addFaults({ path: '/api/care/appointments/skip-consult', status: 500, times: 1 })
  await sheet.getByTestId('skip_confirm').click()
  await page.getByTestId('error_dialog').getByRole('button').click()
  await sheet.getByTestId('skip_confirm').click()
  await expect(page.getByRole('tab', { name: 'Care' })).toHaveAttribute('aria-selected', 'true')
  await page.getByTestId('care_card_vitamin').waitFor()
  await expect(page.getByText('Meet your doctor')).toHaveCount(0)
})

test('does not ask for an appointment if the doctor needs only the answers to the questions', async ({ app, page }) => {
  await app.signIn(subscriber, 'care')
  await app.openExample('care/OnlySurvey', 'care')
  await answerQuestions(page)
  await expect(page.getByTestId('book_consultation')).toHaveCount(0)
  await page.getByRole('button', { name: 'Back to Care' }).click()
  await expect(page.getByRole('tab', { name: 'Care' })).toHaveAttribute('aria-selected', 'true')
})

test.describe('in Hong Kong', () => {
  test.use({ timezoneId: 'Asia/Hong_Kong' })

  test('labels the times of consultations as Thailand time', async ({ app, page }) => {
    await openHome(app, 'FOLLOWUP')
    await page.getByRole('button', { name: 'Book a call' }).click()
    await times(page).first().waitFor()
    await expect(page.getByText('Thailand time (GMT+7)')).toBeVisible()
  })
})
