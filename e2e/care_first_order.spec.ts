import { testCards } from '../sandbox/areas/card_vault'
import { password } from '../sandbox/data/people'
import { expect, test } from './app'
import { chooseBirthdate, enterAddress, fillInCard, newEmail } from './forms'

test('leads a new user from the Care quiz to the first order and the consultation', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ careQuizSteps: ['name', 'birthday', 'email', 'result'] })
  await app.open({ app: 'care' })
  await page.getByRole('button', { name: 'Skip' }).first().click()
  await page.getByRole('button', { name: 'Get started' }).click()
  await page.getByTestId('join_now').click()
  await page.getByRole('button', { name: 'Take the quiz' }).click()
  await page.getByRole('button', { name: 'Accept' }).click()
  await page.getByRole('button', { name: 'Not yet' }).click()

  await page.getByTestId('care_quiz_input').fill('Mali')
  await page.getByTestId('care_quiz_submit').click()
  await page.getByTestId('care_quiz_date').click()
  await chooseBirthdate(page)
  await page.getByTestId('care_quiz_submit').click()
  await page.getByTestId('care_quiz_input').fill(newEmail)
  await page.getByTestId('care_quiz_submit').click()
  await page.getByTestId('care_quiz_next').click()
  await page.getByRole('button', { name: 'Yes, save it' }).click()
  await page.getByTestId('careQuizPage_passwordInput').fill(password)
  await page.getByTestId('careQuizPage_confirmPasswordInput').fill(password)
  await page.getByTestId('consent_privacy-consent').click()
  await page.getByTestId('careQuizPage_nextButton').click()

  await page.getByRole('button', { name: /CARE Silver/ }).click()
  await page.getByTestId('care_detail_button').click()
  await page.getByTestId('selectPlanModal.card.3').click()
  await enterAddress(page)
  await page.getByTestId('care_subscription_continue').click()
  await fillInCard(page, { cardNumber: testCards.visa, firstName: 'Mali', lastName: 'Chan' })
  await page.getByTestId('creditCardForm.agreementCheckbox').check()
  await page.getByTestId('creditCard.submit').click()
  await page.getByTestId('care_subscription_pay').click()
  await app.expectScreen('care_subscription_success_page')

  await page.getByTestId('careSubscriptionSuccessPage.backToCare').click()
  await page.getByRole('button', { name: 'Book a call' }).click()
  await expect(page.getByLabel('Allergies')).toBeVisible()
})
