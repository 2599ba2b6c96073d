import { accepted, type FailureReason, load, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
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
    /** Catalog price. */
    private readonly listPrice: number | null = null,
    /** Discount code from a link. */
    discountCode: string | null = null,
  ) {
    super({
      status: 'initial',
      errorMessage: '',
      price: null,
      appliedDiscountCode: null,
      discountCode: discountCode ?? '',
      discountCodeStatus: 'initial',
      discountErrorText: '',
    })
    this.on(CarePriceLoaded, this.onPriceLoaded, 'restartable')
    this.on(DiscountCodeChanged, ({ code }, emit) => emit({ discountCode: code, ...noError }))
    this.on(ApplyDiscount, this.onApplyDiscount, 'droppable')
    this.on(RemoveDiscount, this.onRemoveDiscount, 'droppable')
  }

  private onPriceLoaded(_: CarePriceLoaded, emit: Emit<SubscriptionPriceState>) {
    const { price, discountCode, appliedDiscountCode } = this.state
    const code = price ? appliedDiscountCode : discountCode
    return load(emit, async (): Promise<Partial<SubscriptionPriceState>> => {
      if (!code) return { price: await this.findPriceWithoutCode(), appliedDiscountCode: null }
      try {
        return { price: await this.findPrice(code), appliedDiscountCode: code }
      } catch (error) {
        const discountErrorText = reasonOf(error)
        if (discountErrorText === null) throw error
        const refused = { appliedDiscountCode: null, discountCodeStatus: 'failure', discountErrorText } as const
        return { price: await this.findPriceWithoutCode(), ...refused }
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
      const price = await this.findPrice(code)
      emit({ price, appliedDiscountCode: code, discountCode: code ?? '', discountCodeStatus: 'success' })
    } catch (error) {
      void logError(error)
      emit({ discountCodeStatus: 'failure', discountErrorText: reasonOf(error) })
    }
  }

  private async findPrice(code: string | null): Promise<SubscriptionPrice> {
    return this.toPrice(accepted(await this.requestPrice(code)))
  }

  /** Resolves to the catalog price if the server refuses the request, so that the customer can still subscribe. */
  private findPriceWithoutCode(): Promise<SubscriptionPrice> {
    return this.findPrice(null).catch((error) => {
      if (this.listPrice === null || reasonOf(error) === null) throw error
      return this.toPrice(null)
    })
  }

  private toPrice(data: PriceData | null): SubscriptionPrice {
    const totalAmount = data?.totalAmount ?? this.listPrice
    if (totalAmount === null) throw new Error('The response does not contain the total price')
    return { ...noDiscounts, ...data, originalPrice: data?.originalPrice ?? this.listPrice, totalAmount }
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
