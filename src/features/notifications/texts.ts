import type texts from '../../../assets/translations/en/notifications.json'
import type { TextFiles } from '../../ui/texts'

declare module '../../ui/texts' {
  interface TextsByFile {
    readonly notifications: typeof texts
  }
}

export const notificationsTexts: TextFiles = {
  en: () => import('../../../assets/translations/en/notifications.json'),
  th: () => import('../../../assets/translations/th/notifications.json'),
  'zh-HK': () => import('../../../assets/translations/zh-HK/notifications.json'),
}
