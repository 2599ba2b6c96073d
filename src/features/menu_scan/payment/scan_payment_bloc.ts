import { accepted, load, named, Refusal, reasonOf } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { VelmorScanHistory, VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../../api/menu_scan/velmor_scan_repository'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { type DefaultCreditCard, OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { outcomeOf } from '../../../api/shop/order'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { initLogger } from '../../../core/console_log'
import { userRepository } from '../../../session/user_repository'

/** With which card has the member paid before? */
export class GetDefaultCreditCardEvent extends EventOf<ScanPaymentBloc> {}
/** The member wants to pay with another one. */
export class ResetCreditCardEvent extends EventOf<ScanPaymentBloc> {}
/** Without a card the saved one pays. */
export class VelmorScanBuyPackageSubmitEvent extends EventOf<
  ScanPaymentBloc,
  { card?: OmiseCardInput; shouldSaveCreditCard?: boolean }
> {}

export type ScanPaymentState = {
  readonly defaultCardStatus: ApiStatus
  readonly defaultCreditCard: DefaultCreditCard | null
  /** `unclear`: the money may be on its way. */
  readonly paymentStatus: ApiStatus | 'unclear'
  /** Why the card, or the order, is refused. */
  readonly errorText: string
  readonly paymentOrder: VelmorScanHistory | null
}

const log = initLogger('ScanPaymentBloc')

/** Buys one package of scans, however often it is tried: each try looks first what became of the last. */
export class ScanPaymentBloc extends Bloc<ScanPaymentState> {
  private readonly packageKey: string
  private ordersBefore: readonly (string | null)[] = []
  /** No answer came to the last try, or the bank has not decided yet. */
  private isUnclear = false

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
    })
    this.packageKey = key ?? ''
    this.on(GetDefaultCreditCardEvent, this.onGetDefaultCreditCard, 'restartable')
    this.on(ResetCreditCardEvent, (_, emit) => emit({ defaultCreditCard: null }))
    this.on(VelmorScanBuyPackageSubmitEvent, this.onVelmorScanBuyPackage, 'droppable')
  }

  private onGetDefaultCreditCard(_: GetDefaultCreditCardEvent, emit: Emit<ScanPaymentState>) {
    return load(named('defaultCardStatus', emit), async () => ({
      defaultCreditCard: accepted(await this.omise.getDefaultCreditCard(this.packageKey)),
    }))
  }

  private async onVelmorScanBuyPackage(event: VelmorScanBuyPackageSubmitEvent, emit: Emit<ScanPaymentState>) {
    emit({ paymentStatus: 'inProgress', errorText: '' })
    try {
      const paymentOrder = (this.isUnclear && (await this.findOrder())) || (await this.buy(event))
      this.isUnclear = outcomeOf(paymentOrder.paymentStatus) === 'open'
      emit({ paymentStatus: this.isUnclear ? 'unclear' : 'success', paymentOrder })
    } catch (error) {
      log.error(`The package was not bought: ${error}`)
      emit({ paymentStatus: this.isUnclear ? 'unclear' : 'failure', errorText: reasonOf(error) })
    }
  }

  private async buy({
    card,
    shouldSaveCreditCard = true,
  }: VelmorScanBuyPackageSubmitEvent): Promise<VelmorScanHistory> {
    this.ordersBefore = (await this.loadOrders()).map(({ orderHash }) => orderHash)
    const cardToken = card ? await this.tokenOf(card) : null
    const { username: email, firstName, lastName } = userRepository
    const paymentInfo = { email, firstName: firstName ?? 'Guest', lastName: lastName ?? '' }
    this.isUnclear = true
    try {
      const detail = { cardToken, shouldSaveCreditCard, paymentInfo }
      const reply = await this.scans.velmorScanBuyPackage(this.packageKey, detail)
      const order = accepted(reply)?.paymentOrder
      if (!order) throw new Error('nobody knows whether it is paid')
      if (outcomeOf(order.paymentStatus) === 'refused') throw new Refusal(reply)
      return order
    } catch (error) {
      this.isUnclear = !(error instanceof Refusal)
      const order = await findAfterAll(error, () => this.findOrder())
      if (order) return order
      throw error
    }
  }

  private async tokenOf(card: OmiseCardInput): Promise<string> {
    const { omisePublicKey } = accepted(await this.omise.getOmisePublicKey(this.packageKey)) ?? {}
    if (!omisePublicKey) throw new Error('the package has no key for cards')
    const { id } = await this.omise.newOmiseCreateToken(card, omisePublicKey)
    if (!id) throw new Error('the card has no token')
    return id
  }

  /** What the last try has brought, unless that was refused. */
  private async findOrder(): Promise<VelmorScanHistory | null> {
    const orders = await this.loadOrders()
    const isNew = ({ orderHash, packageKey, paymentStatus }: VelmorScanHistory) =>
      packageKey === this.packageKey && !this.ordersBefore.includes(orderHash) && outcomeOf(paymentStatus) !== 'refused'
    return orders.find(isNew) ?? null
  }

  private async loadOrders(): Promise<readonly VelmorScanHistory[]> {
    const { isSuccess, data } = await this.scans.getVelmorScanHistory()
    // Only the payment itself can be refused.
    if (!isSuccess) throw new Error('nobody knows what was bought before')
    return data
  }
}
