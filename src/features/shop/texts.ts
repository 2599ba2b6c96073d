import type texts from '../../../assets/translations/en/shop.json'
import type { TextFiles } from '../../ui/texts'

type ShopTexts = typeof texts

declare module '../../ui/texts' {
  interface Texts extends ShopTexts {}
}

export const shopTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/shop.json'),
  th: () => import('../../../assets/translations/th/shop.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/shop.json'),
}
