import type texts from '../../../assets/translations/en/onboarding.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly onboarding: typeof texts
  }
}

export const onboardingTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/onboarding.json'),
  th: () => import('../../../assets/translations/th/onboarding.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/onboarding.json'),
}
