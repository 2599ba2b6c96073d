import type { Page } from '@playwright/test'
import { expect, test } from './app'

const field = (page: Page, label: string) => page.getByTestId(`${label}-input`)

test.describe('in Thai', () => {
  test.use({ locale: 'th-TH' })

  test('lets the user fill in a Thai address with only the keyboard', async ({ app, page }) => {
    await app.openExample('address/InThailand')
    const press = async (...keys: string[]) => {
      for (const key of keys) await page.keyboard.press(key)
    }
    const selectPlace = async (search: string) => {
      await press('Enter')
      await expect(page.getByRole('dialog')).toBeFocused()
      await press('Tab')
      await page.keyboard.insertText(search)
      await press('Enter')
      await expect(page.getByRole('dialog')).toHaveCount(0)
    }

    await field(page, 'ชื่อ-นามสกุล').focus()
    await page.keyboard.insertText('สมชาย ใจดี')
    await press('Enter')
    await page.keyboard.insertText('somchai@velmor.example')
    await press('Enter')
    await page.keyboard.insertText('88/12 ซอยสุขุมวิท 55')
    await press('Tab')
    await selectPlace('กรุงเทพ')
    await press('Tab')
    await selectPlace('khlong toei')
    await press('Tab')
    await selectPlace('คลองตัน')
    await expect(field(page, 'รหัสไปรษณีย์')).toHaveValue('10110')
    await press('Tab', 'Tab')
    await page.keyboard.insertText('081-234-5678')

    await expect(field(page, 'เบอร์โทรศัพท์')).toHaveValue('0812345678')
    await expect(field(page, 'ที่อยู่')).toHaveValue('88/12 ซอยสุขุมวิท 55')
    await expect(field(page, 'อำเภอ / เขต')).toHaveText('คลองเตย')

    // Selecting another province clears the district and the postal code.
    await field(page, 'จังหวัด').dblclick() // the first click opens the list, the second click must do nothing
    await page.getByTestId('picker_search').fill('กระบี่ ')
    await page.getByRole('radio').click()
    await expect(field(page, 'อำเภอ / เขต')).toHaveText('เลือก')
    await expect(field(page, 'รหัสไปรษณีย์')).toHaveValue('')
    await expect(field(page, 'เบอร์โทรศัพท์')).toHaveValue('0812345678')
  })
})

test('asks before changing the country of an address', async ({ app, page }) => {
  await app.openExample('address/InThailandFilledIn')
  await page.getByTestId('change_country').click()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect(field(page, 'Country')).toHaveCount(0)

  await page.getByTestId('change_country').click()
  await page.getByRole('button', { name: 'Change country' }).click()
  await field(page, 'Country').click()
  await page.getByTestId('picker_search').fill('eu')
  await expect(page.getByRole('radio')).toHaveCount(6)
  await page.getByRole('radio', { name: 'France' }).click()
  await field(page, 'City').fill('Lyon')
  await expect(field(page, 'Full name')).toHaveValue('Somchai Jaidee')
  await expect(field(page, 'Phone number')).toHaveValue('')

  await field(page, 'Country').click()
  await page.getByRole('radio', { name: 'New Zealand' }).click()
  await expect(field(page, 'City')).toHaveValue('Lyon')
})

test('preselects the country of an address only if the shop delivers there', async ({ app, page }) => {
  await app.openExample('address/UnsupportedCountry')
  await expect(field(page, 'Country')).toHaveText('Select')
  await app.openExample('address/Abroad')
  await expect(page.getByText('Delivery within Germany')).toBeVisible()
  await expect(page.getByTestId('change_country')).toBeVisible()
})

test('tells screen readers why a field of an address is invalid', async ({ app, page }) => {
  await app.openExample('address/CareWithErrors')
  await expect(field(page, 'Province')).toHaveAccessibleDescription('Please fill this in')
})

test('marks an address field that has lost letters until the user edits it again, and keeps the caret in place', async ({
  app,
  page,
}) => {
  await app.openExample('address/Abroad')
  const city = field(page, 'City')
  await city.fill('Berlin')
  await city.press('Home')
  await city.press('ArrowRight')
  await city.pressSequentially('#')
  await expect(city).toHaveAccessibleDescription(/^Only English letters/)
  await city.pressSequentially('ñéx')
  await expect(city).toHaveValue('Bxerlin')
  await city.blur()
  await expect(city).toHaveAccessibleDescription('Please enter this in English')
  await city.press('End')
  await city.pressSequentially('-')
  await expect(city).toHaveAccessibleDescription('')
  await city.press('Backspace')
  await city.fill('柏林')
  await expect(city).toHaveValue('Bxerlin')
  await city.fill('')
  await expect(city).toHaveAccessibleDescription('Please enter this in English')
})
