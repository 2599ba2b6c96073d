import { build } from '../../session/build_settings'
import { DioVelmorClient } from '../client'
import { listOf } from '../fields'
import { type Reply, readReply } from '../reply'
import { type CampaignBannerData, campaignBanner } from './campaign_banner'

export class CampaignRepository {
  constructor(
    private readonly client = new DioVelmorClient(),
    private readonly siteClient = new DioVelmorClient(build().BASE_URL),
  ) {}

  getCampaignBanner(profileId: number | null): Promise<Reply<CampaignBannerData | null>> {
    return this.client.post('campaign/app-banner', { profileId }).then(readReply(campaignBanner))
  }

  getMarketplaceCampaignBanner(profileId: number | null): Promise<Reply<readonly CampaignBannerData[]>> {
    const endpoint = 'marketplace/campaign/app-banner'
    return this.siteClient.post(endpoint, { profileId }).then(readReply(listOf(campaignBanner)))
  }
}
