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
  /** One with the id of another takes its place. */
  readonly id: string
  readonly title: string
  readonly body: string | null
  /** Comes back when the notification is tapped. */
  readonly payload: string
  /** As `fetchPicture` answers it. */
  readonly picture?: string | null
}

/** Notifications that the app itself puts into the tray, and the number on its icon. */
export interface LocalNotifications {
  sendNotification(notification: LocalNotification): Promise<void>
  /** Readies a picture for the notification with this id; null where the system would not show it. */
  fetchPicture(url: string, id: string): Promise<string | null>
  onTapped(listener: (payload: string) => void): () => void
  /** The payload of the notification whose tap opened the app; it is told once. */
  initialPayload(): Promise<string | null>
  /** Empties the tray. */
  removeAll(): Promise<void>
  /** 0 takes the number away. Launchers that know no numbers ignore it. */
  showBadge(count: number): Promise<void>
}

/** Under this id the settings of Android have known the channel from the start. */
const CHANNEL = '1000'

setNotificationHandler({
  // What the operator sends while the app is open is shown as a notification of the app: not both.
  handleNotification: async ({ request: { trigger } }) => {
    const isOwn = !(trigger && 'type' in trigger && trigger.type === 'push')
    return { shouldShowBanner: isOwn, shouldShowList: isOwn, shouldPlaySound: isOwn, shouldSetBadge: false }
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
  // Android shows a picture only with messages that the system itself puts into the tray.
  fetchPicture: async (url, id) => (Platform.OS === 'android' ? null : downloadAndSaveFile(url, id)),
  onTapped: (listener) => {
    const subscription = addNotificationResponseReceivedListener((response) => {
      clearLastNotificationResponse() // it has not opened the app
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

/** Each notification has a file of its own, so that two that arrive together keep their pictures. */
async function downloadAndSaveFile(url: string, id: string): Promise<string> {
  const name = `notification-${encodeURIComponent(id)}-${Date.now()}${/\.\w{3,4}$/.exec(new URL(url).pathname) ?? '.jpg'}`
  const file = await File.downloadFileAsync(url, new File(Paths.cache, name))
  return file.uri
}

/** Messages of the operator that were tapped are told by Firebase; they hold no payload of ours. */
function payloadOf(response: NotificationResponse | null): string | null {
  const payload = response?.notification.request.content.data?.payload
  return typeof payload === 'string' ? payload : null
}
