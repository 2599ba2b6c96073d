import { CareRepository } from '../../../api/care/care_repository'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, Refusal, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { findUnpaidRenewal, type PaymentWarning } from '../home/payment_warning'
import { cancelSubscription } from './cancel_subscription'
import {
  findSettledSubscription,
  findSubscription,
  type NextMonths,
  nextMonthsOf,
  type OwnSubscription,
  ownCareMemberId,
} from './own_subscription'
import { renewSubscription } from './renew_subscription'

export class CareSettingLoaded extends EventOf<CareSettingBloc> {}
export class CareCancelButtonSubmitted extends EventOf<CareSettingBloc> {}
export class CareRenewButtonSubmitted extends EventOf<CareSettingBloc> {}

export type CareSettingState = {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  /** Null for somebody without Care. */
  readonly subscription: OwnSubscription | null
  readonly nextMonths: NextMonths | null
  /** Of the last cancellation. */
  readonly submitStatus: ApiStatus
  readonly renewStatus: ApiStatus
  /** See `Renewal`. */
  readonly renewType: string | null
  readonly earlierRenewalAt: number | null
  /** Why the last of both has failed. Null for a renewal that may have gone through. */
  readonly refusal: FailureReason
  /** What the refused renewal has left to pay. */
  readonly unpaidRenewal: PaymentWarning | null
}

/** The Care subscription of the current profile: how it stands, its end, and how it goes on. */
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
      renewStatus: 'initial',
      renewType: null,
      earlierRenewalAt: null,
      refusal: '',
      unpaidRenewal: null,
    })
    this.on(CareSettingLoaded, this.onPageLoaded, 'restartable')
    this.on(CareCancelButtonSubmitted, this.onCancelButtonSubmitted, 'droppable')
    this.on(CareRenewButtonSubmitted, this.onRenewButtonSubmitted, 'droppable')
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

  private async onCancelButtonSubmitted(_: CareCancelButtonSubmitted, emit: Emit<CareSettingState>) {
    emit({ submitStatus: 'inProgress', refusal: '' })
    try {
      const careMemberId = ownCareMemberId()
      await findSettledSubscription(this.subscriptions, careMemberId)
      await cancelSubscription(this.subscriptions, careMemberId)
      await wait(1000)
      emit({ submitStatus: 'success' })
    } catch (error) {
      void logError(error)
      emit({ submitStatus: 'failure', refusal: reasonOf(error) })
    }
  }

  private async onRenewButtonSubmitted(_: CareRenewButtonSubmitted, emit: Emit<CareSettingState>) {
    emit({ renewStatus: 'inProgress', refusal: '', unpaidRenewal: null })
    try {
      const renewal = await renewSubscription(this.subscriptions, ownCareMemberId())
      await wait(1000)
      emit({ renewStatus: 'success', ...renewal })
    } catch (error) {
      void logError(error)
      if (!(error instanceof Refusal)) return emit({ renewStatus: 'failure', refusal: null })
      const unpaidRenewal = await findUnpaidRenewal(this.subscriptions, ownCareMemberId())
      emit({ renewStatus: 'failure', refusal: error.message, unpaidRenewal })
    }
  }
}
