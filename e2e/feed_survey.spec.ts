import { type AppInBrowser, expect, test } from './app'

const member = 'member@velmor.example'

async function startSurvey({ page }: AppInBrowser, postIndex: number): Promise<void> {
  await page.getByTestId(`newsfeedPage_feedItem_${postIndex}`).getByRole('button', { name: 'Start survey' }).click()
  await page.getByTestId('newsfeedItemPage_surveyButton').click()
}

test('adapts a survey to a changed answer, and lets the user resend the answers after an error', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn(member)
  await app.open()
  await startSurvey(app, 3)
  const next = page.getByTestId('survey_next')
  await expect(next).toBeDisabled()
  await expect(page.getByText(/^1\/\d$/)).toBeVisible()
  await page.getByRole('radio', { name: 'Yes, mostly' }).click()
  await next.dblclick()
  await expect(page.getByRole('heading', { name: 'How long do you sleep?' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('radio', { name: 'Yes, mostly' })).toBeChecked()
  await page.getByRole('radio', { name: 'Not really' }).click()
  await next.dblclick()
  await page.getByRole('checkbox', { name: 'My phone' }).click()
  await next.dblclick()
  await page.getByTestId('survey_select').click()
  await page.getByRole('radio', { name: '6 to 8 hours' }).click()
  await next.dblclick()
  await page.getByTestId('survey_switch').click()
  await next.dblclick()
  await next.dblclick()

  const submit = page.getByRole('button', { name: 'Submit answers' })
  sandbox.controls.addFaults({ path: '/api/newsfeeds/post/137', drop: true })
  await submit.dblclick()
  await page.getByText('Your answers weren’t sent').waitFor()
  await page.getByRole('button', { name: 'Close' }).click()
  sandbox.controls.clearFaults()
  await submit.dblclick()
  await page.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByTestId('newsfeedItemPage_surveyButton')).toHaveText('Answers submitted')
  expect(sandbox.controls.requests('/api/newsfeeds/post/137/send-answer').at(-1)?.body).toMatchObject({
    answer: { rested: 2, reasons: { phone: true }, hours: 'normal', nap: true, wish: null },
  })
})

test('lets users skip survey questions of an unknown type, and asks before they leave the survey', async ({
  app,
  page,
}) => {
  await app.signIn(member)
  await page.route('**/api/newsfeeds/post/137', async (route) => {
    const { data, ...reply } = await (await route.fetch()).json()
    const [question, ...others] = data.surveyForm
    await route.fulfill({
      json: { ...reply, data: { ...data, surveyForm: [{ ...question, type: 'Stars' }, others.at(-1)] } },
    })
  })
  await app.open({ app: 'care' })
  await page.getByRole('tab', { name: 'Feed' }).click()
  await startSurvey(app, 3)
  await page.getByText('This version of the app can’t ask this question.').waitFor()
  await app.phone((phone) => phone.back())
  await page.getByRole('button', { name: 'Stay' }).click()
  await page.getByTestId('survey_next').click()
  await expect(page.getByRole('button', { name: 'Submit answers' })).toBeVisible()
  await page.getByTestId('back_button').last().click()
  await page.getByTestId('back_button').last().click()
  await page.getByRole('button', { name: 'Leave' }).click()
  await expect(page.getByTestId('newsfeedItemPage_surveyButton')).toBeVisible()
  await expect(page.getByTestId('survey_next')).toHaveCount(0)
})
