import type texts from '../../../assets/translations/en/account.json'
import type { TextFiles } from '../../ui/texts'

type AccountTexts = typeof texts

declare module '../../ui/texts' {
  interface Texts extends AccountTexts {}
}

export const accountTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/account.json'),
  th: () => import('../../../assets/translations/th/account.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/account.json'),
}
