import { accepted, Refusal } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { ReferralRepository } from '../../../api/rewards/referral_repository'
import type { RedeemData, VelmorCoinsHistoryData } from '../../../api/rewards/reward'
import { userRepository } from '../../../session/user_repository'

/** What the servers tell of an exchange: not always everything. */
export interface Redeemed extends Partial<RedeemData> {
  /** Before the first try: what came of it can show only later. */
  readonly balanceBefore: number | null
}

interface Before {
  readonly balance: number | null
  /** What coins had been spent on. */
  readonly spendings: ReadonlySet<number | null>
}

/**
 * No answer came to these exchanges, so that they may have gone through. By profile and reward: the member can leave the
 * page, and come back to try again.
 */
const unclear = new Map<string, Before>()

/** Exchanges coins for a reward once, however often it is tried: each try looks first what became of the last. */
export class SingleExchange {
  private readonly name: string

  constructor(
    private readonly referral: ReferralRepository,
    private readonly rewardId: number,
  ) {
    this.name = `${userRepository.profileId} ${rewardId}`
  }

  get isUnclear(): boolean {
    return unclear.has(this.name)
  }

  async redeem(shippingId: number | null, balance: number | null): Promise<Redeemed> {
    const found = await this.findNew()
    if (found) return found
    if (!this.isUnclear) {
      const spendings = (await this.getSpendings()).map(({ transactionId }) => transactionId)
      unclear.set(this.name, { balance, spendings: new Set(spendings) })
    }
    try {
      return this.end(accepted(await this.referral.redeem(this.rewardId, shippingId)))
    } catch (error) {
      const late = await findAfterAll(error, () => this.findNew())
      if (late) return late
      if (error instanceof Refusal) unclear.delete(this.name)
      throw error
    }
  }

  /** What a try without an answer has brought. */
  private async findNew(): Promise<Redeemed | null> {
    const before = unclear.get(this.name)
    if (!before) return null
    const spending = (await this.getSpendings()).find(
      ({ transactionId, coinReward }) => coinReward?.id === this.rewardId && !before.spendings.has(transactionId),
    )
    if (!spending) return null
    const { orderHash, createdAt } = spending
    return this.end({ orderHash, createdAt })
  }

  private end(redeemed: Partial<RedeemData> | null): Redeemed {
    const balanceBefore = unclear.get(this.name)?.balance ?? null
    unclear.delete(this.name)
    return { ...redeemed, balanceBefore }
  }

  private async getSpendings(): Promise<readonly VelmorCoinsHistoryData[]> {
    const { isSuccess, data } = await this.referral.getVelmorCoinsHistory('spending')
    // Only the exchange itself can be refused.
    if (!isSuccess) throw new Error('nobody knows what the coins were spent on before')
    return data ?? []
  }
}
