import { Hono } from 'hono'
import * as v from 'valibot'
import { localized } from '../data/localized'
import { categories } from '../data/shop/product'
import { catalogueOf } from '../data/shop/products'
import { bodyOf, success } from '../replies'
import { change, changeEach } from '../world/changes'
import { buyerIn, buyerOf } from '../world/shop_buyers'
import { productFor } from '../world/shop_carts'
import { catalogue, flashSaleNow, productWith, productWithKey } from '../world/shop_catalogue'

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
    const pictureOf = (name: string) => `/cdn/shop-categories/${name.toLowerCase().replace(' ', '-')}.svg`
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

function flashSaleRecord() {
  const sale = flashSaleNow()
  if (!sale) return null
  const { banner, startsAt, endsAt } = sale
  const pictures = ['en', 'th', 'zh'].map((language) => `/cdn/banners/${banner}-${language}.svg`) as [
    string,
    string,
    string,
  ]
  return {
    isActive: true,
    status: startsAt <= Date.now() ? 'LIVE' : 'COMING_SOON',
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
  /** The flash sale that runs ends in so many seconds; the next one is still to come. */
  flashSaleEndsIn: change(v.number(), (seconds) => {
    const sale = flashSaleNow()
    if (sale) sale.endsAt = Date.now() + seconds * 1000
  }),
}
