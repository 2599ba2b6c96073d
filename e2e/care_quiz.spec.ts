import type { Locator, Page } from '@playwright/test'
import { password } from '../sandbox/data/people'
import { type AppInBrowser, expect, swipe, test } from './app'
import { chooseBirthdate } from './forms'

const next = (page: Page) => page.getByTestId('care_quiz_next')
const submit = (page: Page) => page.getByTestId('care_quiz_submit')
const step = (page: Page, number: number, total = 11) => page.getByText(`${number} of ${total}`, { exact: true })
const packages = (page: Page) => page.getByRole('button', { name: /CARE Gold/ })
const careTab = (page: Page) => page.getByRole('tab', { name: 'Care', selected: true })

async function startQuiz(app: AppInBrowser): Promise<void> {
  const { page, sandbox } = app
  await app.startAsGuest()
  await app.open({ app: 'care', link: `${sandbox.url}/care-select-package` })
  await page.getByTestId('careQuizStartPage.getStartedButton').click()
  await page.getByRole('button', { name: 'Accept' }).click()
  await page.getByRole('button', { name: /^No/ }).click()
  await expect(step(page, 1)).toBeVisible()
}

/** Answers all questions. Double-taps each button by default, because the app must ignore the second tap. */
async function answerAll(page: Page, email = 'mali@velmor.example', tap = (button: Locator) => button.dblclick()) {
  await tap(next(page))
  await page.getByTestId('care_quiz_input').fill('Mali')
  await tap(submit(page))
  await expect(page.getByText('Nice to meet you, Mali!')).toBeVisible()
  await tap(next(page))
  await tap(page.getByRole('radio', { name: 'Female' }))
  await page.getByTestId('care_quiz_date').click()
  await chooseBirthdate(page)
  await tap(submit(page))
  await expect(next(page)).toBeDisabled()
  for (const goal of ['Calm and focus', 'Sleep well', 'More energy']) {
    await page.getByRole('checkbox', { name: goal }).click()
  }
  await expect(page.getByRole('checkbox', { name: 'Healthy skin' })).toBeDisabled()
  await tap(next(page))
  await tap(next(page))
  await tap(page.getByRole('radio', { name: '6 to 8' }))
  await tap(page.getByRole('radio', { name: 'Hardly ever' }))
  await page.getByTestId('care_quiz_input').fill(email)
  await tap(submit(page))
  await expect(step(page, 11)).toBeVisible()
}

const answersSent = (app: AppInBrowser) =>
  app.sandbox.controls
    .requests('/api/care/quiz')
    .filter(({ method }) => method === 'PATCH')
    .at(-1)?.body

test('creates only one account from the quiz answers of a guest, despite double taps and errors', async ({
  app,
  page,
  sandbox,
}) => {
  await startQuiz(app)
  sandbox.controls.addFaults({ path: '/api/care/quiz', method: 'PATCH', drop: true, times: 4 })
  await answerAll(page)
  // Wait until the app has sent the last answer.
  await app.settle()
  sandbox.controls.addFaults({ path: '/api/care/quiz', method: 'PATCH', status: 500, times: 1 })
  await next(page).dblclick()
  await expect(page.getByTestId('notice')).toHaveText('Submit quiz failed')
  await next(page).dblclick()

  await expect(page.getByRole('heading', { name: 'Your personal blend' })).toBeVisible()
  expect(answersSent(app)).toMatchObject({
    info: { name: 'Mali', gender: 'female', email: 'mali@velmor.example' },
    questions: { length: 8 },
  })
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await page.getByRole('button', { name: 'Yes, save it' }).click()
  await page.getByTestId('careQuizPage_passwordInput').fill(password)
  await page.getByTestId('careQuizPage_confirmPasswordInput').fill('velmor12')
  await page.getByTestId('consent_privacy-consent').click()
  await page.getByTestId('careQuizPage_nextButton').click()
  await expect(page.getByText('The passwords don’t match')).toBeVisible()
  await page.getByTestId('careQuizPage_confirmPasswordInput').fill(password)
  await page.getByTestId('careQuizPage_nextButton').dblclick()

  await expect(packages(page)).toBeVisible()
  expect(sandbox.controls.requests('/api/care/quiz/register-account')).toHaveLength(1)
  expect(JSON.stringify(await app.readStorage())).toContain('mali@velmor.example')
})

for (const [feedback, kind, answer] of [
  [
    'after a single-choice question about the reason',
    'single',
    (page: Page) => page.getByRole('radio', { name: 'It costs too much' }).dblclick(),
  ],
  [
    'after a multiple-choice question about the reason',
    'multiple',
    async (page: Page) => {
      await expect(next(page)).toBeDisabled()
      await page.getByRole('checkbox', { name: 'It costs too much' }).click()
      await next(page).click()
    },
  ],
  ['after a sorting question about the reason', 'sorting', (page: Page) => next(page).click()],
  ['without a question about the reason', null, async () => {}],
] as const) {
  test(`thanks guests who don't save their quiz result, ${feedback}`, async ({ app, page, sandbox }) => {
    sandbox.controls.changeState({ careQuizSteps: ['name', 'result'], careQuizFeedback: kind })
    await app.openExample('care_quiz/Quiz', 'care')
    await page.getByTestId('care_quiz_input').fill('Mali')
    await page.getByTestId('care_quiz_input').press('Enter')
    await next(page).click()
    const no = page.getByRole('button', { name: 'No, thanks' })
    await no.click()
    await page.getByTestId('confirm_ending_quiz').getByRole('button', { name: 'Cancel' }).click()
    await no.click()
    await page.getByTestId('confirm_ending_quiz').getByRole('button', { name: 'Confirm' }).dblclick()
    await answer(page)
    await expect(page.getByText('Thank you, Mali.')).toBeVisible()
    await page.getByRole('button', { name: 'Back to the start' }).click()
    await expect(page.getByTestId('careQuizStartPage.title')).toBeVisible()
    await expect(page.getByTestId('back_button')).toHaveCount(0)
  })
}

