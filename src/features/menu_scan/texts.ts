import type texts from '../../../assets/translations/en/menu_scan.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly menuScan: typeof texts
  }
}

export const menuScanTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/menu_scan.json'),
  th: () => import('../../../assets/translations/th/menu_scan.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/menu_scan.json'),
}
