import { type Localized, localized } from '../localized'

/** What the shop sells. Each has a drawing under its key. */
export interface Product {
  readonly id: number
  readonly key: string
  readonly name: Localized
  readonly description: Localized
  /** What buyers should know at a glance. */
  readonly label: Localized
  readonly accreditation: Localized
  readonly category: string
  readonly baht: number
  /** Before the price was lowered. */
  readonly bahtBefore?: number
  /** How much of the price comes back as coins, in percent. */
  readonly coinback: number
  readonly stock: number
  readonly sold: number
}

/** Brands keep their names in every language. */
export const categories = ['Velmor DNA', 'Velmor Care', 'Velmor Skin', 'Velmor Kitchen', 'Velmor Move'] as const

export type About = readonly [en: string, th: string, zh: string]
type Details = Pick<Product, 'baht' | 'stock' | 'sold'> & Partial<Product>

/** For a category: what its products have in common. */
export function productsOf(common: Pick<Product, 'category' | 'coinback'> & { accreditation: About }) {
  return (id: number, key: string, name: About, label: About, description: About, details: Details): Product => ({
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
