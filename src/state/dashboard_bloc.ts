import { type AppFeature, isFeatureEnabled } from '../api/app/app_feature'
import { AppRepository } from '../api/app/app_repository'
import type { BannerContent } from '../api/app/banner'
import { CareRepository } from '../api/care/care_repository'
import { PaymentRepository } from '../api/dna/payment_repository'
import { accepted, type FailureReason, reasonOf } from '../api/load_and_send'
import { type VelmorScanPrivacyData, VelmorScanRepository } from '../api/menu_scan/velmor_scan_repository'
import type { Announcement } from '../api/notifications/announcement'
import { AnnouncementRepository } from '../api/notifications/announcement_repository'
import { authenticationBloc, UpgradePremium } from '../authentication/authentication_bloc'
import { describeDevice } from '../authentication/push_registration'
import { SessionUpdated, sessionBloc } from '../authentication/session_bloc'
import { Bloc, type Emit, EventOf } from '../core/bloc'
import { wait, withTimeout } from '../core/wait'
import { analyticsService } from '../platform/analytics_service'
import { AppConfig } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { attempt, logError } from '../telemetry/error_log'
import { type DashboardTab, dashboardTabs, mainTab, SCAN_POSITION, tabOfIndex } from './dashboard_tabs'
import { isWebShopCustomer, openWebShop } from './web_shop'

/** Opens the dashboard with this tab, or with the tab at this position in the tab bar. */
export class Initial extends EventOf<DashboardBloc, { tab: DashboardTab | number; checkPaymentStatus?: boolean }> {}
/** Opens a tab. With `forceOpenShippingAddress`, also opens the address form. */
export class PageTapped extends EventOf<
  DashboardBloc,
  { tab: DashboardTab; forceOpenQR?: boolean; forceOpenShippingAddress?: boolean }
> {}
export class CheckUpgradePayment extends EventOf<DashboardBloc> {}
/** The member has seen the result of the payment for the premium upgrade. */
export class UpgradePackageIsViewed extends EventOf<DashboardBloc> {}
export class BannerClosed extends EventOf<DashboardBloc> {}
export class BannerShown extends EventOf<DashboardBloc> {}
export class DoNotShowAnnouncementBannerChanged extends EventOf<DashboardBloc, { doNotShowAgain: boolean }> {}
/** Reloads `appFeatures`. */
export class GetFeatureEnable extends EventOf<DashboardBloc> {}
class SessionChanged extends EventOf<DashboardBloc> {}
/** Repeats the failed requests of the dashboard. */
export class DashboardResumed extends EventOf<DashboardBloc> {}
/** Tells the server not to send this announcement to this device again. */
export class CreateAnnouncementHistoryEvent extends EventOf<DashboardBloc, { announcementId: number }> {}

type DashboardState = {
  /** `success`: the tabs are ready, but other data may still be loading. */
  readonly status: 'initial' | 'inProgress' | 'success'
  readonly currentTab: DashboardTab
  readonly forceShowQRCode: boolean
  readonly forceOpenShippingAddress: boolean
  readonly appFeatures: readonly AppFeature[]
  /** Why `appFeatures` could not be loaded. */
  readonly featuresError: FailureReason
  /** True while `appFeatures` are being reloaded. */
  readonly isReloading: boolean
  readonly hasKit: boolean
  readonly velmorScanPrivacyData: VelmorScanPrivacyData | null
  readonly announcementsContent: readonly Announcement[]
  readonly showAnnouncementBanner: boolean
  readonly bannerId: number | null
  readonly bannerContent: BannerContent | null
  readonly doNotShowAgain: boolean
  readonly showPaymentCompletedDialog: boolean
  readonly showPaymentFailedDialog: boolean
  /** Null until the server has responded. */
  readonly isPreConsultPaymentComplete: boolean | null
}

/** Loads a part of the state. Resolves to false if the server rejects the request. */
type Loader = (emit: Emit<DashboardState>) => Promise<boolean>

/** Maximum time that the tabs wait for `appFeatures`. */
const FEATURES_TIMEOUT_MS = 4000

