import { testCards } from '../sandbox/areas/card_vault'
import { expect, test } from './app'
import { enterAddress, fillInBodyData, fillInCard, fillInSignUp, newEmail, submitSignUp } from './forms'
import { button } from './shop'

test('somebody new looks around, signs up, registers a kit, and has paid for another one', async ({
  app,
  page,
  sandbox,
}) => {
  // Three journeys in one.
  test.slow()
  await app.open()
  await button(page, 'Skip').click()
  await button(page, 'Get started').click()
  await page.getByRole('button', { name: /Create account/ }).click()
  await page.getByTestId('consent_privacy-consent').click()
  await fillInSignUp(page)
  await fillInBodyData(page)
  await submitSignUp(page).click()
  await app.expectScreen('verify_account_page')
  await app.phone((phone, url) => phone.openLink(url), sandbox.levers.outbox.at(-1)?.link ?? '')
  await page.getByRole('button', { name: /Tai Man/ }).click()

  await page.getByRole('tab', { name: 'Reports' }).click()
  await button(page, 'Register kit').click()
  await page.getByTestId('registerKitPage_kitCodeInput').fill('2612040001')
  await page.getByTestId('registerKitPage_ethnicityInput').click()
  await page.getByRole('checkbox', { name: 'Thai' }).click()
  await button(page, 'Confirm').click()
  await page.getByTestId('consent_privacy-consent').click()
  await page.getByTestId('registerKitPage_submitButton').click()
  await page.getByTestId('registerKitSuccessPage_seeReportButton').click()
  await expect(page.getByRole('heading', { name: 'Where your kit is' })).toBeVisible()

  await page.getByRole('tab', { name: 'Shop' }).click()
  await page.getByRole('button', { name: /^฿ 100 off your order/ }).click()
  await button(page, 'Claim coupon').click()
  await button(page, 'Use coupon').click()
  await button(page, 'Go shopping').click()
  await button(page, 'Standard DNA Test').click()
  await button(page, 'Buy now').click()
  await button(page, 'Add address').click()
  await page.getByTestId('Full name-input').fill('Tai Man Chan')
  await page.getByTestId('Email-input').fill(newEmail)
  await enterAddress(page)
  await page.getByTestId('address_save').click()
  await button(page, 'Choose payment').click()
  await page.getByRole('radio', { name: 'Credit or debit card' }).click()
  await fillInCard(page, { cardNumber: testCards.mastercard, firstName: 'Tai Man Chan' })
  await page.getByRole('checkbox').click()
  await button(page, 'Continue').click()
  await button(page, 'Place order').click()
  await page.frameLocator('iframe').frameLocator('iframe').getByRole('button', { name: 'Confirm the payment' }).click()
  await expect(page.getByText('5,800 THB')).toBeVisible()
  await button(page, 'Back to the shop').click()
  await page.getByRole('link', { name: 'My orders' }).click()
  await expect(page.getByText('Being packed')).toBeVisible()
})
