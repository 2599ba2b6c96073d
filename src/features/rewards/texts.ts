import type texts from '../../../assets/translations/en/rewards.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly rewards: typeof texts
  }
}

export const rewardsTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/rewards.json'),
  th: () => import('../../../assets/translations/th/rewards.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/rewards.json'),
}
