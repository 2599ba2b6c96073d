import { accepted, type LoadState, load, named, notLoaded } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { ReferralRepository } from '../../../api/rewards/referral_repository'
import type { RedeemData, Reward } from '../../../api/rewards/reward'
import { fullAddress, type MarketplaceAddressData, type ShippingAddressType } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { done, SingleRequest } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { factsOf } from '../reward_facts'
import type { CoinsExchangeCompletePageArguments } from '../route_arguments'

export class GetRewardById extends EventOf<RewardBloc> {}
export class OnCheckoutShippingAddressChanged extends EventOf<RewardBloc, ShippingAddress> {}
export class RedeemReward extends EventOf<RewardBloc> {}

/** Where a reward goes. */
export interface ShippingAddress {
  readonly id: number
  readonly fullName: string | null
  readonly phoneNumber: string | null
  /** On one line. */
  readonly address: string
  /** A delivery address without it. */
  readonly shippingType?: ShippingAddressType
}

export interface Exchange extends CoinsExchangeCompletePageArguments {
  /** The servers' own words. */
  readonly successDescription: string | null
}

export type RewardState = LoadState & {
  readonly reward: Reward | null
  /** What the member has. */
  readonly coinAmount: number | null
  readonly shippingAddress: ShippingAddress | null
  readonly rewardStatus: ApiStatus
  readonly exchange: Exchange | null
  /** The member has exchanged the same before, and was not told. Nothing was exchanged now. In milliseconds. */
  readonly earlierExchangeAt: number | null
  /** The failed exchange may have gone through. */
  readonly isUnclear: boolean
}

/** One reward, and its exchange. On the way to the checkout it also needs an address. */
export class RewardBloc extends Bloc<RewardState> {
  private readonly exchange: SingleRequest<Partial<RedeemData>>

  constructor(
    private readonly id: number,
    private readonly needsAddress: boolean,
    private readonly referral = new ReferralRepository(),
    private readonly shop = new MarketplaceRepository(),
  ) {
    super({
      ...notLoaded,
      reward: null,
      coinAmount: null,
      shippingAddress: null,
      rewardStatus: 'initial',
      exchange: null,
      earlierExchangeAt: null,
      isUnclear: false,
    })
    const getExchanges = async () => {
      const spendings = accepted(await referral.getVelmorCoinsHistory('spending')) ?? []
      return spendings
        .filter(({ coinReward }) => coinReward?.id === id)
        .map((spending) => done(spending, spending.transactionId))
    }
    this.exchange = new SingleRequest<Partial<RedeemData>>(`reward ${id}`, getExchanges, { page: this })
    this.on(GetRewardById, this.getRewardById, 'restartable')
    this.on(OnCheckoutShippingAddressChanged, (shippingAddress, emit) =>
      emit({ shippingAddress: { ...shippingAddress } }),
    )
    this.on(RedeemReward, this.redeemReward, 'droppable')
  }

  private getRewardById(_: GetRewardById, emit: Emit<RewardState>) {
    return load(emit, async () => {
      const [reward, privilege, addresses] = await Promise.all([
        this.referral.getRewardById(this.id),
        this.referral.getReferralPrivilegeInfo(),
        this.needsAddress ? this.shop.getAddresses() : null,
      ])
      const found = accepted(reward)
      if (found?.id == null) throw new Error('The servers know no such reward')
      const coinAmount = accepted(privilege)?.coinAmount ?? null
      if (!addresses) {
        void analyticsRepository.logEvent('view_reward_detail_page', factsOf(found))
        return { reward: found, coinAmount }
      }
      const shippingAddress = addressAmong(accepted(addresses), this.state.shippingAddress)
      return { reward: found, coinAmount, shippingAddress }
    })
  }

  private async redeemReward(_: RedeemReward, emit: Emit<RewardState>) {
    const { reward, coinAmount, shippingAddress } = this.state
    if (!reward) return
    await load(
      named('rewardStatus', emit),
      async () => {
        const { result, isEarlier, startedAt } = await this.exchange.run(async () => {
          const redeemed = accepted(await this.referral.redeem(this.id, shippingAddress?.id ?? null))
          // Not after `run`: if the page closes meanwhile, the next attempt has to tell the member.
          await wait(1000)
          return done(redeemed ?? {})
        })
        if (isEarlier) return { earlierExchangeAt: startedAt }
        const toBeDeducted = result.redeemCheck?.toBeDeducted ?? null
        void analyticsRepository.logEvent('redeemed_successfully', { ...factsOf(reward), id: this.id, toBeDeducted })
        return { exchange: exchangeOf(result, reward, coinAmount), earlierExchangeAt: null }
      },
      () => ({ isUnclear: this.exchange.isUnclear }),
    )
    // The balance tells more than nothing, before the member tries again.
    if (this.exchange.isUnclear) this.add(new GetRewardById())
  }
}

/** The one that was chosen, as it reads now; at first, and when it is gone, the default one. Branches are not saved. */
function addressAmong(
  saved: readonly MarketplaceAddressData[],
  chosen: ShippingAddress | null,
): ShippingAddress | null {
  if (chosen?.shippingType === 'inStorePickup') return chosen
  const found =
    saved.find(({ id }) => id !== null && id === chosen?.id) ?? saved.find(({ isDefault }) => isDefault) ?? saved[0]
  if (!found || found.id === null) return null
  const { id, fullName, phoneNumber } = found
  return { id, fullName, phoneNumber, address: fullAddress(found) }
}

/** What the servers leave out follows from the price and from what the member had. */
function exchangeOf(redeemed: Partial<RedeemData>, { coin }: Reward, currentBalance: number | null): Exchange {
  const coinsUsed = redeemed.redeemCheck?.toBeDeducted ?? coin ?? 0
  const rest = currentBalance === null ? null : currentBalance - coinsUsed
  return {
    orderHash: redeemed.orderHash ?? null,
    createdAt: redeemed.createdAt ?? null,
    successDescription: redeemed.successDescription ?? null,
    currentBalance,
    coinsUsed,
    remainingBalance: redeemed.coinAmount ?? rest,
  }
}
