import type { Page } from '@playwright/test'
import { password } from '../sandbox/data/people'
import { expect } from './app'

/** Of somebody who has no account yet. */
export const newEmail = 'mali@velmor.example'

export const submitSignUp = (page: Page) => page.getByTestId('registerPage_submitButton')

/** What both sign-ups ask for. */
export async function fillInSignUp(page: Page, address = newEmail): Promise<void> {
  await page.getByTestId('registerPage_firstnameInput').pressSequentially(' Tai  Man ')
  await page.getByTestId('registerPage_lastnameInput').fill('Chan')
  await page.getByTestId('registerPage_birthDateInput').click()
  await chooseBirthdate(page)
  await page.getByTestId('registerPage_emailInput').fill(address)
  await page.getByTestId('registerPage_newPasswordInput').fill(password)
  await page.getByTestId('new-password-comfirm-input').fill(password)
}

/** Of a grown-up, as Care wants them, in a picker that has just opened for an empty field. */
export async function chooseBirthdate(page: Page): Promise<void> {
  const confirm = page.getByTestId('birthdate_picker_confirm')
  await expect(confirm).toBeDisabled()
  for (const _ of ['ten years', 'ten more']) await page.getByTestId('birthdate_picker_year').press('PageUp')
  await confirm.click()
}

export const addressField = (page: Page, label: string) => page.getByTestId(`${label}-input`)

/** Where the supplements of Care go. */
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
