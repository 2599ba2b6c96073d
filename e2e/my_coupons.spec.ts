import { expect, swipe, test } from './app'

const link = 'velmordna://app/my-coupons'

test('lets members claim a coupon in the list of coupons, and asks before they use one', async ({
  app,
  page,
  sandbox,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await app.signIn('member@velmor.example')
  await app.open()
  await page.getByRole('tab', { name: 'Shop' }).click()
  await button('My coupons').click()
  await app.expectScreen('marketplace/my_coupons_page')

  const gym = 'A day at Ground Floor Gym'
  sandbox.controls.addFaults({ path: '/api/coupons/FITDAY/claim', status: 500, times: 1 })
  await button(`Claim, ${gym}`).click()
  await expect(page.getByTestId('notice')).toHaveText('Failed to claim coupon')
  await button(`Claim, ${gym}`).dblclick()
  await expect(page.getByTestId('notice')).toHaveText('The coupon is yours')
  expect(sandbox.controls.requests('/api/coupons/FITDAY/claim')).toHaveLength(2)

  // The member has this coupon twice. Its code would open the other one.
  await button('Two smoothies for one').first().click()
  await expect.poll(() => sandbox.controls.requests('/api/coupons/v2/7003')).toHaveLength(1)
  await app.phone((phone) => phone.back())

  const latte = 'Use, A free latte at Korva'
  await button(latte).click()
  await button('Not yet').click()
  await button(latte).click()
  await button('Use now').click()
  await app.expectScreen('marketplace/coupon_apply_page')
  await app.phone((phone) => phone.back())
  await expect(page.getByText(/^1\d:\d\d left$/)).toBeVisible()
  await expect(button(latte)).toHaveCount(0)
})

test('updates the list of coupons after the user has claimed a coupon on its page', async ({ app, page }) => {
  await app.startAsGuest()
  await app.open({ link })
  const coupon = page.getByRole('button', { name: 'A day at Ground Floor Gym', exact: true })
  await coupon.click()
  await page.getByRole('button', { name: 'Claim coupon' }).click()
  await expect(page.getByTestId('notice')).toHaveText('The coupon is yours')
  await app.phone((phone) => phone.back())
  await expect(page.getByRole('button', { name: 'Use, A day at Ground Floor Gym' })).toBeVisible()
  await app.phone((phone) => phone.back())
  await app.expectScreen('dashboard_page')
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true')
})

test('shows past coupons after a swipe, and offers to reload each list of coupons after an error', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example')
  sandbox.controls.addFaults({ path: '/api/coupons/search', status: 500, times: 1 })
  await app.open({ link })
  await page.getByTestId('reload').click()
  await expect(page.getByRole('button', { name: '15% off vitamins' })).toBeVisible()
  sandbox.controls.addFaults({ path: '/api/coupons/search', status: 500, times: 1 })
  await swipe(page, { x: 340, y: 500 }, { x: 60, y: 500 })
  await expect(page.getByRole('radio', { name: 'History' })).toBeChecked()
  await page.getByTestId('reload').click()
  await expect(page.getByText(/^Used on/)).toBeVisible()
  await page.getByRole('radio', { name: 'Available' }).click()
  await expect(page.getByRole('button', { name: '15% off vitamins' })).toBeVisible()
})
