import { bool, type Infer, int, model, serverDate, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

const notificationPayload = model({
  type: text,
  postId: int,
  url: text,
  title: text,
  /** Link to a screen of the app, without the host. */
  path: text,
  /** Key and title of a report. */
  productKey: text,
  productTitle: text,
})

export const notificationData = model({
  /** Needed to mark the notification as read. */
  id: int,
  notificationId: int,
  isRead: withDefault(bool, false),
  /** Thai time. The server wrongly marks it as UTC, so don't convert it. */
  scheduledTime: serverDate,
  title: text,
  body: text,
  data: notificationPayload,
  ...eachIfReadable({ kitId: int }),
})
export type NotificationData = Infer<typeof notificationData>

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
