import type { Page } from '@playwright/test'
import { testCards } from '../sandbox/areas/card_vault'
import { type AppInBrowser, expect, test } from './app'
import { dateIn } from './dates'
import { fillInCard } from './forms'

const subscriber = 'care@velmor.example'

async function openTab(app: AppInBrowser): Promise<void> {
  await app.signIn(subscriber, 'care')
  await app.open({ app: 'care' })
  await app.page.getByRole('tab', { name: 'My plan' }).click()
}

async function cancelPlan(page: Page): Promise<void> {
  await page.getByTestId('cancel_subscription').click()
  await page.getByTestId('cancel_subscription_sheet').getByRole('button', { name: 'Cancel plan' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await page.getByRole('tab', { name: 'My plan' }).click()
}

test('changes the delivery address and the card of a subscription', async ({ app, page, sandbox }) => {
  await openTab(app)
  const tab = page.getByTestId('care_setting')
  await tab.getByRole('button', { name: 'Edit: Delivery address' }).click()
  await page.getByLabel('Address', { exact: true }).fill('99/9 Soi Ari 5')
  const save = page.getByRole('button', { name: 'Save address' })
  await app.phone((phone) => phone.offline(true))
  await save.click()
  await expect(page.getByTestId('notice')).toBeVisible()
  await app.phone((phone) => phone.offline(false))
  await save.dblclick()
  await expect(page.getByRole('dialog')).toContainText('All saved.')
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(tab.getByText(/^99\/9 Soi Ari 5/)).toBeVisible()
  expect(sandbox.controls.requests('/api/care/subscriptions/changeAddress')).toHaveLength(1)

  const editCard = tab.getByRole('button', { name: 'Edit: Payment method' })
  await editCard.click()
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByLabel('Card number').waitFor()
  await app.phone((phone) => phone.back())
  // If nothing was saved, no dialog covers this button.
  await editCard.click()
  await page.getByRole('button', { name: 'Continue' }).click()
  const submit = page.getByRole('button', { name: 'Continue' })
  await page.getByLabel('Card number').fill(testCards.invalidChecksum)
  await page.getByLabel('Expiry date').fill('1239')
  await page.getByLabel('CVV').fill('123')
  await page.getByLabel('First name').fill('Siriporn')
  await page.getByLabel('Last name').fill('Maneerat')
  await page.getByRole('checkbox').click()
  await submit.click()
  await expect(page.getByTestId('notice')).toContainText('Credit card is invalid')
  await page.getByLabel('Card number').fill(testCards.mastercard)
  sandbox.controls.addFaults({ path: '/api/care/', drop: true })
  await submit.click()
  await expect(page.getByTestId('notice')).toHaveText('Please check your connection and try again.')
  sandbox.controls.clearFaults()
  const changes = () => sandbox.controls.requests('/api/care/payments/changetoken').length
  const failed = changes()
  await submit.dblclick()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(tab.getByText('Credit Card ****4444')).toBeVisible()
  expect(changes()).toBe(failed + 1)
})

test('lets members cancel a subscription, and renew it before the paid months end', async ({ app, page, sandbox }) => {
  await openTab(app)
  await expect(page.getByTestId('subscription_plan')).toContainText(`Next billing date${dateIn(49)}`)
  const cancel = page.getByTestId('cancel_subscription')
  await cancel.click()
  await page.getByRole('button', { name: 'Keep it' }).click()
  await cancel.click()
  await page.getByTestId('cancel_subscription_sheet').getByRole('button', { name: 'Cancel plan' }).click()
  await expect(page.getByRole('dialog').last()).toContainText('Your plan is canceled')
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(page.getByTestId('care_home')).toBeVisible()

  const offer = page.getByTestId('renew_sheet')
  async function renew(): Promise<void> {
    await page.getByRole('tab', { name: 'My plan' }).click()
    await page.getByTestId('care_setting').getByRole('button', { name: 'Renew' }).click()
    await expect(offer).toContainText('6,180 THB/3 months')
    await expect(offer).toContainText(dateIn(49))
    await offer.getByRole('button', { name: 'Renew now' }).click()
  }
  const refusal = { body: { status: 'error', message: 'Please choose another package.' } }
  sandbox.controls.addFaults({ path: '/api/care/subscriptions/4001/renew', times: 1, ...refusal })
  await renew()
  await expect(page.getByTestId('notice')).toContainText(refusal.body.message)
  await app.expectScreen('dashboard_page')
  await renew()
  await expect(page.getByRole('dialog').last()).toContainText('Your plan is renewed.')
  await page.getByRole('dialog').last().getByRole('button', { name: 'Close' }).click()
  await page.getByRole('tab', { name: 'My plan' }).click()
  await expect(cancel).toBeVisible()
})

test('lets members cancel a plan that was paid by a voucher, and subscribe with a new card', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ care: { [subscriber]: 'voucher' } })
  await openTab(app)
  const tab = page.getByTestId('care_setting')
  await expect(tab).toContainText('0 THB/3 months')
  await expect(tab).toContainText('Paid until')
  await expect(tab).toContainText('No card yet')
  await expect(tab.getByRole('button', { name: 'Add: Payment method' })).toBeEnabled()
  await cancelPlan(page)
  await page.getByTestId('renew_subscription').click()
  await expect(page.getByTestId('renew_sheet')).toContainText('6,180 THB/3 months')
  await page.getByTestId('renew_confirm').click()
  await expect(page.getByTestId('notice')).toHaveText('Please add a card first.')
  await tab.getByRole('button', { name: 'Add: Payment method' }).click()
  await page.getByRole('button', { name: 'Continue' }).click()
  await fillInCard(page, { cardNumber: testCards.mastercard, firstName: 'Siriporn', lastName: 'Maneerat' })
  await page.getByRole('checkbox').click()
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await page.getByTestId('renew_subscription').click()
  await page.getByTestId('renew_confirm').click()
  await page.getByRole('dialog').filter({ hasText: 'You’re subscribed' }).getByRole('button').click()
  await page.getByRole('tab', { name: 'My plan' }).click()
  await expect(page.getByTestId('cancel_subscription')).toBeVisible()
  await expect(tab).toContainText('Next billing date')
})

