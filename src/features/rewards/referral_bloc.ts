import { accepted, initialLoadState, type LoadState, load } from '../../api/load_and_send'
import type { PrivilegeInfo } from '../../api/rewards/referral'
import { ReferralRepository } from '../../api/rewards/referral_repository'
import type { Reward } from '../../api/rewards/reward'
import { Bloc, type Emit, EventOf } from '../../core/bloc'

export class OnReferralLoaded extends EventOf<ReferralBloc> {}

export type ReferralState = LoadState & {
  readonly privilege: PrivilegeInfo | null
  readonly rewards: readonly Reward[]
}

export class ReferralBloc extends Bloc<ReferralState> {
  constructor(private readonly referral = new ReferralRepository()) {
    super({ ...initialLoadState, privilege: null, rewards: [] })
    this.on(OnReferralLoaded, this.onReferralLoaded, 'restartable')
  }

  private onReferralLoaded(_: OnReferralLoaded, emit: Emit<ReferralState>) {
    return load(emit, async () => {
      const [privilege, rewards] = await Promise.all([
        this.referral.getReferralPrivilegeInfo(),
        this.referral.getListOfCoinRewardsNew(),
      ])
      return { privilege: accepted(privilege), rewards: accepted(rewards) ?? [] }
    })
  }
}
