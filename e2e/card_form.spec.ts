import { testCards } from '../sandbox/areas/card_vault'
import { expect, test } from './app'
import { tapUnfinished } from './forms'

test('sends card data once per payment attempt, and only to the card vault', async ({ app, page, sandbox }) => {
  const dataOutsideVault: unknown[] = []
  page.on('console', (message) => dataOutsideVault.push(message.text()))
  await app.openExample('cards/TwoNames')

  const number = page.getByLabel('Card number', { exact: true })
  await number.focus()
  for (const text of [` ${testCards.invalidChecksum.replace(/(.{4})/g, '$1-')}`, '1147', '987', 'Napat', 'Srisuk']) {
    await page.keyboard.insertText(text)
    await page.keyboard.press('Enter')
  }
  // Select the checkbox with the keyboard, and press the button.
  for (const key of ['Tab', 'Space', 'Tab', 'Tab', 'Enter']) await page.keyboard.press(key)
  await expect(page.getByRole('dialog')).toContainText('Please check the card number')
  await page.keyboard.press('Escape')
  expect(sandbox.controls.requests('/vault')).toHaveLength(1)

  await number.fill(testCards.visa)
  const release = sandbox.controls.hold('/vault')
  await page.getByRole('button', { name: 'Save card' }).dblclick()
  await page.getByLabel('Last name').press('Enter')
  release()
  await expect(page.getByTestId('notice')).toContainText('Paid with tokn_')
  const [, paid, ...more] = sandbox.controls.requests('/vault')
  expect(more).toEqual([])
  expect(paid?.body).toEqual({
    card: {
      name: 'Napat Srisuk',
      number: testCards.visa,
      expiration_month: '11',
      expiration_year: '47',
      security_code: '987',
    },
  })

  dataOutsideVault.push(await page.evaluate(() => ({ ...localStorage, ...sessionStorage, cookie: document.cookie })))
  dataOutsideVault.push(await app.phone((phone) => [phone.events(), phone.crashReports]))
  dataOutsideVault.push(sandbox.controls.requests().filter(({ path }) => !path.startsWith('/vault')))
  expect(JSON.stringify(dataOutsideVault)).toContain('opens /')
  expect(JSON.stringify(dataOutsideVault)).not.toMatch(/4242.?4242|\b987\b|\b11\W?47\b/)
})

test('marks missing card data until a password manager fills it in', async ({ app, page, sandbox }) => {
  await app.openExample('cards/OneName')
  const pay = page.getByRole('button', { name: /^Pay/ })
  const missingNumber = page.getByText('Enter the card number')
  await tapUnfinished(pay)
  await expect(missingNumber).toBeVisible()
  await page.evaluate(() => {
    const texts = { cardNumber: '4242 4242 4242 4242', expirationDate: '11/2047', cvv: '987', firstName: 'Napat' }
    const write = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set
    for (const [name, text] of Object.entries(texts)) {
      const field = document.querySelector(`[data-testid="creditCard.${name}"]`)
      write?.call(field, text)
      field?.dispatchEvent(new Event('input', { bubbles: true }))
    }
  })
  await expect(missingNumber).toBeHidden()
  await page.getByText('I agree to this payment').click({ position: { x: 5, y: 5 } })
  await pay.click()
  await expect(page.getByTestId('notice')).toContainText('Paid with tokn_')
  const { number, expiration_month, expiration_year } = Object(sandbox.controls.requests('/vault')[0]?.body).card
  expect([number, expiration_month, expiration_year]).toEqual([testCards.visa, '11', '47'])
})
