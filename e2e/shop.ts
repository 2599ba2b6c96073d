import type { Locator, Page } from '@playwright/test'
import { changeCart } from '../sandbox/world/shop_carts'
import type { AppInBrowser } from './app'

export const button = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true })

/** A link fills the cart: vitamins, by their id, unless it names something else. */
export async function openCheckout(app: AppInBrowser, quantity = 2, productId = 8): Promise<void> {
  const products = encodeURIComponent(JSON.stringify([{ productId, quantity }]))
  await app.open({ link: `${app.sandbox.url}/marketplace/update-cart?products=${products}` })
}

/** The browser's clock, which must be installed, runs past the end of a sale of ten minutes. */
export async function endFlashSale({ page, sandbox }: AppInBrowser): Promise<void> {
  sandbox.levers.state({ flashSale: null })
  await page.clock.fastForward('10:00')
  // The count reaches zero with one tick, and ends with the next.
  await page.clock.runFor(1000)
}

/** The profile of the member. */
export const napat = { id: 2001 }

/** Napat has a card that has paid before. */
export async function startWithCard(app: AppInBrowser): Promise<void> {
  await app.signIn('member@velmor.example')
  const noPlan = { installmentSourceType: null, installmentTermsLength: null }
  changeCart(napat, { payment: { method: 'CREDIT_CARD', creditCardSuffix: '4242', cardToken: null, ...noPlan } })
}

/** Fills in who collects the order, and where. */
export async function collectAtBranch(page: Page): Promise<void> {
  await page.getByTestId('Full name-input').fill('Somchai Jaidee')
  await page.getByTestId('Email-input').fill('somchai@velmor.example')
  await page.getByTestId('Phone number-input').fill('0812345678')
  await page.getByRole('radio', { name: /^Velmor Siam/ }).click()
  await page.getByTestId('pickup_continue').click()
}
