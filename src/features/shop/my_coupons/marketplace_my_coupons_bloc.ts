import {
  accepted,
  type FailureReason,
  initialLoadState,
  type LoadState,
  load,
  withStatusField,
} from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { type CouponData, requestCodeOf } from '../../../api/shop/coupon'
import { type CouponReference, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { changeStatus, fetchCoupon } from '../coupon/coupon_requests'

export class FetchCoupons extends EventOf<MarketplaceMyCouponsBloc> {}
export class FetchHistoryCoupons extends EventOf<MarketplaceMyCouponsBloc> {}
export class TabChanged extends EventOf<MarketplaceMyCouponsBloc, { tab: MyCouponsPageTab }> {}
export class ClaimCoupon extends EventOf<MarketplaceMyCouponsBloc, { coupon: CouponData }> {}
/** The member wants to use the coupon in a store now. */
export class RedeemCoupon extends EventOf<MarketplaceMyCouponsBloc, { coupon: CouponData }> {}

export type MyCouponsPageTab = 'myCoupons' | 'couponHistory'

export type MarketplaceMyCouponsState = LoadState & {
  readonly tab: MyCouponsPageTab
  readonly coupons: readonly CouponData[]
  readonly historyCoupons: readonly CouponData[]
  readonly historyCouponStatus: ApiStatus
  readonly historyErrorMessage: FailureReason
  readonly claimCouponStatus: ApiStatus
  readonly redeemCouponStatus: ApiStatus
  readonly redeemed: Required<CouponReference>
}

export class MarketplaceMyCouponsBloc extends Bloc<MarketplaceMyCouponsState> {
  constructor(private readonly repository = new MarketplaceCouponRepository()) {
    super({
      tab: 'myCoupons',
      coupons: [],
      ...initialLoadState,
      historyCoupons: [],
      historyCouponStatus: 'initial',
      historyErrorMessage: '',
      claimCouponStatus: 'initial',
      redeemCouponStatus: 'initial',
      redeemed: { couponCode: null, mpcId: null },
    })
    this.on(FetchCoupons, this.onFetchCoupons, 'restartable')
    this.on(FetchHistoryCoupons, this.onFetchHistoryCoupons, 'restartable')
    this.on(TabChanged, this.onTabChanged)
    this.on(ClaimCoupon, this.onClaimCoupon, 'droppable')
    this.on(RedeemCoupon, this.onRedeemCoupon, 'droppable')
  }

  private onFetchCoupons(_: FetchCoupons, emit: Emit<MarketplaceMyCouponsState>) {
    return load(emit, async () => ({ coupons: accepted(await this.repository.getCoupons('active')) }))
  }

  private onFetchHistoryCoupons(_: FetchHistoryCoupons, emit: Emit<MarketplaceMyCouponsState>) {
    if (this.state.historyCouponStatus === 'initial') void analyticsRepository.logViewHistoryCouponsEvent()
    return load(withStatusField('historyCouponStatus', emit, 'historyErrorMessage'), async () => ({
      historyCoupons: accepted(await this.repository.getCoupons('history')),
    }))
  }

  private onTabChanged({ tab }: TabChanged, emit: Emit<MarketplaceMyCouponsState>) {
    emit({ tab })
    if (tab === 'couponHistory' && this.state.historyCouponStatus === 'initial') this.add(new FetchHistoryCoupons())
  }

  private onClaimCoupon({ coupon }: ClaimCoupon, emit: Emit<MarketplaceMyCouponsState>) {
    return load(withStatusField('claimCouponStatus', emit), async () => {
      const { couponCode } = coupon
      if (!couponCode) throw new Error('Coupon code is not found')
      const fetch = () => fetchCoupon(this.repository, { couponCode: requestCodeOf(coupon) })
      await changeStatus('CLAIMED', () => this.repository.claimCoupon(couponCode), fetch)
      void analyticsRepository.logCouponClaimedEvent(couponCode)
      // Reload the coupon to get its `memberProfileCouponId`.
      const claimed = (await attempt(fetch)) ?? { ...coupon, status: 'CLAIMED' }
      return { coupons: this.state.coupons.map((other) => (isSame(other, coupon) ? claimed : other)) }
    })
  }

  private onRedeemCoupon({ coupon }: RedeemCoupon, emit: Emit<MarketplaceMyCouponsState>) {
    return load(withStatusField('redeemCouponStatus', emit), async () => {
      const redeemed = { couponCode: requestCodeOf(coupon), mpcId: coupon.memberProfileCouponId }
      if (!redeemed.couponCode) throw new Error('Coupon code is not found')
      const fetch = () => fetchCoupon(this.repository, redeemed)
      await changeStatus('REDEEMED', () => this.repository.redeemCoupon(redeemed), fetch)
      void analyticsRepository.logCouponRedeemedEvent(redeemed.couponCode)
      return { redeemed }
    })
  }
}

/** Compares both IDs, because a member can have the same coupon twice. */
const isSame = (a: CouponData, b: CouponData): boolean =>
  a.couponId === b.couponId && a.memberProfileCouponId === b.memberProfileCouponId
