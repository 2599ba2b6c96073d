import { type Localized, localized } from '../localized'

export interface Product {
  readonly id: number
  /** Also the name of the product's drawing. */
  readonly key: string
  readonly name: Localized
  readonly description: Localized
  /** The main advantage in a few words. */
  readonly label: Localized
  readonly accreditation: Localized
  readonly category: string
  readonly baht: number
  readonly originalBaht?: number
  /** Percentage of the price that buyers get back in coins. */
  readonly coinbackPercent: number
  readonly stock: number
  readonly sold: number
}

/** Brand names, which are not translated. */
export const categories = ['Velmor DNA', 'Velmor Care', 'Velmor Skin', 'Velmor Kitchen', 'Velmor Move'] as const

export type Translations = readonly [en: string, th: string, zh: string]
type Details = Pick<Product, 'baht' | 'stock' | 'sold'> & Partial<Product>

export function productsOf(common: Pick<Product, 'category' | 'coinbackPercent'> & { accreditation: Translations }) {
  return (
    id: number,
    key: string,
    name: Translations,
    label: Translations,
    description: Translations,
    details: Details,
  ): Product => ({
    id,
    key,
    ...common,
    name: localized(...name),
    label: localized(...label),
    description: localized(...description),
    accreditation: localized(...common.accreditation),
    ...details,
  })
}
