import { Hono } from 'hono'
import * as v from 'valibot'
import { localized } from '../data/localized'
import { categories } from '../data/shop/product'
import { catalogOf } from '../data/shop/products'
import { bodyOf, success } from '../replies'
import { change, changeEach } from '../world/changes'
import { buyerOf, buyerWithProfile } from '../world/shop_buyers'
import { productFor } from '../world/shop_carts'
import { catalog, currentFlashSale, middaySale, productWith, productWithKey, statusOfSale } from '../world/shop_catalog'

const flashSale = v.strictObject({
  startsIn: v.optional(v.number(), -3600),
  endsIn: v.number(),
  status: v.optional(v.picklist(['COMING_SOON', 'LIVE', 'ENDED'])),
})

export const calls = new Hono()
  .get('/api/marketplace/product/all', (c) => {
    const buyer = buyerOf(c)
    return success(
      c,
      catalog.products.map((product) => productFor(buyer, product)),
    )
  })
  .get('/api/marketplace/category/all', (c) => {
    buyerOf(c)
    return success(
      c,
      categories.map((name) => ({ category_name: name, image_url: categoryPicture(name) })),
    )
  })
  .get('/api/marketplace/product/key/:key', (c) =>
    success(c, productFor(buyerOf(c), productWithKey(c.req.param('key')))),
  )
  .get('/api/marketplace/product/:id{\\d+}', (c) =>
    success(c, productFor(buyerOf(c), productWith(Number(c.req.param('id'))))),
  )
  .post('/marketplace/flash-sale/status', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ profileId: v.nullable(v.number()) }))
    buyerWithProfile(c, profileId)
    return success(c, flashSaleRecord())
  })

const categoryPicture = (category: string): string | null => {
  const product = catalog.products.find((candidate) => candidate.category === category)
  return product ? `/cdn/products/${product.key}-in-use.svg` : null
}

function flashSaleRecord() {
  const sale = currentFlashSale()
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
  productCount: change(v.number(), (count) => {
    catalog.products = catalogOf(count)
  }),
  stock: changeEach(v.number(), (key, left) => {
    const { id } = productWithKey(key)
    catalog.stock.set(id, left + (catalog.newlySoldByProduct.get(id) ?? 0))
  }),
  /** Replaces all flash sales. `startsIn` and `endsIn` are in seconds from now. */
  flashSale: change(v.nullable(flashSale), (sale) => {
    const inSeconds = (seconds: number) => Date.now() + seconds * 1000
    catalog.flashSales = sale
      ? [middaySale({ startsAt: inSeconds(sale.startsIn), endsAt: inSeconds(sale.endsIn), status: sale.status })]
      : []
  }),
}
