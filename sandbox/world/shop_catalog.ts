/*
 * Holds products, stock and flash sales, and derives prices and availability from them. Price,
 * stock and product records all ask `runningSaleOf`, so they change together when a sale starts or
 * ends. `takeFromStock` only raises counters, which `stockOf` subtracts; the products themselves
 * stay unchanged.
 */
import { type Localized, localized, textIn } from '../data/localized'
import type { Product } from '../data/shop/product'
import { catalogOf, productCount } from '../data/shop/products'
import { shopTermsByRegion } from '../data/shop/terms'
import { RefusedCall } from '../replies'
import { resettableState } from './resettable_state'
import type { Buyer } from './shop_buyers'

interface FlashSale {
  /** Name of the banner image. */
  readonly name: string
  readonly startsAt: number
  readonly endsAt: number
  /** Set by tests. Usually, the status depends on the start and end times. */
  readonly status?: 'COMING_SOON' | 'LIVE' | 'ENDED'
  readonly percent: number
  readonly text: Localized
  /** Number of items in the sale, keyed by product ID. `total` includes sold items. */
  readonly quotaByProduct: ReadonlyMap<number, { readonly total: number; sold: number }>
}

const HOUR = 60 * 60 * 1000

export const catalog = resettableState(() => ({
  products: catalogOf(productCount),
  /** Items sold since the last reset. */
  newlySoldByProduct: new Map<number, number>(),
  stock: new Map<number, number>(),
  /** Sorted by time. */
  flashSales: initialFlashSales(),
}))

function initialFlashSales(): readonly FlashSale[] {
  const now = Date.now()
  const weekend: FlashSale = {
    name: 'weekend',
    startsAt: now + 29 * HOUR,
    endsAt: now + 53 * HOUR,
    percent: 30,
    text: localized('Weekend deal', 'ดีลสุดสัปดาห์', '週末優惠'),
    quotaByProduct: new Map([
      [2, { total: 200, sold: 0 }],
      [6, { total: 30, sold: 0 }],
    ]),
  }
  // The order matters: `currentFlashSale` takes the first sale that hasn't ended, so the earlier
  // sale must come first.
  return [middaySale({ startsAt: now - HOUR, endsAt: now + 5 * HOUR }), weekend]
}

/**
 * Builds new quota objects at each call, because `takeFromStock` changes `sold` in them and a
 * reset needs the initial numbers.
 */
export function middaySale(when: Pick<FlashSale, 'startsAt' | 'endsAt' | 'status'>): FlashSale {
  return {
    ...when,
    name: 'midday',
    percent: 25,
    text: localized('Flash sale', 'แฟลชเซล', '限時優惠'),
    quotaByProduct: new Map([
      [5, { total: 60, sold: 21 }],
      [11, { total: 100, sold: 87 }],
      [16, { total: 80, sold: 80 }],
      [25, { total: 40, sold: 9 }],
    ]),
  }
}

/** Returns the running sale. If no sale is running, returns the next one. */
export const currentFlashSale = (): FlashSale | undefined =>
  catalog.flashSales.find(({ endsAt, status }) => status !== undefined || endsAt > Date.now())

/**
 * The start time belongs to the sale, the end time doesn't.
 */
const isRunning = ({ startsAt, endsAt }: FlashSale): boolean => startsAt <= Date.now() && endsAt > Date.now()

export const statusOfSale = (sale: FlashSale): string => sale.status ?? (isRunning(sale) ? 'LIVE' : 'COMING_SOON')

/**
 * Goes by the times alone: a set `status` affects which sale is current and what `statusOfSale`
 * reports, but doesn't make a sale run. The result is undefined if the product isn't in the sale.
 */
function runningSaleOf({ id }: Product) {
  const sale = currentFlashSale()
  const quota = sale && isRunning(sale) ? sale.quotaByProduct.get(id) : undefined
  // The copy is shallow, so `quota` is still the object in the sale and `takeFromStock` can raise
  // its `sold`.
  return sale && quota && { ...sale, quota }
}

