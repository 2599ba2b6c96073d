import { type AccountPartnerData, analyticsOf } from '../../../api/accounts/account'
import type { CampaignBannerData } from '../../../api/campaigns/campaign_banner'
import { CampaignRepository } from '../../../api/campaigns/campaign_repository'
import { KitRepository } from '../../../api/dna/kit_repository'
import type { Report, ReportGroup } from '../../../api/dna/report'
import { ReportRepository } from '../../../api/dna/report_repository'
import { accepted, type FailureReason, type LoadState, load, notLoaded, reasonOf } from '../../../api/load_and_send'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { ServerDate } from '../../../core/server_date'
import { withinTime } from '../../../core/wait'
import { areReportsReady } from '../../../session/kit_status'
import { userRepository } from '../../../session/user_repository'
import type { TabController } from '../../../state/tab_controllers'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt, logError } from '../../../telemetry/error_log'

/** The dashboard itself looks for the payment, whatever stands here. */
export class ReportFetched extends EventOf<ReportBloc, { checkPaymentStatus?: boolean }> {}

/** The way of a kit from the post to the reports. */
const steps = ['registered', 'arrivedAtVelmor', 'arrivedAtLab', 'reportIsReady'] as const

export interface TrackingModel {
  readonly step: (typeof steps)[number]
  /** "DONE", "PROCESSING", or something else for a step that is still to come. */
  readonly status: string | null
  readonly date: ServerDate | null
}

/** A report whose subject is known. */
export type ReportModel = Report & { readonly product: NonNullable<Report['product']> }
export type GroupReport = Omit<ReportGroup, 'reports'> & { readonly reports: readonly ReportModel[] }

export type ReportState = LoadState & {
  /** The profile has no kit, and the server nothing to show in its place. */
  readonly isKitNotFound: boolean
  readonly groupReports: readonly GroupReport[]
  /** Empty as soon as the reports are ready. */
  readonly trackings: readonly TrackingModel[]
  /** Why nobody knows where the kit is; undefined when that is known, or no kit is on its way. */
  readonly trackingError: FailureReason | undefined
  readonly partnerData: AccountPartnerData | null
  readonly packageName: string | null
  readonly campaignBannerData: CampaignBannerData | null
  /** Whether the profile had the premium package when the reports were requested. */
  readonly isPremium: boolean
}

/** How long the reports wait for what stands above them, so that the page need not jump. */
const PATIENCE = 1000

/** What the tab with the reports shows of the current profile, or to a guest. */
export class ReportBloc extends Bloc<ReportState> {
  constructor(
    private readonly reports = new ReportRepository(),
    private readonly kits = new KitRepository(),
    private readonly campaigns = new CampaignRepository(),
  ) {
    super({
      ...notLoaded,
      isKitNotFound: false,
      groupReports: [],
      trackings: [],
      trackingError: undefined,
      partnerData: null,
      packageName: null,
      campaignBannerData: null,
      isPremium: false,
    })
    this.on(ReportFetched, this.onFetched, 'restartable')
  }

  private onFetched(_: ReportFetched, emit: Emit<ReportState>) {
    const extras = Promise.all([
      attempt(() => this.followKit(emit)),
      attempt(async () => {
        const { isSuccess, data } = await this.campaigns.getCampaignBanner(userRepository.profileId)
        if (isSuccess && data) emit({ campaignBannerData: data })
      }),
    ])
    const { isPremium } = userRepository
    return load(emit, async () => {
      const reports = await this.getReports()
      await withinTime(PATIENCE, extras).catch(() => {})
      return { ...reports, isPremium }
    })
  }

  private async getReports(): Promise<Partial<ReportState>> {
    const { isGuest, publicAccountId, profileId } = userRepository
    const id = isGuest ? publicAccountId : profileId
    if (id === null) throw new Error('Nobody is there whose reports could be shown')
    const reply = await (typeof id === 'string'
      ? this.reports.getReportByPublicAccount(id)
      : this.reports.getReportV2(id))
    if (reply.status === 'error' && reply.code === 'KIT_NOT_FOUND') return { isKitNotFound: true }
    const groupReports = accepted(reply).map((group) => ({ ...group, reports: group.reports.filter(hasProduct) }))
    return { isKitNotFound: false, groupReports }
  }

  /** Takes over what the server knows of the profile, and where its kit is. */
  private async followKit(emit: Emit<ReportState>): Promise<void> {
    const profile = await attempt(() => loadCurrentProfile())
    if (profile) {
      const { partner, packageName } = profile
      emit({ ...(partner && { partnerData: partner }), ...(packageName !== null && { packageName }) })
      void analyticsRepository.setUserProperty(analyticsOf(profile))
    }
    const { kitCode } = userRepository
    const isOnItsWay = kitCode !== null && kitCode !== '' && !areReportsReady(profile?.kitStatus)
    try {
      const kit = isOnItsWay ? accepted(await this.kits.getTracking(kitCode)) : null
      const tracking = areReportsReady(kit?.status) ? null : kit?.tracking
      emit({
        trackingError: undefined,
        trackings: tracking
          ? steps.map((step) => ({
              step,
              status: tracking[step]?.status ?? null,
              date: tracking[step]?.date ?? null,
            }))
          : [],
      })
    } catch (error) {
      void logError(error)
      emit({ trackingError: areReportsReady(userRepository.kitStatus) ? undefined : reasonOf(error) })
    }
  }
}

export const reportController: TabController<ReportBloc> = {
  create: () => new ReportBloc(),
  load: () => new ReportFetched(),
  loadsAnewWhen: ['tabTapped', 'appResumedLate', 'countryChanged', 'languageChanged', 'premiumChanged'],
}

const hasProduct = (report: Report): report is ReportModel => report.product !== null
