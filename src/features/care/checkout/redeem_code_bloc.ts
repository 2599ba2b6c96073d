/*
 * Redeems a voucher code for one person and then switches the app to that person's subscription.
 * The button event starts a run of carePayment, which calls apply to send the code. The result is
 * either the server's answer or a purchase that was found again, and both are brought into the
 * same form for the receipt. Errors end up in the state, which tells a clear refusal from an
 * unknown outcome.
 */
import { RedeemCodeRepository } from '../../../api/care/redeem_code_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareShippingAddress } from '../../../api/care/shipping'
import type { ApplyCodeData } from '../../../api/care/voucher'
import { accepted, asRefusal, load, Refusal } from '../../../api/load_and_send'
import { lookFor } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { type Attempt, type ServerRecord, Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { CarePackage } from '../../../session/care_package'
import { userRepository } from '../../../session/user_repository'
import { type CarePurchase, type CareSent, carePayment, findPurchases } from '../care_payment'
import { switchToSubscriber } from '../switch_to_subscriber'

/** `isAgreed` is true if the customer wants to redeem the code, although an earlier payment may also succeed. */
export class CareRedeemCodeButtonPressed extends EventOf<RedeemCodeBloc, Recipient & { isAgreed?: boolean }> {}

interface Recipient {
  readonly profile: CareMemberProfile
  readonly shippingAddress: CareShippingAddress
}

export type RedeemCodeState = {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  /** True if the response to this or an earlier try was lost. The voucher may have been redeemed. */
  readonly isUnclear: boolean
  /** Set if an earlier payment may still succeed. */
  readonly unconfirmed: Unconfirmed<CarePurchase> | null
  readonly redeemed: ApplyCodeData | null
}

export class RedeemCodeBloc extends Bloc<RedeemCodeState> {
  constructor(
    private readonly activationCode: string,
    private readonly carePackage: CarePackage,
    private readonly vouchers = new RedeemCodeRepository(),
  ) {
    super({ status: 'initial', errorMessage: '', isUnclear: false, unconfirmed: null, redeemed: null })
    // While one redemption is running, further taps are dropped, so that a double tap doesn't send
    // the code twice.
    this.on(CareRedeemCodeButtonPressed, this.onRedeemCodeButtonPressed, 'droppable')
  }

  private onRedeemCodeButtonPressed(event: CareRedeemCodeButtonPressed, emit: Emit<RedeemCodeState>) {
    const { profileId, careMemberId } = event.profile
    const redeem = async () => {
      const { result } = await carePayment<ApplyCodeData>(profileId, this).run(
        { kind: 'subscription', careMemberId },
        (attempt) => this.apply(event, attempt),
        { isAgreed: event.isAgreed, isFree: true },
      )
      // Tells the two kinds of result apart. The operator tests whether the key exists, so a
      // purchase whose bill is null is still recognized and converted.
      const redeemed = 'bill' in result ? toApplyCodeData(result) : result
      // The server may leave out the package, and so may a purchase without a bill. The package
      // given to the constructor then takes its place.
      const packageName = redeemed.packageDetail?.packageName ?? this.carePackage
      // If the page was closed in the meantime, the app stays with its present profile. The
      // voucher is redeemed all the same.
      if (!this.isClosed) await switchToSubscriber({ id: redeemed.careMemberId, packageName, profileId })
      return { redeemed }
    }
    // Once unclear, the state stays so on later errors. If the first response is lost and the
    // second try is refused, the refusal doesn't tell what became of the first.
    return load(emit, redeem, (error) => ({
      isUnclear: this.state.isUnclear || !(error instanceof Refusal || error instanceof Unconfirmed),
      unconfirmed: error instanceof Unconfirmed ? error : null,
    }))
  }

  private async apply(
    { profile: { profileId }, shippingAddress }: Recipient,
    attempt: Attempt<CareSent>,
  ): Promise<ServerRecord<ApplyCodeData | CarePurchase>> {
    const { memberId } = userRepository
    // Stands before the try block, so that without both ids no code is sent and no earlier
    // purchase is looked up.
    if (profileId === null || memberId === null) throw new Error('The recipient has no id')
    const recipient = { memberId, profileId, shippingAddress }
    try {
      const result = accepted(await this.vouchers.applyActivationCode(this.activationCode, recipient))
      if (!result) throw new Error('The response does not contain the subscription')
      return { outcome: 'done', result }
    } catch (error) {
      // Errors other than a refusal go straight to the caller; the search below is meant for a
      // code that the server has turned down.
      if (!(asRefusal(error) instanceof Refusal)) throw error
      // A code works only once. Perhaps the app has already redeemed it, but the response got lost.
      const findPaid = async () =>
        (await findPurchases(profileId, attempt)).find(({ outcome }) => outcome === 'done') ?? null
      const redeemed = await lookFor(findPaid, undefined, 1)
      // Nothing completed was found, so the refusal stands and the customer sees the server's own
      // reason, such as an expired code.
      if (!redeemed) throw error
      return redeemed
    }
  }
}

/** Creates the data for the receipt if the server's response was lost. */
function toApplyCodeData({ careMember, bill }: CarePurchase): ApplyCodeData {
  // The defaults turn a missing bill, or a missing field in it, into null, as the receipt data
  // expects.
  const { packageName = null, cycleNo = null, startBillingDate = null, endBillingDate = null } = bill ?? {}
  // The purchase is not asked for a price or a cycle id, so both stay null.
  const cycle = { packageCycleId: null, cycleNo, price: null }
  const packageDetail = { ...cycle, packageName, cycleStartDate: startBillingDate, cycleEndDate: endBillingDate }
  return { activationDetail: null, packageDetail, careMemberId: careMember?.id ?? null }
}