test('offers to pay the bill with another card if the bank declines a renewal', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ features: { careCard: false } })
  await openTab(app)
  await cancelPlan(page)
  await page.getByTestId('renew_subscription').click()
  sandbox.controls.changeState({ care: { [subscriber]: 'cardRefused' } })
  await page.getByTestId('renew_sheet').getByRole('button', { name: 'Renew now' }).click()
  await expect(page.getByTestId('notice')).toContainText('Your bank declined the payment')
  await page.getByRole('tab', { name: 'Care' }).click()
  await page.getByTestId('payment_warning_button').click()
  await app.expectScreen('care_payment_page')
})

test('opens the address form only once when the user taps "Add address"', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ features: { careCard: false }, care: { [subscriber]: 'withoutAddress' } })
  await app.signIn(subscriber, 'care')
  await app.open({ app: 'care' })
  await page.getByRole('tab', { name: 'Care' }).click()
  const addAddress = page.getByRole('button', { name: 'Add address' })
  for (const _ of ['first', 'second']) {
    await addAddress.click()
    await app.expectScreen('care_setting_shipping_address')
    await expect(page.getByLabel('Address', { exact: true })).toHaveValue('')
    await app.phone((phone) => phone.back())
    await expect(page.getByTestId('subscription_plan')).toBeVisible()
    await page.getByRole('tab', { name: 'Care' }).click()
  }
  const opened = (await app.screens()).filter((screen) => screen === 'care_setting_shipping_address')
  expect(opened).toHaveLength(2)
})

test('lists the deliveries of three years, and offers to reload them after an error', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ care: { [subscriber]: 'threeYears' } })
  await openTab(app)
  sandbox.controls.addFaults({ path: '/api/care/subscriptions/4001/history', status: 500, times: 1 })
  await page.getByTestId('cycle_history').click()
  await page.getByTestId('reload').click()
  await expect(page.getByText(`${dateIn(20, 'dd MMM yy')} - ${dateIn(49, 'dd MMM yy')}`)).toBeVisible()
  await page.getByRole('button', { name: 'Copy tracking number TH0135718824C' }).click()
  await expect(page.getByTestId('notice')).toHaveText('Tracking number copied to clipboard')

  await page.getByRole('radio', { name: 'Past' }).click()
  await expect(page.getByRole('button', { name: 'Show more' })).toHaveCount(37)
  await page.getByRole('button', { name: 'Show more' }).last().click()
  await expect(page.getByRole('button', { name: /^Copy tracking number/ })).toHaveCount(2)
  await page.getByRole('button', { name: 'See details' }).last().click()
  await expect(page.getByTestId('care_detail_sheet')).toContainText('Up to 5 nutrients, packed by day')
})

test('shows a disabled preview of the plan tab to members without a Care package', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example', 'care')
  await app.open({ app: 'care' })
  await expect(page.getByRole('button', { name: 'Join now' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await page.getByRole('tab', { name: 'My plan' }).click()
  await expect(page.getByTestId('cycle_history')).toBeDisabled()
  await expect(page.getByRole('button', { name: 'Edit: Delivery address' })).toBeDisabled()
  await page.getByRole('button', { name: 'Join now' }).click()
  await app.expectScreen('care_landing_page')
})
