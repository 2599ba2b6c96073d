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
export type PushMessage = Readonly<Record<string, unknown>>

export interface PushMessaging {
  /** Asks the user once whether messages may be shown. */
  requestPermission(): Promise<void>
  token(): Promise<string | null>
  subscribeToTopic(topic: string): Promise<void>
  unsubscribeFromTopic(topic: string): Promise<void>
  /** The message whose tap opened the app. */
  initialMessage(): Promise<PushMessage | null>
  /** A message that arrives while the app is open. */
  onMessage(listener: (message: PushMessage) => void): () => void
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
  onMessage: (listener) => onMessage(getMessaging(), async (message) => listener(message.data ?? {})),
  onOpened: (listener) => onNotificationOpenedApp(getMessaging(), (message) => listener(message.data ?? {})),
}
