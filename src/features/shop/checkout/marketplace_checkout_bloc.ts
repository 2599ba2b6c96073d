import { isFeatureEnabled } from '../../../api/app/app_feature'
import { AppRepository } from '../../../api/app/app_repository'
import {
  accepted,
  initialLoadState,
  type LoadState,
  load,
  loadQuickly,
  withStatusField,
} from '../../../api/load_and_send'
import { LocationRepository } from '../../../api/locations/location_repository'
import type { ApiStatus, Reply } from '../../../api/reply'
import { type CartData, linesOf, toAnalyticsItem } from '../../../api/shop/cart'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { outcomeOf, type PlaceOrderData } from '../../../api/shop/order'
import { CartChanged, cardInCart, OrderRequest, setCardInCart } from '../../../api/shop/order_request'
import type { PaymentInfoData, PaymentOptionData } from '../../../api/shop/payment'
import { Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { deepEqual } from '../../../core/deep_equal'
import { DEFAULT_CURRENCY } from '../../../core/money'
import { userRepository } from '../../../session/user_repository'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { type AnalyticsEventMarketplaceInput, analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { logPaidOrder } from '../payment/marketplace_payment_processing_bloc'
import type { MarketplacePaymentInstallmentPageResult, ShippingAddressModel } from '../route_arguments'
import { isSameAddress, shippingAddressOf } from './cart_address'

export class MarketplaceCheckoutLoaded extends EventOf<
  MarketplaceCheckoutBloc,
  { /** True if the customer has deleted the address. */ hasNoAddress?: boolean }
> {}
export class MarketplaceCheckoutShippingAddressChanged extends EventOf<
  MarketplaceCheckoutBloc,
  ShippingAddressModel & { id: number; country: string }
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
  { /** True if the customer wants to order, even if an earlier order is also paid. */ isAgreed?: boolean }
> {}

export type MarketplaceCheckoutState = LoadState & {
  readonly addShippingAddressStatus: ApiStatus
  readonly addPaymentMethodStatus: ApiStatus
  /** Status of applying coins or a coupon. */
  readonly calculateCoinDiscountStatus: ApiStatus
  /** `changed`: nothing was ordered, because the cart has changed. */
  readonly placeOrderStatus: ApiStatus | 'changed'
  /** Price before the change. Null if not only the price has changed. */
  readonly formerAmount: number | null
  /** Null while the price is unknown. */
  readonly cartData: CartData | null
  /** Has no `id` until the customer has selected an address. */
  readonly shippingAddress: ShippingAddressModel
  readonly paymentOptions: readonly PaymentOptionData[]
  readonly paymentInfo: PaymentInfoData | null
  /** True if the customer wants to pay with coins. */
  readonly isCoinbackUsed: boolean
  /** Number of coins that the order uses. `cartData` already contains the reduced price. */
  readonly coinAmount: number
  readonly isDiscountCouponEnabled: boolean
  /** The new order. Its payment may still be pending. */
  readonly placedOrder: PlaceOrderData | null
  /** Set if the customer must decide whether to order (again). */
  readonly unconfirmed: Unconfirmed<PlaceOrderData> | null
}

type ChoiceStatus = 'status' | 'addShippingAddressStatus' | 'addPaymentMethodStatus' | 'calculateCoinDiscountStatus'

export class MarketplaceCheckoutBloc extends Bloc<MarketplaceCheckoutState> {
  private pendingChoices = Promise.resolve()
  private readonly order: OrderRequest

  constructor(
    private readonly shop = new MarketplaceRepository(),
    private readonly coupons = new MarketplaceCouponRepository(),
    private readonly locations = new LocationRepository(),
    private readonly app = new AppRepository(),
  ) {
    super({
      ...initialLoadState,
      addShippingAddressStatus: 'initial',
      addPaymentMethodStatus: 'initial',
      calculateCoinDiscountStatus: 'initial',
      placeOrderStatus: 'initial',
      cartData: null,
      shippingAddress: {},
      paymentOptions: [],
      paymentInfo: null,
      isCoinbackUsed: false,
      coinAmount: 0,
      isDiscountCouponEnabled: false,
      placedOrder: null,
      unconfirmed: null,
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

  private onLoaded({ hasNoAddress }: MarketplaceCheckoutLoaded, emit: Emit<MarketplaceCheckoutState>) {
    if (hasNoAddress) emit({ shippingAddress: {} })
    const loadAll = async () => {
      const [first, isDiscountCouponEnabled] = await Promise.all([this.loadPrice(), this.hasCoupons()])
      const { country } = first.shippingAddress
      const hasNewRegion =
        userRepository.country === 'INTER' && country && (await attempt(() => this.switchRegion(country)))
      const priced = hasNewRegion ? await this.loadPrice() : first
      void analyticsRepository.logBeginCheckoutEvent(analyticsEventOf(priced.cartData))
      const { paymentInfo } = priced.cartData
      return {
        ...priced,
        isDiscountCouponEnabled,
        // Restore the card, unless a payment was refused. The customer must select an installment plan again.
        paymentInfo: paymentInfo?.method === 'CREDIT_CARD' && cardInCart() !== 'refused' ? paymentInfo : null,
      }
    }
    return this.enqueue('status', emit, loadAll, () => ({ cartData: null }))
  }

  private onShippingAddressChanged(
    newAddress: MarketplaceCheckoutShippingAddressChanged,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const { id, country } = newAddress
    const { shippingAddress, status, addShippingAddressStatus } = this.state
    const isOutdated = [status, addShippingAddressStatus].includes('inProgress')
    const isUnchanged = !isOutdated && isSameAddress(newAddress, shippingAddress)
    if (isUnchanged && userRepository.isCountryMatch(country)) return
    const choose = () => this.shop.addShippingAddressToCart(id)
    return this.saveChoice('addShippingAddressStatus', emit, choose, async () => {
      emit({ shippingAddress: newAddress })
      void analyticsRepository.logAddShippingInfoEvent(analyticsEventOf(this.state.cartData))
      if (!(await this.switchRegion(country))) return this.loadPrice()
      this.add(new MarketplaceCheckoutLoaded())
      return {}
    })
  }

  private onCreditCardSelected(
    { creditCardSuffix, creditCardToken, bank }: MarketplaceCheckoutPaymentMethodCreditCardSelected,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const choose = () => this.shop.addCreditCardPaymentMethodToCart(creditCardSuffix, creditCardToken)
    return this.saveChoice('addPaymentMethodStatus', emit, choose, async () => {
      void setCardInCart(null)
      void analyticsRepository.logAddPaymentInfoEvent(analyticsEventOf(this.state.cartData), 'Credit Card', bank)
      return { paymentInfo: { ...noPayment, method: 'CREDIT_CARD', creditCardSuffix } }
    })
  }

  private onInstallmentSelected(
    plan: MarketplaceCheckoutPaymentMethodInstallmentSelected,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const { selectedSourceType: installmentSourceType, selectedInstallmentTermsLength: installmentTermsLength } = plan
    const choose = () => this.shop.addInstallmentPaymentMethodToCart(installmentSourceType, installmentTermsLength)
    return this.saveChoice('addPaymentMethodStatus', emit, choose, async () => {
      void setCardInCart(null)
      void analyticsRepository.logAddPaymentInfoEvent(
        analyticsEventOf(this.state.cartData),
        'Installment',
        installmentSourceType,
      )
      const banks = optionOf('INSTALLMENT', this.state)?.installmentBanks
      const bank = banks?.find(({ sourceType }) => sourceType === installmentSourceType)
      if (!bank) throw new Error('Failed to update installment payment method')
      const { logo, cardName } = bank
      const paymentInfo = { ...noPayment, installmentSourceType, logo, cardName, installmentTermsLength }
      return { paymentInfo: { ...paymentInfo, method: 'INSTALLMENT' } }
    })
  }

  private onDiscountCodeApplied(
    { memberProfileCouponId }: MarketplaceCheckoutDiscountCodeApplied,
    emit: Emit<MarketplaceCheckoutState>,
  ) {
    const choose = () => this.coupons.selectDiscountCoupon(memberProfileCouponId)
    return this.saveChoice('calculateCoinDiscountStatus', emit, choose, async () => {
      const priced = await this.loadPrice()
      const { discountCode, discount } = priced.cartData.discountDetail ?? {}
      void analyticsRepository.logApplyDiscountEvent(discountCode ?? '', discount ?? 0)
      return priced
    })
  }

  private async onDiscountCodeRemoved(_: MarketplaceCheckoutDiscountCodeRemoved, emit: Emit<MarketplaceCheckoutState>) {
    const { memberProfileCouponId, discountCode } = this.state.cartData?.discountDetail ?? {}
    if (memberProfileCouponId == null) return
    const choose = () => this.coupons.unselectDiscountCoupon(memberProfileCouponId)
    await this.saveChoice('calculateCoinDiscountStatus', emit, choose, () => {
      void analyticsRepository.logRemoveDiscountEvent(discountCode ?? '')
      return this.loadPrice()
    })
  }

  private onCoinbackToggled({ enabled }: MarketplaceCheckoutCoinbackToggled, emit: Emit<MarketplaceCheckoutState>) {
    emit({ isCoinbackUsed: enabled })
    const switchBack = () => ({ isCoinbackUsed: !enabled })
    return this.enqueue('calculateCoinDiscountStatus', emit, () => this.loadPrice(), switchBack)
  }

  private async onPlaceOrder({ isAgreed }: MarketplaceCheckoutPlaceOrder, emit: Emit<MarketplaceCheckoutState>) {
    const shown = this.state
    if (shown.placedOrder) return
    // The card of the earlier order is used up, so the customer must first enter a card again. The question about the
    // earlier order must not appear again after that.
    if (isAgreed && !shown.paymentInfo) return this.order.forget()
    let changes: Partial<MarketplaceCheckoutState> | undefined
    const checkCart = async () => {
      changes = await this.findChanges(shown)
      if (changes) throw new CartChanged()
    }
    const place = async () => {
      await this.pendingChoices
      const placedOrder = await this.order.place(shown.coinAmount, checkCart, isAgreed).catch(async (error) => {
        if (error instanceof Unconfirmed && error.result?.order) {
          // It can contain other products than the current cart.
          void logPaidOrder(error.result.order)
          cartTotalBloc().fetchCartTotal()
          // The server may have emptied the cart after this order.
          changes = await loadQuickly(() => this.loadCart())
        }
        throw error
      })
      if (outcomeOf(placedOrder.paymentStatus) === 'done') this.logPurchase(placedOrder)
      return { placedOrder }
    }
    await load<MarketplaceCheckoutState>(withStatusField('placeOrderStatus', emit), place, (error) => ({
      unconfirmed: error instanceof Unconfirmed ? error : null,
      ...(cardInCart() === 'refused' && { paymentInfo: null }),
      ...changes,
    }))
  }

  /** If the customer must confirm the order again, returns the new cart. Ignores errors, so that they don't prevent it. */
  private async findChanges(shown: MarketplaceCheckoutState): Promise<Partial<MarketplaceCheckoutState> | undefined> {
    const cartData = await loadQuickly(() => this.getCart(shown.coinAmount))
    if (!cartData) return undefined
    const formerAmount = shown.cartData?.totalAmount ?? 0
    const shippingAddress = shippingAddressOf(cartData, shown.shippingAddress)
    const isSameOrder =
      isSameAddress(shippingAddress, shown.shippingAddress) &&
      deepEqual(orderTermsOf(shown.cartData), orderTermsOf(cartData))
    if (isSameOrder && (cartData.totalAmount ?? 0) <= formerAmount) return undefined
    const priced = await loadQuickly(() => this.loadPrice())
    return {
      cartData,
      shippingAddress,
      ...priced,
      formerAmount: isSameOrder ? formerAmount : null,
      placeOrderStatus: 'changed',
    }
  }

  private logPurchase({ order }: PlaceOrderData): void {
    const { cartData } = this.state
    const { shippingFee, orderHash } = order ?? {}
    const coupon = cartData?.discountDetail?.discountCode
    void analyticsRepository.logPurchaseEvent(analyticsEventOf(cartData), shippingFee ?? 0, orderHash ?? '', coupon)
    cartTotalBloc().fetchCartTotal()
  }

  /** Loads the cart and its payment options. */
  private async loadPrice() {
    const { paymentInfo, cartData, isCoinbackUsed } = this.state
    const getOptions = async (coins: number) => accepted(await this.shop.getPaymentOptions(coins || null))
    const expectedCoins = isCoinbackUsed ? maxCoinsFor(cartData) : 0
    const [cart, expectedOptions] = await Promise.all([this.loadCart(), getOptions(expectedCoins)])
    const paymentOptions = cart.coinAmount === expectedCoins ? expectedOptions : await getOptions(cart.coinAmount)
    const plans = optionOf('INSTALLMENT', { paymentOptions })
    const isPossible = paymentInfo?.method !== 'INSTALLMENT' || (plans && plans.isActive !== false)
    return { ...cart, paymentOptions, paymentInfo: isPossible ? paymentInfo : null }
  }

  private async loadCart() {
    const { isCoinbackUsed } = this.state
    const coinsFor = (cart: CartData | null) => (isCoinbackUsed ? maxCoinsFor(cart) : 0)
    const oldCoins = coinsFor(this.state.cartData)
    const updatedCart = await this.getCart(oldCoins)
    const newCoins = coinsFor(updatedCart)
    const cartData = newCoins === oldCoins ? updatedCart : await this.getCart(newCoins)
    // `isEligible` can be false just because the cart was priced without coins, so only check it in the final price.
    const coinAmount = cartData.coinDiscountDetail?.isEligible ? newCoins : 0
    const shippingAddress = shippingAddressOf(cartData, this.state.shippingAddress)
    return { cartData, shippingAddress, coinAmount, isCoinbackUsed: coinAmount > 0 }
  }

  private async getCart(coins: number): Promise<CartData> {
    const cart = accepted(await this.shop.getCart(coins))
    if (!cart) throw new Error('The response does not contain the cart')
    return cart
  }

  /** Ignores errors, because the checkout also works without coupons. */
  private async hasCoupons(): Promise<boolean> {
    const features = await attempt(async () => accepted(await this.app.getFeatures(userRepository.profileId)))
    return features ? isFeatureEnabled(features, 'discountCoupon') : this.state.isDiscountCouponEnabled
  }

  /** Resolves to true if the region has changed. */
  private async switchRegion(countryCode: string): Promise<boolean> {
    // The app does not know exactly which countries belong to the region "INTER", so ask the server.
    if (userRepository.country !== 'INTER' && userRepository.isCountryMatch(countryCode)) return false
    const { key, currency, countryCodes } = accepted(await this.locations.getLocationByCountryCode(countryCode)) ?? {}
    if (!key || !countryCodes) throw new Error(`No region contains ${countryCode}`)
    if (key === userRepository.country) return false
    userRepository.setRegion({ key, currency: currency ?? null, countryCodes })
    return true
  }

  /** Saves a choice, such as the address. If the response is lost, reloads the checkout. */
  private async saveChoice(
    choice: ChoiceStatus,
    emit: Emit<MarketplaceCheckoutState>,
    choose: () => Promise<Reply<null>>,
    afterSaving: () => Promise<Partial<MarketplaceCheckoutState>>,
  ): Promise<void> {
    let isCertain = false
    const save = async () => {
      const reply = await choose()
      isCertain = !reply.isSuccess
      accepted(reply)
      const changes = await afterSaving()
      isCertain = true
      return changes
    }
    await this.enqueue(choice, emit, save)
    if (!isCertain) this.add(new MarketplaceCheckoutLoaded())
  }

  /** Processes one choice after the other, so that the price includes all choices. */
  private enqueue(
    choice: ChoiceStatus,
    emit: Emit<MarketplaceCheckoutState>,
    work: () => Promise<Partial<MarketplaceCheckoutState>>,
    whenFailed?: () => Partial<MarketplaceCheckoutState>,
  ): Promise<void> {
    emit({ [choice]: 'inProgress' })
    this.pendingChoices = this.pendingChoices.then(() => load(withStatusField(choice, emit), work, whenFailed))
    return this.pendingChoices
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

const maxCoinsFor = (cart: CartData | null): number => cart?.coinDiscountDetail?.upperLimitAmount ?? 0

/** If these values or the address have changed on the server, the customer must confirm the order again. */
const orderTermsOf = (cart: CartData | null) => ({
  currency: cart?.currency,
  products: cart && linesOf(cart.products),
})

const analyticsEventOf = (cart: CartData | null): AnalyticsEventMarketplaceInput => ({
  value: cart?.totalAmount ?? 0,
  currency: cart?.currency ?? DEFAULT_CURRENCY,
  items: cart?.products.map(toAnalyticsItem) ?? [],
})
