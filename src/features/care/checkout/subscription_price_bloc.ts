import { accepted, type FailureReason, load, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus, Reply } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { logError } from '../../../telemetry/error_log'
import type { PriceData, PriceRequest } from './price_requests'

export class CarePriceLoaded extends EventOf<SubscriptionPriceBloc> {}
export class DiscountCodeChanged extends EventOf<SubscriptionPriceBloc, { code: string }> {}
export class ApplyDiscount extends EventOf<SubscriptionPriceBloc> {}
export class RemoveDiscount extends EventOf<SubscriptionPriceBloc> {}

export type SubscriptionPrice = PriceData & { readonly totalAmount: number }

export type SubscriptionPriceState = {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly price: SubscriptionPrice | null
  readonly appliedDiscountCode: string | null
  readonly discountCode: string
  readonly discountCodeStatus: ApiStatus
  readonly discountErrorText: FailureReason
}

export class SubscriptionPriceBloc extends Bloc<SubscriptionPriceState> {
  constructor(
    private readonly requestPrice: PriceRequest,
    /** Catalog price. Used if the server refuses the price request, or returns no total. */
    private readonly listPrice: number | null = null,
    /** Discount code from a link. */
    discountCode = '',
  ) {
    super({
      status: 'initial',
      errorMessage: '',
      price: null,
      appliedDiscountCode: null,
      discountCode,
      discountCodeStatus: 'initial',
      discountErrorText: '',
    })
    this.on(CarePriceLoaded, this.onPriceLoaded, 'restartable')
    this.on(DiscountCodeChanged, ({ code }, emit) => emit({ discountCode: code, ...noError }))
    this.on(ApplyDiscount, this.onApplyDiscount, 'droppable')
    this.on(RemoveDiscount, this.onRemoveDiscount, 'droppable')
  }

  private onPriceLoaded(_: CarePriceLoaded, emit: Emit<SubscriptionPriceState>) {
    return load(emit, async (): Promise<Partial<SubscriptionPriceState>> => {
      const { price, discountCode, appliedDiscountCode } = this.state
      const code = (price ? appliedDiscountCode : discountCode) || null
      const reply = await this.requestPrice(code)
      if (hasTotal(reply) || !code) return { price: this.priceIn(reply), appliedDiscountCode: code }
      return {
        price: this.priceIn(await this.requestPrice(null)),
        appliedDiscountCode: null,
        discountCodeStatus: 'failure',
        discountErrorText: reply.message ?? '',
      }
    })
  }

  private onApplyDiscount(_: ApplyDiscount, emit: Emit<SubscriptionPriceState>) {
    const { discountCode } = this.state
    if (discountCode) return this.changeCode(discountCode, emit)
    emit({ discountCodeStatus: 'failure', discountErrorText: '' })
  }

  private onRemoveDiscount(_: RemoveDiscount, emit: Emit<SubscriptionPriceState>) {
    return this.changeCode(null, emit)
  }

  /** Applies a discount code. If `code` is null, removes the current code. */
  private async changeCode(code: string | null, emit: Emit<SubscriptionPriceState>) {
    emit({ ...noError, discountCodeStatus: 'inProgress' })
    try {
      const price = withTotal(accepted(await this.requestPrice(code)))
      emit({ price, appliedDiscountCode: code, discountCode: code ?? '', discountCodeStatus: 'success' })
    } catch (error) {
      void logError(error)
      emit({ discountCodeStatus: 'failure', discountErrorText: reasonOf(error) })
    }
  }

  private priceIn(reply: Reply<PriceData | null>): SubscriptionPrice {
    const { listPrice } = this
    return withTotal(
      hasTotal(reply) ? reply.data : { ...noDiscounts, originalPrice: listPrice, totalAmount: listPrice },
    )
  }
}

const hasTotal = ({ isSuccess, data }: Reply<PriceData | null>): boolean => isSuccess && data?.totalAmount != null

const noDiscounts = {
  discountAmount: 0,
  discountCoupon: null,
  discountType: null,
  userDiscountCoupon: null,
  userDiscountLifetime: null,
  addOn: null,
  coupons: [],
}

const noError = { discountCodeStatus: 'initial', discountErrorText: '' } as const

function withTotal(price: PriceData | null): SubscriptionPrice {
  if (typeof price?.totalAmount !== 'number') throw new Error('The response does not contain the total price')
  return { ...price, totalAmount: price.totalAmount }
}
