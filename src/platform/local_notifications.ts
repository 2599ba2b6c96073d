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
  /** A notification replaces an older one with the same ID. */
  readonly id: string
  readonly title: string
  readonly body: string | null
  readonly payload: string
  /** The picture that `fetchPicture` has returned. */
  readonly picture?: string | null
}

export interface LocalNotifications {
  sendNotification(notification: LocalNotification): Promise<void>
  /** Downloads a picture for the notification with this ID. Resolves to null if the system doesn't support pictures. */
  fetchPicture(url: string, id: string): Promise<string | null>
  onTapped(listener: (payload: string) => void): () => void
  /** Resolves to the payload of the notification that the user tapped to start the app. Later calls resolve to null. */
  initialPayload(): Promise<string | null>
  removeAll(): Promise<void>
  /** Shows the number on the app icon. 0 removes the number. Some Android launchers don't support this. */
  showBadge(count: number): Promise<void>
}

/** Don't change this ID: Android stores the user's notification settings under it. */
const CHANNEL = '1000'

setNotificationHandler({
  // Don't show push messages that arrive while the app is open. The app shows them as local notifications instead.
  handleNotification: async ({ request: { trigger } }) => {
    const isLocal = !(trigger && 'type' in trigger && trigger.type === 'push')
    return { shouldShowBanner: isLocal, shouldShowList: isLocal, shouldPlaySound: isLocal, shouldSetBadge: false }
  },
})

export const localNotifications: LocalNotifications = {
  sendNotification: async ({ id, title, body, payload, picture }) => {
    await setNotificationChannelAsync(CHANNEL, { name: 'Velmor', importance: AndroidImportance.MAX })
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
  // On Android, `expo-notifications` doesn't support pictures in local notifications.
  fetchPicture: async (url, id) => (Platform.OS === 'android' ? null : downloadAndSaveFile(url, id)),
  onTapped: (listener) => {
    const subscription = addNotificationResponseReceivedListener((response) => {
      // Without this call, `initialPayload` could return the same notification again.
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

/** Saves each picture in a new file, so that a notification can't overwrite the picture of another one. */
async function downloadAndSaveFile(url: string, id: string): Promise<string> {
  const name = `notification-${encodeURIComponent(id)}-${Date.now()}${/\.\w{3,4}$/.exec(new URL(url).pathname) ?? '.jpg'}`
  const file = await File.downloadFileAsync(url, new File(Paths.cache, name))
  return file.uri
}

/** Returns null if the user has tapped a push message, because `pushMessaging` handles these taps. */
function payloadOf(response: NotificationResponse | null): string | null {
  const payload = response?.notification.request.content.data?.payload
  return typeof payload === 'string' ? payload : null
}
