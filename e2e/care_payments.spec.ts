import { testCards } from '../sandbox/areas/card_vault'
import { expect, test } from './app'
import { fillInCard } from './forms'

test('lists the payments for Care, and offers to reload them after an error', async ({ app, page, sandbox }) => {
  await app.signIn('care@velmor.example', 'care')
  await app.openExample('web_pages/WebView', 'care')
  sandbox.controls.addFaults({ path: '/api/care/payments/listSuccess', status: 500, times: 1 })
  const web = page.frameLocator('iframe')
  await web.getByText(/^This is version/).waitFor()
  await web.locator('body').evaluate("velmorApp.callHandler('Route', '/care_activity_page')")
  await page.getByTestId('reload').click()

  const bills = page.getByRole('button', { name: /Velmor Care.*฿/ })
  await expect(bills).toHaveText([/6,180$/, /1,490$/])
  await bills.first().click()
  await expect(bills).toHaveCount(0)
  await app.phone((phone) => phone.back())
  await expect(bills).toHaveCount(2)
})

test('charges a Care bill only once while the payment is pending', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({
    features: { careCard: false },
    care: { 'care@velmor.example': 'cardRefused' },
    careCardsDelayed: true,
  })
  await app.signIn('care@velmor.example', 'care')
  await app.open({ app: 'care' })
  await page.getByRole('tab', { name: 'Care' }).click()
  await page.getByTestId('payment_warning_button').click()
  await page.getByRole('button', { name: 'Use another card' }).click()
  await fillInCard(page, { cardNumber: testCards.mastercard, firstName: 'Siriporn', lastName: 'Maneerat' })
  await page.getByRole('checkbox').click()
  await page.getByRole('button', { name: 'Continue' }).click()
  const pay = page.getByRole('button', { name: /^Pay ฿/ })
  for (const title of ['Your payment isn’t confirmed yet', /^Your payment \(.*\) isn’t confirmed yet/]) {
    await pay.click()
    const unconfirmed = page.getByTestId('unconfirmed')
    await expect(unconfirmed).toContainText(title)
    await expect(unconfirmed).toContainText('you may pay for both')
    await unconfirmed.getByRole('button', { name: 'Close' }).click()
  }
  const charges = sandbox.controls.requests('/api/care/payments/charge').map(({ body }) => Object(body).billingId)
  expect(charges).toHaveLength(1)
  sandbox.controls.changeState({ confirmedCareBills: charges })
  await pay.click()
  await app.expectScreen('care_subscription_success_page')
  expect(sandbox.controls.requests('/api/care/payments/charge')).toHaveLength(1)
})
