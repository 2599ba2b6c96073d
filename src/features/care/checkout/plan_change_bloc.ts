import type { CareBillingData } from '../../../api/care/billing'
import { billingOfUpgrade, type CareSubscriptionUpgradeData } from '../../../api/care/purchase'
import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, load, Refusal } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import type { PaymentType } from '../../../session/care_package'
import { attempt } from '../../../telemetry/error_log'
import { continueAs } from '../continue_as'
import { orderChange, type PlanChange } from './price_questions'
import { type BoughtSubscription, NothingPaid } from './single_purchase'

/** How are the bills of the subscription paid? */
export class PaymentMethodLoaded extends EventOf<PlanChangeBloc> {}
/** From now on, by paying the quote, or from the next bill on. */
export class PlanChangeConfirmed extends EventOf<
  PlanChangeBloc,
  { readonly quote?: CareSubscriptionUpgradeData; readonly couponCode: string | null }
> {}

export type PlanChangeState = {
  readonly paymentMethod: PaymentType
  /** Of the saved card. */
  readonly lastDigits: string | null
  /** Of the change. */
  readonly status: ApiStatus
  /** The words and the code with which the server refuses; empty when there was no answer. */
  readonly errorMessage: string | null
  readonly errorCode: string
  readonly bought: BoughtSubscription | null
}

/** Changes the package, or its length, of somebody who subscribes already. */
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
      bought: null,
    })
    this.on(PaymentMethodLoaded, this.onPaymentMethodLoaded)
    this.on(PlanChangeConfirmed, this.onPlanChangeConfirmed, 'droppable')
  }

  private async onPaymentMethodLoaded(_: PaymentMethodLoaded, emit: Emit<PlanChangeState>) {
    const { paymentType, omiseTokenDetail } = (await this.findMember()) ?? {}
    emit({ paymentMethod: paymentType ?? 'creditCard', lastDigits: omiseTokenDetail?.lastDigits ?? null })
  }

  private onPlanChangeConfirmed({ quote, couponCode }: PlanChangeConfirmed, emit: Emit<PlanChangeState>) {
    const change = async () => {
      await wait(500)
      const paid = quote ? await this.pay(quote) : { bill: await this.order(couponCode), isPaid: true }
      const careMember = await this.findMember()
      if (quote && careMember && !this.isClosed) await continueAs(careMember)
      return { bought: { ...paid, careMember } }
    }
    return load(emit, change, (error) => ({ errorCode: error instanceof Refusal ? error.code : '' }))
  }

  /** With the saved card; who pays by QR code gets a code. */
  private async pay({
    billingId,
    paymentType,
  }: CareSubscriptionUpgradeData): Promise<Omit<BoughtSubscription, 'careMember'>> {
    if (billingId === null) throw new Error('there is no bill')
    try {
      const charge = accepted(await this.subscriptions.chargeSubscriptionBilling(billingId, { upgrade: true }))
      if (charge?.successBilling) return { bill: charge.successBilling, isPaid: true }
      if (charge?.chargeData && paymentType === 'qrCode') return { bill: charge.chargeData, isPaid: false }
      throw new NothingPaid('no money has arrived')
    } catch (error) {
      const bill = await findAfterAll(error, () => this.findPaid(billingId))
      if (bill) return { bill, isPaid: true }
      throw error
    }
  }

  private async findPaid(billingId: number): Promise<CareBillingData | null> {
    const { careMemberId } = this.change.profile
    if (careMemberId === null) return null
    const { successBilling } = accepted(await this.subscriptions.getSubscription(careMemberId)) ?? {}
    return successBilling?.billingId === billingId ? successBilling : null
  }

  private async order(couponCode: string | null): Promise<CareBillingData> {
    const ordered = accepted(await orderChange(this.change, couponCode, this.subscriptions))
    if (!ordered) throw new Error('nobody knows what was ordered')
    return billingOfUpgrade(ordered)
  }

  /** The change goes on without what is only shown. */
  private async findMember(): Promise<CareSubscriptionMember | null> {
    const { careMemberId } = this.change.profile
    if (careMemberId === null) return null
    const reply = await attempt(() => this.subscriptions.getSubscription(careMemberId))
    return reply?.data?.careMember ?? null
  }
}
