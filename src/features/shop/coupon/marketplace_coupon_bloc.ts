import {
  accepted,
  initialLoadState,
  type LoadState,
  load,
  Refusal,
  reasonOf,
  withStatusField,
} from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { type CouponData, isForCart, requestCodeOf, type UseDiscountCouponData } from '../../../api/shop/coupon'
import { type CouponReference, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { logError } from '../../../telemetry/error_log'
import { changeStatus, fetchCoupon } from './coupon_requests'

export class FetchCouponDetail extends EventOf<MarketplaceCouponBloc> {}
export class ClaimCoupon extends EventOf<MarketplaceCouponBloc> {}
/** The member wants to use the coupon in a store now. */
export class RedeemCoupon extends EventOf<MarketplaceCouponBloc> {}
export class ShowQRCode extends EventOf<MarketplaceCouponBloc> {}
/** Applies a discount coupon to the cart. */
export class UseCoupon extends EventOf<MarketplaceCouponBloc> {}

export type MarketplaceCouponState = LoadState & {
  readonly coupon: CouponData | null
  readonly claimStatus: ApiStatus
  readonly redeemStatus: ApiStatus
  /** True if the server may still redeem the coupon, although `redeemStatus` is `failure`. */
  readonly isRedemptionUnclear: boolean
  readonly showQRCodeStatus: ApiStatus
  readonly useCouponStatus: ApiStatus
  readonly useCouponStatusSuccessAction: UseDiscountCouponData['action']
}

export class MarketplaceCouponBloc extends Bloc<MarketplaceCouponState> {
  constructor(
    private readonly requested: CouponReference,
    private readonly coupons = new MarketplaceCouponRepository(),
  ) {
    super({
      ...initialLoadState,
      coupon: null,
      claimStatus: 'initial',
      redeemStatus: 'initial',
      isRedemptionUnclear: false,
      showQRCodeStatus: 'initial',
      useCouponStatus: 'initial',
      useCouponStatusSuccessAction: null,
    })
    this.on(FetchCouponDetail, this.onFetchCouponDetail, 'restartable')
    this.on(ClaimCoupon, this.onClaimCoupon, 'droppable')
    this.on(RedeemCoupon, this.onRedeemCoupon, 'droppable')
    this.on(ShowQRCode, this.onShowQRCode, 'droppable')
    this.on(UseCoupon, this.onUseCoupon, 'droppable')
  }

  /** A member can have two coupons with the same code. `mpcId` tells them apart. */
  get reference(): Required<CouponReference> {
    const { coupon } = this.state
    return {
      couponCode: (coupon && requestCodeOf(coupon)) ?? this.requested.couponCode ?? null,
      mpcId: coupon?.memberProfileCouponId ?? this.requested.mpcId ?? null,
    }
  }

  private async onFetchCouponDetail(_: FetchCouponDetail, emit: Emit<MarketplaceCouponState>) {
    const isFirst = this.state.status === 'initial'
    await load(emit, async () => {
      const coupon = await this.fetch()
      await wait(300)
      return { coupon }
    })
    if (isFirst) this.logView()
  }

  private logView(): void {
    const { couponCode } = this.requested
    const type = this.state.coupon?.couponType
    if (!couponCode) return
    if (type === 'DEFAULT') void analyticsRepository.logViewCoupon(couponCode)
    if (type === 'DISCOUNT_CODE') void analyticsRepository.logViewDiscountCouponEvent(couponCode)
  }

  private async onClaimCoupon(_: ClaimCoupon, emit: Emit<MarketplaceCouponState>) {
    const { coupon } = this.state
    if (!coupon) return
    const { couponCode } = coupon
    await load(withStatusField('claimStatus', emit), async () => {
      if (!couponCode) throw new Error('The coupon has no code')
      await changeStatus('CLAIMED', () => this.coupons.claimCoupon(couponCode), this.fetch)
      this.logEvent(analyticsRepository.logCouponClaimedEvent)
      emit(await this.reloadAfterClaim())
    })
  }

  private async reloadAfterClaim(): Promise<Partial<MarketplaceCouponState>> {
    try {
      return { coupon: await this.fetch() }
    } catch (error) {
      void logError(error)
      return { coupon: null, status: 'failure', errorMessage: reasonOf(error) }
    }
  }

  private async onRedeemCoupon(_: RedeemCoupon, emit: Emit<MarketplaceCouponState>) {
    if (!this.state.coupon) return
    const redeem = async () => {
      await changeStatus('REDEEMED', () => this.coupons.redeemCoupon(this.reference), this.fetch)
      this.logEvent(analyticsRepository.logCouponRedeemedEvent)
    }
    await load(withStatusField('redeemStatus', emit), redeem, (error) => ({
      isRedemptionUnclear: !(error instanceof Refusal),
    }))
  }

  private async onShowQRCode(_: ShowQRCode, emit: Emit<MarketplaceCouponState>) {
    const { coupon } = this.state
    if (!coupon) return
    await load(withStatusField('showQRCodeStatus', emit), async () => {
      if (!coupon.status) throw new Error('Coupon status is null')
      accepted(await this.coupons.validateCoupon(this.reference, coupon.status))
      this.logEvent(analyticsRepository.logCouponShowQRCodeEvent)
    })
  }

  private async onUseCoupon(_: UseCoupon, emit: Emit<MarketplaceCouponState>) {
    const { coupon } = this.state
    if (!coupon) return
    await load(withStatusField('useCouponStatus', emit), async () => {
      const { memberProfileCouponId } = coupon
      if (!isForCart(coupon)) throw new Error('The coupon is not for the cart')
      if (memberProfileCouponId === null) throw new Error('The member has not claimed the coupon')
      const { status, action } = accepted(await this.coupons.useDiscountCoupon(memberProfileCouponId)) ?? {}
      if (status !== 'SUCCESS' || !action) throw new Error(`The discount was not applied: ${status}, ${action}`)
      this.logEvent(analyticsRepository.logDiscountCouponUsedEvent)
      return { useCouponStatusSuccessAction: action }
    })
  }

  private logEvent(log: (couponCode: string) => Promise<void>): void {
    const couponCode = this.state.coupon?.couponCode
    if (couponCode) void log(couponCode)
  }

  private readonly fetch = () => fetchCoupon(this.coupons, this.reference)
}
