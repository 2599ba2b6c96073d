import i18next from 'i18next'
import { accepted, Refusal, reasonOf } from '../../../api/load_and_send'
import { toAnalyticsEvent } from '../../../api/shop/cart'
import type { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { ProductData } from '../../../api/shop/product'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'

/** Adds the product to the cart, and updates the number on the cart button. */
export async function addToCart(shop: MarketplaceRepository, product: ProductData): Promise<void> {
  const { items, currency, value } = toAnalyticsEvent({ product, quantity: 1 })
  const itemsWithCurrency = items.map((item) => ({ ...item, currency }))
  void analyticsRepository.logAddToCartEvent({ items: itemsWithCurrency, currency, value })
  const before = cartTotalBloc().state.items
  try {
    const cart = accepted(await shop.addToCart(product.id ?? 0))
    cartTotalBloc().updateCartTotal(cart?.items ?? 0)
  } catch (error) {
    if (error instanceof Refusal) throw error
    // The request failed, but the product may be in the cart.
    const total = await attempt(async () => accepted(await shop.getCartTotalItems()))
    if (total?.items == null) throw error
    cartTotalBloc().updateCartTotal(total.items)
    if (total.items > before) return
    // `items` only counts different products. It stays the same if the cart already contained this product.
    const isUnclear = total.items > 0 && !reasonOf(error)
    throw isUnclear ? new Refusal({ message: i18next.t('marketplacePage.addToCartUnclear') }) : error
  }
}
