import { accepted, load, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import {
  type CartData,
  type CartItem,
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
export class MarketplaceCartProductRemoved extends EventOf<MarketplaceCartBloc, { productId: number }> {}
/** The whole line goes. */
export class MarketplaceCartProductDeleted extends EventOf<MarketplaceCartBloc, { productId: number }> {}
class MarketplaceCartProductUpdated extends EventOf<MarketplaceCartBloc> {}
export class MarketplaceCartDiscountCleared extends EventOf<MarketplaceCartBloc> {}
/** What is to be paid must be what the page shows: the checkout opens with `checkoutStatus` "success". */
export class MarketplaceCartCheckedOut extends EventOf<MarketplaceCartBloc> {}

/** What the servers say of the cart. */
interface ConfirmedCart {
  readonly products: readonly CartItem[]
  readonly totalAmount: number | null
  readonly currency: string | null
  readonly coinbackValue: number | null
  readonly discountDetail: CartDiscountDetail | null
}

export type MarketplaceCartState = ConfirmedCart & {
  readonly status: ApiStatus
  /** Of what was changed in the cart. */
  readonly updateCartStatus: ApiStatus
  readonly checkoutStatus: ApiStatus
  readonly errorMessage: string | null
}

const nothing: ConfirmedCart = {
  products: [],
  totalAmount: null,
  currency: null,
  coinbackValue: null,
  discountDetail: null,
}

const WAITING_CHANGES = 'updateCart'

/**
 * The cart. Each change shows at once, and the servers hear of it when the fingers rest, when the page closes, and
 * before the checkout.
 */
export class MarketplaceCartBloc extends Bloc<MarketplaceCartState> {
  private confirmed = nothing
  private hasChanges = false
  /** What the buyer last made of it, or saw when the checkout was to open. */
  private wanted: readonly CartItem[] = []
  private saving = Promise.resolve()
  private readonly buyer = buyerNow()

  constructor(
    private readonly cartTotal = cartTotalBloc(),
    private readonly shop = new MarketplaceRepository(),
    private readonly coupons = new MarketplaceCouponRepository(),
  ) {
    super({ ...nothing, status: 'initial', updateCartStatus: 'initial', checkoutStatus: 'initial', errorMessage: '' })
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
    // The cart that comes back says whether it is gone.
    await this.coupons.unselectDiscountCoupon(memberProfileCouponId).catch(logError)
    this.hasChanges = true
    await this.save(emit)
    if (this.state.discountDetail?.memberProfileCouponId === memberProfileCouponId)
      emit({ updateCartStatus: 'failure' })
  }

  private async onCheckedOut(_: MarketplaceCartCheckedOut, emit: Emit<MarketplaceCartState>) {
    emit({ checkoutStatus: 'inProgress' })
    this.wanted = this.state.products
    // The fingers may go on meanwhile.
    do await this.save(emit)
    while (this.hasChanges && this.isOwnCart())
    const isAsWanted = deepEqual(linesOf(this.wanted), linesOf(this.confirmed.products))
    emit({ checkoutStatus: isAsWanted ? 'success' : 'failure' })
  }

  private change(emit: Emit<MarketplaceCartState>, products: readonly CartItem[]): void {
    this.hasChanges = true
    this.wanted = products
    emit({ products })
    debounce(WAITING_CHANGES, () => this.add(new MarketplaceCartProductUpdated()))
  }

  /** Ends when the servers have heard of all changes, or have refused them. One call follows the other. */
  private save(emit: Emit<MarketplaceCartState>): Promise<void> {
    this.saving = this.saving.then(() => this.sendChanges(emit))
    return this.saving
  }

  private async sendChanges(emit: Emit<MarketplaceCartState>): Promise<void> {
    if (!this.hasChanges || !this.isOwnCart()) return
    cancelDebounced(WAITING_CHANGES)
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
      // Without an answer, only the cart itself can say whether the change has arrived.
      this.confirm(cartFrom(accepted(await this.shop.getCart())))
      if (deepEqual(linesOf(products), linesOf(this.confirmed.products))) failure = undefined
    } catch (error) {
      failure ??= error
    }
    // Changes that were made meanwhile stay, and are sent next.
    if (this.hasChanges) return
    const updateCartStatus = failure === undefined ? 'success' : 'failure'
    emit({ ...this.confirmed, updateCartStatus, errorMessage: reasonOf(failure) })
  }

  /** The servers have said so. Answers what is new in the state. */
  private confirm(cart: Partial<ConfirmedCart>): Partial<MarketplaceCartState> {
    this.confirmed = { ...this.confirmed, ...cart }
    if (this.hasChanges) return {}
    if (this.isOwnCart()) this.cartTotal.updateCartTotal(this.confirmed.products.length)
    return this.confirmed
  }

  /** Whoever has taken over meanwhile has another one. */
  private isOwnCart(): boolean {
    return deepEqual(this.buyer, buyerNow())
  }

  private lineOf(productId: number): CartItem | undefined {
    return this.state.products.find(({ product }) => product?.id === productId)
  }

  private withQuantity(line: CartItem, quantity: number): readonly CartItem[] {
    return this.state.products.map((other) => (other === line ? { ...line, quantity } : other))
  }
}

function buyerNow() {
  return { token: userRepository.getToken(), profileId: userRepository.profileId }
}

const cartFrom = (cart: CartData | null): ConfirmedCart => ({
  products: cart?.products ?? [],
  totalAmount: cart?.totalAmount ?? null,
  currency: cart?.currency ?? null,
  coinbackValue: cart?.coinbackValue ?? null,
  discountDetail: cart?.discountDetail ?? null,
})

const changedCart = (products: readonly CartItem[], change: UpdateCartData | null): Partial<ConfirmedCart> => ({
  products,
  totalAmount: products.length === 0 ? 0 : (change?.totalAmount ?? 0),
  discountDetail: change?.discountDetail ?? null,
})

const linesOf = (products: readonly CartItem[]) => products.map(({ product, quantity }) => [product?.id, quantity])
