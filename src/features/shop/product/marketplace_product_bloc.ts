import { accepted, initialLoadState, type LoadState, load, withStatusField } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { toAnalyticsItem } from '../../../api/shop/cart'
import type { FlashSalesStatusData } from '../../../api/shop/flash_sale'
import { isProductNotFound, MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { ProductData } from '../../../api/shop/product'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { logError } from '../../../telemetry/error_log'
import { addToCart } from '../cart/add_to_cart'
import type { MarketplaceProductPageArguments } from '../route_arguments'

export class MarketplaceProductFetched extends EventOf<MarketplaceProductBloc, MarketplaceProductPageArguments> {}
/** If `buysNow` is true, the checkout opens afterwards. */
export class MarketplaceProductAddToCart extends EventOf<MarketplaceProductBloc, { buysNow: boolean }> {}

export type MarketplaceProductState = LoadState & {
  readonly isNotFound: boolean
  readonly product: ProductData | null
  readonly flashSalesStatus: FlashSalesStatusData | null
  readonly addToCartStatus: ApiStatus
  readonly buysNow: boolean
}

export class MarketplaceProductBloc extends Bloc<MarketplaceProductState> {
  constructor(private readonly shop = new MarketplaceRepository()) {
    super({
      ...initialLoadState,
      isNotFound: false,
      product: null,
      flashSalesStatus: null,
      addToCartStatus: 'initial',
      buysNow: false,
    })
    this.on(MarketplaceProductFetched, this.onProductFetched, 'restartable')
    this.on(MarketplaceProductAddToCart, this.onAddToCart, 'droppable')
  }

  private async onProductFetched(requested: MarketplaceProductFetched, emit: Emit<MarketplaceProductState>) {
    const isFirst = this.state.status === 'initial'
    const loadProduct = async () => {
      const [product, flashSalesStatus] = await Promise.all([this.getProduct(requested), this.getFlashSale()])
      return { product, flashSalesStatus, isNotFound: product === null }
    }
    await load(emit, loadProduct, (error) => ({ isNotFound: isProductNotFound(error) }))
    if (this.state.status !== 'success') return
    cartTotalBloc().fetchCartTotal()
    const item = toAnalyticsItem({ product: this.state.product, quantity: 1 })
    if (isFirst) void analyticsRepository.logViewItemEvent(item, item.price)
  }

  private async getProduct({ productId, productKey }: MarketplaceProductPageArguments): Promise<ProductData | null> {
    const reply = productId == null ? this.shop.getProductByKey(productKey ?? '') : this.shop.getProductById(productId)
    return accepted(await reply)
  }

  /** Ignores errors, because the page also works without the flash sale. */
  private async getFlashSale(): Promise<FlashSalesStatusData | null> {
    try {
      return accepted(await this.shop.getFlashSalesStatus())
    } catch (error) {
      void logError(error)
      return null
    }
  }

  private async onAddToCart({ buysNow }: MarketplaceProductAddToCart, emit: Emit<MarketplaceProductState>) {
    const { product } = this.state
    if (product?.id == null) return
    emit({ buysNow, addToCartStatus: 'inProgress' })
    await load(withStatusField('addToCartStatus', emit), () => addToCart(this.shop, product))
  }
}