/** Screen names in analytics. Don't change them, or old and new statistics can't be compared. */
const screenNames: Readonly<Record<DashboardTab, string>> = {
  feed: 'feed_tab',
  report: 'report_tab',
  marketplace: 'marketplace_tab',
  profile: 'profile_tab',
  care: 'care_tab',
  subscription: 'setting_tab',
}

/** Banners that the user has closed since the app started. A new dashboard must not show them again. */
const closedBanners = new Set<number>()

/** Resolves when all requests that mark announcements as seen have ended. */
let seenAnnouncementsSaved: Promise<unknown> = Promise.resolve()

export class DashboardBloc extends Bloc<DashboardState> {
  private readonly failedLoaders = new Set<Loader>()
  private readonly seenAnnouncements = new Set<number>()
  private unviewedBannerId: number | null = null

  constructor(
    private readonly app = new AppRepository(),
    private readonly care = new CareRepository(),
    private readonly payments = new PaymentRepository(),
    private readonly velmorScan = new VelmorScanRepository(),
    private readonly announcements = new AnnouncementRepository(),
  ) {
    super({
      status: 'initial',
      currentTab: 'feed',
      forceShowQRCode: false,
      forceOpenShippingAddress: false,
      appFeatures: [],
      featuresError: null,
      isReloading: false,
      hasKit: false,
      velmorScanPrivacyData: null,
      announcementsContent: [],
      showAnnouncementBanner: false,
      bannerId: null,
      bannerContent: null,
      doNotShowAgain: false,
      showPaymentCompletedDialog: false,
      showPaymentFailedDialog: false,
      isPreConsultPaymentComplete: null,
    })
    this.on(Initial, this.onInitial, 'droppable')
    this.on(PageTapped, this.onPageTapped)
    this.on(CheckUpgradePayment, (_, emit) => this.checkPaymentStatus(emit), 'droppable')
    this.on(UpgradePackageIsViewed, this.onUpgradePackageIsViewed)
    this.on(BannerShown, this.onBannerShown)
    this.on(BannerClosed, this.onBannerClosed)
    this.on(DoNotShowAnnouncementBannerChanged, ({ doNotShowAgain }, emit) => emit({ doNotShowAgain }))
    this.on(GetFeatureEnable, this.onGetFeatureEnable, 'restartable')
    this.on(DashboardResumed, this.onResumed, 'droppable')
    this.on(CreateAnnouncementHistoryEvent, this.onCreateAnnouncementHistory)
    this.on(SessionChanged, this.onSessionChanged)
    this.onClose(userRepository.onChange(() => this.add(new SessionChanged())))
    this.subscribe((_, now) => {
      userRepository.isVelmorScanReady = hasPlaceForVelmorScan(now)
    })
  }

  private async onInitial({ tab, checkPaymentStatus = true }: Initial, emit: Emit<DashboardState>) {
    emit({ status: 'inProgress', hasKit: userRepository.kitId !== null })
    const findTab = () => (typeof tab === 'number' ? tabOfIndex(tab) : tab)
    // Without the menu scan, the tabs after it have other positions.
    const dependsOnFeatures = typeof tab === 'number' && tab > SCAN_POSITION && hasPlaceForVelmorScan(this.state)
    if (!dependsOnFeatures) this.add(new PageTapped({ tab: findTab() }))
    const features = this.load(this.getFeatures, emit)
    const announcements = attempt(() => this.getAnnouncement())
    void this.load(this.checkBannerStatus, emit)
    if (userRepository.token !== null) {
      if (checkPaymentStatus) this.add(new CheckUpgradePayment())
      void this.load(this.checkPreConsultPaymentStatus, emit)
    }
    await withTimeout(FEATURES_TIMEOUT_MS, features).catch(() => {})
    emit({ status: 'success' })
    // Unless the user has opened another tab in the meantime.
    if (dependsOnFeatures && this.state.currentTab === 'feed') this.add(new PageTapped({ tab: findTab() }))

    // If the user has opened a link with a coupon, open the shop, which applies the coupon.
    const hasCoupon = AppConfig.isDNA && sessionBloc().state.couponCode !== null
    if (hasCoupon && isShopClosed(this.state)) {
      sessionBloc().add(new SessionUpdated())
    } else if (hasCoupon) {
      await wait(200)
      emit({ currentTab: 'marketplace' })
    }
    // Wait for the features, because some announcements are only shown if a feature is enabled.
    await features
    emit({ announcementsContent: (await announcements) ?? [] })
  }

