import type { FrameLocator, Page } from '@playwright/test'
import { testCards } from '../sandbox/areas/card_vault'
import { type AppInBrowser, expect, test } from './app'
import { fillInCard, tapUnfinished } from './forms'
import { button, chooseCard, collectAtBranch, openCheckout, signInWithSavedCard } from './shop'

const pressBack = (app: AppInBrowser) => app.phone((phone) => phone.back())
const expectShopTab = (page: Page) =>
  expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')

/** Ignores the shop behind the receipt, which can contain the same amount. */
const amountOnReceipt = (page: Page, amount: string) => page.getByText(amount).filter({ visible: true })

const answerBank = (page: Page, answer: 'Confirm the payment' | 'Cancel') =>
  page.frameLocator('iframe').frameLocator('iframe').getByRole('button', { name: answer }).click()

/** Places an order, and returns the page on which the bank asks for confirmation. */
async function orderAtBank(app: AppInBrowser): Promise<FrameLocator> {
  await signInWithSavedCard(app)
  app.sandbox.controls.changeState({ newOrderStatus: 'PENDING' })
  await openCheckout(app)
  await button(app.page, 'Place order').click()
  const bank = app.page.frameLocator('iframe')
  await expect(bank.getByRole('heading', { name: 'Chao Phraya Bank' })).toBeVisible()
  return bank
}

test("completes the card payment of a guest on the bank's page, and offers to create an account", async ({
  app,
  page,
  sandbox,
}) => {
  await app.startAsGuest()
  await openCheckout(app)
  await button(page, 'Add address').click()
  await page.getByRole('radio', { name: 'Pick up in store' }).click()
  await collectAtBranch(page)
  await button(page, 'Choose payment').click()
  await page.getByRole('radio', { name: 'Credit or debit card' }).click()
  await fillInCard(page, { cardNumber: testCards.invalidChecksum, firstName: 'Somchai Jaidee' })
  await page.getByRole('checkbox').click()
  await button(page, 'Continue').click()
  await expect(page.getByTestId('notice')).toContainText('Please check the card number')
  const number = page.getByTestId('creditCard.cardNumber')
  await expect(number).toHaveAccessibleDescription('Please check the card number')
  await number.fill(testCards.mastercard)
  await button(page, 'Continue').click()
  await expect(page.getByText('Card ending in 4444')).toBeVisible()

  await button(page, 'Place order').click()
  sandbox.controls.addFaults({ path: '/api/marketplace/order/hash', drop: true, times: 2 })
  await answerBank(page, 'Confirm the payment')
  await app.expectScreen('marketplace/payment_complete_page')
  await expect(amountOnReceipt(page, '780 THB')).toBeVisible()
  expect((await app.events()).filter((event) => event === 'purchase')).toHaveLength(1)
  await button(page, 'Create an account').click()
  await app.expectScreen(/register/)
})

test('completes a payment in installments', async ({ app, page }) => {
  await signInWithSavedCard(app)
  await openCheckout(app, 1, 1)
  await page.getByRole('switch', { name: 'Use 1,200 Velmor Coins' }).click()
  await expect(page.getByTestId('cart_total')).toHaveText('11,700 THB')
  await page.getByTestId('payment_method').click()
  await page.getByRole('radio', { name: /^Installments/ }).click()
  await page.getByRole('checkbox').click()
  await tapUnfinished(button(page, 'Continue'))
  await expect(page.getByText('Please choose one')).toBeVisible()
  for (const [bank, plan] of [
    ['Chao Phraya Bank', '10 months · 0% interest1,170.00 THB a month'],
    ['Siam Lotus Bank', '6 months · 0% interest1,950.00 THB a month'],
  ] as const) {
    await page.getByRole('radio', { name: bank }).click()
    await page.getByRole('dialog').getByRole('radio').filter({ hasText: plan }).click()
  }
  await button(page, 'Continue').click()
  await button(page, 'Place order').click()
  await answerBank(page, 'Confirm the payment')
  await app.expectScreen('marketplace/payment_complete_page')
  await expect(amountOnReceipt(page, '11,700 THB')).toBeVisible()
  await expect(page.getByText('6 months, 0% interest')).toBeVisible()
  await pressBack(app)
  await expectShopTab(page)
})

test('offers a retry if the customer cancels the payment at the bank', async ({ app, page }) => {
  await orderAtBank(app)
  await answerBank(page, 'Cancel')
  await app.expectScreen('marketplace/payment_failed_page')
  await button(page, 'Try again').click()
  await app.expectScreen('marketplace/checkout_page')
  // The bank accepts the data of a card only once.
  await chooseCard(page)
})

test("opens the links on the bank's page, and asks before the customer leaves the page", async ({ app, page }) => {
  const bank = await orderAtBank(app)
  await bank.getByRole('link', { name: 'Questions?' }).click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual([expect.stringContaining('/line')])
  await bank.getByRole('link', { name: 'Back to Velmor' }).click()
  await app.expectScreen('marketplace/cart_page')
  await pressBack(app)
  await bank.getByRole('link', { name: 'About this page' }).click()
  await expect(bank.getByRole('heading', { name: 'Chao Phraya Bank' })).toHaveCount(0)

  await pressBack(app)
  await button(page, 'Stay').click()
  await expect(page.locator('iframe')).toBeVisible()
  await button(page, 'Close').click()
  await button(page, 'Leave').last().click()
  await expectShopTab(page)
  await expect(page.getByTestId('notice')).toContainText('My orders')
})

test('lets the customer return to the shop while a payment is not confirmed yet', async ({ app, page, sandbox }) => {
  await orderAtBank(app)
  sandbox.controls.changeState({ orderStatuses: Array(5).fill('PENDING') })
  await answerBank(page, 'Confirm the payment')
  await expect(page.getByText('you don’t have to wait here')).toBeVisible()
  await expect(page.getByText('Please stay on this page')).toHaveCount(0)
  await button(page, 'Check later').click()
  await button(page, 'Wait').click()
  await expect(page.getByRole('heading', { name: 'Checking your payment' })).toBeVisible()
  await pressBack(app)
  await button(page, 'Go to shop').last().click()
  await expectShopTab(page)
})

test('lists the orders with their tracking numbers and installments', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  sandbox.controls.addFaults({ path: '/api/marketplace/order/all', status: 500, times: 1 })
  await app.openExample('shop_orders/Orders')
  await page.getByTestId('reload').click()
  await expect(page.getByRole('heading', { name: /^VS/ })).toHaveText(['VS7120', 'VS8342', 'VS8804', 'VS8917'])
  await expect(page.getByText('6 months, 0% interest')).toBeVisible()
  await page.getByRole('button', { name: 'Total 1,479.50 THB' }).click()
  await expect(page.getByText('Magnesium for the night')).toBeVisible()
  await expect(page.getByText('Sleep ring')).toHaveCount(0)
  await page.getByRole('button', { name: 'KEX25081734412TH' }).click()
  await expect(page.getByTestId('notice')).toHaveText('Tracking number copied to clipboard')

  await app.startAsGuest()
  await app.openExample('shop_orders/Orders')
  await button(page, 'Start shopping').click()
  await expectShopTab(page)
})
