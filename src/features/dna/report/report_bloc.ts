import { type AccountPartnerData, analyticsOf } from '../../../api/accounts/account'
import type { CampaignBannerData } from '../../../api/campaigns/campaign_banner'
import { CampaignRepository } from '../../../api/campaigns/campaign_repository'
import { KitRepository } from '../../../api/dna/kit_repository'
import type { Report, ReportGroup } from '../../../api/dna/report'
import { ReportRepository } from '../../../api/dna/report_repository'
import { accepted, initialLoadState, type LoadState, load, reasonOf } from '../../../api/load_and_send'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { ServerDate } from '../../../core/server_date'
import { withTimeout } from '../../../core/wait'
import { areReportsReady } from '../../../session/kit_status'
import { userRepository } from '../../../session/user_repository'
import type { TabController } from '../../../state/tab_controllers'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt, logError } from '../../../telemetry/error_log'

export class ReportFetched extends EventOf<ReportBloc, { checkPaymentStatus?: boolean }> {}

const trackingSteps = ['registered', 'arrivedAtVelmor', 'arrivedAtLab', 'reportIsReady'] as const

export interface TrackingModel {
  readonly step: (typeof trackingSteps)[number]
  /** "DONE", "PROCESSING", or any other value for a step that has not started. */
  readonly status: string | null
  readonly date: ServerDate | null
}

/** A report with a product. The app does not show other reports. */
export type ReportModel = Report & { readonly product: NonNullable<Report['product']> }
export type GroupReport = Omit<ReportGroup, 'reports'> & { readonly reports: readonly ReportModel[] }

export type ReportState = LoadState & {
  /** True if there are no reports, because the profile has no kit. */
  readonly isKitNotFound: boolean
  readonly groupReports: readonly GroupReport[]
  /** Progress of the kit. Empty if the reports are ready, or if there is no kit. */
  readonly trackings: readonly TrackingModel[]
  /** True if the progress could not be loaded because the connection was lost. */
  readonly hasTrackingFailed: boolean
  readonly partnerData: AccountPartnerData | null
  readonly packageName: string | null
  readonly campaignBannerData: CampaignBannerData | null
  /** True if the profile had the premium package when the reports were requested. */
  readonly isPremium: boolean
}

/**
 * The page waits this number of milliseconds for the content above the reports. The reports would move down if this
 * content appeared later.
 */
const EXTRAS_TIMEOUT = 1000

export class ReportBloc extends Bloc<ReportState> {
  constructor(
    private readonly reports = new ReportRepository(),
    private readonly kits = new KitRepository(),
    private readonly campaigns = new CampaignRepository(),
  ) {
    super({
      ...initialLoadState,
      isKitNotFound: false,
      groupReports: [],
      trackings: [],
      hasTrackingFailed: false,
      partnerData: null,
      packageName: null,
      campaignBannerData: null,
      isPremium: false,
    })
    this.on(ReportFetched, this.onFetched, 'restartable')
  }

  private onFetched(_: ReportFetched, emit: Emit<ReportState>) {
    const extras = Promise.all([
      attempt(() => this.loadProfileAndTracking(emit)),
      attempt(async () => {
        const { isSuccess, data } = await this.campaigns.getCampaignBanner(userRepository.profileId)
        if (isSuccess && data) emit({ campaignBannerData: data })
      }),
    ])
    const { isPremium } = userRepository
    return load(emit, async () => {
      const reports = await this.getReports()
      await withTimeout(EXTRAS_TIMEOUT, extras).catch(() => {})
      return { ...reports, isPremium }
    })
  }

  private async getReports(): Promise<Partial<ReportState>> {
    const { isGuest, publicAccountId, profileId } = userRepository
    const id = isGuest ? publicAccountId : profileId
    if (id === null) throw new Error('There is no profile and no guest account')
    const reply = await (typeof id === 'string'
      ? this.reports.getReportByPublicAccount(id)
      : this.reports.getReportV2(id))
    if (reply.status === 'error' && reply.code === 'KIT_NOT_FOUND') return { isKitNotFound: true }
    const groupReports = accepted(reply).map((group) => ({ ...group, reports: group.reports.filter(hasProduct) }))
    return { isKitNotFound: false, groupReports }
  }

  private async loadProfileAndTracking(emit: Emit<ReportState>): Promise<void> {
    const profile = await attempt(() => loadCurrentProfile())
    if (profile) {
      const { partner, packageName } = profile
      emit({ ...(partner && { partnerData: partner }), ...(packageName !== null && { packageName }) })
      void analyticsRepository.setUserProperty(analyticsOf(profile))
    }
    const { kitCode } = userRepository
    const hasTracking = kitCode !== null && kitCode !== '' && !areReportsReady(profile?.kitStatus)
    try {
      const kit = hasTracking ? accepted(await this.kits.getTracking(kitCode)) : null
      const tracking = areReportsReady(kit?.status) ? null : kit?.tracking
      emit({
        hasTrackingFailed: false,
        trackings: tracking
          ? trackingSteps.map((step) => ({
              step,
              status: tracking[step]?.status ?? null,
              date: tracking[step]?.date ?? null,
            }))
          : [],
      })
    } catch (error) {
      void logError(error)
      const isConnectionLost = reasonOf(error) === null
      if (isConnectionLost) emit({ hasTrackingFailed: !areReportsReady(userRepository.kitStatus) })
      else emit({ hasTrackingFailed: false, trackings: [] })
    }
  }
}

export const reportController: TabController<ReportBloc> = {
  create: () => new ReportBloc(),
  load: () => new ReportFetched(),
  reloadsOn: ['tabTapped', 'appResumedLate', 'countryChanged', 'languageChanged', 'premiumChanged'],
}

const hasProduct = (report: Report): report is ReportModel => report.product !== null
