import type { Change } from '../sandbox/levers'
import { type AppInBrowser, expect, test } from './app'

const siriporn = 'care@velmor.example'

async function openHome(app: AppInBrowser, change?: Change): Promise<void> {
  await app.signIn(siriporn, 'care')
  if (change) app.sandbox.levers.state(change)
  await app.open({ app: 'care' })
  await app.page.getByRole('tab', { name: 'Care' }).click()
  await app.page.getByTestId('care_card_normal').last().waitFor()
}

const back = (app: AppInBrowser) => app.phone((phone) => phone.back())

test('each card leads to what it tells of, and one that is closed stays away', async ({ app, page, sandbox }) => {
  await openHome(app, { deliveries: [siriporn] })
  const today = page.getByTestId('care_card_vitamin')
  await expect(today).toContainText('Vitamin D3 1,000 IU')
  await today.getByRole('button', { name: 'Calendar' }).click()
  await app.expectScreen('care_vitamin_schedule_page')
  await back(app)
  await page.getByRole('button', { name: 'Choose a day' }).click()
  await app.expectScreen('care-calendar-edit-page-view')
  await back(app)
  await page.getByTestId('subscription_card').click()
  await app.expectScreen('care_tracking_page')
  await back(app)

  const tip = page.getByTestId('care_card_normal').last()
  await tip.getByRole('button', { name: 'Read more' }).click()
  await expect(page.frameLocator('iframe').getByText('Before ten')).toBeVisible()
  await back(app)
  await tip.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByText('20 minutes')).toHaveCount(0)
  await expect.poll(() => sandbox.levers.requests('/api/care/card/tipCard/close')).toHaveLength(1)
  await page.getByTestId('care_package_label').click()
  await expect(page.getByRole('tab', { name: 'My plan' })).toHaveAttribute('aria-selected', 'true')
  await page.getByRole('tab', { name: 'Care' }).click()
  await today.waitFor()
  await expect(page.getByText('20 minutes')).toHaveCount(0)
})

test('a bill is paid from its card, which is gone then', async ({ app, page }) => {
  await openHome(app, { care: { [siriporn]: 'qrDue' }, qrPaidAtCheck: 1 })
  const answer = app.sandbox.levers.hold('/api/care/payments/checkQrBilling')
  const bill = page.getByTestId('care_card_payment')
  await bill.getByRole('button', { name: 'Pay now' }).click()
  await app.expectScreen('care_payment_page')
  await expect(page.getByRole('img', { name: 'QR code for this payment' })).toBeVisible()
  // Somebody scans the code.
  answer()
  await app.expectScreen('care_subscription_success_page')
  await openHome(app)
  await expect(bill).toHaveCount(0)
})

test('a subscription that has ended goes on only once that is confirmed', async ({ app, page, sandbox }) => {
  await openHome(app, { care: { [siriporn]: 'ended' } })
  const renewals = () => sandbox.levers.requests('/api/care/subscriptions/4001/renew').length
  const renew = page.getByTestId('care_card_normal').first().getByRole('button', { name: 'Renew' })
  const sheet = page.getByTestId('renew_sheet')
  await renew.click()
  await expect(sheet).toContainText('฿ 6,180 / 3 months')
  await back(app)
  await expect(sheet).toHaveCount(0)
  expect(renewals()).toBe(0)

  await renew.click()
  await sheet.getByTestId('renew_confirm').click()
  await expect.poll(renewals).toBe(1)
  await expect(renew).toHaveCount(0)
  expect(renewals()).toBe(1)
})

test('the doctor is met from the card, or the call skipped', async ({ app, page, sandbox }) => {
  await openHome(app, { consultations: { [siriporn]: 'APPROVED' } })
  await page.getByRole('button', { name: 'Join the call' }).click()
  const meeting = page.getByTestId('meeting_sheet')
  await meeting.getByTestId('open_meeting').click()
  await expect
    .poll(() => app.phone((phone) => phone.opened()))
    .toEqual([expect.stringContaining('https://meet.velmor.example/')])
  await meeting.getByRole('button', { name: 'Close' }).click()

  sandbox.levers.state({ consultations: { [siriporn]: 'FOLLOWUP' } })
  await app.phone((phone) => phone.foreground())
  const followUp = page.getByTestId('care_card_follow-up')
  await followUp.getByRole('button', { name: 'I don’t need a call' }).click()
  await page.getByTestId('skip_consult_confirm').click()
  await page.getByTestId('skip_consult_success_sheet').getByRole('button', { name: 'Done' }).click()
  await expect(followUp).toHaveCount(0)
})

test('a missing address is asked for where it is kept', async ({ app, page }) => {
  await openHome(app, { care: { [siriporn]: 'withoutAddress' } })
  await page.getByRole('button', { name: 'Add your address' }).click()
  await app.expectScreen('care_setting_shipping_address')
})
