import { accepted, initialLoadState, type LoadState, load, Refusal, withStatusField } from '../../../api/load_and_send'
import { RetriableRequest } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import type { CouponData } from '../../../api/shop/coupon'
import { type CouponReference, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { fetchCoupon } from './coupon_requests'

export class GetCoupon extends EventOf<MarketplaceCouponApplyBloc> {}
/** The shop staff confirms that the coupon was used. */
export class ApplyCoupon extends EventOf<MarketplaceCouponApplyBloc> {}

export type MarketplaceCouponApplyState = LoadState & {
  readonly coupon: CouponData | null
  readonly applyStatus: ApiStatus
  /** True if the app does not know whether the coupon was marked as used. */
  readonly isUnclear: boolean
}

export class MarketplaceCouponApplyBloc extends Bloc<MarketplaceCouponApplyState> {
  private readonly completion = new RetriableRequest()

  constructor(
    private readonly requested: CouponReference,
    private readonly coupons = new MarketplaceCouponRepository(),
  ) {
    super({ ...initialLoadState, coupon: null, applyStatus: 'initial', isUnclear: false })
    this.on(GetCoupon, this.onGetCoupon, 'restartable')
    this.on(ApplyCoupon, this.onApplyCoupon, 'droppable')
  }

  private onGetCoupon(_: GetCoupon, emit: Emit<MarketplaceCouponApplyState>) {
    return load(emit, async () => ({ coupon: await fetchCoupon(this.coupons, this.requested) }))
  }

  private async onApplyCoupon(_: ApplyCoupon, emit: Emit<MarketplaceCouponApplyState>) {
    const { coupon } = this.state
    if (!coupon?.couponCode) return
    const { couponCode, memberProfileCouponId } = coupon
    await load(
      withStatusField('applyStatus', emit),
      async () => {
        await this.complete({ couponCode, mpcId: memberProfileCouponId ?? this.requested.mpcId })
        void analyticsRepository.logCouponCompletedEvent(couponCode)
      },
      (error) => ({ isUnclear: !(error instanceof Refusal) }),
    )
  }

  /** Marks the coupon as used. Rejects if the coupon was already used on another phone. */
  private async complete(reference: CouponReference): Promise<void> {
    const isCompleted = async () => (await fetchCoupon(this.coupons, reference)).status === 'COMPLETED'
    await this.completion.run<unknown, true>(
      async () => accepted(await this.coupons.completeCoupon(reference)),
      async (wasUnanswered) => (wasUnanswered && (await isCompleted())) || null,
    )
  }
}
