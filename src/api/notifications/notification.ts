import { bool, type Infer, int, model, serverDate, text, withDefault } from '../fields'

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
})
export type NotificationData = Infer<typeof notificationData>
