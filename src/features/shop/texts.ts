import type texts from '../../../assets/translations/en/shop.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly shop: typeof texts
  }
}

export const shopTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/shop.json'),
  th: () => import('../../../assets/translations/th/shop.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/shop.json'),
}
