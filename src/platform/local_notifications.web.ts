import type { LocalNotifications } from './local_notifications'
import { phone } from './phone'

export const localNotifications: LocalNotifications = {
  sendNotification: async (notification) => phone.showNotification({ picture: null, ...notification }),
  fetchPicture: async (url) => {
    // Reject if the picture can't be downloaded, as on a phone.
    await fetch(url, { mode: 'no-cors' })
    return url
  },
  onTapped: (listener) => phone.on('notificationTapped', listener),
  initialPayload: async () => null,
  removeAll: async () => phone.removeNotifications(),
  showBadge: async (count) => phone.showBadge(count),
}
