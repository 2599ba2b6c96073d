import { RedeemCodeRepository } from '../../../api/care/redeem_code_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareShippingAddress } from '../../../api/care/shipping'
import type { ApplyCodeData } from '../../../api/care/voucher'
import { accepted, load, Refusal } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { type Settled, successfulRecord } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { CarePackage } from '../../../session/care_package'
import { userRepository } from '../../../session/user_repository'
import { switchToSubscriber } from '../switch_to_subscriber'
import { type BoughtSubscription, findUnseenRedemption, subscriptionRequest } from './subscription_request'

export class CareRedeemCodeButtonPressed extends EventOf<RedeemCodeBloc, Recipient> {}

interface Recipient {
  readonly profile: CareMemberProfile
  readonly shippingAddress: CareShippingAddress
}

export type RedeemCodeState = {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  /** True if the response was lost. The voucher may have been redeemed. */
  readonly isUnclear: boolean
  readonly redeemed: ApplyCodeData | null
  /** Set if the customer already has a subscription. */
  readonly earlierPurchase: Settled<BoughtSubscription> | null
}

export class RedeemCodeBloc extends Bloc<RedeemCodeState> {
  constructor(
    private readonly activationCode: string,
    private readonly carePackage: CarePackage,
    private readonly vouchers = new RedeemCodeRepository(),
  ) {
    super({ status: 'initial', errorMessage: '', isUnclear: false, redeemed: null, earlierPurchase: null })
    this.on(CareRedeemCodeButtonPressed, this.onRedeemCodeButtonPressed, 'droppable')
  }

  private onRedeemCodeButtonPressed(recipient: Recipient, emit: Emit<RedeemCodeState>) {
    const redeem = async () => {
      try {
        return await this.redeemFor(recipient)
      } catch (error) {
        const earlierPurchase = error instanceof Refusal ? await findUnseenRedemption() : null
        if (earlierPurchase?.outcome !== 'done') throw error
        return { earlierPurchase }
      }
    }
    return load(emit, redeem, () => ({ isUnclear: subscriptionRequest(recipient.profile).isUnclear }))
  }

  private async redeemFor({ profile, shippingAddress }: Recipient): Promise<Partial<RedeemCodeState>> {
    const { profileId } = profile
    const { memberId } = userRepository
    if (profileId === null || memberId === null) throw new Error('The recipient has no id')
    const request = subscriptionRequest<ApplyCodeData>(profile, null, this)
    const settled = await request.run(async () => {
      const recipient = { memberId, profileId, shippingAddress }
      const redeemed = accepted(await this.vouchers.applyActivationCode(this.activationCode, recipient))
      if (!redeemed) throw new Error('The response does not contain the subscription')
      return successfulRecord(redeemed)
    })
    const { result, isEarlier } = settled
    if ('bill' in result && isEarlier) return { earlierPurchase: { ...settled, result } }
    const redeemed = 'bill' in result ? toApplyCodeData(result) : result
    const packageName = redeemed.packageDetail?.packageName ?? this.carePackage
    if (!this.isClosed) await switchToSubscriber({ id: redeemed.careMemberId, packageName, profileId })
    return { redeemed, earlierPurchase: null }
  }
}

/** Creates the data for the receipt if the server's response was lost. */
function toApplyCodeData({ careMember, bill }: BoughtSubscription): ApplyCodeData {
  const { packageName, cycleNo, startBillingDate: cycleStartDate, endBillingDate: cycleEndDate } = bill
  const packageDetail = { packageCycleId: null, packageName, cycleNo, price: null, cycleStartDate, cycleEndDate }
  return { activationDetail: null, packageDetail, careMemberId: careMember?.id ?? null }
}
