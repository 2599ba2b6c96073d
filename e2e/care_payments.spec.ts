import { expect, test } from './app'

test('what was paid for Care is listed, also after a moment without the servers', async ({ app, page, sandbox }) => {
  await app.signIn('care@velmor.example', 'care')
  const person = JSON.parse((await app.kept())['velmor.app_data'] ?? '{}')
  await app.keep({ 'velmor.app_data': JSON.stringify({ ...person, careMemberId: 4001 }) })
  await app.openExample('web_pages/WebView', 'care')
  sandbox.levers.faults({ path: '/api/care/payments/listSuccess', status: 500, times: 1 })
  const web = page.frameLocator('iframe')
  await web.getByText(/^This is version/).waitFor()
  await web.locator('body').evaluate("velmorApp.callHandler('Route', '/care_activity_page')")
  await page.getByTestId('reload').click()

  const bills = page.getByRole('button', { name: /Velmor Care.*฿/ })
  await expect(bills).toHaveText([/6,180$/, /1,490$/])
  await bills.first().click()
  await expect(bills).toHaveCount(0)
  await app.phone((phone) => phone.back())
  await expect(bills).toHaveCount(2)
})
