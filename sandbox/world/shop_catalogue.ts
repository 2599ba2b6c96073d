import { type Localized, localized, textIn } from '../data/localized'
import { termsOfShop } from '../data/shop/currencies'
import type { Product } from '../data/shop/product'
import { catalogueOf, productCount } from '../data/shop/products'
import { RefusedCall } from '../replies'
import { partOfWorld } from './parts'
import type { Buyer } from './shop_buyers'

/** Some products cost less for some hours. */
interface FlashSale {
  /** Its picture. */
  readonly name: string
  readonly startsAt: number
  readonly endsAt: number
  /** What the servers say of it, whatever the clock says. */
  readonly status?: 'COMING_SOON' | 'LIVE' | 'ENDED'
  readonly percent: number
  readonly text: Localized
  /** By product id: how many there are at this price, and how many of them are sold. */
  readonly shares: ReadonlyMap<number, { readonly total: number; sold: number }>
}

const HOUR = 60 * 60 * 1000

export const catalogue = partOfWorld(() => ({
  products: catalogueOf(productCount),
  /** How many are sold beyond those of the first day, by product id. */
  newlySold: new Map<number, number>(),
  stock: new Map<number, number>(),
  /** In their order. */
  flashSales: firstSales(),
}))

function firstSales(): readonly FlashSale[] {
  const now = Date.now()
  const weekend: FlashSale = {
    name: 'weekend',
    startsAt: now + 29 * HOUR,
    endsAt: now + 53 * HOUR,
    percent: 30,
    text: localized('Weekend deal', 'ดีลสุดสัปดาห์', '週末優惠'),
    shares: new Map([
      [2, { total: 200, sold: 0 }],
      [6, { total: 30, sold: 0 }],
    ]),
  }
  return [middaySale({ startsAt: now - HOUR, endsAt: now + 5 * HOUR }), weekend]
}

export function middaySale(when: Pick<FlashSale, 'startsAt' | 'endsAt' | 'status'>): FlashSale {
  return {
    ...when,
    name: 'midday',
    percent: 25,
    text: localized('Flash sale', 'แฟลชเซล', '限時優惠'),
    shares: new Map([
      [5, { total: 60, sold: 21 }],
      [11, { total: 100, sold: 87 }],
      [16, { total: 80, sold: 80 }],
      [25, { total: 40, sold: 9 }],
    ]),
  }
}

/** The sale that runs, else the one that comes. */
export const flashSaleNow = (): FlashSale | undefined =>
  catalogue.flashSales.find(({ endsAt, status }) => status !== undefined || endsAt > Date.now())

const isRunning = ({ startsAt, endsAt }: FlashSale): boolean => startsAt <= Date.now() && endsAt > Date.now()

export const statusOfSale = (sale: FlashSale): string => sale.status ?? (isRunning(sale) ? 'LIVE' : 'COMING_SOON')

function shareOf({ id }: Product) {
  const sale = flashSaleNow()
  const share = sale && isRunning(sale) ? sale.shares.get(id) : undefined
  return sale && share && { ...sale, share }
}

export function productWith(id: number | null): Product {
  return found(catalogue.products.find((product) => product.id === id))
}

export function productWithKey(key: string): Product {
  return found(catalogue.products.find((product) => product.key === key))
}

function found(product: Product | undefined): Product {
  if (product) return product
  throw new RefusedCall('PRODUCT_NOT_FOUND', 'Product not found')
}

/** How many can still be bought. */
export function stockOf(product: Product): number {
  const left = (catalogue.stock.get(product.id) ?? product.stock) - soldSince(product)
  const { share } = shareOf(product) ?? {}
  return Math.max(0, share ? Math.min(left, share.total - share.sold) : left)
}

const soldSince = ({ id }: Product): number => catalogue.newlySold.get(id) ?? 0

export function takeFromStock(product: Product, quantity: number): void {
  const { share } = shareOf(product) ?? {}
  if (share) share.sold += quantity
  catalogue.newlySold.set(product.id, soldSince(product) + quantity)
}

/** Amounts have no more than two digits behind the point. */
export const rounded = (amount: number): number => Math.round(amount * 100) / 100

/** What a product costs where the buyer is. */
export function priceOf(product: Product, { location }: Pick<Buyer, 'location'>) {
  const { step, less, rate } = termsOfShop[location]
  const inSteps = (baht: number) => Math.ceil((baht * rate) / step) * step
  const sale = shareOf(product)
  const baht = sale ? (product.baht * (100 - sale.percent)) / 100 : product.baht
  const before = sale ? product.baht : product.bahtBefore
  return { price: rounded(inSteps(baht) - less), originalPrice: before === undefined ? null : inSteps(before) }
}

/** The coins for one piece. */
export const coinbackOf = ({ baht, coinback }: Product): number => Math.floor((baht * coinback) / 100)

/** A product as the app gets it, but for the discounts of the buyer. */
export function productRecord(product: Product, buyer: Buyer) {
  const { id, key, name, description, label, accreditation, category, coinback } = product
  const sale = shareOf(product)
  const pictures = ['', '-in-use', '-detail'].map((view) => `/cdn/products/${key}${view}.svg`)
  return {
    id,
    name: textIn(buyer.language, name),
    key,
    productKey: key,
    description,
    label,
    accreditation,
    images: { thumbnail: pictures[0], previewImage: pictures },
    ...priceOf(product, buyer),
    // Set by `shop_carts.ts` for buyers with a coupon.
    discountedPrice: null,
    discountDetail: null,
    currency: termsOfShop[buyer.location].currency,
    isInstallmentAvailable: product.baht >= 3_000,
    noAlreadySold: product.sold + soldSince(product),
    flashSale: flashSaleRecord(product, sale),
    productCompany: 'Velmor',
    productCategory: category,
    productSubcategory: category.replace('Velmor ', ''),
    isCoinbackEligible: coinback > 0,
    coinbackDetail: coinback > 0 ? { coinbackValue: coinbackOf(product), coinbackPercentage: `${coinback}%` } : null,
  }
}

function flashSaleRecord(product: Product, sale: ReturnType<typeof shareOf>) {
  if (!sale) return null
  const { total, sold } = sale.share
  const progressValue = stockOf(product) > 0 ? (sold / total) * 100 : 100
  return { marketingText: sale.text, totalAvailable: total, shouldShowProgressBar: true, progressValue }
}
