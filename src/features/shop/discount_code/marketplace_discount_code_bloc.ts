import {
  accepted,
  type FailureReason,
  initialLoadState,
  type LoadState,
  load,
  Refusal,
  reasonOf,
} from '../../../api/load_and_send'
import type { TextLocalizationData } from '../../../api/localized_text'
import { sendOrFind } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import type { DiscountCouponData } from '../../../api/shop/coupon'
import { type CouponQRCode, parseCouponCodeFromUrl } from '../../../api/shop/coupon_qr_code'
import { isApplicable } from '../../../api/shop/discount'
import { type CouponApplyMethod, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { logError, reportCrash } from '../../../telemetry/error_log'

export class DiscountCodeLoaded extends EventOf<MarketplaceDiscountCodeBloc> {}
export class DiscountCodeChanged extends EventOf<MarketplaceDiscountCodeBloc, { discountCode: string }> {}
export class ApplyDiscountCode extends EventOf<MarketplaceDiscountCodeBloc> {}
export class ScannedDiscountCode extends EventOf<MarketplaceDiscountCodeBloc, { discountCode: string }> {}
/** Selects or deselects the coupon. */
export class SelectDiscountCode extends EventOf<MarketplaceDiscountCodeBloc, { memberProfileCouponId: number }> {}

export type CodeFault =
  | { readonly reason: 'invalid' | 'requestFailed'; readonly message: FailureReason }
  /** The coupon is valid, but not for the current cart. */
  | { readonly reason: 'notCompatible'; readonly warning: TextLocalizationData | null }

export type MarketplaceDiscountCodeState = LoadState & {
  /** Null until the coupons have loaded for the first time. */
  readonly discountCoupons: readonly DiscountCouponData[] | null
  readonly selectedCouponId: number | null
  /** Content of the text field. */
  readonly discountCode: string
  readonly applyStatus: ApiStatus
  readonly applyFault: CodeFault | null
  readonly scanCouponStatus: ApiStatus
  readonly scanCouponFault: CodeFault | null
}

export class MarketplaceDiscountCodeBloc extends Bloc<MarketplaceDiscountCodeState> {
  /** Number of the latest request for coupons. Responses to older requests are ignored. */
  private latestRequest = 0

  constructor(
    private readonly cartCouponCode: string | null = null,
    private readonly coupons = new MarketplaceCouponRepository(),
  ) {
    super({
      ...initialLoadState,
      discountCoupons: null,
      selectedCouponId: null,
      discountCode: '',
      applyStatus: 'initial',
      applyFault: null,
      scanCouponStatus: 'initial',
      scanCouponFault: null,
    })
    this.on(DiscountCodeLoaded, this.onLoaded, 'restartable')
    this.on(DiscountCodeChanged, ({ discountCode }, emit) =>
      emit({ discountCode, applyStatus: 'initial', applyFault: null }),
    )
    this.on(ApplyDiscountCode, this.onApply, 'droppable')
    this.on(ScannedDiscountCode, this.onScanned, 'droppable')
    this.on(SelectDiscountCode, this.onSelect)
  }

  private onLoaded(_: DiscountCodeLoaded, emit: Emit<MarketplaceDiscountCodeState>) {
    if (this.state.status === 'initial') void analyticsRepository.logViewSelectDiscountPageEvent()
    return load(emit, async () => {
      await wait(200)
      await this.fetchCoupons(emit)
    })
  }

  private async onApply(_: ApplyDiscountCode, emit: Emit<MarketplaceDiscountCodeState>) {
    const code = this.state.discountCode.trim()
    if (code === '') return
    emit({ applyStatus: 'inProgress', applyFault: null })
    await wait(200)
    const applyFault = await this.addAndSelect({ code, metadata: null }, 'MARKETPLACE_CHECKOUT_TYPE', emit)
    emit({ applyStatus: applyFault ? 'failure' : 'success', applyFault })
  }

  private async onScanned({ discountCode }: ScannedDiscountCode, emit: Emit<MarketplaceDiscountCodeState>) {
    emit({ scanCouponStatus: 'inProgress', scanCouponFault: null })
    await wait(300)
    const scanned = parseCouponCodeFromUrl(discountCode)
    const scanCouponFault = scanned?.code
      ? await this.addAndSelect(scanned, 'MARKETPLACE_CHECKOUT_SCAN', emit)
      : ({ reason: 'invalid', message: '' } as const)
    emit({ scanCouponStatus: scanCouponFault ? 'failure' : 'success', scanCouponFault })
  }

  /** Resolves to null after success. */
  private async addAndSelect(
    scanned: CouponQRCode,
    method: CouponApplyMethod,
    emit: Emit<MarketplaceDiscountCodeState>,
  ): Promise<CodeFault | null> {
    try {
      const found = await this.addCoupon(scanned, method, emit)
      if (!found) reportCrash('New coupon is not found')
      const isForThisCart = found !== null && isApplicable(found.discount)
      const couponCode = found?.coupon?.couponCode ?? scanned.code
      if (method === 'MARKETPLACE_CHECKOUT_TYPE') {
        void analyticsRepository.logSelectDiscountPageManualInputEvent(couponCode)
      } else if (isForThisCart) {
        void analyticsRepository.logSelectDiscountPageScanInputEvent(couponCode)
      }
      if (!isForThisCart) return { reason: 'notCompatible', warning: found?.discount?.warningMessage ?? null }
      emit({ selectedCouponId: idOf(found) })
      return null
    } catch (error) {
      void logError(error)
      if (!(error instanceof Refusal)) return { reason: 'requestFailed', message: reasonOf(error) }
      return { reason: 'invalid', message: error.message.replaceAll('Error: ', '') }
    }
  }

  /** Resolves to null if the coupon is not for the shop. */
  private async addCoupon(
    { code, metadata }: CouponQRCode,
    method: CouponApplyMethod,
    emit: Emit<MarketplaceDiscountCodeState>,
  ): Promise<DiscountCouponData | null> {
    const find = async (isMatch: (entry: DiscountCouponData) => boolean) =>
      (await this.fetchCoupons(emit)).find(isMatch)
    const hasCode = ({ coupon, discount }: DiscountCouponData) =>
      [coupon?.couponCode, discount?.discountCode].includes(code)
    const apply = async () => {
      const id = accepted(await this.coupons.applyCoupon(code, metadata, method))?.memberProfileCouponId
      return (await find((entry) => (id == null ? hasCode(entry) : idOf(entry) === id))) ?? null
    }
    return sendOrFind(apply, async () => (await find(hasCode)) ?? null)
  }

  private async fetchCoupons(emit: Emit<MarketplaceDiscountCodeState>): Promise<readonly DiscountCouponData[]> {
    this.latestRequest += 1
    const request = this.latestRequest
    const discountCoupons = accepted(await this.coupons.getDiscountCoupons())
    if (request === this.latestRequest) {
      emit({ status: 'success', discountCoupons, selectedCouponId: this.selectionIn(discountCoupons) })
    }
    return discountCoupons
  }

  /** Returns the ID of the selected coupon, or null if this coupon is no longer valid. */
  private selectionIn(coupons: readonly DiscountCouponData[]): number | null {
    const { discountCoupons, selectedCouponId } = this.state
    const isFirstLoad = discountCoupons === null
    const selected = isFirstLoad ? this.cartCouponCode : selectedCouponId
    if (selected === null) return null
    const keyOf = (entry: DiscountCouponData) => (isFirstLoad ? entry.discount?.discountCode : idOf(entry))
    return idOf(coupons.find((entry) => isApplicable(entry.discount) && keyOf(entry) === selected))
  }

  private onSelect({ memberProfileCouponId }: SelectDiscountCode, emit: Emit<MarketplaceDiscountCodeState>) {
    if (this.state.selectedCouponId === memberProfileCouponId) emit({ selectedCouponId: null })
    else if (this.state.discountCoupons?.some((entry) => idOf(entry) === memberProfileCouponId)) {
      emit({ selectedCouponId: memberProfileCouponId })
    } else reportCrash(`selectedCoupon is null for ${memberProfileCouponId}`)
  }
}

const idOf = (entry: DiscountCouponData | undefined): number | null => entry?.coupon?.memberProfileCouponId ?? null

export function selectedCouponOf(state: MarketplaceDiscountCodeState): DiscountCouponData | null {
  const { discountCoupons, selectedCouponId } = state
  if (selectedCouponId === null) return null
  return discountCoupons?.find((entry) => idOf(entry) === selectedCouponId) ?? null
}
