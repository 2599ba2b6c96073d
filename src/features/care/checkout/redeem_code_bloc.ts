import { CareRepository } from '../../../api/care/care_repository'
import { RedeemCodeRepository } from '../../../api/care/redeem_code_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareRecipient, CareShippingAddress } from '../../../api/care/shipping'
import type { ApplyCodeData } from '../../../api/care/voucher'
import { accepted, load } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { CarePackage } from '../../../session/care_package'
import { userRepository } from '../../../session/user_repository'
import { continueAs } from '../continue_as'

export class CareRedeemCodeButtonPressed extends EventOf<RedeemCodeBloc, Recipient> {}

interface Recipient {
  readonly profile: CareMemberProfile
  readonly shippingAddress: CareShippingAddress
}

export type RedeemCodeState = {
  readonly status: ApiStatus
  /** Why the server refuses; empty when there was no answer. */
  readonly errorMessage: string | null
  readonly redeemed: ApplyCodeData | null
}

/** Uses a voucher in place of a payment. */
export class RedeemCodeBloc extends Bloc<RedeemCodeState> {
  constructor(
    private readonly activationCode: string,
    private readonly carePackage: CarePackage,
    private readonly vouchers = new RedeemCodeRepository(),
    private readonly care = new CareRepository(),
  ) {
    super({ status: 'initial', errorMessage: '', redeemed: null })
    this.on(CareRedeemCodeButtonPressed, this.onRedeemCodeButtonPressed, 'droppable')
  }

  private onRedeemCodeButtonPressed({ profile, shippingAddress }: Recipient, emit: Emit<RedeemCodeState>) {
    return load(emit, async () => {
      const { profileId } = profile
      const { memberId } = userRepository
      if (profileId === null || memberId === null) throw new Error('nobody is to get it')
      const redeemed = await this.redeem({ memberId, profileId, shippingAddress })
      const packageName = this.carePackage
      if (!this.isClosed) await continueAs({ id: redeemed.careMemberId, packageName, profileId })
      return { redeemed }
    })
  }

  private async redeem(recipient: CareRecipient): Promise<ApplyCodeData> {
    const find = () => this.findSubscription(recipient.profileId)
    try {
      const redeemed = accepted(await this.vouchers.applyActivationCode(this.activationCode, recipient))
      return redeemed ?? nothingKnown
    } catch (error) {
      const redeemed = await findAfterAll(error, find)
      if (redeemed) return redeemed
      throw error
    }
  }

  /** Only somebody without a subscription can use a voucher: whoever has one now has got it so. */
  private async findSubscription(profileId: number): Promise<ApplyCodeData | null> {
    const profiles = accepted(await this.care.getCareMemberProfiles())
    const profile = profiles.find((one) => one.profileId === profileId)
    if (!profile?.isSubscriptionActive) return null
    const { careMemberId, currentPackage: packageName, cycleNo } = profile
    const { billingStartDate: cycleStartDate, billingEndDate: cycleEndDate } = profile
    const packageDetail = { packageCycleId: null, packageName, cycleNo, price: null, cycleStartDate, cycleEndDate }
    return { activationDetail: null, packageDetail, careMemberId }
  }
}

const nothingKnown: ApplyCodeData = { activationDetail: null, packageDetail: null, careMemberId: null }
