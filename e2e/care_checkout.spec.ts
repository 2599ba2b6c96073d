import type { Page } from '@playwright/test'
import { testCards } from '../sandbox/areas/card_vault'
import { type AppInBrowser, expect, test } from './app'
import { dateIn } from './dates'
import { enterAddress, addressField as field, fillInCard } from './forms'

const registerCall = '/api/care/subscriptions/register'

const continueCheckout = (page: Page) => page.getByTestId('care_subscription_continue').click()

/** Opens the checkout for three months of the Silver package. */
async function openCheckout(app: AppInBrowser, email = 'member@velmor.example') {
  await app.signIn(email, 'care')
  await app.open({ app: 'care', link: `${app.sandbox.url}/care-select-package` })
  const { page } = app
  await page.getByRole('button', { name: /CARE Silver/ }).click()
  await page.getByTestId('care_detail_button').click()
  await page.getByTestId('selectPlanModal.card.3').click()
}

async function enterCard(page: Page, cardNumber: string) {
  await fillInCard(page, { cardNumber, firstName: 'Napat', lastName: 'Srisuwan' })
  await page.getByTestId('creditCardForm.agreementCheckbox').check()
  await page.getByTestId('creditCard.submit').click()
}

test('completes a subscription with a discount code after several card errors', async ({ app, page, sandbox }) => {
  await openCheckout(app)
  await continueCheckout(page)
  await continueCheckout(page)
  await expect(field(page, 'Province')).toHaveAccessibleDescription('Please fill this in')
  await enterAddress(page)
  await field(page, 'Address').fill('Königstraße 5')
  await page.getByTestId('order_step_payment').click()
  await expect(field(page, 'Address')).toHaveAccessibleDescription('Please enter this in Thai or English')
  await continueCheckout(page)

  await page.getByTestId('discount_bar').click()
  await page.getByTestId('discount_code').fill('summer-24')
  await page.getByTestId('discount_apply').click()
  await expect(page.getByTestId('discount_code')).toHaveAccessibleDescription('This code has expired.')
  await page.getByTestId('discount_code').fill('welcome-10')
  await page.getByTestId('discount_apply').click()
  await expect(page.getByTestId('discount_sheet')).toHaveCount(0)

  const notice = page.getByTestId('notice')
  sandbox.controls.addFaults({ path: '/vault/tokens', status: 500, times: 1 })
  await enterCard(page, testCards.visa)
  await expect(notice).toHaveText('Your card couldn’t be checked. Please try again.')
  await enterCard(page, testCards.invalidChecksum)
  await expect(notice).toContainText('Please check the card number')
  await expect(page.getByTestId('creditCard.lastName')).toHaveValue('Srisuwan')
  await enterCard(page, testCards.declined)
  const pay = page.getByTestId('care_subscription_pay')
  await expect(pay).toHaveText('Pay ฿ 5,562')
  await pay.click()
  await expect(notice).toContainText('declined')

  // The server returns this error if it has already received the card token. So the first payment may still succeed.
  const refusal = { status: 'error', message: 'Token was already used.' }
  sandbox.controls.addFaults({ path: registerCall, body: refusal, times: 1 })
  await enterCard(page, testCards.visa)
  await pay.click()
  await expect(notice).toContainText('Please enter your card again.')

  await enterCard(page, testCards.visa)
  sandbox.controls.addFaults({ path: registerCall, loseResponse: true, status: 504, times: 1 })
  await pay.dblclick()
  await page.getByTestId('unconfirmed').getByRole('button', { name: 'Continue' }).click()
  await app.expectScreen('care_subscription_success_page')
  await expect(page.getByText('฿ 5,562')).toHaveCount(2)
  await expect(page.getByText(`${dateIn(0)} - ${dateIn(89)}`)).toHaveCount(2)
  await expect(page.getByText('Napat Srisuwan')).toBeVisible()
  await page.getByTestId('careSubscriptionSuccessPage.backToCare').click()
  await page
    .getByTestId('care_activity')
    .or(page.getByRole('tab', { name: 'Care' }))
    .first()
    .waitFor()
})

test('clears the address and the discount when the customer selects another profile in the Care checkout', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ qrPaidAtCheck: 1 })
  const release = app.sandbox.controls.hold('/api/care/payments/checkQrBilling')
  await openCheckout(app)
  await continueCheckout(page)
  await enterAddress(page)
  await continueCheckout(page)
  await page.getByTestId('discount_bar').click()
  await page.getByTestId('discount_code').fill('CARE500')
  await page.getByTestId('discount_apply').click()
  await page.getByTestId('order_step_selectProfile').click()

  await page.getByRole('radio', { name: /มาลี/ }).click()
  await page.getByTestId('order_step_payment').click()
  await expect(page.getByRole('radio', { name: /มาลี/ })).toBeChecked()
  await continueCheckout(page)
  await expect(field(page, 'Address')).toHaveValue('')
  await enterAddress(page)
  await continueCheckout(page)
  await expect(page.getByTestId('discount_bar')).toHaveText(/Enter code/)
  await page.getByTestId('payment_method_qrCode').click()
  const getCode = page.getByTestId('care_subscription_qr_code')
  await getCode.click()
  const code = page.getByRole('img', { name: 'QR code for this payment' })
  await app.expectScreen('care_payment_page')
  await expect(code).toBeVisible()
  await app.phone((phone) => phone.back())
  await getCode.click()
  await expect(code).toBeVisible()
  release()
  await app.expectScreen('care_subscription_success_page')
  await expect(page.getByLabel('มาลี ศรีสุวรรณ')).toBeVisible()
  expect(sandbox.controls.requests(registerCall)).toHaveLength(2)
})

