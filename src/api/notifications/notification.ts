import { bool, type Infer, int, model, serverDate, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

/** Describes what to open when the user taps a notification. */
const notificationPayload = model({
  type: text,
  postId: int,
  /** Web page to open in the browser or in the app, depending on `type`. */
  url: text,
  title: text,
  /** Link to a screen of the app, without the host. */
  path: text,
  /** Key and title of the report to open. */
  productKey: text,
  productTitle: text,
})

export const notificationData = model({
  /** Unique for each recipient. Used to mark the notification as read. */
  id: int,
  /** The same for all recipients of the notification. */
  notificationId: int,
  isRead: withDefault(bool, false),
  /** Thai local time, although the server marks it as UTC. Show it without converting it. */
  scheduledTime: serverDate,
  title: text,
  body: text,
  data: notificationPayload,
  ...eachIfReadable({ kitId: int }),
})
export type NotificationData = Infer<typeof notificationData>

/** Reply after a notification was marked as read. The app doesn't need this data, so it ignores invalid data. */
export const { updateRead } = eachIfReadable({
  updateRead: model({
    id: int,
    kitId: int,
    notificationId: int,
    isRead: bool,
    scheduledTime: serverDate,
    createdAt: serverDate,
    updatedAt: serverDate,
  }),
})
export type UpdateRead = Infer<typeof updateRead>
