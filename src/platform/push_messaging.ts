import {
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  type RemoteMessage,
  requestPermission,
  subscribeToTopic,
  unsubscribeFromTopic,
} from '@react-native-firebase/messaging'
// biome-ignore lint/correctness/useReactNativePlatformComponents: only called on Android
import { PermissionsAndroid, Platform } from 'react-native'

type PushMessage = Readonly<Record<string, unknown>>

/** A push message that arrives while the app is open. The system does not show it. */
export interface ArrivedMessage {
  readonly title: string | null
  readonly body: string | null
  readonly data: PushMessage
}

export interface PushMessaging {
  requestPermission(): Promise<void>
  token(): Promise<string | null>
  subscribeToTopic(topic: string): Promise<void>
  unsubscribeFromTopic(topic: string): Promise<void>
  /** Resolves to the message that the user tapped to start the app. */
  initialMessage(): Promise<PushMessage | null>
  onMessage(listener: (message: ArrivedMessage) => void): () => void
  /** Calls the listener when the user taps a message while the app is in the background. */
  onOpened(listener: (message: PushMessage) => void): () => void
}

export const pushMessaging: PushMessaging = {
  requestPermission: async () => {
    // On Android, the `requestPermission` of Firebase doesn't ask the user.
    if (Platform.OS === 'android') await PermissionsAndroid.request('android.permission.POST_NOTIFICATIONS')
    else await requestPermission(getMessaging())
  },
  token: () => getToken(getMessaging()),
  subscribeToTopic: (topic) => subscribeToTopic(getMessaging(), topic),
  unsubscribeFromTopic: (topic) => unsubscribeFromTopic(getMessaging(), topic),
  initialMessage: async () => ifNew(await getInitialNotification(getMessaging())),
  onMessage: (listener) =>
    onMessage(getMessaging(), async ({ notification, data = {} }) =>
      listener({ title: notification?.title ?? null, body: notification?.body ?? null, data }),
    ),
  onOpened: (listener) =>
    onNotificationOpenedApp(getMessaging(), (message) => {
      const data = ifNew(message)
      if (data) listener(data)
    }),
}

let lastOpenedId: string | undefined

/** Firebase can report a message both as opened and as the initial one. Returns null the second time. */
function ifNew(message: RemoteMessage | null): PushMessage | null {
  if (!message || (message.messageId && message.messageId === lastOpenedId)) return null
  lastOpenedId = message.messageId
  return message.data ?? {}
}
