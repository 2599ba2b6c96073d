import { accepted, load, named, Refusal, reasonOf } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { VelmorScanHistory, VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../../api/menu_scan/velmor_scan_repository'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { type DefaultCreditCard, OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { outcomeOf } from '../../../api/shop/order'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'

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
  readonly errorText: string | null
  readonly paymentOrder: VelmorScanHistory | null
}

/**
 * No answer came to these payments, or the bank has not decided yet. By profile and package: the orders from before.
 * The member can leave the page and come back to pay again.
 */
export type UnclearPayments = Map<string, readonly (string | null)[]>

/** Buys one package of scans, however often it is tried: each try looks first what became of the last. */
export class ScanPaymentBloc extends Bloc<ScanPaymentState> {
  private readonly packageKey: string
  private readonly purchase: string

  constructor(
    { key }: VelmorScanPackage,
    private readonly unclear: UnclearPayments = new Map(),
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
    this.purchase = `${userRepository.profileId} ${key}`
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
      const paymentOrder = (await this.findLost()) ?? (await this.buy(event))
      const isOpen = outcomeOf(paymentOrder.paymentStatus) === 'open'
      if (!isOpen) this.unclear.delete(this.purchase)
      emit({ paymentStatus: isOpen ? 'unclear' : 'success', paymentOrder })
    } catch (error) {
      void logError(error)
      emit({ paymentStatus: this.unclear.has(this.purchase) ? 'unclear' : 'failure', errorText: reasonOf(error) })
    }
  }

  private async buy({
    card,
    shouldSaveCreditCard = true,
  }: VelmorScanBuyPackageSubmitEvent): Promise<VelmorScanHistory> {
    const ordersBefore = (await this.loadOrders()).map(({ orderHash }) => orderHash)
    const cardToken = card ? await this.tokenOf(card) : null
    const { username: email, firstName, lastName } = userRepository
    const paymentInfo = { email, firstName: firstName ?? 'Guest', lastName: lastName ?? '' }
    this.unclear.set(this.purchase, ordersBefore)
    try {
      const detail = { cardToken, shouldSaveCreditCard, paymentInfo }
      const reply = await this.scans.velmorScanBuyPackage(this.packageKey, detail)
      const order = accepted(reply)?.paymentOrder
      if (!order) throw new Error('nobody knows whether it is paid')
      if (outcomeOf(order.paymentStatus) === 'refused') throw new Refusal(reply)
      return order
    } catch (error) {
      const order = await findAfterAll(error, () => this.findLost())
      if (order) return order
      if (error instanceof Refusal) this.unclear.delete(this.purchase)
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

  /** What a try without an answer has brought, unless that was refused. */
  private async findLost(): Promise<VelmorScanHistory | null> {
    const ordersBefore = this.unclear.get(this.purchase)
    if (!ordersBefore) return null
    const orders = await this.loadOrders()
    const isNew = ({ orderHash, packageKey, paymentStatus }: VelmorScanHistory) =>
      packageKey === this.packageKey && !ordersBefore.includes(orderHash) && outcomeOf(paymentStatus) !== 'refused'
    return orders.find(isNew) ?? null
  }

  private async loadOrders(): Promise<readonly VelmorScanHistory[]> {
    const { isSuccess, data } = await this.scans.getVelmorScanHistory()
    // Only the payment itself can be refused.
    if (!isSuccess) throw new Error('nobody knows what was bought before')
    return data
  }
}
