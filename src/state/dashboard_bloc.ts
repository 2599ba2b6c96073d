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
import { sessionBloc } from '../authentication/session_bloc'
import { Bloc, type Emit, EventOf } from '../core/bloc'
import { wait, withinTime } from '../core/wait'
import { analyticsService } from '../platform/analytics_service'
import { AppConfig } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { attempt, logError } from '../telemetry/error_log'
import { type DashboardTab, dashboardTabs, mainTab } from './dashboard_tabs'
import { isWebShopCustomer, openWebShop } from './web_shop'

/** The dashboard opens on this tab. */
export class Initial extends EventOf<DashboardBloc, { tab: DashboardTab; checkPaymentStatus?: boolean }> {}
/** The subscription tab can begin with the form for the address. */
export class PageTapped extends EventOf<
  DashboardBloc,
  { tab: DashboardTab; forceOpenQR?: boolean; forceOpenShippingAddress?: boolean }
> {}
export class CheckUpgradePayment extends EventOf<DashboardBloc> {}
/** The member has seen how the payment for the upgrade ended. */
export class UpgradePackageIsViewed extends EventOf<DashboardBloc> {}
export class BannerClosed extends EventOf<DashboardBloc> {}
export class DoNotShowAnnouncementBannerChanged extends EventOf<DashboardBloc, { doNotShowAgain: boolean }> {}
/** The switches of the server may have changed. */
export class GetFeatureEnable extends EventOf<DashboardBloc> {}
/** The session has changed, such as when a slow start brings the profile only now. */
class SessionChanged extends EventOf<DashboardBloc> {}
/** The user comes back to the app. */
export class DashboardResumed extends EventOf<DashboardBloc> {}
/** This phone has shown an announcement and need not show it again. */
export class CreateAnnouncementHistoryEvent extends EventOf<DashboardBloc, { announcementId: number }> {}

type DashboardState = {
  /** The tabs are there from `success` on; the rest comes when it comes. */
  readonly status: 'initial' | 'inProgress' | 'success'
  readonly currentTab: DashboardTab
  /** The tab is to begin with the member's QR code. */
  readonly forceShowQRCode: boolean
  readonly forceOpenShippingAddress: boolean
  readonly appFeatures: readonly AppFeature[]
  /** Why they did not come; null also as long as there is no answer. */
  readonly featuresError: FailureReason
  /** They are being asked for anew. */
  readonly isReloading: boolean
  /** The current profile has a DNA kit. */
  readonly hasKit: boolean
  readonly velmorScanPrivacyData: VelmorScanPrivacyData | null
  readonly announcementsContent: readonly Announcement[]
  readonly showAnnouncementBanner: boolean
  readonly bannerId: number | null
  readonly bannerContent: BannerContent | null
  readonly doNotShowAgain: boolean
  readonly showPaymentCompletedDialog: boolean
  readonly showPaymentFailedDialog: boolean
  /** In the Care app: the consultation before the subscription is paid. Null until the servers have told. */
  readonly isPreConsultPaymentComplete: boolean | null
}

/** Something that the dashboard shows when it comes. Answers whether it has come. */
type Part = (emit: Emit<DashboardState>) => Promise<boolean>

/** How long the tabs wait for the switches of the server. */
const PATIENCE = 4000

/** Under these names analytics has known the tabs from the start. */
const screenNames: Readonly<Record<DashboardTab, string>> = {
  feed: 'feed_tab',
  report: 'report_tab',
  marketplace: 'marketplace_tab',
  profile: 'profile_tab',
  care: 'care_tab',
  subscription: 'setting_tab',
}

