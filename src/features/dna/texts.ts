import type texts from '../../../assets/translations/en/dna.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly dna: typeof texts
  }
}

export const dnaTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/dna.json'),
  th: () => import('../../../assets/translations/th/dna.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/dna.json'),
}
