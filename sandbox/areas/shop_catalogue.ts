import { Hono } from 'hono'
import * as v from 'valibot'
import { localized } from '../data/localized'
import { categories } from '../data/shop/product'
import { catalogueOf } from '../data/shop/products'
import { bodyOf, success } from '../replies'
import { change, changeEach } from '../world/changes'
import { buyerIn, buyerOf } from '../world/shop_buyers'
import { productFor } from '../world/shop_carts'
import { catalogue, flashSaleNow, middaySale, productWith, productWithKey, statusOfSale } from '../world/shop_catalogue'

const flashSale = v.strictObject({
  startsIn: v.optional(v.number(), -3600),
  endsIn: v.number(),
  status: v.optional(v.picklist(['COMING_SOON', 'LIVE', 'ENDED'])),
})

/** What the shop sells, and when it sells it for less. */
export const calls = new Hono()
  .get('/api/marketplace/product/all', (c) => {
    const buyer = buyerOf(c)
    return success(
      c,
      catalogue.products.map((product) => productFor(buyer, product)),
    )
  })
  .get('/api/marketplace/category/all', (c) => {
    buyerOf(c)
    return success(
      c,
      categories.map((name) => ({ category_name: name, image_url: pictureOf(name) })),
    )
  })
  .get('/api/marketplace/product/key/:key', (c) =>
    success(c, productFor(buyerOf(c), productWithKey(c.req.param('key')))),
  )
  .get('/api/marketplace/product/:id{\\d+}', (c) =>
    success(c, productFor(buyerOf(c), productWith(Number(c.req.param('id'))))),
  )
  // This one belongs to the member site, not to its API.
  .post('/marketplace/flash-sale/status', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ profileId: v.nullable(v.number()) }))
    buyerIn(c, profileId)
    return success(c, flashSaleRecord())
  })

/** One of its products, at home. */
const pictureOf = (category: string): string | null => {
  const product = catalogue.products.find((one) => one.category === category)
  return product ? `/cdn/products/${product.key}-in-use.svg` : null
}

function flashSaleRecord() {
  const sale = flashSaleNow()
  if (!sale) return null
  const { name, startsAt, endsAt } = sale
  const pictures = ['en', 'th', 'zh'].map((language) => `/cdn/flash-sales/${name}-${language}.svg`) as [
    string,
    string,
    string,
  ]
  return {
    isActive: true,
    status: statusOfSale(sale),
    bannerUrl: localized(...pictures),
    finalCountdownMins: 10,
    startsAt: new Date(startsAt).toISOString(),
    endsAt: new Date(endsAt).toISOString(),
  }
}

export const changes = {
  /** How many products the shop has. */
  productCount: change(v.number(), (count) => {
    catalogue.products = catalogueOf(count)
  }),
  /** How many of a product are left, by its key. */
  stock: changeEach(v.number(), (key, left) => {
    const { id } = productWithKey(key)
    catalogue.stock.set(id, left + (catalogue.newlySold.get(id) ?? 0))
  }),
  /**
   * The only flash sale begins and ends in so many seconds; before 0 it has done so already. With a status, the servers
   * insist on it. Null: there is none.
   */
  flashSale: change(v.nullable(flashSale), (wanted) => {
    const inSeconds = (seconds: number) => Date.now() + seconds * 1000
    catalogue.flashSales = wanted
      ? [middaySale({ startsAt: inSeconds(wanted.startsIn), endsAt: inSeconds(wanted.endsIn), status: wanted.status })]
      : []
  }),
}
