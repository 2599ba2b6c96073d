import { bool, type Infer, int, model, serverDate, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

/** What a tap on a message opens. */
const notificationPayload = model({
  type: text,
  postId: int,
  /** The page that opens outside the app, or in it. */
  url: text,
  title: text,
  /** A link into the app, without its host. */
  path: text,
  /** Both together name a report. */
  productKey: text,
  productTitle: text,
})

/** A message as one person has it. */
export const notificationData = model({
  /** The person's own entry: by this it is marked as read. */
  id: int,
  /** The message itself, which others have too. */
  notificationId: int,
  isRead: withDefault(bool, false),
  /** By the clocks of Thailand, as the servers write it. */
  scheduledTime: serverDate,
  title: text,
  body: text,
  data: notificationPayload,
  ...eachIfReadable({ kitId: int }),
})
export type NotificationData = Infer<typeof notificationData>

/** A person's entry after it was marked as read. */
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
