import type { LocalNotifications } from './local_notifications'
import { phone } from './phone'

export const localNotifications: LocalNotifications = {
  sendNotification: async (notification) => phone.showNotification({ ...notification, picture: null }),
  showBigPictureNotification: async (notification, picture) => {
    // Only whether there is a picture counts, so a picture of another site will do.
    await fetch(picture, { mode: 'no-cors' })
    phone.showNotification({ ...notification, picture })
  },
  onTapped: (listener) => phone.on('notificationTapped', listener),
  initialPayload: async () => null,
  removeAll: async () => phone.removeNotifications(),
  showBadge: async (count) => phone.showBadge(count),
}
