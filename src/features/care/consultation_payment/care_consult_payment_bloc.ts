import { AccountRepository } from '../../../api/accounts/account_repository'
import { CareRepository } from '../../../api/care/care_repository'
import type { CarePreConsultPackageChargeData, CarePreConsultPackageData } from '../../../api/care/pre_consultation'
import { accepted, type FailureReason, load, loadQuickly, withStatusField } from '../../../api/load_and_send'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { profilePurse, type ServerRecord, SingleRequest, Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { Satang } from '../../../core/money'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'

export class CareConsultPaymentLoaded extends EventOf<CareConsultPaymentBloc> {}
/** Loads the current price. */
export class PriceLoaded extends EventOf<CareConsultPaymentBloc> {}
export class CreditCardSubmitted extends EventOf<CareConsultPaymentBloc, { card: OmiseCardInput }> {}
/** Sends the last payment again, after the user has agreed to the new price or to a second payment (`isAgreed`). */
export class PaidAgain extends EventOf<CareConsultPaymentBloc, { isAgreed?: boolean }> {}

interface Payment {
  readonly card: OmiseCardInput
  /** The price that the customer has confirmed. */
  readonly price: Satang | null
  readonly isAgreed?: boolean
}

/** Empty if the response got lost, because the server then only tells whether the consultation is paid. */
type Charge = Partial<CarePreConsultPackageChargeData>

export type CareConsultPaymentState = {
  readonly status: ApiStatus
  readonly consultPackage: CarePreConsultPackageData | null
  /** `changed`: nothing was sent, because the price has gone up from `formerPrice`. */
  readonly submitStatus: ApiStatus | 'changed'
  readonly formerPrice: Satang | null
  readonly errorMessage: FailureReason
  /** Set if the user must decide whether to pay again. */
  readonly unconfirmed: Unconfirmed<Charge> | null
  readonly consultPackageChargeData: Charge
  readonly isQuizDone: boolean | null
}

/** Pays for a pre-consultation by card. */
export class CareConsultPaymentBloc extends Bloc<CareConsultPaymentState> {
  /** Profile that was selected when the page opened. */
  private readonly profileId = userRepository.profileId
  private readonly payment = new SingleRequest<null, Charge>(
    profilePurse('consultation'),
    async () => {
      const { data } = await this.care.getPreConsultPaymentStatus(this.requireProfileId())
      return data.status ? [{ outcome: 'done', result: {} }] : []
    },
    this,
  )
  private lastPayment: Payment | null = null

  constructor(
    private readonly packageKey: string,
    private readonly care = new CareRepository(),
    private readonly omise = new OmiseRepository(),
    private readonly accounts = new AccountRepository(),
  ) {
    super({
      status: 'initial',
      consultPackage: null,
      submitStatus: 'initial',
      formerPrice: null,
      errorMessage: '',
      unconfirmed: null,
      consultPackageChargeData: {},
      isQuizDone: null,
    })
    this.on(CareConsultPaymentLoaded, (_, emit) => load(emit, () => this.loadOffer()), 'restartable')
    this.on(PriceLoaded, (_, emit) => this.loadPrice(emit), 'restartable')
    this.on(
      CreditCardSubmitted,
      ({ card }, emit) => this.pay({ card, price: this.state.consultPackage?.price ?? null }, emit),
      'droppable',
    )
    this.on(
      PaidAgain,
      (answer, emit) => (this.lastPayment ? this.pay({ ...this.lastPayment, ...answer }, emit) : undefined),
      'droppable',
    )
  }

  private async loadOffer() {
    this.requireProfileId()
    const offers = accepted(await this.care.getPreConsultPackages())
    const consultPackage = offers.find(({ packageKey }) => packageKey === this.packageKey)
    if (!consultPackage) throw new Error('This consultation is not on offer')
    return { consultPackage }
  }

  private async loadPrice(emit: Emit<CareConsultPaymentState>) {
    emit((await loadQuickly(() => this.loadOffer())) ?? {})
  }

  private pay(payment: Payment, emit: Emit<CareConsultPaymentState>) {
    const pay = async (): Promise<Partial<CareConsultPaymentState>> => {
      await this.loadPrice(emit)
      const price = this.state.consultPackage?.price ?? null
      this.lastPayment = { ...payment, price }
      if ((price ?? 0) > (payment.price ?? 0)) return { submitStatus: 'changed', formerPrice: payment.price }
      await wait(300)
      const { id: cardToken } = await this.omise.createToken(payment.card)
      const { result } = await this.payment.run(null, () => this.charge(cardToken), payment)
      return { consultPackageChargeData: result, isQuizDone: await this.findQuizDone() }
    }
    return load<CareConsultPaymentState>(withStatusField('submitStatus', emit), pay, (error) => ({
      unconfirmed: error instanceof Unconfirmed ? error : null,
    }))
  }

  private async charge(omiseCardToken: string): Promise<ServerRecord<Charge>> {
    const order = { profileId: this.requireProfileId(), packageKey: this.packageKey, omiseCardToken }
    const reply = await this.care.chargePreConsultPackage(order)
    const result = accepted(reply)
    if (!result) throw new Error('The response does not say whether the consultation is paid')
    const status = result.status?.toUpperCase()
    const outcome = status === 'PENDING' ? 'pending' : status === 'FAILED' ? 'refused' : 'done'
    return { outcome, result, message: reply.message }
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
