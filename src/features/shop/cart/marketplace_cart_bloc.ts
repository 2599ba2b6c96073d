import { accepted, load, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import {
  type CartData,
  type CartItem,
  linesOf,
  toAnalyticsEvent,
  toAnalyticsItem,
  type UpdateCartData,
} from '../../../api/shop/cart'
import type { CartDiscountDetail } from '../../../api/shop/discount'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { cancelDebounced, debounce } from '../../../core/debounce'
import { deepEqual } from '../../../core/deep_equal'
import { userRepository } from '../../../session/user_repository'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { logError } from '../../../telemetry/error_log'

export class MarketplaceCartLoaded extends EventOf<MarketplaceCartBloc> {}
export class MarketplaceCartProductAdded extends EventOf<MarketplaceCartBloc, { productId: number }> {}
/** Reduces the quantity by 1, but never to 0. */
export class MarketplaceCartProductRemoved extends EventOf<MarketplaceCartBloc, { productId: number }> {}
export class MarketplaceCartProductDeleted extends EventOf<MarketplaceCartBloc, { productId: number }> {}
class MarketplaceCartProductUpdated extends EventOf<MarketplaceCartBloc> {}
export class MarketplaceCartDiscountCleared extends EventOf<MarketplaceCartBloc> {}
/** Saves the cart before the checkout. */
export class MarketplaceCartCheckedOut extends EventOf<MarketplaceCartBloc> {}

/** The cart as saved on the server. */
interface ConfirmedCart {
  readonly products: readonly CartItem[]
  /** Includes the shipping fee. */
  readonly totalAmount: number | null
  readonly shippingFee: number | null
  readonly currency: string | null
  readonly coinbackValue: number | null
  readonly discountDetail: CartDiscountDetail | null
}

export type MarketplaceCartState = ConfirmedCart & {
  readonly status: ApiStatus
  readonly updateCartStatus: ApiStatus
  readonly checkoutStatus: ApiStatus
  readonly errorMessage: string | null
}

const emptyCart: ConfirmedCart = {
  products: [],
  totalAmount: null,
  shippingFee: null,
  currency: null,
  coinbackValue: null,
  discountDetail: null,
}

const UPDATE_CART = 'updateCart'

/** Saves changes after a short pause, so that several taps need only one request. */
export class MarketplaceCartBloc extends Bloc<MarketplaceCartState> {
  private confirmed = emptyCart
  private hasChanges = false
  /** The checkout only opens if the server has saved these products. */
  private expectedProducts: readonly CartItem[] = []
  private lastSave = Promise.resolve()
  private readonly customer = currentCustomer()

  constructor(
    private readonly cartTotal = cartTotalBloc(),
    private readonly shop = new MarketplaceRepository(),
    private readonly coupons = new MarketplaceCouponRepository(),
  ) {
    super({ ...emptyCart, status: 'initial', updateCartStatus: 'initial', checkoutStatus: 'initial', errorMessage: '' })
    this.on(MarketplaceCartLoaded, this.onLoaded, 'sequential')
    this.on(MarketplaceCartProductAdded, this.onProductAdded)
    this.on(MarketplaceCartProductRemoved, this.onProductRemoved)
    this.on(MarketplaceCartProductDeleted, this.onProductDeleted)
    this.on(MarketplaceCartProductUpdated, (_, emit) => this.save(emit))
    this.on(MarketplaceCartDiscountCleared, this.onDiscountCleared, 'droppable')
    this.on(MarketplaceCartCheckedOut, this.onCheckedOut, 'droppable')
    this.onClose(() => void this.save(() => {}))
  }

  private async onLoaded(_: MarketplaceCartLoaded, emit: Emit<MarketplaceCartState>) {
    const isFirst = this.state.status === 'initial'
    await load(emit, async () => {
      await this.save(emit)
      return this.confirm(cartFrom(accepted(await this.shop.getCart())))
    })
    const { status, products, totalAmount } = this.state
    if (!isFirst || status !== 'success') return
    void analyticsRepository.logViewCartEvent(products.map(toAnalyticsItem), totalAmount ?? 0)
  }

  private onProductAdded({ productId }: MarketplaceCartProductAdded, emit: Emit<MarketplaceCartState>) {
    const line = this.lineOf(productId)
    if (!line) return
    this.change(emit, this.withQuantity(line, (line.quantity ?? 0) + 1))
    void analyticsRepository.logAddToCartEvent(toAnalyticsEvent({ ...line, quantity: 1 }))
  }

  private onProductRemoved({ productId }: MarketplaceCartProductRemoved, emit: Emit<MarketplaceCartState>) {
    const line = this.lineOf(productId)
    if (!line?.quantity || line.quantity < 2) return
    this.change(emit, this.withQuantity(line, line.quantity - 1))
    void analyticsRepository.logRemoveFromCartEvent(toAnalyticsEvent({ ...line, quantity: 1 }))
  }

  private onProductDeleted({ productId }: MarketplaceCartProductDeleted, emit: Emit<MarketplaceCartState>) {
    const line = this.lineOf(productId)
    if (!line) return
    const products = this.state.products.filter((other) => other !== line)
    this.cartTotal.updateCartTotal(products.length)
    this.change(emit, products)
    void analyticsRepository.logRemoveFromCartEvent(toAnalyticsEvent(line))
  }

  private async onDiscountCleared(_: MarketplaceCartDiscountCleared, emit: Emit<MarketplaceCartState>) {
    const { memberProfileCouponId } = this.state.discountDetail ?? {}
    if (memberProfileCouponId == null) return
    emit({ updateCartStatus: 'inProgress', discountDetail: null })
    await this.coupons.unselectDiscountCoupon(memberProfileCouponId).catch(logError)
    this.hasChanges = true
    await this.save(emit)
    const isStillApplied = this.state.discountDetail?.memberProfileCouponId === memberProfileCouponId
    if (isStillApplied) emit({ updateCartStatus: 'failure' })
  }

  private async onCheckedOut(_: MarketplaceCartCheckedOut, emit: Emit<MarketplaceCartState>) {
    emit({ checkoutStatus: 'inProgress' })
    this.expectedProducts = this.state.products
    // The customer may change the cart while it is being saved.
    do await this.save(emit)
    while (this.hasChanges && this.isSameCustomer())
    const isSaved = deepEqual(linesOf(this.expectedProducts), linesOf(this.confirmed.products))
    emit({ checkoutStatus: isSaved ? 'success' : 'failure' })
  }

  private change(emit: Emit<MarketplaceCartState>, products: readonly CartItem[]): void {
    this.hasChanges = true
    this.expectedProducts = products
    emit({ products })
    debounce(UPDATE_CART, () => this.add(new MarketplaceCartProductUpdated()))
  }

  /** Waits for earlier requests, then sends the unsaved changes. */
  private save(emit: Emit<MarketplaceCartState>): Promise<void> {
    this.lastSave = this.lastSave.then(() => this.sendChanges(emit))
    return this.lastSave
  }

  private async sendChanges(emit: Emit<MarketplaceCartState>): Promise<void> {
    if (!this.hasChanges || !this.isSameCustomer()) return
    cancelDebounced(UPDATE_CART)
    this.hasChanges = false
    emit({ updateCartStatus: 'inProgress', errorMessage: '' })
    const { products } = this.state
    let failure: unknown
    try {
      emit(this.confirm(changedCart(products, accepted(await this.shop.updateCart(products)))))
    } catch (error) {
      failure = error
    }
    try {
      // Even if the first request has failed, the server may have saved the change.
      this.confirm(cartFrom(accepted(await this.shop.getCart())))
      if (deepEqual(linesOf(products), linesOf(this.confirmed.products))) failure = undefined
    } catch (error) {
      failure ??= error
    }
    // If the customer has changed the cart again, keep the new changes.
    if (this.hasChanges) return
    const updateCartStatus = failure === undefined ? 'success' : 'failure'
    emit({ ...this.confirmed, updateCartStatus, errorMessage: reasonOf(failure) })
  }

  private confirm(cart: Partial<ConfirmedCart>): Partial<MarketplaceCartState> {
    const { products = this.confirmed.products } = cart
    this.confirmed = { ...this.confirmed, ...cart, products: inOrderOf(this.state.products, products) }
    if (this.hasChanges) return {} // keep the customer's new changes
    if (this.isSameCustomer()) this.cartTotal.updateCartTotal(this.confirmed.products.length)
    return this.confirmed
  }

  private isSameCustomer(): boolean {
    return deepEqual(this.customer, currentCustomer())
  }

  private lineOf(productId: number): CartItem | undefined {
    return this.state.products.find(({ product }) => product?.id === productId)
  }

  private withQuantity(line: CartItem, quantity: number): readonly CartItem[] {
    return this.state.products.map((other) => (other === line ? { ...line, quantity } : other))
  }
}

function currentCustomer() {
  return { token: userRepository.getToken(), profileId: userRepository.profileId }
}

const cartFrom = (cart: CartData | null): ConfirmedCart => ({
  products: cart?.products ?? [],
  totalAmount: cart?.totalAmount ?? null,
  shippingFee: cart?.shippingFee ?? null,
  currency: cart?.currency ?? null,
  coinbackValue: cart?.coinbackValue ?? null,
  discountDetail: cart?.discountDetail ?? null,
})

/** The server can return the products in any order. Keeps the displayed order, so that they don't move under a tap. */
function inOrderOf(displayed: readonly CartItem[], products: readonly CartItem[]): readonly CartItem[] {
  const positions = new Map(displayed.map(({ product }, index) => [product?.id, index]))
  const positionOf = ({ product }: CartItem) => positions.get(product?.id) ?? displayed.length
  return [...products].sort((a, b) => positionOf(a) - positionOf(b))
}

const changedCart = (products: readonly CartItem[], change: UpdateCartData | null): Partial<ConfirmedCart> => ({
  products,
  totalAmount: products.length === 0 ? 0 : (change?.totalAmount ?? 0),
  discountDetail: change?.discountDetail ?? null,
})
