import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { listOf, orNull } from '../fields'
import { type Path, path } from '../path'
import { type Reply, readReply } from '../reply'
import { type PrivilegeInfo, privilegeInfo, type ReferralHistory, referralHistory } from './referral'
import {
  type RedeemData,
  type Reward,
  redeemData,
  reward,
  type VelmorCoinsHistoryData,
  type VelmorCoinsHistoryType,
  velmorCoinsHistoryData,
} from './reward'

export class ReferralRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getReferralPrivilegeInfo(): Promise<Reply<PrivilegeInfo | null>> {
    return this.get('referral/privilege-info').then(readReply(privilegeInfo))
  }

  getListOfCoinRewardsNew(): Promise<Reply<readonly Reward[] | null>> {
    return this.get('rewards/all').then(readReply(orNull(listOf(reward))))
  }

  getRewardById(id: number): Promise<Reply<Reward | null>> {
    // This endpoint doesn't support Chinese. The change also applies to all later requests of this repository. This is
    // intended.
    this.client.language = userRepository.locale === 'zh-HK' ? 'en' : userRepository.locale
    return this.client.get(path`rewards/${id}`).then(readReply(reward))
  }

  /** `shippingId` is the ID of the delivery address. Only rewards of the type "GOODS" need an address. */
  redeem(rewardId: number, shippingId: number | null = null): Promise<Reply<RedeemData | null>> {
    const query = { language: userRepository.locale }
    return this.client.post('rewards/redeem', { rewardId, shippingId }, { query }).then(readReply(redeemData))
  }

  getReferralHistory(): Promise<Reply<ReferralHistory | null>> {
    return this.get('referral/history').then(readReply(referralHistory))
  }

  getVelmorCoinsHistory(type: VelmorCoinsHistoryType): Promise<Reply<readonly VelmorCoinsHistoryData[] | null>> {
    return this.get(path`coins/history/${type}`).then(readReply(orNull(listOf(velmorCoinsHistoryData))))
  }

  private get(endpoint: string | Path): Promise<unknown> {
    return this.client.get(endpoint, { query: { language: userRepository.locale } })
  }
}
