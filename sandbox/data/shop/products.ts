/*
 * Joins the product ranges into one list and stretches it to whatever length a caller asks for, so
 * that a large catalogue needs no further data.
 */
import { localized } from '../localized'
import { dnaTests } from './dna_tests'
import { foods } from './kitchen'
import type { Product } from './product'
import { skinProducts } from './skin_care'
import { sportsProducts } from './sports'
import { supplements } from './supplements'

/**
 * The order of the ranges makes each id equal its index plus 1, from 1 to 30. `catalogOf` numbers
 * its copies by that rule, so a gap or another order could produce duplicate ids.
 */
const products: readonly Product[] = [...dnaTests, ...supplements, ...skinProducts, ...foods, ...sportsProducts]

/** If there are fewer than `count` products, adds them again in other sizes. */
export function catalogOf(count: number): readonly Product[] {
  return Array.from({ length: count }, (_, index) => {
    const product = products[index % products.length] as Product
    // With 30 products, index 30 wraps to the first one in size 2: id 31, key `premium-2`, 12,900
    // + 2 * 10 = 12,920 baht. Other fields, such as stock, stay as they are.
    const size = Math.floor(index / products.length) + 1
    if (size === 1) return product
    const { EN, TH, zh_HK } = product.name
    const name = localized(`${EN}, no. ${size}`, `${TH} เบอร์ ${size}`, `${zh_HK} ${size} 號`)
    return { ...product, id: index + 1, key: `${product.key}-${size}`, name, baht: product.baht + size * 10 }
  })
}

export const productCount = products.length
