import { accepted, type FailureReason, load, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus, Reply } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { logError } from '../../../telemetry/error_log'
import type { PriceAnswer, PriceQuestion } from './price_questions'

export class CarePriceLoaded extends EventOf<SubscriptionPriceBloc> {}
export class DiscountCodeChanged extends EventOf<SubscriptionPriceBloc, { code: string }> {}
export class ApplyDiscount extends EventOf<SubscriptionPriceBloc> {}
export class RemoveDiscount extends EventOf<SubscriptionPriceBloc> {}

/** With all discounts. */
export type SubscriptionPrice = PriceAnswer & { readonly totalAmount: number }

export type SubscriptionPriceState = {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  /** As it is with the applied code. */
  readonly price: SubscriptionPrice | null
  readonly appliedDiscountCode: string | null
  /** As it is typed. */
  readonly discountCode: string
  readonly discountCodeStatus: ApiStatus
  /** Why the code is not applied. */
  readonly discountErrorText: FailureReason
}

/** What a purchase costs, with and without a discount code. */
export class SubscriptionPriceBloc extends Bloc<SubscriptionPriceState> {
  constructor(
    private readonly ask: PriceQuestion,
    /** Holds where the servers know of no discounts, and refuse to say more. */
    private readonly listPrice: number | null = null,
    /** One that a link has promised. */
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
      const reply = await this.ask(code)
      // A promised code may fit nothing here: then the servers name a price, but nothing that the code takes off.
      const isGood = reply.isSuccess && (price !== null || reply.data?.discountCoupon != null)
      if (isGood || !code) return { price: this.priceIn(reply), appliedDiscountCode: code }
      return {
        price: this.priceIn(await this.ask(null)),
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

  /** Until the servers have answered, the former code and its price hold. */
  private async changeCode(code: string | null, emit: Emit<SubscriptionPriceState>) {
    emit({ ...noError, discountCodeStatus: 'inProgress' })
    try {
      const price = complete(accepted(await this.ask(code)))
      emit({ price, appliedDiscountCode: code, discountCode: code ?? '', discountCodeStatus: 'success' })
    } catch (error) {
      void logError(error)
      emit({ discountCodeStatus: 'failure', discountErrorText: reasonOf(error) })
    }
  }

  private priceIn({ isSuccess, data }: Reply<PriceAnswer | null>): SubscriptionPrice {
    const { listPrice } = this
    return complete(isSuccess ? data : { ...noDiscounts, originalPrice: listPrice, totalAmount: listPrice })
  }
}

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

/** Nobody pays an amount that is not known. */
function complete(price: PriceAnswer | null): SubscriptionPrice {
  if (typeof price?.totalAmount !== 'number') throw new Error('nobody knows the price')
  return { ...price, totalAmount: price.totalAmount }
}