  private onPageTapped(
    { tab: requestedTab, forceOpenQR = false, forceOpenShippingAddress = false }: PageTapped,
    emit: Emit<DashboardState>,
  ) {
    // Some tabs exist only in the DNA app, and some only in the Care app.
    const tab = dashboardTabs().includes(requestedTab) ? requestedTab : mainTab()
    if (tab === 'marketplace' && isWebShopCustomer()) return openWebShop()
    emit({
      currentTab: tab,
      forceShowQRCode: forceOpenQR,
      forceOpenShippingAddress,
      showPaymentCompletedDialog: false,
      showPaymentFailedDialog: false,
    })
    void analyticsService.logScreenView(screenNames[tab])
  }

  private onSessionChanged(_: SessionChanged, emit: Emit<DashboardState>) {
    const hasKit = userRepository.kitId !== null
    if (this.state.status === 'initial' || hasKit === this.state.hasKit) return
    emit({ hasKit })
    this.loadScanPrivacyData(emit)
  }

  private async onGetFeatureEnable(_: GetFeatureEnable, emit: Emit<DashboardState>) {
    emit({ isReloading: true, featuresError: null })
    await withTimeout(FEATURES_TIMEOUT_MS, this.load(this.getFeatures, emit)).catch(() => {})
    emit({ isReloading: false })
  }

  private async load(loader: Loader, emit: Emit<DashboardState>): Promise<void> {
    const isLoaded = await attempt(() => loader.call(this, emit))
    if (isLoaded) this.failedLoaders.delete(loader)
    else this.failedLoaders.add(loader)
  }

  private async onResumed(_: DashboardResumed, emit: Emit<DashboardState>) {
    await Promise.all([...this.failedLoaders].map((loader) => this.load(loader, emit)))
  }

  private async getFeatures(emit: Emit<DashboardState>): Promise<boolean> {
    try {
      emit({ appFeatures: accepted(await this.app.getFeatures(userRepository.profileId)) })
    } catch (error) {
      emit({ featuresError: reasonOf(error) })
      throw error
    }
    this.loadScanPrivacyData(emit)
    return true
  }

  private loadScanPrivacyData(emit: Emit<DashboardState>): void {
    if (isVelmorScanVisible(this.state) && !this.state.velmorScanPrivacyData) {
      void this.load(this.getVelmorScanPrivacy, emit)
    }
  }

  private async getVelmorScanPrivacy(emit: Emit<DashboardState>): Promise<boolean> {
    const { isSuccess, data } = await this.velmorScan.getVelmorScanPrivacy()
    emit({ velmorScanPrivacyData: data })
    return isSuccess
  }

  private async getAnnouncement(): Promise<readonly Announcement[]> {
    if (!AppConfig.isDNA) return []
    const { fcmToken } = await describeDevice() // `userRepository.fcmToken` may still be null
    if (!fcmToken) return []
    await seenAnnouncementsSaved
    const { isSuccess, data } = await this.announcements.getAnnouncement(fcmToken)
    return isSuccess ? data : []
  }

  private async checkBannerStatus(emit: Emit<DashboardState>): Promise<boolean> {
    const { profileId } = userRepository
    const { isSuccess, data: banner } = await this.app.getBanner(profileId)
    if (!banner) return isSuccess
    const { id, content, isDismissed } = banner
    if (id === null) {
      void logError('Banner ID is null')
      return true
    }
    if (isDismissed === null) this.unviewedBannerId = id
    // The app doesn't show other types, but still reports them as viewed.
    if (content?.type !== 'banner') this.onBannerShown()
    else if (!isDismissed && !closedBanners.has(id)) {
      emit({ showAnnouncementBanner: true, bannerContent: content, bannerId: id })
    }
    return true
  }

