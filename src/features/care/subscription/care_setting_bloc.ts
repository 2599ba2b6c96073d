import { CareRepository } from '../../../api/care/care_repository'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, withStatusField } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { cancelSubscription } from './cancel_subscription'
import {
  findSettledSubscription,
  findSubscription,
  type NextMonths,
  nextMonthsOf,
  type OwnSubscription,
  ownCareMemberId,
} from './own_subscription'
import { notRenewed, type RenewalState, renew } from './renew_subscription'

export class CareSettingLoaded extends EventOf<CareSettingBloc> {}
export class CareCancelButtonSubmitted extends EventOf<CareSettingBloc> {}
export class CareRenewButtonSubmitted extends EventOf<CareSettingBloc, { isAgreed?: boolean }> {}

export type CareSettingState = RenewalState & {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly subscription: OwnSubscription | null
  readonly nextMonths: NextMonths | null
  readonly submitStatus: ApiStatus
  readonly cancelFailure: FailureReason
}

export class CareSettingBloc extends Bloc<CareSettingState> {
  constructor(
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly care = new CareRepository(),
  ) {
    super({
      status: 'initial',
      errorMessage: '',
      subscription: null,
      nextMonths: null,
      submitStatus: 'initial',
      cancelFailure: '',
      ...notRenewed,
    })
    this.on(CareSettingLoaded, this.onPageLoaded, 'restartable')
    this.on(CareCancelButtonSubmitted, this.onCancelButtonSubmitted, 'droppable')
    this.on(
      CareRenewButtonSubmitted,
      ({ isAgreed }, emit) => renew(this, emit, this.state.subscription, isAgreed),
      'droppable',
    )
  }

  private onPageLoaded(_: CareSettingLoaded, emit: Emit<CareSettingState>) {
    return load(emit, async () => {
      if (userRepository.token !== null && userRepository.careMemberId !== null) {
        const [subscription, packages] = await Promise.all([
          findSubscription(this.subscriptions),
          this.care.getCarePackages(null),
        ])
        return { subscription, nextMonths: nextMonthsOf(subscription, accepted(packages)) }
      }
      await wait(500)
      return { subscription: null, nextMonths: null }
    })
  }

  private onCancelButtonSubmitted(_: CareCancelButtonSubmitted, emit: Emit<CareSettingState>) {
    return load(withStatusField('submitStatus', emit, 'cancelFailure'), async () => {
      const careMemberId = ownCareMemberId()
      await findSettledSubscription(this.subscriptions, careMemberId)
      await cancelSubscription(this.subscriptions, careMemberId)
      await wait(1000)
    })
  }
}
