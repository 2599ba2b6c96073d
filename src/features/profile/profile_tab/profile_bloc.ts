import type { Account } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { ReferralRepository } from '../../../api/rewards/referral_repository'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { AppConfig } from '../../../session/build_settings'
import type { TabController } from '../../../state/tab_controllers'
import { attempt } from '../../../telemetry/error_log'

/** The page shows the profile in `saved` until the server has responded. */
export class ProfileFetched extends EventOf<ProfileBloc, { saved?: Account }> {}

export type ProfileState = LoadState & {
  readonly profile: Account | null
  readonly hasRewards: boolean
}

export class ProfileBloc extends Bloc<ProfileState> {
  constructor(
    private readonly accounts = new AccountRepository(),
    private readonly referral = new ReferralRepository(),
  ) {
    super({ ...initialLoadState, profile: null, hasRewards: false })
    this.on(ProfileFetched, this.onFetched, 'restartable')
  }

  private async onFetched({ saved }: ProfileFetched, emit: Emit<ProfileState>) {
    if (saved) emit({ profile: saved })
    const rewards = AppConfig.isDNA && attempt(() => this.referral.getListOfCoinRewardsNew())
    await load(emit, async () => {
      const profile = await loadCurrentProfile(this.accounts)
      if (!profile) throw new Error('No profile is selected')
      return { profile }
    })
    const reply = await rewards
    if (reply) emit({ hasRewards: reply.isSuccess && reply.data !== null })
  }
}

export const profileController: TabController<ProfileBloc> = {
  create: () => new ProfileBloc(),
  load: () => new ProfileFetched(),
  // The server translates the ethnicities, and an order changes the number of coins.
  reloadsOn: ['languageChanged', 'shopReopened'],
}
