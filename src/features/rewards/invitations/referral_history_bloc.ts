import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import type { ReferralHistory } from '../../../api/rewards/referral'
import { ReferralRepository } from '../../../api/rewards/referral_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'

export class GetReferralHistory extends EventOf<ReferralHistoryBloc> {}

export type ReferralHistoryState = LoadState & {
  readonly history: ReferralHistory | null
}

export class ReferralHistoryBloc extends Bloc<ReferralHistoryState> {
  constructor(private readonly referral = new ReferralRepository()) {
    super({ ...initialLoadState, history: null })
    this.on(GetReferralHistory, this.getReferralHistory, 'restartable')
  }

  private getReferralHistory(_: GetReferralHistory, emit: Emit<ReferralHistoryState>) {
    return load(emit, async () => ({ history: accepted(await this.referral.getReferralHistory()) }))
  }
}
