import {
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  requestPermission,
  subscribeToTopic,
  unsubscribeFromTopic,
} from '@react-native-firebase/messaging'
// biome-ignore lint/correctness/useReactNativePlatformComponents: iOS never gets to it
import { PermissionsAndroid, Platform } from 'react-native'

/** What a message of the operator carries, as it came. */
type PushMessage = Readonly<Record<string, unknown>>

/** A message that arrives while the app is open: the system leaves it to the app to show it. */
export interface ArrivedMessage {
  readonly title: string | null
  readonly body: string | null
  readonly data: PushMessage
}

export interface PushMessaging {
  /** Asks the user once whether messages may be shown. */
  requestPermission(): Promise<void>
  token(): Promise<string | null>
  subscribeToTopic(topic: string): Promise<void>
  unsubscribeFromTopic(topic: string): Promise<void>
  /** The message whose tap opened the app. */
  initialMessage(): Promise<PushMessage | null>
  onMessage(listener: (message: ArrivedMessage) => void): () => void
  /** A message that was tapped while the app was in the background. */
  onOpened(listener: (message: PushMessage) => void): () => void
}

export const pushMessaging: PushMessaging = {
  requestPermission: async () => {
    // Firebase asks on iOS only.
    if (Platform.OS === 'android') await PermissionsAndroid.request('android.permission.POST_NOTIFICATIONS')
    else await requestPermission(getMessaging())
  },
  token: () => getToken(getMessaging()),
  subscribeToTopic: (topic) => subscribeToTopic(getMessaging(), topic),
  unsubscribeFromTopic: (topic) => unsubscribeFromTopic(getMessaging(), topic),
  initialMessage: async () => (await getInitialNotification(getMessaging()))?.data ?? null,
  onMessage: (listener) =>
    onMessage(getMessaging(), async ({ notification, data = {} }) =>
      listener({ title: notification?.title ?? null, body: notification?.body ?? null, data }),
    ),
  onOpened: (listener) => onNotificationOpenedApp(getMessaging(), (message) => listener(message.data ?? {})),
}
