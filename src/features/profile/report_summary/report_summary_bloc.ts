import i18next from 'i18next'
import { AccountRepository } from '../../../api/accounts/account_repository'
import type { ConsentStatusesData } from '../../../api/accounts/consent'
import { ReportRepository } from '../../../api/dna/report_repository'
import { accepted, loadPage, Refusal, send } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { areReportsReady } from '../../../session/kit_status'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import type { FormStatus } from '../../../ui/inputs/input'

export class Started extends EventOf<ReportSummaryBloc> {}
export class SetLanguageEvent extends EventOf<ReportSummaryBloc, { language: SummaryLanguage }> {}
export class DownloadReportSummary extends EventOf<ReportSummaryBloc> {}

type SummaryLanguage = 'en' | 'th'

export type ReportSummaryState = {
  readonly pageStatus: ApiStatus
  readonly kitCode: string | null
  readonly packageName: string | null
  readonly consentStatuses: ConsentStatusesData | null
  readonly selectedLanguage: SummaryLanguage
  readonly status: FormStatus
  readonly errorMessage: string | null
}

/** Asks the server to send the user an email with a summary of all reports. */
export class ReportSummaryBloc extends Bloc<ReportSummaryState> {
  constructor(
    private readonly accounts = new AccountRepository(),
    private readonly reports = new ReportRepository(),
  ) {
    super({
      pageStatus: 'initial',
      kitCode: null,
      packageName: null,
      consentStatuses: null,
      selectedLanguage: userRepository.locale === 'th' ? 'th' : 'en',
      status: 'pure',
      errorMessage: '',
    })
    this.on(Started, this.onStarted, 'restartable')
    this.on(SetLanguageEvent, ({ language }, emit) => emit({ selectedLanguage: language }))
    this.on(DownloadReportSummary, this.onDownloadReportSummary, 'droppable')
  }

  private onStarted(_: Started, emit: Emit<ReportSummaryState>) {
    return loadPage(emit, async () => {
      const [profile, consents] = await Promise.all([
        loadCurrentProfile(this.accounts),
        this.accounts.getConsentStatuses(),
      ])
      if (!profile || !areReportsReady(profile.kitStatus)) {
        throw new Refusal({ message: i18next.t('reportSummary.notReady') })
      }
      const { kitCode, packageName } = profile
      return { kitCode, packageName, consentStatuses: accepted(consents) }
    })
  }

  private onDownloadReportSummary(_: DownloadReportSummary, emit: Emit<ReportSummaryState>) {
    const { kitCode, packageName, selectedLanguage } = this.state
    return send(emit, async () => {
      if (!kitCode) throw new Error('The profile has no kit')
      accepted(await this.reports.requestSummaryPDF(kitCode, selectedLanguage))
      void analyticsRepository.logDownloadReportSummaryEvent(packageName ?? '')
    })
  }
}

/** True if the user has given consent for every report. The summary needs all these consents. */
export function isCanDownloadReport({ consentStatuses }: ReportSummaryState): boolean {
  return consentStatuses?.consentStatuses.every(({ consentStatus }) => consentStatus === true) ?? false
}
