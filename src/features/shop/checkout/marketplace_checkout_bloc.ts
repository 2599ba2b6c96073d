import { isFeatureEnabled } from '../../../api/app/app_feature'
import { AppRepository } from '../../../api/app/app_repository'
import { accepted, type LoadState, load, named, notLoaded, reasonOf } from '../../../api/load_and_send'
import { LocationRepository } from '../../../api/locations/location_repository'
import { isTokenSpent } from '../../../api/payments/omise_repository'
import type { ApiStatus, Reply } from '../../../api/reply'
import { type CartData, toAnalyticsItem } from '../../../api/shop/cart'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { PlaceOrderData } from '../../../api/shop/order'
import type { PaymentInfoData, PaymentOptionData } from '../../../api/shop/payment'
import type { Settled } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { deepEqual } from '../../../core/deep_equal'
import { userRepository } from '../../../session/user_repository'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { type AnalyticsEventMarketplaceInput, analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import type { MarketplacePaymentInstallmentPageResult } from '../route_arguments'
import { OrderRequest, PaymentRefused } from './order_request'

export class MarketplaceCheckoutLoaded extends EventOf<MarketplaceCheckoutBloc> {}
/** A saved address, or the branch of a pickup. */
export class MarketplaceCheckoutShippingAddressChanged extends EventOf<
  MarketplaceCheckoutBloc,
  { id: number; country: string }
> {}
export class MarketplaceCheckoutPaymentMethodCreditCardSelected extends EventOf<
  MarketplaceCheckoutBloc,
  { creditCardSuffix: string; creditCardToken: string; bank?: string | null }
> {}
export class MarketplaceCheckoutPaymentMethodInstallmentSelected extends EventOf<
  MarketplaceCheckoutBloc,
  MarketplacePaymentInstallmentPageResult
> {}
export class MarketplaceCheckoutDiscountCodeApplied extends EventOf<
  MarketplaceCheckoutBloc,
  { memberProfileCouponId: number }
> {}
export class MarketplaceCheckoutDiscountCodeRemoved extends EventOf<MarketplaceCheckoutBloc> {}
export class MarketplaceCheckoutCoinbackToggled extends EventOf<MarketplaceCheckoutBloc, { enabled: boolean }> {}
export class MarketplaceCheckoutPlaceOrder extends EventOf<
  MarketplaceCheckoutBloc,
  { /** The buyer knows that `earlierOrder` is pending, and wants another one. */ isAnother?: boolean }
> {}

export type MarketplaceCheckoutState = LoadState & {
  readonly addShippingAddressStatus: ApiStatus
  readonly addPaymentMethodStatus: ApiStatus
  /** Of the coins and the coupon. */
  readonly calculateCoinDiscountStatus: ApiStatus
  /**
   * `changed`: the order is not what the buyer has seen, and was not placed. `unclear`: there was no response, and the
   * order may still arrive.
   */
  readonly placeOrderStatus: ApiStatus | 'changed' | 'unclear'
  /** What the buyer has agreed to pay, where the order has `changed` since. */
  readonly formerAmount: number | null
  /** With what it costs after all choices below; null when nobody knows. */
  readonly cartData: CartData | null
  readonly paymentOptions: readonly PaymentOptionData[]
  /** How the buyer pays. */
  readonly paymentInfo: PaymentInfoData | null
  /** Whether coins are spent: as many as the order allows. */
  readonly isCoinbackUsed: boolean
  /** Those in the price of the cart. */
  readonly coinAmount: number
  readonly isDiscountCouponEnabled: boolean
  /** It is paid, or waits for its payment. */
  readonly placedOrder: PlaceOrderData | null
  /** The buyer has ordered before, and was not told how it ended, or can't pay that order any more. */
  readonly earlierOrder: Settled<PlaceOrderData> | null
}

type Choice = 'status' | 'addShippingAddressStatus' | 'addPaymentMethodStatus' | 'calculateCoinDiscountStatus'

/** Where the cart goes, how it is paid, what is taken off, and the order. */
export class MarketplaceCheckoutBloc extends Bloc<MarketplaceCheckoutState> {
  private choosing = Promise.resolve()
  private readonly order: OrderRequest

  constructor(
    private readonly shop = new MarketplaceRepository(),
    private readonly coupons = new MarketplaceCouponRepository(),
    private readonly locations = new LocationRepository(),
    private readonly app = new AppRepository(),
  ) {
    super({
      ...notLoaded,
      addShippingAddressStatus: 'initial',
      addPaymentMethodStatus: 'initial',
      calculateCoinDiscountStatus: 'initial',
      placeOrderStatus: 'initial',
      cartData: null,
      paymentOptions: [],
      paymentInfo: null,
      isCoinbackUsed: false,
      coinAmount: 0,
      isDiscountCouponEnabled: false,
      placedOrder: null,
      earlierOrder: null,
      formerAmount: null,
    })
    this.order = new OrderRequest(shop, this)
    this.on(MarketplaceCheckoutLoaded, this.onLoaded)
    this.on(MarketplaceCheckoutShippingAddressChanged, this.onShippingAddressChanged)
    this.on(MarketplaceCheckoutPaymentMethodCreditCardSelected, this.onCreditCardSelected)
    this.on(MarketplaceCheckoutPaymentMethodInstallmentSelected, this.onInstallmentSelected)
    this.on(MarketplaceCheckoutDiscountCodeApplied, this.onDiscountCodeApplied)
    this.on(MarketplaceCheckoutDiscountCodeRemoved, this.onDiscountCodeRemoved)
    this.on(MarketplaceCheckoutCoinbackToggled, this.onCoinbackToggled)
    this.on(MarketplaceCheckoutPlaceOrder, this.onPlaceOrder, 'droppable')
  }

  private onLoaded(_: MarketplaceCheckoutLoaded, emit: Emit<MarketplaceCheckoutState>) {
    let earlierOrder: MarketplaceCheckoutState['earlierOrder'] = null
    const loadAll = async () => {
      // Placing an order asks again, and lets the buyer decide about one that is pending.
      const found = await attempt(() => this.order.findEarlier())
      if (found?.outcome === 'done') earlierOrder = found
      const [first, isDiscountCouponEnabled] = await Promise.all([this.reprice(), this.hasCoupons()])
      const country = first.cartData.shippingAddress?.country
      const hasMoved = userRepository.country === 'INTER' && country && (await this.moveTo(country))
      const priced = hasMoved ? await this.reprice() : first
      void analyticsRepository.logBeginCheckoutEvent(eventOf(priced.cartData))
      const { paymentInfo } = priced.cartData
      // A plan is chosen anew each time.
      return {
        ...priced,
        earlierOrder,
        isDiscountCouponEnabled,
        paymentInfo: paymentInfo?.method === 'CREDIT_CARD' ? paymentInfo : null,
      }
    }
    return this.inTurn('status', emit, loadAll, () => ({ cartData: null, earlierOrder }))
  }

  private onShippingAddressChanged(
    { id, country }: MarketplaceCheckoutShippingAddressChanged,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const choose = () => this.shop.addShippingAddressToCart(id)
    return this.keep('addShippingAddressStatus', emit, choose, async () => {
      void analyticsRepository.logAddShippingInfoEvent(eventOf(this.state.cartData))
      if (!(await this.moveTo(country))) return this.reprice()
      this.add(new MarketplaceCheckoutLoaded())
      return {}
    })
  }

  private onCreditCardSelected(
    { creditCardSuffix, creditCardToken, bank }: MarketplaceCheckoutPaymentMethodCreditCardSelected,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const choose = () => this.shop.addCreditCardPaymentMethodToCart(creditCardSuffix, creditCardToken)
    return this.keep('addPaymentMethodStatus', emit, choose, async () => {
      void analyticsRepository.logAddPaymentInfoEvent(eventOf(this.state.cartData), 'Credit Card', bank)
      return { paymentInfo: { ...noPayment, method: 'CREDIT_CARD', creditCardSuffix } }
    })
  }

  private onInstallmentSelected(
    plan: MarketplaceCheckoutPaymentMethodInstallmentSelected,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const { selectedSourceType: installmentSourceType, selectedInstallmentTermsLength: installmentTermsLength } = plan
    const choose = () => this.shop.addInstallmentPaymentMethodToCart(installmentSourceType, installmentTermsLength)
    return this.keep('addPaymentMethodStatus', emit, choose, async () => {
      void analyticsRepository.logAddPaymentInfoEvent(
        eventOf(this.state.cartData),
        'Installment',
        installmentSourceType,
      )
      const banks = optionOf('INSTALLMENT', this.state)?.installmentBanks
      const { logo = null, cardName = null } =
        banks?.find(({ sourceType }) => sourceType === installmentSourceType) ?? {}
      const bank = { installmentSourceType, logo, cardName }
      return { paymentInfo: { ...noPayment, ...bank, method: 'INSTALLMENT', installmentTermsLength } }
    })
  }

  private onDiscountCodeApplied(
    { memberProfileCouponId }: MarketplaceCheckoutDiscountCodeApplied,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const choose = () => this.coupons.selectDiscountCoupon(memberProfileCouponId)
    return this.keep('calculateCoinDiscountStatus', emit, choose, async () => {
      const priced = await this.reprice()
      const { discountCode, discount } = priced.cartData.discountDetail ?? {}
      void analyticsRepository.logApplyDiscountEvent(discountCode ?? '', discount ?? 0)
      return priced
    })
  }

  private async onDiscountCodeRemoved(_: MarketplaceCheckoutDiscountCodeRemoved, emit: Emit<MarketplaceCheckoutState>) {
    const { memberProfileCouponId, discountCode } = this.state.cartData?.discountDetail ?? {}
    if (memberProfileCouponId == null) return
    const choose = () => this.coupons.unselectDiscountCoupon(memberProfileCouponId)
    await this.keep('calculateCoinDiscountStatus', emit, choose, () => {
      void analyticsRepository.logRemoveDiscountEvent(discountCode ?? '')
      return this.reprice()
    })
  }

  private onCoinbackToggled({ enabled }: MarketplaceCheckoutCoinbackToggled, emit: Emit<MarketplaceCheckoutState>) {
    emit({ isCoinbackUsed: enabled })
    const switchBack = () => ({ isCoinbackUsed: !enabled })
    return this.inTurn('calculateCoinDiscountStatus', emit, () => this.reprice(), switchBack)
  }

  private async onPlaceOrder({ isAnother }: MarketplaceCheckoutPlaceOrder, emit: Emit<MarketplaceCheckoutState>) {
    const { cartData: seen, placedOrder } = this.state
    if (placedOrder) return
    emit({ earlierOrder: null })
    const place = async (): Promise<Partial<MarketplaceCheckoutState>> => {
      await this.choosing
      const earlierOrder = await this.order.findEarlier(isAnother)
      if (earlierOrder) return { placeOrderStatus: 'initial', earlierOrder }
      const priced = await this.reprice()
      if (!deepEqual(dealOf(seen), dealOf(priced.cartData))) {
        return { ...priced, placeOrderStatus: 'changed', formerAmount: seen?.totalAmount ?? null }
      }
      return this.finish(await this.order.place(priced.coinAmount))
    }
    await load<MarketplaceCheckoutState>(named('placeOrderStatus', emit), place, (error) => ({
      placeOrderStatus: this.order.isUnclear ? 'unclear' : 'failure',
      ...((error instanceof PaymentRefused || isTokenSpent(reasonOf(error))) && { paymentInfo: null }),
    }))
  }

  private finish(order: Settled<PlaceOrderData>): Partial<MarketplaceCheckoutState> {
    const { outcome, isAnswered, isEarlier, result } = order
    // The address of the bank's page came only with the response.
    const isPayable = outcome === 'done' || isAnswered
    if (outcome === 'done' && !isEarlier) this.logPurchase(result)
    return isEarlier || !isPayable ? { placeOrderStatus: 'initial', earlierOrder: order } : { placedOrder: result }
  }

  private logPurchase({ order }: PlaceOrderData): void {
    const { cartData } = this.state
    const { shippingFee, orderHash } = order ?? {}
    const coupon = cartData?.discountDetail?.discountCode
    void analyticsRepository.logPurchaseEvent(eventOf(cartData), shippingFee ?? 0, orderHash ?? '', coupon)
    cartTotalBloc().fetchCartTotal()
  }

  /** What the order costs with all that is chosen, and how it can be paid. */
  private async reprice() {
    const { isCoinbackUsed, paymentInfo } = this.state
    const coinsFor = (cart: CartData | null) => (isCoinbackUsed ? mostCoinsFor(cart) : 0)
    const coins = coinsFor(this.state.cartData)
    const first = await this.getCart(coins)
    // A coupon leaves less for the coins to pay.
    const allowed = coinsFor(first)
    const cartData = allowed === coins ? first : await this.getCart(allowed)
    const coinAmount = coinsFor(cartData) && allowed
    const paymentOptions = accepted(await this.shop.getPaymentOptions(coinAmount || null))
    const plans = optionOf('INSTALLMENT', { paymentOptions })
    const isPossible = paymentInfo?.method !== 'INSTALLMENT' || (plans && plans.isActive !== false)
    return {
      cartData,
      coinAmount,
      isCoinbackUsed: coinAmount > 0,
      paymentOptions,
      paymentInfo: isPossible ? paymentInfo : null,
    }
  }

  private async getCart(coins: number): Promise<CartData> {
    const cart = accepted(await this.shop.getCart(coins))
    if (!cart) throw new Error('there is no cart')
    return cart
  }

  /** Coupons are an extra: the shop sells without them, too. */
  private async hasCoupons(): Promise<boolean> {
    const features = await attempt(async () => accepted(await this.app.getFeatures(userRepository.profileId)))
    return features ? isFeatureEnabled(features, 'discountCoupon') : this.state.isDiscountCouponEnabled
  }

  /** The region of the shop follows the address. Resolves to whether it has changed. */
  private async moveTo(countryCode: string): Promise<boolean> {
    // Countries of the international region may have a region of their own by now, which only the servers know.
    if (userRepository.country !== 'INTER' && userRepository.isCountryMatch(countryCode)) return false
    const { key, currency, countryCodes } = accepted(await this.locations.getLocationByCountryCode(countryCode)) ?? {}
    if (!key || !countryCodes) throw new Error(`No region contains ${countryCode}`)
    if (key === userRepository.country) return false
    userRepository.setRegion({ key, currency: currency ?? null, countryCodes })
    return true
  }

  /**
   * A choice that the servers keep. Once they may have heard of it, only they know what the order looks like: where their
   * answer or the new price is missing, the page loads anew.
   */
  private async keep(
    choice: Choice,
    emit: Emit<MarketplaceCheckoutState>,
    choose: () => Promise<Reply<null>>,
    whenKept: () => Promise<Partial<MarketplaceCheckoutState>>,
  ): Promise<void> {
    let isCertain = false
    await this.inTurn(choice, emit, async () => {
      const reply = await choose()
      isCertain = !reply.isSuccess
      accepted(reply)
      const changes = await whenKept()
      isCertain = true
      return changes
    })
    if (!isCertain) this.add(new MarketplaceCheckoutLoaded())
  }

  /** One choice after the other, so that each ends with a price that fits all of them. */
  private inTurn(
    choice: Choice,
    emit: Emit<MarketplaceCheckoutState>,
    work: () => Promise<Partial<MarketplaceCheckoutState>>,
    whenFailed?: () => Partial<MarketplaceCheckoutState>,
  ): Promise<void> {
    emit({ [choice]: 'inProgress' })
    this.choosing = this.choosing.then(() => load(named(choice, emit), work, whenFailed))
    return this.choosing
  }
}

const noPayment: PaymentInfoData = {
  method: null,
  creditCardSuffix: null,
  installmentSourceType: null,
  installmentTermsLength: null,
  logo: null,
  cardName: null,
}

export const optionOf = (
  type: PaymentOptionData['type'],
  { paymentOptions }: Pick<MarketplaceCheckoutState, 'paymentOptions'>,
): PaymentOptionData | undefined => paymentOptions.find((option) => option.type === type)

function mostCoinsFor(cart: CartData | null): number {
  const { isEligible, upperLimitAmount } = cart?.coinDiscountDetail ?? {}
  return isEligible ? (upperLimitAmount ?? 0) : 0
}

/** What must not change between the eyes of the buyer and the order. */
const dealOf = (cart: CartData | null) => ({
  price: [cart?.totalAmount, cart?.currency],
  products: cart?.products.map(({ product, quantity }) => [product?.id, quantity]),
  shippingAddress: cart?.shippingAddress,
})

const eventOf = (cart: CartData | null): AnalyticsEventMarketplaceInput => ({
  value: cart?.totalAmount ?? 0,
  currency: cart?.currency ?? 'THB',
  items: cart?.products.map(toAnalyticsItem) ?? [],
})
