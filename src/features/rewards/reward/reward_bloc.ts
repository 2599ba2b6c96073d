import {
  accepted,
  initialLoadState,
  type LoadState,
  load,
  loadQuickly,
  withStatusField,
} from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { ReferralRepository } from '../../../api/rewards/referral_repository'
import type { RedeemData, Reward, VelmorCoinsHistoryData } from '../../../api/rewards/reward'
import { fullAddress, type MarketplaceAddressData, type ShippingAddressType } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { memberPurse, newRecords, type ServerRecord, SingleRequest, Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { analyticsOf } from '../reward_values'
import type { CoinsExchangeCompletePageArguments } from '../route_arguments'

export class GetRewardById extends EventOf<RewardBloc> {}
export class OnCheckoutShippingAddressChanged extends EventOf<RewardBloc, ShippingAddress> {}
/** Loads the current price and the coin balance, without counting a view of the reward. */
export class PriceLoaded extends EventOf<RewardBloc> {}
/** `coin` is the price that the customer has confirmed. With `isAgreed`, the customer may spend the coins twice. */
export class RedeemReward extends EventOf<RewardBloc, { coin: number | null; isAgreed?: boolean }> {}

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

/** A response or, if it got lost, the transaction in the history. */
type Redeemed = Partial<RedeemData & VelmorCoinsHistoryData>

export type RewardState = LoadState & {
  readonly reward: Reward | null
  readonly coinAmount: number | null
  readonly shippingAddress: ShippingAddress | null
  /** `changed`: no coins were spent, because the reward now costs more than `formerCoin`. */
  readonly rewardStatus: ApiStatus | 'changed'
  readonly formerCoin: number | null
  /** Only for `changed`: the customer has already agreed to spend the coins twice. */
  readonly isAgreed: boolean
  readonly exchange: Exchange | null
  /** Set if the customer must decide whether to spend the coins again. */
  readonly unconfirmed: Unconfirmed<Redeemed> | null
}

export class RewardBloc extends Bloc<RewardState> {
  /** Finds exchanges by the ID of their reward. */
  private readonly exchange = new SingleRequest<number, Redeemed>(
    memberPurse('coins'),
    async (attempt) => {
      const spendings = accepted(await this.referral.getVelmorCoinsHistory('spending')) ?? []
      return newRecords(attempt, spendings.filter(({ coinReward }) => coinReward?.id === attempt.sent).map(recordOf))
    },
    this,
  )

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
      formerCoin: null,
      isAgreed: false,
      exchange: null,
      unconfirmed: null,
    })
    this.on(GetRewardById, this.getRewardById, 'restartable')
    this.on(PriceLoaded, (_, emit) => this.loadPrice(emit), 'restartable')
    this.on(OnCheckoutShippingAddressChanged, (shippingAddress, emit) =>
      emit({ shippingAddress: { ...shippingAddress } }),
    )
    this.on(RedeemReward, this.redeemReward, 'droppable')
  }

  private getRewardById(_: GetRewardById, emit: Emit<RewardState>) {
    return load(emit, async () => {
      const [offer, addresses] = await Promise.all([
        this.loadOffer(),
        this.needsAddress ? this.shop.getAddresses() : null,
      ])
      if (addresses)
        return { ...offer, shippingAddress: currentAddress(accepted(addresses), this.state.shippingAddress) }
      void analyticsRepository.logEvent('view_reward_detail_page', analyticsOf(offer.reward))
      return offer
    })
  }

  private async loadOffer() {
    const [reward, privilege] = await Promise.all([
      this.referral.getRewardById(this.id),
      this.referral.getReferralPrivilegeInfo(),
    ])
    const found = accepted(reward)
    if (found?.id == null) throw new Error('The reward does not exist')
    return { reward: found, coinAmount: accepted(privilege)?.coinAmount ?? null }
  }

  private async loadPrice(emit: Emit<RewardState>) {
    emit((await loadQuickly(() => this.loadOffer())) ?? {})
  }

  private async redeemReward({ coin, isAgreed = false }: RedeemReward, emit: Emit<RewardState>) {
    const redeem = async (): Promise<Partial<RewardState>> => {
      await this.loadPrice(emit)
      const { reward, coinAmount, shippingAddress } = this.state
      if ((reward?.coin ?? 0) > (coin ?? 0)) return { rewardStatus: 'changed', formerCoin: coin, isAgreed }
      const send = async () => {
        const redeemed = accepted(await this.referral.redeem(this.id, shippingAddress?.id ?? null))
        // Keep this delay inside `run`. After the delay, `run` checks whether the page is still open.
        await wait(1000)
        return recordOf(redeemed ?? {})
      }
      const { result } = await this.exchange.run(this.id, send, { isAgreed })
      const toBeDeducted = result.redeemCheck?.toBeDeducted ?? null
      void analyticsRepository.logEvent('redeemed_successfully', { ...analyticsOf(reward), id: this.id, toBeDeducted })
      return { exchange: exchangeOf(result, reward?.coin ?? coin, coinAmount) }
    }
    await load<RewardState>(withStatusField('rewardStatus', emit), redeem, (error) => ({
      unconfirmed: error instanceof Unconfirmed ? error : null,
    }))
    const mayHaveSpentCoins = this.state.rewardStatus === 'failure'
    if (mayHaveSpentCoins) this.add(new PriceLoaded())
  }
}

export const recordOf = (result: Redeemed): ServerRecord<Redeemed> => ({
  id: result.orderHash ?? null,
  createdAt: result.createdAt,
  outcome: 'done',
  result,
})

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

function exchangeOf(redeemed: Redeemed, coin: number | null, currentBalance: number | null): Exchange {
  const coinsUsed = redeemed.redeemCheck?.toBeDeducted ?? coin ?? 0
  const calculatedBalance = currentBalance === null ? null : currentBalance - coinsUsed
  return {
    orderHash: redeemed.orderHash ?? null,
    createdAt: redeemed.createdAt ?? null,
    successDescription: redeemed.successDescription ?? redeemed.coinReward?.title ?? null,
    currentBalance,
    coinsUsed,
    remainingBalance: redeemed.coinAmount ?? calculatedBalance,
  }
}
