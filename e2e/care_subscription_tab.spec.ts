import { testCards } from '../sandbox/areas/card_vault'
import { type AppInBrowser, expect, test } from './app'

const siriporn = 'care@velmor.example'

async function openTab(app: AppInBrowser): Promise<void> {
  await app.signIn(siriporn, 'care')
  await app.open({ app: 'care' })
  await app.page.getByRole('tab', { name: 'My plan' }).click()
}

test('a member changes the address and the card', async ({ app, page, sandbox }) => {
  await openTab(app)
  const tab = page.getByTestId('care_setting')
  await tab.getByRole('button', { name: 'Edit: Shipping address' }).click()
  await page.getByLabel('Address', { exact: true }).fill('99/9 Soi Ari 5')
  const save = page.getByRole('button', { name: 'Save address' })
  await app.phone((phone) => phone.offline(true))
  await save.click()
  await expect(page.getByTestId('notice')).toBeVisible()
  await app.phone((phone) => phone.offline(false))
  await save.dblclick()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(tab.getByText(/^99\/9 Soi Ari 5/)).toBeVisible()
  expect(sandbox.levers.requests('/api/care/subscriptions/changeAddress')).toHaveLength(1)

  await tab.getByRole('button', { name: 'Edit: Payment method' }).click()
  await page.getByRole('button', { name: 'Continue' }).click()
  const submit = page.getByRole('button', { name: 'Continue' })
  await page.getByLabel('Card number').fill(testCards.refusedByVault)
  await page.getByLabel('Expiry date').fill('1239')
  await page.getByLabel('CVV').fill('123')
  await page.getByLabel('First name').fill('Siriporn')
  await page.getByLabel('Last name').fill('Maneerat')
  await page.getByRole('checkbox').click()
  await submit.click()
  await expect(page.getByTestId('notice')).toContainText('Credit card is invalid')
  await page.getByLabel('Card number').fill(testCards.mastercard)
  await submit.dblclick()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(tab.getByText('Credit Card ****4444')).toBeVisible()
  expect(sandbox.levers.requests('/api/care/payments/changetoken')).toHaveLength(1)
})

test('a subscription is cancelled, and renewed before its months are over', async ({ app, page }) => {
  await openTab(app)
  const cancel = page.getByTestId('cancel_subscription')
  await cancel.click()
  await page.getByRole('button', { name: 'Keep it' }).click()
  await cancel.click()
  await page.getByTestId('cancel_subscription_sheet').getByRole('button', { name: 'Cancel subscription' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(page.getByTestId('care_home')).toBeVisible()

  await page.getByRole('tab', { name: 'My plan' }).click()
  await page.getByTestId('care_setting').getByRole('button', { name: 'Renew' }).click()
  const offer = page.getByTestId('renew_sheet')
  await expect(offer).toContainText('6,180 THB / 3 months')
  await offer.getByRole('button', { name: 'Renew now' }).click()
  await expect(page.getByRole('dialog').last()).toContainText('Your subscription goes on.')
  await page.getByRole('dialog').last().getByRole('button', { name: 'Close' }).click()
  await page.getByRole('tab', { name: 'My plan' }).click()
  await expect(cancel).toBeVisible()
})

test('a renewal that the bank refuses can be paid another way', async ({ app, page, sandbox }) => {
  await openTab(app)
  await page.getByTestId('cancel_subscription').click()
  await page.getByTestId('cancel_subscription_sheet').getByRole('button', { name: 'Cancel subscription' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await page.getByRole('tab', { name: 'My plan' }).click()
  await page.getByTestId('renew_subscription').click()
  // Meanwhile the paid months have ended.
  sandbox.levers.state({ care: { [siriporn]: 'cardRefused' } })
  await page.getByTestId('renew_sheet').getByRole('button', { name: 'Renew now' }).click()
  const unpaid = page.getByTestId('unpaid_renewal')
  await expect(unpaid).toContainText('Your bank declined the payment')
  await unpaid.getByRole('button', { name: 'Pay another way' }).click()
  await app.expectScreen('care_payment_page')
})

test('the home asks for the address, and the form opens once', async ({ app, page, sandbox }) => {
  sandbox.levers.state({ features: { careCard: false }, care: { [siriporn]: 'withoutAddress' } })
  await app.signIn(siriporn, 'care')
  await app.open({ app: 'care' })
  await page.getByRole('tab', { name: 'Care' }).click()
  const ask = page.getByRole('button', { name: 'Add address' })
  for (const _ of ['first', 'second']) {
    await ask.click()
    await app.expectScreen('care_setting_shipping_address')
    await expect(page.getByLabel('Address', { exact: true })).toHaveValue('')
    await app.phone((phone) => phone.back())
    await expect(page.getByTestId('subscription_plan')).toBeVisible()
    await page.getByRole('tab', { name: 'Care' }).click()
  }
  const opened = (await app.screens()).filter((screen) => screen === 'care_setting_shipping_address')
  expect(opened).toHaveLength(2)
})

test('three years of parcels are there, also after a lost connection', async ({ app, page, sandbox }) => {
  sandbox.levers.state({ care: { [siriporn]: 'threeYears' } })
  await openTab(app)
  sandbox.levers.faults({ path: '/api/care/subscriptions/4001/history', status: 500, times: 1 })
  await page.getByTestId('cycle_history').click()
  await page.getByTestId('reload').click()
  await page.getByRole('button', { name: 'Copy tracking number TH0135718824C' }).click()
  await expect(page.getByTestId('notice')).toHaveText('Tracking number copied to clipboard')

  await page.getByRole('radio', { name: 'Past' }).click()
  await expect(page.getByRole('button', { name: 'Show more' })).toHaveCount(37)
  await page.getByRole('button', { name: 'Show more' }).last().click()
  await expect(page.getByRole('button', { name: /^Copy tracking number/ })).toHaveCount(2)
  await page.getByRole('button', { name: 'See details' }).last().click()
  await expect(page.getByTestId('care_detail_sheet')).toContainText('Up to 5 nutrients, packed by day')
})

test('whoever has no Care sees what there would be, and joins', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example', 'care')
  await app.open({ app: 'care' })
  await app.expectScreen('care_landing_page')
  await app.phone((phone) => phone.back())
  await page.getByRole('tab', { name: 'My plan' }).click()
  await expect(page.getByTestId('cycle_history')).toBeDisabled()
  await expect(page.getByRole('button', { name: 'Edit: Shipping address' })).toBeDisabled()
  await page.getByRole('button', { name: 'Join now' }).click()
  await app.expectScreen('care_landing_page')
})
