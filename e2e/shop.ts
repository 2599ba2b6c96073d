import type { Locator, Page } from '@playwright/test'
import { testCards } from '../sandbox/areas/card_vault'
import { changeCart } from '../sandbox/world/shop_carts'
import { type AppInBrowser, expect } from './app'
import { fillInCard } from './forms'

export const button = (container: Page | Locator, name: string) => container.getByRole('button', { name, exact: true })

/** Opens the checkout with this product in the cart. Product 8 is Vitamin D3. */
export async function openCheckout(app: AppInBrowser, quantity = 2, productId = 8): Promise<void> {
  const products = encodeURIComponent(JSON.stringify([{ productId, quantity }]))
  await app.open({ link: `${app.sandbox.url}/marketplace/update-cart?products=${products}` })
}

/** Moves the clock to the end of a flash sale. Call `page.clock.install()` before opening the app. */
export async function endFlashSale({ page, sandbox }: AppInBrowser): Promise<void> {
  sandbox.controls.changeState({ flashSale: null })
  await page.clock.fastForward('10:00')
  // The sale ends one second after the countdown has reached zero.
  await page.clock.runFor(1000)
}

/** Main profile of member@velmor.example. */
export const napat = { id: 2001 }

export async function signInWithSavedCard(app: AppInBrowser): Promise<void> {
  await app.signIn('member@velmor.example')
  const noPlan = { installmentSourceType: null, installmentTermsLength: null }
  changeCart(napat, { payment: { method: 'CREDIT_CARD', creditCardSuffix: '4242', cardToken: null, ...noPlan } })
}

/** Chooses a new card in the checkout. */
export async function chooseCard(page: Page): Promise<void> {
  await button(page, 'Choose payment').click()
  await page.getByRole('radio', { name: 'Credit or debit card' }).click()
  await fillInCard(page, { cardNumber: testCards.visa, firstName: 'Napat Srisuwan' })
  await page.getByRole('checkbox').click()
  await button(page, 'Continue').click()
  await expect(page.getByText('Card ending in 4242')).toBeVisible()
}

export async function collectAtBranch(page: Page): Promise<void> {
  await page.getByTestId('Full name-input').fill('Somchai Jaidee')
  await page.getByTestId('Email-input').fill('somchai@velmor.example')
  await page.getByTestId('Phone number-input').fill('0812345678')
  await page.getByRole('radio', { name: /^Velmor Siam/ }).click()
  await page.getByTestId('pickup_continue').click()
}
