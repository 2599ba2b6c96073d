import type { CareBillingData } from '../../../api/care/billing'
import { CareRepository } from '../../../api/care/care_repository'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, withStatusField } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait, withTimeout } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import { cancelSubscription } from './cancel_subscription'
import {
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

const QR_CHECK_TIMEOUT = 2000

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
      const { subscription } = this.state
      await this.recordQrPayment(subscription?.currentBilling)
      await cancelSubscription(this.subscriptions, ownCareMemberId(), subscription)
      await wait(1000)
    })
  }

  /** The member may have paid with the QR code. The server only notices this during a check. */
  private async recordQrPayment(bill?: CareBillingData | null): Promise<void> {
    const { billingId = null, paymentType } = bill ?? {}
    if (billingId === null || paymentType !== 'qrCode') return
    await attempt(() => withTimeout(QR_CHECK_TIMEOUT, this.subscriptions.checkQrBilling(billingId)))
  }
}
