import type { Change } from '../sandbox/controls'
import { type AppInBrowser, expect, test } from './app'

const subscriber = 'care@velmor.example'

async function openHome(app: AppInBrowser, change?: Change): Promise<void> {
  await app.signIn(subscriber, 'care')
  if (change) app.sandbox.controls.changeState(change)
  await app.open({ app: 'care' })
  await app.page.getByRole('tab', { name: 'Care' }).click()
  await app.page.getByTestId('care_card_normal').last().waitFor()
}

const back = (app: AppInBrowser) => app.phone((phone) => phone.back())

test('opens the page of each card on the Care home page, and does not show closed cards again', async ({
  app,
  page,
  sandbox,
}) => {
  await openHome(app, { deliveries: [subscriber] })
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
  await expect(page.getByRole('listitem', { name: /, done$/ })).toHaveText([
    'Paid',
    'Preparing',
    'On its way',
    'Delivered',
  ])
  await back(app)

  const tip = page.getByTestId('care_card_normal').last()
  await tip.getByRole('button', { name: 'Read more' }).click()
  await expect(page.frameLocator('iframe').getByText('Before ten')).toBeVisible()
  await back(app)
  await tip.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByText('20 minutes')).toHaveCount(0)
  await expect.poll(() => sandbox.controls.requests('/api/care/card/tipCard/close')).toHaveLength(1)
  await page.getByTestId('care_package_label').click()
  await expect(page.getByRole('tab', { name: 'My plan' })).toHaveAttribute('aria-selected', 'true')
  await page.getByRole('tab', { name: 'Care' }).click()
  await today.waitFor()
  await expect(page.getByText('20 minutes')).toHaveCount(0)
})

test('lets members pay a due bill from the Care home page, and then removes the bill from this page', async ({
  app,
  page,
}) => {
  await openHome(app, { care: { [subscriber]: 'qrDue' }, qrPaidAtCheck: 1 })
  const release = app.sandbox.controls.hold('/api/care/payments/checkQrBilling')
  const bill = page.getByTestId('care_card_payment')
  await bill.getByRole('button', { name: 'Pay now' }).click()
  await app.expectScreen('care_payment_page')
  await expect(page.getByRole('img', { name: 'QR code for this payment' })).toBeVisible()
  release()
  await app.expectScreen('care_subscription_success_page')
  await openHome(app)
  await expect(bill).toHaveCount(0)
})

test('asks for confirmation before renewing an expired subscription', async ({ app, page, sandbox }) => {
  await openHome(app, { care: { [subscriber]: 'ended' } })
  const renewals = () => sandbox.controls.requests('/api/care/subscriptions/4001/renew').length
  const renew = page.getByTestId('care_card_normal').first().getByRole('button', { name: 'Renew' })
  const sheet = page.getByTestId('renew_sheet')
  await renew.click()
  await expect(sheet).toContainText('6,180 THB/3 months')
  await back(app)
  await expect(sheet).toHaveCount(0)
  expect(renewals()).toBe(0)

  await renew.click()
  await sheet.getByTestId('renew_confirm').click()
  await expect.poll(renewals).toBe(1)
  await expect(renew).toHaveCount(0)
  expect(renewals()).toBe(1)
})

test('opens the video call with the doctor, and lets the member decline a follow-up call', async ({
  app,
  page,
  sandbox,
}) => {
  await openHome(app, { consultations: { [subscriber]: 'APPROVED' } })
  await page.getByRole('button', { name: 'Join the call' }).click()
  const meeting = page.getByTestId('meeting_sheet')
  await meeting.getByTestId('open_meeting').click()
  await expect
    .poll(() => app.phone((phone) => phone.opened()))
    .toEqual([expect.stringContaining('https://meet.velmor.example/')])
  await meeting.getByRole('button', { name: 'Close' }).click()

  sandbox.controls.changeState({ consultations: { [subscriber]: 'FOLLOWUP' } })
  await app.phone((phone) => phone.foreground())
  const followUp = page.getByTestId('care_card_follow-up')
  await followUp.getByRole('button', { name: 'I don’t need a call' }).click()
  await page.getByTestId('skip_consult_confirm').click()
  await page.getByTestId('skip_consult_success_sheet').getByRole('button', { name: 'Done' }).click()
  await expect(followUp).toHaveCount(0)
})

test('opens the address form from the card about a missing address', async ({ app, page }) => {
  await openHome(app, { care: { [subscriber]: 'withoutAddress' } })
  await page.getByRole('button', { name: 'Add your address' }).click()
  await app.expectScreen('care_setting_shipping_address')
})
