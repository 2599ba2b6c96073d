import { File, Paths } from 'expo-file-system'
import {
  AndroidImportance,
  AndroidNotificationPriority,
  addNotificationResponseReceivedListener,
  clearLastNotificationResponse,
  dismissAllNotificationsAsync,
  getLastNotificationResponse,
  type NotificationResponse,
  scheduleNotificationAsync,
  setBadgeCountAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications'
import { Platform } from 'react-native'

interface LocalNotification {
  /** A notification replaces an older notification with the same ID. */
  readonly id: string
  readonly title: string
  readonly body: string | null
  readonly payload: string
  readonly picture?: string | null
}

export interface LocalNotifications {
  sendNotification(notification: LocalNotification): Promise<void>
  /** Resolves to null if the system doesn't support pictures in notifications. */
  fetchPicture(url: string, id: string): Promise<string | null>
  onTapped(listener: (payload: string) => void): () => void
  /** Resolves to the payload of the notification that the user tapped to start the app. */
  initialPayload(): Promise<string | null>
  removeAll(): Promise<void>
  showBadge(count: number): Promise<void>
}

/**
 * Android also shows push messages in this channel, because `firebase.json` contains the ID. Don't change the ID:
 * Android stores the user's notification settings under it. That file escapes the first digit, because the Android build
 * would turn "1000" into a number, which Firebase ignores.
 */
const CHANNEL = '1000'

void setNotificationChannelAsync(CHANNEL, { name: 'Velmor', importance: AndroidImportance.MAX })

setNotificationHandler({
  // While the app is open, it shows push messages itself, as local notifications.
  handleNotification: async ({ request: { trigger } }) => {
    const isLocal = !(trigger && 'type' in trigger && trigger.type === 'push')
    return { shouldShowBanner: isLocal, shouldShowList: isLocal, shouldPlaySound: isLocal, shouldSetBadge: false }
  },
})

export const localNotifications: LocalNotifications = {
  sendNotification: async ({ id, title, body, payload, picture }) => {
    const attachments = picture ? [{ identifier: id, url: picture, type: null }] : undefined
    await scheduleNotificationAsync({
      identifier: id,
      content: {
        title,
        body,
        data: { payload },
        sound: true,
        priority: AndroidNotificationPriority.HIGH,
        ...(attachments && { attachments }),
      },
      trigger: { channelId: CHANNEL },
    })
  },
  // On Android, `expo-notifications` doesn't support pictures.
  fetchPicture: async (url, id) => (Platform.OS === 'android' ? null : downloadAndSaveFile(url, id)),
  onTapped: (listener) => {
    const subscription = addNotificationResponseReceivedListener((response) => {
      // `initialPayload` must not return the same notification again.
      clearLastNotificationResponse()
      const payload = payloadOf(response)
      if (payload !== null) listener(payload)
    })
    return () => subscription.remove()
  },
  initialPayload: async () => {
    const payload = payloadOf(getLastNotificationResponse())
    clearLastNotificationResponse()
    return payload
  },
  removeAll: () => dismissAllNotificationsAsync(),
  showBadge: async (count) => {
    await setBadgeCountAsync(count)
  },
}

/** Uses a new file name for each picture, so that older pictures stay unchanged. */
async function downloadAndSaveFile(url: string, id: string): Promise<string> {
  const name = `notification-${encodeURIComponent(id)}-${Date.now()}${/\.\w{3,4}$/.exec(new URL(url).pathname) ?? '.jpg'}`
  const file = await File.downloadFileAsync(url, new File(Paths.cache, name))
  return file.uri
}

/** Returns null for push messages, because `pushMessaging` handles them. */
function payloadOf(response: NotificationResponse | null): string | null {
  const payload = response?.notification.request.content.data?.payload
  return typeof payload === 'string' ? payload : null
}
