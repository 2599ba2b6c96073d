import type texts from '../../../assets/translations/en/feed.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly feed: typeof texts
  }
}

export const feedTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/feed.json'),
  th: () => import('../../../assets/translations/th/feed.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/feed.json'),
}
