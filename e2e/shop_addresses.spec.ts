import { expect, test } from './app'
import { button, collectAtBranch, openCheckout, signInWithSavedCard } from './shop'

test('updates the total when the customer changes the delivery address, branch or country', async ({
  app,
  page,
  sandbox,
}) => {
  await signInWithSavedCard(app)
  await openCheckout(app)
  const destination = page.getByTestId('shipping_address')
  const total = page.getByTestId('cart_total')
  const back = () => app.phone((phone) => phone.back())
  await expect(total).toHaveText('829.50 THB')

  // The checkout shows the edited address after the customer goes back.
  await destination.click()
  await button(page, 'Edit').first().click()
  await page.getByTestId('Full name-input').fill('Napat of Thong Lo')
  await page.getByTestId('address_save').click()
  await expect(page.getByRole('radio', { name: /^Napat of Thong Lo/ })).toBeChecked()
  await expect(page.getByRole('radio', { name: /^Napat of Thong Lo/ })).toContainText('Default')
  await back()
  await expect(destination).toContainText('Napat of Thong Lo')

  await destination.click()
  await page.getByRole('radio', { name: 'Pick up in store' }).click()
  await expect(page.getByTestId('Full name-input')).toHaveValue('Napat of Thong Lo')
  const refusal = { status: 'error', message: 'This store is closed.' }
  sandbox.controls.addFaults({ path: '/api/marketplace/shipping/createPickupAddress', body: refusal, times: 1 })
  await page.getByRole('radio', { name: /^Velmor Siam/ }).click()
  await page.getByTestId('pickup_continue').click()
  await page.getByRole('dialog').filter({ hasText: refusal.message }).getByRole('button').click()
  await page.getByTestId('pickup_continue').click()
  await expect(destination).toContainText('Pick up in store')
  await expect(total).toHaveText('780 THB')

  await destination.click()
  await expect(page.getByRole('radio', { name: /^Velmor Siam/ })).toBeChecked()
  await page.getByRole('radio', { name: 'Delivery' }).click()
  await page.getByRole('radio', { name: /Torstrasse/ }).click()
  const question = page.getByRole('dialog')
  await expect(question).toContainText('The shop switches to the prices and products of that country')
  await question.getByRole('button').first().click()
  await expect(total).toHaveText(/EUR/)

  // The shop already uses the prices for Germany, so no dialog appears.
  await destination.click()
  await page.getByRole('radio', { name: /Torstrasse/ }).click()
  await app.expectScreen('marketplace/checkout_page')
})

test('lets customers select a branch for pickup in the form for a new address', async ({ app, page }) => {
  await signInWithSavedCard(app)
  await openCheckout(app)
  const destination = page.getByTestId('shipping_address')
  await destination.click()
  await button(page, 'Edit').last().click()
  await page.getByTestId('address_delete').click()
  await page.getByRole('dialog').getByRole('button').last().click()
  await expect(button(page, 'Edit')).toHaveCount(1)

  await page.getByTestId('add_address').click()
  await page.getByTestId('change_country').click()
  await expect(page.getByRole('dialog')).toContainText('The shop switches to the prices and products of that country')
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('radio', { name: 'Pick up in store' }).last().click()
  await collectAtBranch(page)
  await expect(destination).toContainText('Somchai Jaidee')
  await app.expectScreen('marketplace/checkout_page')
})