for (const [status, username, paidConsultations, lastButton, destination] of [
  ['a DNA result', 'member@velmor.example', [], 'See my result', packages],
  ['no DNA result', 'nokit@velmor.example', [], 'See my result', packages],
  ['a paid consultation', 'member@velmor.example', [2001], 'Done', careTab],
] as const) {
  test(`asks members with ${status} fewer questions in the Care quiz than it asks guests`, async ({
    app,
    page,
    sandbox,
  }) => {
    sandbox.controls.changeState({ paidConsultations: [...paidConsultations] })
    await app.signIn(username, 'care')
    await app.openExample('care_quiz/Quiz', 'care')
    await expect(step(page, 1, 7)).toBeVisible()
    await next(page).click()
    await next(page).click()
    await page.getByRole('checkbox', { name: 'Sleep well' }).click()
    await next(page).click()
    await next(page).click()
    await page.getByRole('radio', { name: '6 to 8' }).click()
    await page.getByRole('radio', { name: 'Hardly ever' }).click()
    await page.getByRole('button', { name: lastButton }).click()
    await page.getByRole('button', { name: 'Continue' }).click()
    await expect(destination(page)).toBeVisible()
  })
}

for (const [origin, example, buttons, address] of [
  ['the teaser', 'sign_up/CareQuizTeaser', ['Take the quiz', 'Start the quiz'], '/api/care/select-package'],
  ['another page', 'care_quiz/Quiz', [], '/care/select-package'],
] as const) {
  test(`opens the packages on the website after a Care quiz that was started from ${origin} in the DNA app`, async ({
    app,
    page,
    sandbox,
  }) => {
    sandbox.controls.changeState({ careQuizSteps: ['welcome', 'result'] })
    await app.signIn('nokit@velmor.example')
    await app.openExample(example)
    for (const name of buttons) await page.getByRole('button', { name }).click()
    await next(page).click()
    await next(page).click()
    await page.getByRole('button', { name: 'Continue' }).click()
    await expect.poll(() => sandbox.controls.requests(address).length).toBeGreaterThan(0)
  })
}

test('lets users sort their goals in the Care quiz by dragging and with the keyboard', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ careQuizSteps: ['goals', 'order', 'result'] })
  await app.openExample('care_quiz/Quiz', 'care')
  for (const goal of ['Sleep well', 'More energy', 'Healthy skin']) {
    await page.getByRole('checkbox', { name: goal }).click()
  }
  await next(page).click()
  const first = page.getByTestId('care_quiz_sorted_1')
  await expect(first).toContainText('Sleep well')
  await expect(page.getByTestId('double_tap_guard')).toHaveCount(0)
  const [from, to] = await Promise.all([first.boundingBox(), page.getByTestId('care_quiz_sorted_3').boundingBox()])
  if (!from || !to) throw new Error('The goals are not visible')
  await swipe(page, { x: 150, y: from.y + 30 }, { x: 150, y: to.y + 40 })
  await expect(page.getByTestId('care_quiz_sorted_3')).toContainText('Sleep well')

  const down = page.getByRole('button', { name: 'More energy: move down' })
  await down.focus()
  await page.keyboard.press('Enter')
  await expect(first).toContainText('Healthy skin')
  await expect(down).toBeFocused()
  await next(page).click()
  await expect(step(page, 3, 3)).toBeVisible()
  await expect
    .poll(() => answersSent(app))
    .toMatchObject({ questions: [{ choiceId: [1, 2, 4] }, { choiceId: [4, 2, 1] }] })
})

test('offers to sign in if the email address in the Care quiz belongs to an account', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ careQuizSteps: ['sleep', 'email', 'result'] })
  await app.openExample('care_quiz/Quiz', 'care')
  await page.getByRole('radio', { name: '6 to 8' }).click()
  await submit(page).click()
  await expect(page.getByText('Please enter your answer')).toBeVisible()
  await page.getByTestId('care_quiz_input').fill('care @velmor.example')
  await submit(page).dblclick()
  const sheet = page.getByTestId('existing_account_sheet')
  await sheet.getByRole('button', { name: 'Cancel' }).click()
  await page.getByTestId('back_button').click()
  await expect(page.getByRole('radio', { name: '6 to 8' })).toBeChecked()
  await page.getByRole('radio', { name: 'More than 8' }).click()
  await expect(page.getByTestId('care_quiz_input')).toHaveValue('care@velmor.example')
  await submit(page).click()
  await sheet.getByRole('button', { name: 'Sign in' }).click()
  await expect(page.getByTestId('loginPage.emailInput')).toHaveValue('care@velmor.example')
})
