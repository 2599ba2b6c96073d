import { accepted, Refusal } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { ReferralRepository } from '../../../api/rewards/referral_repository'
import type { RedeemData, VelmorCoinsHistoryData } from '../../../api/rewards/reward'

/** What the servers tell of an exchange: not always everything. */
export type Redeemed = Partial<RedeemData>

/** Exchanges coins for a reward once, however often it is tried: each try looks first what became of the last. */
export class SingleExchange {
  /** No answer came to the last try, so that it may have gone through. */
  isUnclear = false
  /** What coins had been spent on before the first try. */
  private former: ReadonlySet<number | null> = new Set()

  constructor(
    private readonly referral: ReferralRepository,
    private readonly rewardId: number,
  ) {}

  async redeem(shippingId: number | null): Promise<Redeemed> {
    if (this.isUnclear) {
      const found = await this.findNew()
      if (found) return found
    } else {
      this.former = new Set((await this.getSpendings()).map(({ transactionId }) => transactionId))
    }
    this.isUnclear = true
    try {
      const redeemed = accepted(await this.referral.redeem(this.rewardId, shippingId))
      this.isUnclear = false
      return redeemed ?? {}
    } catch (error) {
      const found = await findAfterAll(error, () => this.findNew())
      if (found) return found
      this.isUnclear = !(error instanceof Refusal)
      throw error
    }
  }

  private async findNew(): Promise<Redeemed | null> {
    const spending = (await this.getSpendings()).find(
      ({ transactionId, coinReward }) => coinReward?.id === this.rewardId && !this.former.has(transactionId),
    )
    if (!spending) return null
    this.isUnclear = false
    const { orderHash, createdAt } = spending
    return { orderHash, createdAt }
  }

  private async getSpendings(): Promise<readonly VelmorCoinsHistoryData[]> {
    const { isSuccess, data } = await this.referral.getVelmorCoinsHistory('spending')
    // Only the exchange itself can be refused.
    if (!isSuccess) throw new Error('nobody knows what the coins were spent on before')
    return data ?? []
  }
}
