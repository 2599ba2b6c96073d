import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { ReferralRepository } from '../../../api/rewards/referral_repository'
import { memberPurse, rememberSeen } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { recordOf } from '../reward/reward_bloc'
import { type CoinTransaction, readEarning, readSpending } from './coin_transaction'

export class OnVelmorCoinsHistoryLoaded extends EventOf<VelmorCoinsHistoryBloc> {}

export type VelmorCoinsHistoryState = LoadState & {
  readonly earning: readonly CoinTransaction[]
  readonly spending: readonly CoinTransaction[]
}

export class VelmorCoinsHistoryBloc extends Bloc<VelmorCoinsHistoryState> {
  constructor(private readonly referral = new ReferralRepository()) {
    super({ ...initialLoadState, earning: [], spending: [] })
    this.on(OnVelmorCoinsHistoryLoaded, this.onVelmorCoinsHistoryLoaded, 'restartable')
  }

  private onVelmorCoinsHistoryLoaded(_: OnVelmorCoinsHistoryLoaded, emit: Emit<VelmorCoinsHistoryState>) {
    return load(emit, async () => {
      const [spending, earning] = await Promise.all([
        this.referral.getVelmorCoinsHistory('spending'),
        this.referral.getVelmorCoinsHistory('earning'),
      ])
      const spendings = accepted(spending) ?? []
      void rememberSeen(memberPurse('coins'), spendings.map(recordOf))
      return {
        spending: spendings.flatMap(readSpending),
        earning: (accepted(earning) ?? []).flatMap(readEarning),
      }
    })
  }
}
