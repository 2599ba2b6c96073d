import { accepted, load, Refusal, withStatusField } from '../../../api/load_and_send'
import type { VelmorScanHistory, VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../../api/menu_scan/velmor_scan_repository'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { type DefaultCreditCard, OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { outcomeOf } from '../../../api/shop/order'
import { type ServerRecord, type Settled, SingleRequest } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'

export class GetDefaultCreditCardEvent extends EventOf<ScanPaymentBloc> {}
/** Hides the saved card, so that the user can enter another one. */
export class ResetCreditCardEvent extends EventOf<ScanPaymentBloc> {}
/** Pays with `card`, or with the saved card if `card` is missing. */
export class VelmorScanBuyPackageSubmitEvent extends EventOf<
  ScanPaymentBloc,
  { card?: OmiseCardInput; shouldSaveCreditCard?: boolean }
> {}
/** Pays again, although `earlierPayment` exists. */
export class BoughtAgain extends EventOf<ScanPaymentBloc> {}

export type ScanPaymentState = {
  readonly defaultCardStatus: ApiStatus
  readonly defaultCreditCard: DefaultCreditCard | null
  /** `unclear`: the user may have paid already. `earlierPayment` contains the payment. */
  readonly paymentStatus: ApiStatus | 'unclear'
  /** Why the payment was rejected. Null if the connection was lost. */
  readonly errorText: string | null
  readonly paymentOrder: VelmorScanHistory | null
  /** A payment for this package that is pending, or that has already succeeded. */
  readonly earlierPayment: Pick<Settled<VelmorScanHistory>, 'outcome' | 'startedAt'> | null
}

export class ScanPaymentBloc extends Bloc<ScanPaymentState> {
  private readonly packageKey: string
  private readonly payment: SingleRequest<VelmorScanHistory>
  private lastSubmit = new VelmorScanBuyPackageSubmitEvent()

  constructor(
    { key }: VelmorScanPackage,
    private readonly scans = new VelmorScanRepository(),
    private readonly omise = new OmiseRepository(),
  ) {
    super({
      defaultCardStatus: 'initial',
      defaultCreditCard: null,
      paymentStatus: 'initial',
      errorText: '',
      paymentOrder: null,
      earlierPayment: null,
    })
    this.packageKey = key ?? ''
    const getPayments = async () => {
      const orders = accepted(await this.scans.getVelmorScanHistory())
      return orders.filter(({ packageKey }) => packageKey === key).map(recordOf)
    }
    this.payment = new SingleRequest(`scanPackage ${key}`, getPayments, { page: this })
    this.on(GetDefaultCreditCardEvent, this.onGetDefaultCreditCard, 'restartable')
    this.on(ResetCreditCardEvent, (_, emit) => emit({ defaultCreditCard: null }))
    this.on(VelmorScanBuyPackageSubmitEvent, (event, emit) => this.onVelmorScanBuyPackage(event, emit), 'droppable')
    this.on(BoughtAgain, (_, emit) => this.onVelmorScanBuyPackage(this.lastSubmit, emit, true), 'droppable')
  }

  private onGetDefaultCreditCard(_: GetDefaultCreditCardEvent, emit: Emit<ScanPaymentState>) {
    return load(withStatusField('defaultCardStatus', emit), async () => ({
      defaultCreditCard: accepted(await this.omise.getDefaultCreditCard(this.packageKey)),
    }))
  }

  private onVelmorScanBuyPackage(
    event: VelmorScanBuyPackageSubmitEvent,
    emit: Emit<ScanPaymentState>,
    isAnother = false,
  ) {
    this.lastSubmit = event
    const pay = async (): Promise<Partial<ScanPaymentState>> => {
      const cardToken = event.card ? await this.tokenOf(event.card) : null
      const payment = await this.payment.run(() => this.buy(cardToken, event), isAnother)
      const isPaidNow = payment.outcome === 'done' && !payment.isEarlier
      return isPaidNow ? { paymentOrder: payment.result } : { paymentStatus: 'unclear', earlierPayment: payment }
    }
    return load<ScanPaymentState>(withStatusField('paymentStatus', emit, 'errorText'), pay, () => {
      const { isUnclear, startedAt } = this.payment
      return isUnclear
        ? { paymentStatus: 'unclear', earlierPayment: { outcome: 'pending', startedAt } }
        : { paymentStatus: 'failure', earlierPayment: null }
    })
  }

  private async buy(cardToken: string | null, { shouldSaveCreditCard = true }: VelmorScanBuyPackageSubmitEvent) {
    const { username: email, firstName, lastName } = userRepository
    const paymentInfo = { email, firstName: firstName ?? 'Guest', lastName: lastName ?? '' }
    const detail = { cardToken, shouldSaveCreditCard, paymentInfo }
    const reply = await this.scans.velmorScanBuyPackage(this.packageKey, detail)
    const order = accepted(reply)?.paymentOrder
    if (!order) throw new Error('The response contains no order')
    if (outcomeOf(order.paymentStatus) === 'refused') throw new Refusal(reply)
    return recordOf(order)
  }

  private async tokenOf(card: OmiseCardInput): Promise<string> {
    const { omisePublicKey } = accepted(await this.omise.getOmisePublicKey(this.packageKey)) ?? {}
    if (!omisePublicKey) throw new Error('The package has no public key for card payments')
    return (await this.omise.newOmiseCreateToken(card, omisePublicKey)).id
  }
}

const recordOf = (result: VelmorScanHistory): ServerRecord<VelmorScanHistory> => ({
  id: result.orderHash,
  outcome: outcomeOf(result.paymentStatus),
  result,
})
