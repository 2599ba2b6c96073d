import { testCards } from '../sandbox/areas/card_vault'
import { expect, test } from './app'
import { fillInCard } from './forms'

test('asks before it charges a consultation again while the first payment is pending', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ careCardsDelayed: true })
  await app.signIn('nokit@velmor.example', 'care')
  await app.open({ app: 'care', link: `${sandbox.url}/care-select-package` })
  await page.getByRole('button', { name: 'Talk to a doctor' }).click()
  await fillInCard(page, { cardNumber: testCards.visa, firstName: 'Kanya', lastName: 'Wongsakul' })
  await page.getByTestId('creditCardForm.agreementCheckbox').click()
  const pay = page.getByRole('button', { name: 'Pay ฿ 1,500' })
  const dialog = page.getByTestId('unconfirmed')
  await pay.click()
  await expect(dialog).toContainText('Your payment isn’t confirmed yet')
  await app.phone((phone) => phone.back())
  await pay.click()
  await expect(dialog).toContainText('It may still go through. If you continue, you may pay for both.')
  expect(sandbox.controls.requests('/api/care/pre-consult/charge')).toHaveLength(1)
  await dialog.getByRole('button', { name: 'Continue' }).click()
  await expect.poll(() => sandbox.controls.requests('/api/care/pre-consult/charge').length).toBe(2)
})

test('charges a consultation only once if the response is lost', async ({ app, page, sandbox }) => {
  const chargeCall = '/api/care/pre-consult/charge'
  await app.signIn('nokit@velmor.example', 'care')
  await app.open({ app: 'care', link: `${sandbox.url}/care-select-package` })
  await page.getByRole('button', { name: 'Talk to a doctor' }).click()
  await fillInCard(page, { cardNumber: testCards.declined, firstName: 'Kanya', lastName: 'Wongsakul' })
  await page.getByTestId('creditCardForm.agreementCheckbox').click()
  const pay = page.getByRole('button', { name: 'Pay ฿ 1,500' })
  await pay.click()
  await expect(page.getByTestId('notice')).toContainText('declined')
  await expect(page.getByLabel('Last name')).toHaveValue('Wongsakul')

  await page.getByLabel('Card number').fill(testCards.visa)
  // The sandbox can't lose the response, because Chromium would send the request again.
  await page.route(`**${chargeCall}`, (route) => route.fetch().then(() => route.abort()))
  await pay.dblclick()
  await app.expectScreen('care_consult_payment_success_page')
  await expect(page.getByText('Kanya Wongsakul')).toBeVisible()
  await expect(page.getByText('฿ 1,500')).toHaveCount(2)
  // The customer has entered two cards, so the app must have created exactly two tokens.
  const tokens = sandbox.controls.requests(chargeCall).map(({ body }) => Object(body).omiseCardToken)
  expect(new Set(tokens).size).toBe(2)
  await page.getByRole('button', { name: 'Continue to the quiz' }).click()
  await app.expectScreen('quiz_page')
  await app.phone((phone) => phone.back())
  await app.expectScreen('care_consult_payment_success_page')
  await expect(page.getByRole('button', { name: 'Back to Care' })).toBeVisible()
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(page.getByTestId('care_home')).toBeVisible()
})
