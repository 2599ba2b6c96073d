import { accepted, initialLoadState, type LoadState, load, withStatusField } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { ReferralRepository } from '../../../api/rewards/referral_repository'
import type { RedeemData, Reward } from '../../../api/rewards/reward'
import { fullAddress, type MarketplaceAddressData, type ShippingAddressType } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { SingleRequest, successfulRecord } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { analyticsOf } from '../reward_values'
import type { CoinsExchangeCompletePageArguments } from '../route_arguments'

export class GetRewardById extends EventOf<RewardBloc> {}
export class OnCheckoutShippingAddressChanged extends EventOf<RewardBloc, ShippingAddress> {}
/** `isAnother` is true if the customer agrees to spend the coins again, because the first exchange is unclear. */
export class RedeemReward extends EventOf<RewardBloc, { isAnother?: boolean }> {}

export interface ShippingAddress {
  readonly id: number
  readonly fullName: string | null
  readonly phoneNumber: string | null
  readonly address: string
  /** Defaults to 'delivery'. */
  readonly shippingType?: ShippingAddressType
}

export interface Exchange extends CoinsExchangeCompletePageArguments {
  readonly successDescription: string | null
}

export type RewardState = LoadState & {
  readonly reward: Reward | null
  readonly coinAmount: number | null
  readonly shippingAddress: ShippingAddress | null
  readonly rewardStatus: ApiStatus
  readonly exchange: Exchange | null
  /** Start time of an earlier successful exchange, in milliseconds. */
  readonly earlierExchangeAt: number | null
  /** True if the app can't find out whether the exchange was successful. */
  readonly isUnclear: boolean
}

export class RewardBloc extends Bloc<RewardState> {
  private readonly exchange: SingleRequest<Partial<RedeemData>>

  constructor(
    private readonly id: number,
    private readonly needsAddress: boolean,
    private readonly referral = new ReferralRepository(),
    private readonly shop = new MarketplaceRepository(),
  ) {
    super({
      ...initialLoadState,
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
        .map((spending) => successfulRecord(spending, spending.transactionId))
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
      if (found?.id == null) throw new Error('The reward does not exist')
      const coinAmount = accepted(privilege)?.coinAmount ?? null
      if (!addresses) {
        void analyticsRepository.logEvent('view_reward_detail_page', analyticsOf(found))
        return { reward: found, coinAmount }
      }
      const shippingAddress = currentAddress(accepted(addresses), this.state.shippingAddress)
      return { reward: found, coinAmount, shippingAddress }
    })
  }

  private async redeemReward({ isAnother }: RedeemReward, emit: Emit<RewardState>) {
    const { reward, coinAmount, shippingAddress } = this.state
    if (!reward) return
    await load(
      withStatusField('rewardStatus', emit),
      async () => {
        const { result, isEarlier, startedAt } = await this.exchange.run(async () => {
          const redeemed = accepted(await this.referral.redeem(this.id, shippingAddress?.id ?? null))
          // Keep this delay inside `run`. After the delay, `run` checks whether the page is still open.
          await wait(1000)
          return successfulRecord(redeemed ?? {})
        }, isAnother)
        if (isEarlier) return { earlierExchangeAt: startedAt }
        const toBeDeducted = result.redeemCheck?.toBeDeducted ?? null
        void analyticsRepository.logEvent('redeemed_successfully', {
          ...analyticsOf(reward),
          id: this.id,
          toBeDeducted,
        })
        return { exchange: exchangeOf(result, reward, coinAmount), earlierExchangeAt: null }
      },
      () => ({ isUnclear: this.exchange.isUnclear }),
    )
    const mayHaveSpentCoins = this.exchange.isUnclear
    if (mayHaveSpentCoins) this.add(new GetRewardById()) // also reloads the coin balance
  }
}

/** Returns the selected address with its latest changes, or the default address. */
function currentAddress(
  savedAddresses: readonly MarketplaceAddressData[],
  selected: ShippingAddress | null,
): ShippingAddress | null {
  if (selected?.shippingType === 'inStorePickup') return selected
  const found =
    savedAddresses.find(({ id }) => id !== null && id === selected?.id) ??
    savedAddresses.find(({ isDefault }) => isDefault) ??
    savedAddresses[0]
  if (!found || found.id === null) return null
  const { id, fullName, phoneNumber } = found
  return { id, fullName, phoneNumber, address: fullAddress(found) }
}

function exchangeOf(redeemed: Partial<RedeemData>, { coin }: Reward, currentBalance: number | null): Exchange {
  const coinsUsed = redeemed.redeemCheck?.toBeDeducted ?? coin ?? 0
  const calculatedBalance = currentBalance === null ? null : currentBalance - coinsUsed
  return {
    orderHash: redeemed.orderHash ?? null,
    createdAt: redeemed.createdAt ?? null,
    successDescription: redeemed.successDescription ?? null,
    currentBalance,
    coinsUsed,
    remainingBalance: redeemed.coinAmount ?? calculatedBalance,
  }
}
