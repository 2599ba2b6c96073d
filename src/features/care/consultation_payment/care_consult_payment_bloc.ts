import { AccountRepository } from '../../../api/accounts/account_repository'
import { CareRepository } from '../../../api/care/care_repository'
import type { CarePreConsultPackageChargeData, CarePreConsultPackageData } from '../../../api/care/pre_consultation'
import { accepted, type FailureReason, load, Refusal, withStatusField } from '../../../api/load_and_send'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { type ServerRecord, SingleRequest, successfulRecord } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'

export class CareConsultPaymentLoaded extends EventOf<CareConsultPaymentBloc, { packageKey: string }> {}
/** `isAnother` is true if the member confirms a second payment while the first one is pending. */
export class CreditCardSubmitted extends EventOf<
  CareConsultPaymentBloc,
  { card: OmiseCardInput; isAnother?: boolean }
> {}

export type CareConsultPaymentState = {
  readonly status: ApiStatus
  readonly consultPackage: CarePreConsultPackageData | null
  /** True if the consultation was already paid when the page loaded. */
  readonly isPaid: boolean
  /** Start time of a pending payment, or of an earlier successful payment, in milliseconds. */
  readonly earlierPaymentAt: number | null
  /** `pending`: the payment may still succeed. */
  readonly submitStatus: ApiStatus | 'pending'
  readonly errorMessage: FailureReason
  /** Null before the payment, or if the response was lost. */
  readonly consultPackageChargeData: CarePreConsultPackageChargeData | null
  readonly isQuizDone: boolean | null
}

/** Pays for a pre-consultation by card, and prevents double payments. */
export class CareConsultPaymentBloc extends Bloc<CareConsultPaymentState> {
  /** Profile that was selected when the page opened. */
  private readonly profileId = userRepository.profileId
  private readonly payment = new SingleRequest(`consultation ${this.profileId}`, () => this.findPayments(), {
    isUnique: true,
    hidesPending: true,
  })

  constructor(
    private readonly care = new CareRepository(),
    private readonly omise = new OmiseRepository(),
    private readonly accounts = new AccountRepository(),
  ) {
    super({
      status: 'initial',
      consultPackage: null,
      isPaid: false,
      earlierPaymentAt: null,
      submitStatus: 'initial',
      errorMessage: '',
      consultPackageChargeData: null,
      isQuizDone: null,
    })
    this.on(CareConsultPaymentLoaded, this.onCareConsultPaymentLoaded, 'restartable')
    this.on(CreditCardSubmitted, this.onCreditCardSubmitted, 'droppable')
  }

  private onCareConsultPaymentLoaded({ packageKey }: CareConsultPaymentLoaded, emit: Emit<CareConsultPaymentState>) {
    return load(emit, async () => {
      const [earlier, offers] = await Promise.all([this.payment.findEarlier(), this.care.getPreConsultPackages()])
      const consultPackage = accepted(offers).find((offer) => offer.packageKey === packageKey)
      if (!consultPackage) throw new Error('This consultation is not on offer')
      return {
        consultPackage,
        isPaid: earlier?.outcome === 'done',
        earlierPaymentAt: earlier?.startedAt ?? null,
      }
    })
  }

  private onCreditCardSubmitted({ card, isAnother }: CreditCardSubmitted, emit: Emit<CareConsultPaymentState>) {
    const buy = async () => {
      await wait(300)
      const { id: omiseCardToken } = await this.omise.createToken(card)
      const packageKey = this.state.consultPackage?.packageKey
      if (!packageKey) throw new Error('The offer is missing')
      const pay = () => this.pay(packageKey, omiseCardToken)
      const { result, outcome, isEarlier, startedAt } = await this.payment.run(pay, isAnother)
      if (outcome === 'pending') return { submitStatus: outcome, earlierPaymentAt: startedAt }
      return {
        consultPackageChargeData: result,
        earlierPaymentAt: isEarlier ? startedAt : null,
        isQuizDone: await this.findQuizDone(),
      }
    }
    return load<CareConsultPaymentState>(withStatusField('submitStatus', emit), buy, () => ({
      submitStatus: this.payment.isUnclear ? 'pending' : 'failure',
      earlierPaymentAt: this.payment.startedAt,
    }))
  }

  private async pay(
    packageKey: string,
    omiseCardToken: string,
  ): Promise<ServerRecord<CarePreConsultPackageChargeData>> {
    const order = { profileId: this.requireProfileId(), packageKey, omiseCardToken }
    const result = accepted(await this.care.chargePreConsultPackage(order))
    if (!result) throw new Error('The response does not say whether the consultation is paid')
    if (result.status === 'FAILED') throw new Refusal()
    return { outcome: result.status === 'PENDING' ? 'pending' : 'done', result }
  }

  private async findPayments(): Promise<readonly ServerRecord<CarePreConsultPackageChargeData | null>[]> {
    const { status: isPaid } = accepted(await this.care.getPreConsultPaymentStatus(this.requireProfileId()))
    return isPaid ? [successfulRecord(null)] : []
  }

  private async findQuizDone(): Promise<boolean | null> {
    const reply = await attempt(() => this.accounts.getAccountByProfileId(this.requireProfileId()))
    return reply?.data?.isQuizDone ?? null
  }

  private requireProfileId(): number {
    if (this.profileId === null) throw new Error('No profile is selected')
    return this.profileId
  }
}