test('applies the discount code of a link to the profile that the customer selects', async ({ app, page }) => {
  await app.signIn('member@velmor.example', 'care')
  await app.openExample('care_checkout/Discounted', 'care')
  await page.getByRole('radio', { name: /มาลี/ }).click()
  await continueCheckout(page)
  await enterAddress(page)
  await continueCheckout(page)
  await expect(page.getByTestId('discount_bar')).toContainText('CARE500')
})

test('offers to reload the Care checkout after errors, and keeps all input except the security code', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example', 'care')
  sandbox.controls.addFaults(
    { path: '/api/care/members/profiles', status: 500, times: 1 },
    { path: '/cdn/member/dist/json/address.json', status: 500 },
  )
  await app.openExample('care_checkout/Purchase', 'care')
  const reload = page.getByTestId('reload')
  await reload.click()
  await continueCheckout(page)
  await reload.waitFor()
  sandbox.controls.clearFaults()
  await reload.click()
  await enterAddress(page)
  sandbox.controls.addFaults({ path: '/api/care/coupons/validate', drop: true })
  await continueCheckout(page)
  await reload.waitFor()
  sandbox.controls.clearFaults()
  await reload.click()

  await page.getByTestId('creditCard.cardNumber').fill(testCards.visa)
  await page.getByTestId('creditCard.cvv').fill('123')
  await page.getByTestId('payment_method_qrCode').click()
  await app.phone((phone) => phone.back())
  await expect(field(page, 'Address')).toHaveValue('88 Soi Ari 4')
  await continueCheckout(page)
  await page.getByTestId('payment_method_creditCard').click()
  await expect(page.getByTestId('creditCard.cardNumber')).toHaveValue(testCards.visa)
  await expect(page.getByTestId('creditCard.cvv')).toHaveValue('')
})

for (const [change, carePackage, months, payment] of [
  ['upgrade to Gold immediately', 'gold', 3, () => '฿ 1,530'],
  ['change to Standard with the next bill', 'standard', 6, () => `You pay on ${dateIn(50, 'dd MMMM yyyy')}`],
] as const) {
  test(`lets subscribers ${change} after a tap on "Upgrade" on the Care tab`, async ({ app, page, sandbox }) => {
    sandbox.controls.changeState({ features: { careCard: false } })
    await app.signIn('care@velmor.example', 'care')
    await app.open({ app: 'care' })
    await page.getByRole('tab', { name: 'Care' }).click()
    await page.getByRole('button', { name: 'Upgrade' }).click()
    await page.getByTestId(`careComponent.packageSubscribeCard.button.${carePackage}`).click()
    await page.getByTestId(`selectPlanModal.card.${months}`).click()
    await page.getByRole('radio', { name: /Siriporn/ }).click()
    await continueCheckout(page)
    await continueCheckout(page)
    await expect(page.getByText(payment()).first()).toBeVisible()
    await page.getByTestId('care_subscription_change').click()
    await app.expectScreen('care_subscription_success_page')
    await expect(page.getByText(payment()).first()).toBeVisible()
  })
}

test('redeems a Care voucher without a payment, and shows the recipient on the receipt', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example', 'care')
  await app.openExample('care_checkout/Voucher', 'care')
  await page.getByRole('radio', { name: /มาลี/ }).click()
  await continueCheckout(page)
  await enterAddress(page)
  sandbox.controls.addFaults(
    { path: '/api/care/activation/apply', loseResponse: true, times: 1 },
    { path: '/api/users/account/memberProfile', status: 500 },
  )
  await page.getByTestId('care_subscription_redeem').dblclick()
  await expect(page.getByText('Thank you! You’re all set.')).toBeVisible()
  await expect(page.getByLabel('มาลี ศรีสุวรรณ')).toBeVisible()
})

test('asks before a second payment for the same person, and names the plan that was paid in the meantime', async ({
  app,
  page,
  sandbox,
}) => {
  await page.setViewportSize({ width: 320, height: 600 })
  await app.signIn('member@velmor.example', 'care')
  const payForMali = async () => {
    await app.openExample('care_checkout/Purchase', 'care')
    await page.getByRole('radio', { name: /มาลี/ }).click()
    await continueCheckout(page)
    await enterAddress(page)
    await continueCheckout(page)
    await enterCard(page, testCards.visa)
    await page.getByTestId('care_subscription_pay').click()
  }
  const release = sandbox.controls.hold(registerCall, { loseResponse: true, hang: true, times: 1 })
  await payForMali()
  await expect.poll(() => sandbox.controls.requests(registerCall)).toHaveLength(1)

  await payForMali()
  const dialog = page.getByTestId('unconfirmed')
  await dialog.getByRole('button', { name: 'Close' }).click()
  release()
  await page.getByTestId('care_subscription_pay').click()
  await expect(dialog).toContainText('มาลี: CARE Silver, 3 months')
  await dialog.getByRole('button', { name: 'See the receipt' }).click()
  await expect(page.getByLabel('มาลี ศรีสุวรรณ')).toBeVisible()
  expect(sandbox.controls.requests(registerCall)).toHaveLength(1)
})

test('starts the Care checkout at the payment step if the profile and the address are already known', async ({
  app,
  page,
}) => {
  await app.signIn('member@velmor.example', 'care')
  await app.openExample('care_checkout/Prepared', 'care')
  await expect(page.getByText('฿ 5,562')).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(page.getByText('฿ 5,562')).toHaveCount(0)
})

test('labels a plan that has ended as the former plan of the profile', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ care: { 'care@velmor.example': 'ended' } })
  await openCheckout(app, 'care@velmor.example')
  const profile = page.getByRole('radio', { name: /Siriporn/ })
  await expect(profile).toContainText('Before')
  await expect(profile).not.toContainText('Now')
})
