import i18next from 'i18next'
import { type AppFeature, isFeatureEnabled } from '../../../api/app/app_feature'
import type { CampaignBannerData } from '../../../api/campaigns/campaign_banner'
import { CampaignRepository } from '../../../api/campaigns/campaign_repository'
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
import type { CouponData } from '../../../api/shop/coupon'
import { type CouponQRCode, parseCouponCodeFromUrl } from '../../../api/shop/coupon_qr_code'
import { type FlashSalesStatusData, hasEnded } from '../../../api/shop/flash_sale'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { MarketplaceCategory, ProductData } from '../../../api/shop/product'
import { SessionUpdated, sessionBloc } from '../../../authentication/session_bloc'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { withTimeout } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { cartTotalBloc } from '../../../state/cart_total_bloc'
import type { DashboardBloc } from '../../../state/dashboard_bloc'
import type { TabController } from '../../../state/tab_controllers'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { addToCart } from '../cart/add_to_cart'

export class MarketplaceFetched extends EventOf<MarketplaceBloc> {}
class HighlightedCouponsFetched extends EventOf<MarketplaceBloc> {}
export class MarketplaceAddToCart extends EventOf<MarketplaceBloc, { product: ProductData }> {}
/** `url` can be any scanned text. */
export class MarketplaceCouponScanned extends EventOf<MarketplaceBloc, { url: string }> {}
/** Sent whenever the shop becomes visible. */
export class MarketplaceOpened extends EventOf<MarketplaceBloc> {}
export class ChangeCategoriesEvent extends EventOf<MarketplaceBloc, { categoryName: string }> {}

export type MarketplaceState = LoadState & {
  readonly products: readonly ProductData[]
  readonly marketplaceCategories: readonly MarketplaceCategory[]
  /** Name of the category that the categories page shows. */
  readonly categoriesType: string
  /** The current or next flash sale. */
  readonly flashSalesStatus: FlashSalesStatusData | null
  readonly coupons: readonly CouponData[]
  /** No view needs this status. It stays `inProgress` if the coupons can't be loaded. */
  readonly couponAPIStatus: ApiStatus
  readonly banners: readonly CampaignBannerData[]
  readonly addToCartStatus: ApiStatus
  readonly couponStatus: ApiStatus
  readonly couponCode: string | null
  /** Set if the last QR code contained a web address instead of a coupon. */
  readonly urlToOpenFromScanned: string | null
}

export const DEFAULT_CATEGORY = 'Velmor DNA'

/** Time in milliseconds that the page waits for the offers before it shows the products. */
const OFFERS_TIMEOUT = 500

/** Loads the products and offers of the shop. */
export class MarketplaceBloc extends Bloc<MarketplaceState> {
  constructor(
    private readonly dashboard?: DashboardBloc,
    private readonly shop = new MarketplaceRepository(),
    private readonly coupons = new MarketplaceCouponRepository(),
    private readonly campaigns = new CampaignRepository(),
  ) {
    super({
      ...initialLoadState,
      products: [],
      marketplaceCategories: [],
      categoriesType: DEFAULT_CATEGORY,
      flashSalesStatus: null,
      coupons: [],
      couponAPIStatus: 'initial',
      banners: [],
      addToCartStatus: 'initial',
      couponStatus: 'initial',
      couponCode: null,
      urlToOpenFromScanned: null,
    })
    this.on(MarketplaceFetched, this.onFetched, 'restartable')
    this.on(HighlightedCouponsFetched, (_, emit) => this.getCoupons(emit), 'restartable')
    this.on(MarketplaceAddToCart, this.onAddToCart, 'droppable')
    this.on(MarketplaceCouponScanned, this.onCouponScanned, 'droppable')
    this.on(MarketplaceOpened, this.onOpened)
    this.on(ChangeCategoriesEvent, ({ categoryName }, emit) => emit({ categoriesType: categoryName }))
    // The server may enable coupons while the shop is open.
    const unsubscribe = dashboard?.subscribe((before, now) => {
      if (!hasCoupons(before) && hasCoupons(now)) this.add(new HighlightedCouponsFetched())
    })
    if (unsubscribe) this.onClose(unsubscribe)
  }

