import type texts from '../../../assets/translations/en/profile.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly profile: typeof texts
  }
}

export const profileTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/profile.json'),
  th: () => import('../../../assets/translations/th/profile.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/profile.json'),
}
