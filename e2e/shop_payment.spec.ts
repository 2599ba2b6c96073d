import { type AppInBrowser, expect, test } from './app'

/** An order is placed, and its bank wants to hear of the owner of the card. */
async function openBank(app: AppInBrowser) {
  await app.openExample('shop_payment/BankPage')
  const bank = app.page.frameLocator('iframe')
  await expect(bank.getByRole('heading', { name: 'Chao Phraya Bank' })).toBeVisible()
  return {
    bank,
    /** In a frame within the bank's page, as banks have it. */
    press: (name: string) => bank.frameLocator('iframe').getByRole('button', { name }).click(),
  }
}

const leave = (app: AppInBrowser) => app.phone((phone) => phone.back())

test('a payment that the bank confirms ends with the receipt, and counts once', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  const { press } = await openBank(app)
  sandbox.levers.faults({ path: '/api/marketplace/order/hash', drop: true, times: 2 })
  await press('Confirm the payment')
  await expect(page.getByRole('heading', { name: 'Payment complete' })).toBeVisible()
  await expect(page.getByText('5,900 THB')).toBeVisible()
  await expect(page.getByText('Card ending in 4444')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Create an account' })).toHaveCount(0)
  expect((await app.events()).filter((event) => event === 'purchase')).toHaveLength(1)
  // The bank learns nothing of who uses the app.
  expect(sandbox.levers.requests('/marketplace/payment/')[0]?.headers ?? {}).not.toHaveProperty('x-access-token')

  await page.getByRole('button', { name: 'Back to the shop' }).click()
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})

test('who declines at the bank can try again', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  const { press } = await openBank(app)
  await press('Cancel')
  await expect(page.getByRole('heading', { name: 'Payment failed' })).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByRole('heading', { name: 'Payment failed' })).toHaveCount(0)
})

test('the bank’s pages lead on as they like, and whoever leaves them is asked first', async ({ app, page }) => {
  await app.signIn('member@velmor.example')
  const { bank } = await openBank(app)
  await bank.getByRole('link', { name: 'Questions?' }).click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual([expect.stringContaining('/line')])
  await bank.getByRole('link', { name: 'Back to Velmor' }).click()
  await expect(page.locator('iframe')).not.toBeInViewport()
  await leave(app)
  await bank.getByRole('link', { name: 'About this page' }).click()
  await expect(bank.getByRole('heading', { name: 'Chao Phraya Bank' })).toHaveCount(0)

  await leave(app)
  await page.getByRole('button', { name: 'No' }).click()
  await expect(page.locator('iframe')).toBeVisible()
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByTestId('notice')).toContainText('My orders')
})

test('a payment that nobody confirms is no failure', async ({ app, page, sandbox }) => {
  await app.startAsGuest()
  const { press } = await openBank(app)
  sandbox.levers.state({ orderStatuses: Array(5).fill('PENDING') })
  await press('Confirm the payment')
  await page.getByRole('button', { name: 'Check later' }).click()
  await page.getByRole('button', { name: 'Keep waiting' }).click()
  await expect(page.getByRole('heading', { name: 'Checking your payment' })).toBeVisible()
  await leave(app)
  await page.getByRole('button', { name: 'Go to the shop' }).last().click()
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})

test('each order tells whether it is paid, and where it is', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  sandbox.levers.faults({ path: '/api/marketplace/order/all', status: 500, times: 1 })
  await app.openExample('shop_orders/Orders')
  await page.getByTestId('reload').click()
  await expect(page.getByRole('heading', { name: /^VS/ })).toHaveText(['VS8917', 'VS8804', 'VS8342', 'VS7120'])
  await expect(page.getByText('Magnesium for the night')).toBeVisible()
  await expect(page.getByText('Sleep ring')).toHaveCount(0)
  await page.getByRole('button', { name: 'KEX25081734412TH' }).click()
  await expect(page.getByTestId('notice')).toHaveText('Tracking number copied to clipboard')
  await page.getByRole('button', { name: 'Show more' }).first().click()
  await expect(page.getByText('6 months, 0% interest')).toBeVisible()

  await app.startAsGuest()
  await app.openExample('shop_orders/Orders')
  await page.getByRole('button', { name: 'Start shopping' }).click()
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})
