import { accepted, load, loadQuickly, withStatusField } from '../../../api/load_and_send'
import type { VelmorScanHistory, VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../../api/menu_scan/velmor_scan_repository'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { type DefaultCreditCard, OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { outcomeOf } from '../../../api/shop/order'
import { memberPurse, newRecords, type ServerRecord, SingleRequest, Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'

export class GetDefaultCreditCardEvent extends EventOf<ScanPaymentBloc> {}
/** Hides the saved card, so that the user can enter another one. */
export class ResetCreditCardEvent extends EventOf<ScanPaymentBloc> {}
/** Loads the current price. */
export class PriceLoaded extends EventOf<ScanPaymentBloc> {}
/** Pays with `card`, or with the saved card if `card` is missing. */
export class VelmorScanBuyPackageSubmitEvent extends EventOf<
  ScanPaymentBloc,
  { card?: OmiseCardInput; shouldSaveCreditCard?: boolean }
> {}
/** Sends the last payment again, after the user has agreed to the new price or to a second payment (`isAgreed`). */
export class BoughtAgain extends EventOf<ScanPaymentBloc, { isAgreed?: boolean }> {}

interface Order {
  readonly card?: OmiseCardInput
  readonly shouldSaveCreditCard?: boolean
  /** The price that the customer has confirmed. */
  readonly price: number
  readonly isAgreed?: boolean
}

export type ScanPaymentState = {
  readonly defaultCardStatus: ApiStatus
  readonly defaultCreditCard: DefaultCreditCard | null
  readonly price: number
  /** `changed`: nothing was sent, because the price has gone up from `formerPrice` to `price`. */
  readonly paymentStatus: ApiStatus | 'changed'
  readonly formerPrice: number | null
  /** Why the payment was rejected. Null if the connection was lost. */
  readonly errorText: string | null
  readonly paymentOrder: VelmorScanHistory | null
  /** Set if the user must decide whether to pay again. */
  readonly unconfirmed: Unconfirmed<VelmorScanHistory> | null
}

export class ScanPaymentBloc extends Bloc<ScanPaymentState> {
  private readonly packageKey: string
  /** Finds payments by the key of their package. */
  private readonly payment = new SingleRequest<string, VelmorScanHistory>(
    memberPurse('scans'),
    async (attempt) => {
      const orders = accepted(await this.scans.getVelmorScanHistory())
      return newRecords(attempt, orders.filter(({ packageKey }) => packageKey === attempt.sent).map(recordOf))
    },
    this,
  )
  private lastOrder: Order

  constructor(
    { key, price }: VelmorScanPackage,
    private readonly scans = new VelmorScanRepository(),
    private readonly omise = new OmiseRepository(),
  ) {
    super({
      defaultCardStatus: 'initial',
      defaultCreditCard: null,
      price: price ?? 0,
      paymentStatus: 'initial',
      formerPrice: null,
      errorText: '',
      paymentOrder: null,
      unconfirmed: null,
    })
    this.packageKey = key ?? ''
    this.lastOrder = { price: price ?? 0 }
    this.on(GetDefaultCreditCardEvent, this.onGetDefaultCreditCard, 'restartable')
    this.on(ResetCreditCardEvent, (_, emit) => emit({ defaultCreditCard: null }))
    this.on(
      VelmorScanBuyPackageSubmitEvent,
      (event, emit) => this.pay({ ...event, price: this.state.price }, emit),
      'droppable',
    )
    this.on(BoughtAgain, (answer, emit) => this.pay({ ...this.lastOrder, ...answer }, emit), 'droppable')
    this.on(PriceLoaded, async (_, emit) => emit({ price: await this.loadPrice() }), 'restartable')
  }

  private onGetDefaultCreditCard(_: GetDefaultCreditCardEvent, emit: Emit<ScanPaymentState>) {
    return load(withStatusField('defaultCardStatus', emit), async () => ({
      defaultCreditCard: accepted(await this.omise.getDefaultCreditCard(this.packageKey)),
    }))
  }

  private pay(order: Order, emit: Emit<ScanPaymentState>) {
    const pay = async (): Promise<Partial<ScanPaymentState>> => {
      const price = await this.loadPrice()
      this.lastOrder = { ...order, price }
      if (price > order.price) return { paymentStatus: 'changed', price, formerPrice: order.price }
      const cardToken = order.card ? await this.tokenOf(order.card) : null
      const { result } = await this.payment.run(this.packageKey, () => this.buy(cardToken, order), order)
      return { paymentOrder: result }
    }
    return load<ScanPaymentState>(withStatusField('paymentStatus', emit, 'errorText'), pay, (error) => ({
      unconfirmed: error instanceof Unconfirmed ? error : null,
    }))
  }

  private async loadPrice(): Promise<number> {
    const reply = await loadQuickly(() => this.scans.getPackages())
    return reply?.data.find(({ key }) => key === this.packageKey)?.price ?? this.state.price
  }

  private async buy(cardToken: string | null, { shouldSaveCreditCard = true }: Order) {
    const { username: email, firstName, lastName } = userRepository
    const paymentInfo = { email, firstName: firstName ?? 'Guest', lastName: lastName ?? '' }
    const detail = { cardToken, shouldSaveCreditCard, paymentInfo }
    const reply = await this.scans.velmorScanBuyPackage(this.packageKey, detail)
    const order = accepted(reply)?.paymentOrder
    if (!order) throw new Error('The response contains no order')
    return { ...recordOf(order), message: reply.message }
  }

  private async tokenOf(card: OmiseCardInput): Promise<string> {
    const { omisePublicKey } = accepted(await this.omise.getOmisePublicKey(this.packageKey)) ?? {}
    if (!omisePublicKey) throw new Error('The package has no public key for card payments')
    return (await this.omise.newOmiseCreateToken(card, omisePublicKey)).id
  }
}

export const recordOf = (result: VelmorScanHistory): ServerRecord<VelmorScanHistory> => ({
  id: result.orderHash,
  createdAt: result.createdAt,
  outcome: outcomeOf(result.paymentStatus),
  result,
})
