import type { LocalNotifications } from './local_notifications'
import { phone } from './phone'

export const localNotifications: LocalNotifications = {
  sendNotification: async (notification) => phone.showNotification({ picture: null, ...notification }),
  fetchPicture: async (url) => {
    // This only checks that the picture loads. `no-cors` allows pictures from other sites.
    await fetch(url, { mode: 'no-cors' })
    return url
  },
  onTapped: (listener) => phone.on('notificationTapped', listener),
  initialPayload: async () => null,
  removeAll: async () => phone.removeNotifications(),
  showBadge: async (count) => phone.showBadge(count),
}
