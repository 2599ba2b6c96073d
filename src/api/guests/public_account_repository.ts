import type { Language } from '../../core/language'
import type { PushDevice } from '../accounts/push_registration'
import { DioVelmorClient } from '../client'
import { bool, type Infer, listOf, model, text } from '../fields'
import { localized } from '../localized_text'
import { type Reply, readReply } from '../reply'

export const publicAccountData = model({ uuid: text, token: text })
type PublicAccountData = Infer<typeof publicAccountData>

export const onboardingData = model({
  isEnabled: bool,
  pages: listOf(model({ title: localized, description: localized, previewAnimationLottie: text })),
})
type OnboardingData = Infer<typeof onboardingData>
export type OnboardingPage = OnboardingData['pages'][number]

export class PublicAccountRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  createPublicAccount(device: PushDevice & { language: Language }): Promise<Reply<PublicAccountData | null>> {
    const { fcmToken, deviceInfo, appVersion, language } = device
    const body = { fcmToken, deviceInfo, appVersion, language }
    return this.client.post('guest/public-account', body).then(readReply(publicAccountData))
  }

  getOnboardingData(): Promise<Reply<OnboardingData | null>> {
    return this.client.get('users/on-boarding').then(readReply(onboardingData))
  }
}
