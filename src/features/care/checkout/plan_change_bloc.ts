import { billingOfUpgrade, type CareSubscriptionUpgradeData } from '../../../api/care/purchase'
import { type CareSubscriptionMember, memberOfProfile } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, load, Refusal } from '../../../api/load_and_send'
import { sendWithRetry } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { type ServerRecord, Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import type { CarePackage, PaymentType } from '../../../session/care_package'
import { attempt, logError } from '../../../telemetry/error_log'
import { type CarePurchase, carePayment, recordOf, seenPlanOf } from '../care_payment'
import { switchToSubscriber } from '../switch_to_subscriber'
import { orderChange, type PlanChange } from './price_requests'

export class PaymentMethodLoaded extends EventOf<PlanChangeBloc> {}
/**
 * `quote` is only set for an immediate upgrade, which the customer pays now. `isAgreed` is true if the customer wants to
 * pay, although an earlier payment may also succeed.
 */
export class PlanChangeConfirmed extends EventOf<
  PlanChangeBloc,
  { readonly quote?: CareSubscriptionUpgradeData; readonly couponCode: string | null; readonly isAgreed?: boolean }
> {}

export type PlanChangeState = {
  readonly paymentMethod: PaymentType
  readonly lastDigits: string | null
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly errorCode: string
  /** Set if the customer must decide whether to pay again. */
  readonly unconfirmed: Unconfirmed<CarePurchase> | null
  readonly bought: ServerRecord<CarePurchase> | null
}

export class PlanChangeBloc extends Bloc<PlanChangeState> {
  private careMember: CareSubscriptionMember | null = null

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
      unconfirmed: null,
      bought: null,
    })
    this.on(PaymentMethodLoaded, this.onPaymentMethodLoaded)
    this.on(PlanChangeConfirmed, this.onPlanChangeConfirmed, 'droppable')
  }

  private async onPaymentMethodLoaded(_: PaymentMethodLoaded, emit: Emit<PlanChangeState>) {
    this.careMember = await this.findMember()
    const { paymentType, omiseTokenDetail } = this.careMember ?? {}
    emit({ paymentMethod: paymentType ?? 'creditCard', lastDigits: omiseTokenDetail?.lastDigits ?? null })
  }

  private onPlanChangeConfirmed({ quote, couponCode, isAgreed }: PlanChangeConfirmed, emit: Emit<PlanChangeState>) {
    const change = async () => {
      await wait(500)
      return { bought: await (quote ? this.upgrade(quote, isAgreed) : this.order(couponCode)) }
    }
    return load(emit, change, (error) => {
      const errorCode = error instanceof Refusal ? error.code : ''
      if (error instanceof Refusal) {
        void logError(quote ? `Upgrade failed. ${errorCode} (code: 21)` : 'Something went wrong. (code: 41)')
      }
      return { errorCode, unconfirmed: error instanceof Unconfirmed ? error : null }
    })
  }

  private async upgrade(quote: CareSubscriptionUpgradeData, isAgreed?: boolean): Promise<ServerRecord<CarePurchase>> {
    const { profile, plan } = this.change
    const seenPlan = this.careMember && seenPlanOf(this.careMember)
    const { careMemberId, profileId } = profile
    const { billingId } = quote
    if (billingId === null) throw new Error('Something went wrong. (code: -21)')
    const sent = { kind: 'upgrade', careMemberId, carePackage: plan.carePackage, seenPlan } as const
    const isFree = this.state.paymentMethod === 'qrCode'
    const paid = await carePayment(profileId, this).run(sent, () => this.pay(billingId), { isAgreed, isFree })
    const careMember = await this.memberForReceipt(plan.carePackage)
    if (!this.isClosed) await switchToSubscriber(careMember)
    return { ...paid, result: { careMember, bill: paid.result.bill ?? billingOfUpgrade(quote) } }
  }

  /** Charges the saved card or, for QR payments, creates the QR code. */
  private async pay(billingId: number): Promise<ServerRecord<CarePurchase>> {
    const charge = accepted(await this.subscriptions.chargeSubscriptionBilling(billingId, { upgrade: true }))
    const bill = charge?.chargeData ?? charge?.successBilling
    if (!bill) throw new Error('Something went wrong. (code: 22)')
    const isReceipt = bill.paymentType !== 'qrCode' && (charge?.successBilling || bill.billingStatus === null)
    return recordOf(bill, this.careMember, isReceipt ? 'done' : undefined)
  }

  /** Orders a change that starts with the next bill. This request is safe to repeat, because it charges nothing. */
  private async order(couponCode: string | null): Promise<ServerRecord<CarePurchase>> {
    const ordered = await sendWithRetry(async () => {
      const data = accepted(await orderChange(this.change, couponCode, this.subscriptions))
      if (!data) throw new Error('The response does not contain the order')
      return data
    })
    const careMember = await this.memberForReceipt(this.change.profile.currentPackage)
    return { outcome: 'done', result: { careMember, bill: billingOfUpgrade(ordered) } }
  }

  /** The receipt must open even if the server can't return the record of the member. */
  private async memberForReceipt(packageName: CarePackage | null): Promise<CareSubscriptionMember> {
    return (await this.findMember()) ?? { ...(this.careMember ?? memberOfProfile(this.change.profile)), packageName }
  }

  private async findMember(): Promise<CareSubscriptionMember | null> {
    const { careMemberId } = this.change.profile
    if (careMemberId === null) return null
    const reply = await attempt(() => this.subscriptions.getSubscription(careMemberId))
    return reply?.data?.careMember ?? null
  }
}
