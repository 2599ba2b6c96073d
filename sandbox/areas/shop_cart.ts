import { Hono } from 'hono'
import * as v from 'valibot'
import { bodyOf, inAnyOrder, RefusedCall, success } from '../replies'
import { type Buyer, buyerWithProfile } from '../world/shop_buyers'
import { cartOf, fillCart, priceCart, productFor } from '../world/shop_carts'

const profileId = v.nullable(v.number())
const count = v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(99))
const line = v.object({ product_id: v.nullable(v.number()), quantity: count })

export const calls = new Hono()
  .basePath('/api/marketplace/cart')
  .post('/getCartTotalItems', async (c) => {
    const body = await bodyOf(c, v.object({ profileId }))
    return success(c, { items: cartOf(buyerWithProfile(c, body.profileId)).lines.length })
  })
  .post('/addToCart', async (c) => {
    const { product, ...body } = await bodyOf(c, v.object({ profileId, product: line }))
    const buyer = buyerWithProfile(c, body.profileId)
    const { lines } = cartOf(buyer)
    const added = lineFrom(product)
    const lineIndex = lines.findIndex(({ productId }) => productId === added.productId)
    const quantity = added.quantity + (lines[lineIndex]?.quantity ?? 0)
    fillCart(buyer, lineIndex < 0 ? [...lines, added] : lines.with(lineIndex, { ...added, quantity }))
    return success(c, cartSummary(buyer))
  })
  .patch('/items', async (c) => {
    const { cartDetail, ...body } = await bodyOf(c, v.object({ profileId, cartDetail: v.array(line) }))
    const buyer = buyerWithProfile(c, body.profileId)
    fillCart(buyer, cartDetail.map(lineFrom))
    return success(c, cartSummary(buyer))
  })
  .post('/detail', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, coinDiscountAmount: v.pipe(v.number(), v.minValue(0)) }))
    const cart = pricedCart(buyerWithProfile(c, body.profileId), body.coinDiscountAmount)
    return success(c, { ...cart, products: inAnyOrder(cart.products) })
  })

function lineFrom({ product_id, quantity }: v.InferOutput<typeof line>) {
  if (product_id === null) throw new RefusedCall('PRODUCT_NOT_FOUND', 'Product not found')
  return { productId: product_id, quantity }
}

function pricedCart(buyer: Buyer, coins = 0) {
  const { products, ...cart } = priceCart(buyer, coins)
  return { ...cart, products: products.map((item) => ({ ...item, product: productFor(buyer, item.product) })) }
}

function cartSummary(buyer: Buyer) {
  const { products, totalAmount, subtotal, discountDetail } = pricedCart(buyer)
  return { totalAmount, subtotal, items: products.length, cartDetail: products, discountDetail }
}
