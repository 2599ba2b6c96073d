import type texts from '../../../assets/translations/en/account.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly account: typeof texts
  }
}

export const accountTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/account.json'),
  th: () => import('../../../assets/translations/th/account.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/account.json'),
}
