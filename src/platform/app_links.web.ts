import type { AppLinks } from './app_links'
import { phone } from './phone'

export const appLinks: AppLinks = {
  initialLink: async () => phone.takeLaunchLink(),
  onLink: (listener) => phone.on('link', listener),
}
