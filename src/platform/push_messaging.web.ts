import { phone } from './phone'
import type { PushMessaging } from './push_messaging'

export const pushMessaging: PushMessaging = {
  requestPermission: async () => {},
  token: async () => phone.settings.pushToken,
  subscribeToTopic: async (topic) => {
    phone.topics.add(topic)
  },
  unsubscribeFromTopic: async (topic) => {
    phone.topics.delete(topic)
  },
  initialMessage: async () => phone.takeLaunchPush(),
  onMessage: (listener) =>
    phone.on('push', ({ title, body, ...data }) =>
      listener({ title: title ? String(title) : null, body: body ? String(body) : null, data }),
    ),
  onOpened: (listener) => phone.on('pushOpened', listener),
}
