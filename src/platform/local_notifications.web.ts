import type { LocalNotifications } from './local_notifications'
import { phone } from './phone'

export const localNotifications: LocalNotifications = {
  sendNotification: async (notification) => phone.showNotification({ picture: null, ...notification }),
  fetchPicture: async (url) => {
    // Only whether there is a picture counts, so a picture of another site will do.
    await fetch(url, { mode: 'no-cors' })
    return url
  },
  onTapped: (listener) => phone.on('notificationTapped', listener),
  initialPayload: async () => null,
  removeAll: async () => phone.removeNotifications(),
  showBadge: async (count) => phone.showBadge(count),
}
