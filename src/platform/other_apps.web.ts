import type { OtherApps } from './other_apps'
import { phone } from './phone'

export const otherApps: OtherApps = {
  open: async (url) => {
    phone.openedUrls.push(url)
  },
  openSettings: async () => {
    phone.openedUrls.push('app-settings:')
  },
}
