import { CareRepository } from '../../../api/care/care_repository'
import type { CareSubscriptionHistoryData } from '../../../api/care/history'
import type { CarePackageData } from '../../../api/care/package_catalog'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'

export class CareSubscriptionHistoryPageLoaded extends EventOf<CareSubscriptionHistoryBloc> {}
export class CareSubscriptionHistoryTabChanged extends EventOf<
  CareSubscriptionHistoryBloc,
  { tab: CareSubscriptionHistoryTab }
> {}

export type CareSubscriptionHistoryTab = 'current' | 'history'

export type CareSubscriptionHistoryState = LoadState & {
  readonly tab: CareSubscriptionHistoryTab
  readonly cycles: Readonly<Record<CareSubscriptionHistoryTab, readonly CareSubscriptionHistoryData[]>>
  readonly allPackages: readonly CarePackageData[]
}

export class CareSubscriptionHistoryBloc extends Bloc<CareSubscriptionHistoryState> {
  constructor(
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly care = new CareRepository(),
  ) {
    super({
      tab: 'current',
      ...initialLoadState,
      cycles: { current: [], history: [] },
      allPackages: [],
    })
    this.on(CareSubscriptionHistoryPageLoaded, this.onPageLoaded, 'restartable')
    this.on(CareSubscriptionHistoryTabChanged, ({ tab }, emit) => emit({ tab }))
  }

  private onPageLoaded(_: CareSubscriptionHistoryPageLoaded, emit: Emit<CareSubscriptionHistoryState>) {
    return load(emit, async () => {
      const { careMemberId } = userRepository
      if (careMemberId === null) return {}
      const [current, history, packages] = await Promise.all([
        this.subscriptions.getSubscriptionHistory(careMemberId, { current: true }),
        this.subscriptions.getSubscriptionHistory(careMemberId, { current: false }),
        this.care.getCarePackages(null),
      ])
      return { cycles: { current: accepted(current), history: accepted(history) }, allPackages: accepted(packages) }
    })
  }
}
