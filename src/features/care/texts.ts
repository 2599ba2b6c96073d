import type texts from '../../../assets/translations/en/care.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly care: typeof texts
  }
}

export const careTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/care.json'),
  th: () => import('../../../assets/translations/th/care.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/care.json'),
}