  private onBannerShown(): void {
    const id = this.unviewedBannerId
    if (id === null) return
    this.unviewedBannerId = null
    void attempt(() => this.app.viewBanner(id, userRepository.profileId))
  }

  private onBannerClosed(_: BannerClosed, emit: Emit<DashboardState>) {
    emit({ showAnnouncementBanner: false })
    const { bannerId, doNotShowAgain } = this.state
    if (bannerId === null) return
    closedBanners.add(bannerId)
    if (doNotShowAgain) void attempt(() => this.app.dismissBanner(bannerId, userRepository.profileId))
  }

  /** Checks the payment for the premium upgrade. */
  private async checkPaymentStatus(emit: Emit<DashboardState>): Promise<void> {
    const { token, kitCode } = userRepository
    if (!AppConfig.isDNA || token === null || !kitCode) return
    await wait(1000)
    const reply = await attempt(() => this.payments.getPaymentStatus(kitCode))
    if (userRepository.kitCode !== kitCode) return
    const setPremium = (isPremium: boolean) =>
      authenticationBloc().add(new UpgradePremium({ isPremium, canUpgradePackage: false }))
    switch (reply?.data) {
      case 'COMPLETED':
        void analyticsRepository.logUpgradePremiumEvent()
        setPremium(true)
        return emit({ showPaymentCompletedDialog: true })
      case 'FAILED':
        return emit({ showPaymentFailedDialog: true })
      case 'WAITING':
        return setPremium(false)
      case 'UPGRADED':
        return setPremium(true)
    }
  }

  private onUpgradePackageIsViewed(_: UpgradePackageIsViewed, emit: Emit<DashboardState>) {
    const { token, kitCode } = userRepository
    if (token !== null && kitCode) void attempt(() => this.payments.updatePackageIsView(kitCode))
    emit({ showPaymentCompletedDialog: false, showPaymentFailedDialog: false })
  }

  private async checkPreConsultPaymentStatus(emit: Emit<DashboardState>): Promise<boolean> {
    const { profileId } = userRepository
    if (!AppConfig.isCare || profileId === null) return true
    const { isSuccess, data } = await this.care.getPreConsultPaymentStatus(profileId)
    if (isSuccess) emit({ isPreConsultPaymentComplete: data.status === true })
    return isSuccess
  }

  private onCreateAnnouncementHistory({ announcementId }: CreateAnnouncementHistoryEvent): void {
    const { fcmToken } = userRepository
    if (!fcmToken || this.seenAnnouncements.has(announcementId)) return
    this.seenAnnouncements.add(announcementId)
    const saved = attempt(() => this.announcements.createAnnouncementHistory(fcmToken, announcementId))
    seenAnnouncementsSaved = Promise.all([seenAnnouncementsSaved, saved])
  }
}

export function isVelmorScanVisible({ hasKit, appFeatures }: DashboardState): boolean {
  return AppConfig.isDNA && hasKit && isFeatureEnabled(appFeatures, 'velmorScan')
}

/** Returns true if the server has disabled the shop. */
export function isShopClosed({ appFeatures }: Pick<DashboardState, 'appFeatures'>): boolean {
  return appFeatures.length > 0 && !isFeatureEnabled(appFeatures, 'marketplace')
}

/** While the dashboard is loading, there is space for the menu scan, so that the tabs don't move later. */
export function hasPlaceForVelmorScan(state: DashboardState): boolean {
  return isVelmorScanVisible(state) || (AppConfig.isDNA && state.hasKit && state.status !== 'success')
}

/** Returns the text for the feature tour about the menu scan. */
export function velmorScanTooltip(state: DashboardState): Announcement | null {
  if (!isVelmorScanVisible(state)) return null
  const isTooltip = ({ type, key }: Announcement) => type === 'tooltip' && key === 'navigation_bar_velmor_scan'
  return state.announcementsContent.find(isTooltip) ?? null
}

export function dialogAnnouncementContents({ announcementsContent }: DashboardState): readonly Announcement[] {
  return announcementsContent.filter(({ type }) => type === 'dialog')
}
