import type texts from '../../../assets/translations/en/onboarding.json'
import type { TextFiles } from '../../ui/texts'

type OnboardingTexts = typeof texts

declare module '../../ui/texts' {
  interface Texts extends OnboardingTexts {}
}

export const onboardingTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/onboarding.json'),
  th: () => import('../../../assets/translations/th/onboarding.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/onboarding.json'),
}
