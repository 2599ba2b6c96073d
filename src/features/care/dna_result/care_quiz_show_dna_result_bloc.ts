import { AccountRepository } from '../../../api/accounts/account_repository'
import { CareRepository, isKitNotReady } from '../../../api/care/care_repository'
import type { DNAReportData } from '../../../api/care/dna_summary'
import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { areReportsReady } from '../../../session/kit_status'
import { userRepository } from '../../../session/user_repository'

export class CareQuizShowDnaResultLoaded extends EventOf<CareQuizShowDnaResultBloc> {}

export type CareQuizShowDnaResultState = LoadState & {
  readonly reports: readonly DNAReportData[]
  readonly isKitReady: boolean
}

export class CareQuizShowDnaResultBloc extends Bloc<CareQuizShowDnaResultState> {
  constructor(
    private readonly care = new CareRepository(),
    private readonly accounts = new AccountRepository(),
  ) {
    super({ ...initialLoadState, reports: [], isKitReady: false })
    this.on(CareQuizShowDnaResultLoaded, this.onLoaded, 'restartable')
  }

  private onLoaded(_: CareQuizShowDnaResultLoaded, emit: Emit<CareQuizShowDnaResultState>) {
    const { profileId, token } = userRepository
    if (profileId === null || token === null) return emit({ status: 'failure' })
    return load(emit, async () => {
      const [account, reports] = await Promise.all([
        this.accounts.getAccountByProfileId(profileId),
        this.loadReports(profileId),
      ])
      return { isKitReady: areReportsReady(accepted(account)?.kitStatus), reports }
    })
  }

  private async loadReports(profileId: number): Promise<readonly DNAReportData[]> {
    try {
      return accepted(await this.care.getDNAInfo(profileId))
    } catch (error) {
      if (isKitNotReady(error)) return []
      throw error
    }
  }
}
