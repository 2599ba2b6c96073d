import { isDeclined } from '../../../api/care/billing'
import { billingOfUpgrade, type CareSubscriptionUpgradeData } from '../../../api/care/purchase'
import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, load, Refusal } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { type ServerRecord, type Settled, successfulRecord } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import type { PaymentType } from '../../../session/care_package'
import { attempt } from '../../../telemetry/error_log'
import { switchToSubscriber } from '../switch_to_subscriber'
import { orderChange, type PlanChange } from './price_requests'
import { type BoughtSubscription, NothingPaid, upgradeRequest } from './subscription_request'

export class PaymentMethodLoaded extends EventOf<PlanChangeBloc> {}
/**
 * `quote` is only set for an immediate upgrade, which the customer pays now. `isAnother` is true if the customer confirms
 * a second payment while the first one may still succeed.
 */
export class PlanChangeConfirmed extends EventOf<
  PlanChangeBloc,
  { readonly quote?: CareSubscriptionUpgradeData; readonly couponCode: string | null; readonly isAnother?: boolean }
> {}

export type PlanChangeState = {
  readonly paymentMethod: PaymentType
  readonly lastDigits: string | null
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly errorCode: string
  /** True if an earlier payment may still succeed. */
  readonly isUnclear: boolean
  readonly bought: Settled<BoughtSubscription> | null
}

export class PlanChangeBloc extends Bloc<PlanChangeState> {
  constructor(
    private readonly change: PlanChange,
    private readonly subscriptions = new CareSubscriptionRepository(),
  ) {
    super({
      paymentMethod: 'creditCard',
      lastDigits: null,
      status: 'initial',
      errorMessage: '',
      errorCode: '',
      isUnclear: false,
      bought: null,
    })
    this.on(PaymentMethodLoaded, this.onPaymentMethodLoaded)
    this.on(PlanChangeConfirmed, this.onPlanChangeConfirmed, 'droppable')
  }

  private async onPaymentMethodLoaded(_: PaymentMethodLoaded, emit: Emit<PlanChangeState>) {
    const { paymentType, omiseTokenDetail } = (await this.findMember()) ?? {}
    emit({ paymentMethod: paymentType ?? 'creditCard', lastDigits: omiseTokenDetail?.lastDigits ?? null })
  }

  private onPlanChangeConfirmed({ quote, couponCode, isAnother }: PlanChangeConfirmed, emit: Emit<PlanChangeState>) {
    const { profile, plan } = this.change
    const change = async () => {
      await wait(500)
      if (!quote) return { bought: await this.order(couponCode) }
      const paid = await upgradeRequest(profile, plan).run(() => this.pay(quote), isAnother)
      const careMember = (await this.findMember()) ?? paid.result.careMember
      if (careMember && !this.isClosed) await switchToSubscriber(careMember)
      return { bought: { ...paid, result: { ...paid.result, careMember } } }
    }
    return load(emit, change, (error) => ({
      errorCode: error instanceof Refusal ? error.code : '',
      isUnclear: upgradeRequest(profile, plan).isUnclear,
    }))
  }

  /** Charges the saved card or, for QR payments, creates the QR code. */
  private async pay({ billingId }: CareSubscriptionUpgradeData): Promise<ServerRecord<BoughtSubscription>> {
    if (billingId === null) throw new Error('The quote has no bill')
    const charge = accepted(await this.subscriptions.chargeSubscriptionBilling(billingId, { upgrade: true }))
    const bill = charge?.successBilling ?? charge?.chargeData
    if (!bill) throw new NothingPaid('The response contains no bill')
    if (isDeclined(bill)) throw new Refusal()
    return {
      outcome: charge?.successBilling ? 'done' : 'pending',
      result: { careMember: null, bill, isUpgrade: true },
    }
  }

  /** Orders a change that starts with the next bill. This request is safe to repeat, because it charges nothing. */
  private async order(couponCode: string | null): Promise<Settled<BoughtSubscription>> {
    const send = async () => {
      const ordered = accepted(await orderChange(this.change, couponCode, this.subscriptions))
      if (!ordered) throw new Error('The response does not contain the order')
      return ordered
    }
    const ordered = await sendOrFind(send, async () => (await attempt(send)) ?? null)
    const result = { careMember: await this.findMember(), bill: billingOfUpgrade(ordered) }
    return { ...successfulRecord(result), isEarlier: false, isAnswered: true, startedAt: null }
  }

  private async findMember(): Promise<CareSubscriptionMember | null> {
    const { careMemberId } = this.change.profile
    if (careMemberId === null) return null
    const reply = await attempt(() => this.subscriptions.getSubscription(careMemberId))
    return reply?.data?.careMember ?? null
  }
}
