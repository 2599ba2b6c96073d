import { accepted, Refusal } from '../../../api/load_and_send'
import { toAnalyticsEvent } from '../../../api/shop/cart'
import type { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { ProductData } from '../../../api/shop/product'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { analyticsRepository } from '../../../telemetry/analytics_repository'

/** Puts one more of a product into the cart, and has its button say so. Fails where the servers refuse. */
export async function addToCart(shop: MarketplaceRepository, product: ProductData): Promise<void> {
  void analyticsRepository.logAddToCartEvent(toAnalyticsEvent({ product, quantity: 1 }))
  try {
    const cart = accepted(await shop.addToCart(product.id ?? 0))
    cartTotalBloc().updateCartTotal(cart?.items ?? 0)
  } catch (error) {
    // Without an answer, it may lie in the cart all the same.
    if (!(error instanceof Refusal)) cartTotalBloc().fetchCartTotal()
    throw error
  }
}
