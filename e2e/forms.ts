import type { Locator, Page } from '@playwright/test'
import { password } from '../sandbox/data/people'
import { expect } from './app'

export const newEmail = 'mali@velmor.example'

export const submitSignUp = (page: Page) => page.getByTestId('registerPage_submitButton')

/** Taps the button of an unfinished form. Playwright can't use `click`, because the button is announced as disabled. */
export async function tapUnfinished(button: Locator): Promise<void> {
  await expect(button).toBeDisabled()
  await button.dispatchEvent('click')
}

export async function fillInSignUp(page: Page, address = newEmail): Promise<void> {
  await page.getByTestId('registerPage_firstnameInput').pressSequentially(' Tai  Man ')
  await page.getByTestId('registerPage_lastnameInput').fill('Chan')
  await page.getByTestId('registerPage_birthDateInput').click()
  await chooseBirthdate(page)
  await page.getByTestId('registerPage_emailInput').fill(address)
  await page.getByTestId('registerPage_newPasswordInput').fill(password)
  await page.getByTestId('new-password-comfirm-input').fill(password)
}

/** Fills in the fields that `fillInSignUp` leaves empty. The sign-up with a Care voucher does not have these fields. */
export async function fillInBodyData(page: Page): Promise<void> {
  await page.getByTestId('registerPage_genderInput').click()
  await page.getByRole('radio', { name: 'Female' }).click()
  await page.getByTestId('registerPage_heightInput').fill('162')
  await page.getByTestId('registerPage_weightInput').fill('54')
  await page.getByTestId('registerPage_phoneInput').fill('0891234567')
}

interface Card {
  readonly cardNumber: string
  readonly firstName: string
  /** Only the card forms of Care have this field. */
  readonly lastName?: string
}

export async function fillInCard(page: Page, card: Card): Promise<void> {
  const fields = { ...card, expirationDate: '11/47', cvv: '123' }
  for (const [name, text] of Object.entries(fields)) await page.getByTestId(`creditCard.${name}`).fill(text)
}

export async function chooseBirthdate(page: Page): Promise<void> {
  const confirm = page.getByTestId('birthdate_picker_confirm')
  await expect(confirm).toBeDisabled()
  // Each key press goes back ten years.
  for (let press = 0; press < 2; press += 1) await page.getByTestId('birthdate_picker_year').press('PageUp')
  await confirm.click()
}

export const addressField = (page: Page, label: string) => page.getByTestId(`${label}-input`)

export async function enterAddress(page: Page) {
  const choose = async (label: string, name: string) => {
    await addressField(page, label).click()
    await page.getByTestId('picker_search').fill(name)
    await page.getByRole('dialog').getByRole('radio').first().click()
  }
  await addressField(page, 'Address').fill('88 Soi Ari 4')
  await choose('Province', 'Bangkok')
  await choose('District', 'Phaya Thai')
  await choose('Sub-district', 'Sam Sen Nai')
  await addressField(page, 'Phone number').fill('0823344556')
}
