import type { Language } from '../../core/language'
import { AppConfig, build } from '../../session/build_settings'
import { DioVelmorClient } from '../client'
import { enumByName, listOf, model, withDefault } from '../fields'
import { type Reply, readBody, readOutcome, readReply } from '../reply'
import { type AppFeature, appFeature } from './app_feature'
import { type BannerData, bannerData } from './banner'
import { type LanguageData, languageData } from './language'

const serverStatuses = ['NORMAL', 'MAINTENANCE', 'INCIDENT', 'OUTAGE'] as const
export type ServerStatus = (typeof serverStatuses)[number]

const statusPage = model({ status: withDefault(enumByName(serverStatuses), 'NORMAL') })

export class AppRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  async getStatus(): Promise<ServerStatus> {
    const page = await this.client.get(build().STATUS_PAGE_URL).then(readBody(statusPage))
    return page.status
  }

  getFeatures(profileId: number | null): Promise<Reply<readonly AppFeature[]>> {
    const read = readReply(listOf(appFeature), { isStatusOptional: true })
    return this.client.post('users/features', { profileId }).then(read)
  }

  getBanner(profileId: number | null): Promise<Reply<BannerData | null>> {
    const body = { appName: AppConfig.appName, profileId }
    return this.client.post('banners/getBanner', body).then(readReply(bannerData))
  }

  viewBanner(bannerId: number, profileId: number | null): Promise<Reply<null>> {
    const body = { appName: AppConfig.appName, profileId, bannerId }
    return this.client.post('banners/onViewed', body).then(readOutcome)
  }

  dismissBanner(bannerId: number, profileId: number | null): Promise<Reply<null>> {
    const body = { appName: AppConfig.appName, profileId, bannerId, isDismissed: true }
    return this.client.post('banners/onDismissed', body).then(readOutcome)
  }

  getLanguages(profileId: number | null): Promise<Reply<readonly LanguageData[]>> {
    return this.client.post('users/get-languages', { profileId }).then(readReply(listOf(languageData)))
  }

  switchLanguage(language: Language, profileId: number | null): Promise<Reply<null>> {
    return this.client.post('users/switch-language', { profileId, language }).then(readOutcome)
  }
}
