import type { CareBillingData } from '../../../api/care/billing'
import { CareRepository } from '../../../api/care/care_repository'
import type { CarePackageData } from '../../../api/care/package_catalog'
import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'

export class CarePaymentActivityPageLoaded extends EventOf<CarePaymentActivityBloc> {}

export type CarePaymentActivityState = LoadState & {
  /** Contains only paid bills. */
  readonly billings: readonly CareBillingData[]
  readonly careMember: CareSubscriptionMember | null
  /** Undefined if the packages could not be loaded. */
  readonly packages: readonly CarePackageData[] | undefined
}

export class CarePaymentActivityBloc extends Bloc<CarePaymentActivityState> {
  constructor(
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly care = new CareRepository(),
  ) {
    super({ ...initialLoadState, billings: [], careMember: null, packages: undefined })
    this.on(CarePaymentActivityPageLoaded, this.onPageLoaded, 'restartable')
  }

  private onPageLoaded(_: CarePaymentActivityPageLoaded, emit: Emit<CarePaymentActivityState>) {
    return load(emit, async () => {
      const { careMemberId } = userRepository
      if (careMemberId === null) throw new Error('Only Care members have bills')
      const [billings, subscription, packages] = await Promise.all([
        this.subscriptions.getSuccessPayments(careMemberId),
        this.subscriptions.getSubscription(careMemberId),
        attempt(() => this.findPackages()),
      ])
      const careMember = accepted(subscription)?.careMember
      if (!careMember) throw new Error('The subscription has no member')
      return { billings: accepted(billings), careMember, packages }
    })
  }

  private async findPackages(): Promise<readonly CarePackageData[]> {
    const packages = accepted(await this.care.getCarePackages(userRepository.profileId))
    return packages.filter(({ name }) => name !== 'standard')
  }
}