/** The home of the app: which tab is open, what the server has switched on, and what is shown over the tabs. */
export class DashboardBloc extends Bloc<DashboardState> {
  private readonly missing = new Set<Part>()
  private readonly seenAnnouncements = new Set<number>()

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
    this.on(BannerClosed, this.onBannerClosed)
    this.on(DoNotShowAnnouncementBannerChanged, ({ doNotShowAgain }, emit) => emit({ doNotShowAgain }))
    this.on(GetFeatureEnable, this.onGetFeatureEnable, 'restartable')
    this.on(DashboardResumed, this.onResumed, 'droppable')
    this.on(CreateAnnouncementHistoryEvent, this.onCreateAnnouncementHistory)
    this.on(SessionChanged, this.onSessionChanged)
    this.onClose(userRepository.onChange(() => this.add(new SessionChanged())))
    this.subscribe((_, now) => {
      userRepository.isVelmorScanReady = isVelmorScanVisible(now)
    })
  }

  private async onInitial({ tab, checkPaymentStatus = true }: Initial, emit: Emit<DashboardState>) {
    emit({ status: 'inProgress', hasKit: userRepository.kitId !== null })
    this.add(new PageTapped({ tab }))
    const features = this.askFor(this.getFeatures, emit)
    const announcements = attempt(() => this.getAnnouncement())
    void this.askFor(this.checkBannerStatus, emit)
    if (userRepository.token !== null) {
      if (checkPaymentStatus) this.add(new CheckUpgradePayment())
      void this.askFor(this.checkPreConsultPaymentStatus, emit)
    }
    await withinTime(PATIENCE, features).catch(() => {})
    emit({ status: 'success' })

    // The shop applies the coupon of a link that came before its user.
    if (AppConfig.isDNA && sessionBloc().state.couponCode !== null) {
      await wait(200)
      emit({ currentTab: 'marketplace' })
    }
    // Which of them are shown depends on the scan, and so on the switches.
    await features
    emit({ announcementsContent: (await announcements) ?? [] })
  }

  private onPageTapped(
    { tab: wanted, forceOpenQR = false, forceOpenShippingAddress = false }: PageTapped,
    emit: Emit<DashboardState>,
  ) {
    // Screens that both apps share may name a tab of the other one.
    const tab = dashboardTabs().includes(wanted) ? wanted : mainTab()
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
    this.loadScanTexts(emit)
  }

  private async onGetFeatureEnable(_: GetFeatureEnable, emit: Emit<DashboardState>) {
    emit({ isReloading: true, featuresError: null })
    await withinTime(PATIENCE, this.askFor(this.getFeatures, emit)).catch(() => {})
    emit({ isReloading: false })
  }

  private async askFor(part: Part, emit: Emit<DashboardState>): Promise<void> {
    const hasCome = await attempt(() => part.call(this, emit))
    if (hasCome) this.missing.delete(part)
    else this.missing.add(part)
  }

  /** A start without network need not cost more than the start. */
  private async onResumed(_: DashboardResumed, emit: Emit<DashboardState>) {
    await Promise.all([...this.missing].map((part) => this.askFor(part, emit)))
  }

  private async getFeatures(emit: Emit<DashboardState>): Promise<boolean> {
    try {
      emit({ appFeatures: accepted(await this.app.getFeatures(userRepository.profileId)) })
    } catch (error) {
      emit({ featuresError: reasonOf(error) })
      throw error
    }
    this.loadScanTexts(emit)
    return true
  }

  private loadScanTexts(emit: Emit<DashboardState>): void {
    if (isVelmorScanVisible(this.state) && !this.state.velmorScanPrivacyData) {
      void this.askFor(this.getVelmorScanPrivacy, emit)
    }
  }

  private async getVelmorScanPrivacy(emit: Emit<DashboardState>): Promise<boolean> {
    const { isSuccess, data } = await this.velmorScan.getVelmorScanPrivacy()
    emit({ velmorScanPrivacyData: data })
    return isSuccess
  }

  private async getAnnouncement(): Promise<readonly Announcement[]> {
    if (!AppConfig.isDNA) return []
    const { fcmToken } = await describeDevice() // at a cold start, the phone may not know its token yet
    if (!fcmToken) return []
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
    if (isDismissed === null) void attempt(() => this.app.viewBanner(id, profileId))
    if (content?.type === 'banner' && !isDismissed) {
      emit({ showAnnouncementBanner: true, bannerContent: content, bannerId: id })
    }
    return true
  }

  private onBannerClosed(_: BannerClosed, emit: Emit<DashboardState>) {
    emit({ showAnnouncementBanner: false })
    const { bannerId, doNotShowAgain } = this.state
    if (doNotShowAgain && bannerId !== null) {
      void attempt(() => this.app.dismissBanner(bannerId, userRepository.profileId))
    }
  }

  /** Whether the payment that makes the kit a premium one has gone through meanwhile. */
  private async checkPaymentStatus(emit: Emit<DashboardState>): Promise<void> {
    const { token, kitCode } = userRepository
    if (!AppConfig.isDNA || token === null || !kitCode) return
    await wait(1000)
    const reply = await attempt(() => this.payments.getPaymentStatus(kitCode))
    if (userRepository.kitCode !== kitCode) return
    const tell = (isPremium: boolean) =>
      authenticationBloc().add(new UpgradePremium({ isPremium, canUpgradePackage: false }))
    switch (reply?.data) {
      case 'COMPLETED':
        void analyticsRepository.logUpgradePremiumEvent()
        tell(true)
        return emit({ showPaymentCompletedDialog: true })
      case 'FAILED':
        return emit({ showPaymentFailedDialog: true })
      case 'WAITING':
        return tell(false)
      case 'UPGRADED':
        return tell(true)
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

  private async onCreateAnnouncementHistory({ announcementId }: CreateAnnouncementHistoryEvent) {
    const { fcmToken } = userRepository
    if (!fcmToken || this.seenAnnouncements.has(announcementId)) return
    this.seenAnnouncements.add(announcementId)
    await attempt(() => this.announcements.createAnnouncementHistory(fcmToken, announcementId))
  }
}

/** The scan of menus has its place in the tab bar. */
export function isVelmorScanVisible({ hasKit, appFeatures }: DashboardState): boolean {
  return AppConfig.isDNA && hasKit && isFeatureEnabled(appFeatures, 'velmorScan')
}

/** What the feature tour says about the scan; null when there is no tour. */
export function velmorScanTooltip(state: DashboardState): Announcement | null {
  if (!isVelmorScanVisible(state)) return null
  const isTooltip = ({ type, key }: Announcement) => type === 'tooltip' && key === 'navigation_bar_velmor_scan'
  return state.announcementsContent.find(isTooltip) ?? null
}

export function dialogAnnouncementContents({ announcementsContent }: DashboardState): readonly Announcement[] {
  return announcementsContent.filter(({ type }) => type === 'dialog')
}