  private async onFetched(_: MarketplaceFetched, emit: Emit<MarketplaceState>) {
    const offers = Promise.all([this.getFlashSale(emit), this.getCoupons(emit), this.getBanners(emit)])
    await load(emit, async () => {
      const [products, categories] = await Promise.all([
        this.shop.getProducts(),
        attempt(async () => accepted(await this.shop.getCategory())),
        withTimeout(OFFERS_TIMEOUT, offers).catch(() => {}),
      ])
      return { products: accepted(products), ...(categories && { marketplaceCategories: categories }) }
    })
    if (this.state.status === 'success') cartTotalBloc().fetchCartTotal()
  }

  private async getFlashSale(emit: Emit<MarketplaceState>): Promise<void> {
    await attempt(async () => {
      const sale = accepted(await this.shop.getFlashSalesStatus())
      emit({ flashSalesStatus: sale && !hasEnded(sale) ? sale : null })
    })
  }

  private async getCoupons(emit: Emit<MarketplaceState>): Promise<void> {
    emit({ couponAPIStatus: 'inProgress' })
    if (!this.dashboard || !hasCoupons(this.dashboard.state)) return
    await attempt(async () =>
      emit({ couponAPIStatus: 'success', coupons: accepted(await this.coupons.getCoupons('highlights')) }),
    )
  }

  private async getBanners(emit: Emit<MarketplaceState>): Promise<void> {
    const { profileId } = userRepository
    await attempt(async () => emit({ banners: accepted(await this.campaigns.getMarketplaceCampaignBanner(profileId)) }))
  }

  private onAddToCart({ product }: MarketplaceAddToCart, emit: Emit<MarketplaceState>) {
    return load(withStatusField('addToCartStatus', emit), () => addToCart(this.shop, product))
  }

  private onCouponScanned({ url }: MarketplaceCouponScanned, emit: Emit<MarketplaceState>) {
    return this.processCode(emit, async () => {
      const coupon = parseCouponCodeFromUrl(url)
      if (coupon?.code) return this.apply(coupon)
      if (!/^https?:\/\//i.test(url) || !URL.canParse(url)) throw notACoupon()
      return { couponCode: null, urlToOpenFromScanned: url }
    })
  }

  private async onOpened(_: MarketplaceOpened, emit: Emit<MarketplaceState>) {
    const { couponCode: code } = sessionBloc().state
    if (code === null) return
    sessionBloc().add(new SessionUpdated())
    await this.processCode(emit, () => this.apply({ code, metadata: null }))
  }

  private processCode(emit: Emit<MarketplaceState>, work: () => Promise<Partial<MarketplaceState>>): Promise<void> {
    return load(withStatusField('couponStatus', emit), work, (error) => ({
      errorMessage:
        error instanceof Refusal
          ? error.message.replaceAll('Error: ', '') || i18next.t('marketplacePage.couponError.INVALID_COUPON')
          : reasonOf(error),
    }))
  }

  private async apply({ code, metadata }: CouponQRCode): Promise<Partial<MarketplaceState>> {
    const applied = accepted(await this.coupons.applyCoupon(code, metadata, 'MARKETPLACE_SCAN'))
    if (!applied?.couponCode) throw notACoupon()
    void analyticsRepository.logCouponScannedEvent(applied.couponCode)
    return { couponCode: applied.couponCode, urlToOpenFromScanned: null }
  }
}

const notACoupon = () => new Refusal()

export const hasCoupons = ({ appFeatures }: { readonly appFeatures: readonly AppFeature[] }): boolean =>
  isFeatureEnabled(appFeatures, 'coupon')

export const shopController: TabController<MarketplaceBloc> = {
  create: (dashboard) => new MarketplaceBloc(dashboard),
  load: () => new MarketplaceFetched(),
  reloadsOn: ['tabTapped', 'appResumedLate', 'countryChanged', 'languageChanged', 'cartClosed', 'shopReopened'],
}
