import type { LocalNotifications } from './local_notifications'
import { phone } from './phone'

export const localNotifications: LocalNotifications = {
  sendNotification: async (notification) => phone.showNotification({ picture: null, ...notification }),
  fetchPicture: async (url) => {
    // On a phone, this function rejects if the picture can't be downloaded. `fetch` has the same effect here. `no-cors`
    // allows requests to other sites.
    await fetch(url, { mode: 'no-cors' })
    return url
  },
  onTapped: (listener) => phone.on('notificationTapped', listener),
  initialPayload: async () => null,
  removeAll: async () => phone.removeNotifications(),
  showBadge: async (count) => phone.showBadge(count),
}