export function productWith(id: number | null): Product {
  return requireProduct(catalog.products.find((product) => product.id === id))
}

export function productWithKey(key: string): Product {
  return requireProduct(catalog.products.find((product) => product.key === key))
}

function requireProduct(product: Product | undefined): Product {
  if (product) return product
  throw new RefusedCall('PRODUCT_NOT_FOUND', 'Product not found')
}

export function stockOf(product: Product): number {
  // An entry in `stock` replaces the stock of the product, and new sales are subtracted from it
  // too: 10 with 3 newly sold leaves 7.
  const left = (catalog.stock.get(product.id) ?? product.stock) - newlySoldOf(product)
  const { quota } = runningSaleOf(product) ?? {}
  // During a sale, the quota can be the tighter limit: product 11 starts with 100 - 87 = 13 even
  // if 50 are in stock, and product 16 with 0.
  return Math.max(0, quota ? Math.min(left, quota.total - quota.sold) : left)
}

const newlySoldOf = ({ id }: Product): number => catalog.newlySoldByProduct.get(id) ?? 0

/**
 * Doesn't check the quantity; `checkStock` does that. Both counters grow, because the quota
 * matters only during the sale, but the stock stays reduced after it.
 */
export function takeFromStock(product: Product, quantity: number): void {
  const { quota } = runningSaleOf(product) ?? {}
  if (quota) quota.sold += quantity
  catalog.newlySoldByProduct.set(product.id, newlySoldOf(product) + quantity)
}

export const roundAmount = (amount: number): number => Math.round(amount * 100) / 100

export function priceOf(product: Product, { location }: Pick<Buyer, 'location'>) {
  const { step, deduction, rate } = shopTermsByRegion[location]
  // Rounds up to a full step: 990 baht at a rate of 0.25 and a step of 10 give 247.5, then 250. A
  // deduction of 1 makes the price 249, while `originalPrice` is returned without the deduction.
  const toLocalPrice = (baht: number) => Math.ceil((baht * rate) / step) * step
  const sale = runningSaleOf(product)
  const baht = sale ? (product.baht * (100 - sale.percent)) / 100 : product.baht
  // During a sale, the regular price becomes the original one.
  const before = sale ? product.baht : product.originalBaht
  return {
    price: roundAmount(toLocalPrice(baht) - deduction),
    originalPrice: before === undefined ? null : toLocalPrice(before),
  }
}

/**
 * Based on the regular price, also during a sale: 1,290 baht at 3% give 38.7, so 38.
 */
export const coinbackOf = ({ baht, coinbackPercent }: Product): number => Math.floor((baht * coinbackPercent) / 100)

export function productRecord(product: Product, buyer: Buyer) {
  const { id, key, name, description, label, accreditation, category, coinbackPercent } = product
  const sale = runningSaleOf(product)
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
    // `productFor` sets these fields for buyers with a coupon.
    discountedPrice: null,
    discountDetail: null,
    currency: shopTermsByRegion[buyer.location].currency,
    isInstallmentAvailable: product.baht >= 3_000,
    noAlreadySold: product.sold + newlySoldOf(product),
    flashSale: flashSaleRecord(product, sale),
    productCompany: 'Velmor',
    productCategory: category,
    productSubcategory: category.replace('Velmor ', ''),
    isCoinbackEligible: coinbackPercent > 0,
    coinbackDetail:
      coinbackPercent > 0 ? { coinbackValue: coinbackOf(product), coinbackPercentage: `${coinbackPercent}%` } : null,
  }
}

function flashSaleRecord(product: Product, sale: ReturnType<typeof runningSaleOf>) {
  if (!sale) return null
  const { total, sold } = sale.quota
  // A sold-out product shows a full bar even if its quota isn't used up. Otherwise, 21 of 60 give
  // 35.
  const progressValue = stockOf(product) > 0 ? (sold / total) * 100 : 100
  return { marketingText: sale.text, totalAvailable: total, shouldShowProgressBar: true, progressValue }
}
