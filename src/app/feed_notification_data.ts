import * as v from 'valibot'
import { absoluteAddress } from '../session/build_settings'

const feedNotificationTypes = ['REPORT', 'NEWSFEED', 'UPGRADE_PACKAGE', 'NAVIGATE', 'OPEN_BROWSER'] as const

const text = v.fallback(v.nullable(v.string()), null)
/** Absolute, or relative to the operator's site. */
const address = v.fallback(
  v.nullable(
    v.pipe(
      v.string(),
      v.check((text) => absoluteAddress(text) !== null),
    ),
  ),
  null,
)

const feedNotificationData = v.object({
  /** Of the message itself. */
  id: text,
  /** Under this number the server counts who has opened it. */
  notificationId: text,
  postId: text,
  blogTitle: text,
  /** What a tap opens. */
  type: v.fallback(v.nullable(v.pipe(v.string(), v.toUpperCase(), v.picklist(feedNotificationTypes))), null),
  url: address,
  /** A link within the app: "/report/heart". */
  path: text,
  image: address,
  productKey: text,
  productTitle: text,
})

/** What a push message of the operator says, all of it in text form. */
export type FeedNotificationData = Readonly<v.InferOutput<typeof feedNotificationData>>

/** What is missing or wrong reads as null, so that the rest still counts. */
export function readFeedNotificationData(message: unknown): FeedNotificationData {
  return v.parse(feedNotificationData, Object(message))
}

/** For the notification that the app shows itself: the text comes back when it is tapped. */
export function feedNotificationDataToJson(data: FeedNotificationData): string {
  return JSON.stringify(data)
}

export function feedNotificationDataFromJson(json: string): FeedNotificationData {
  try {
    return readFeedNotificationData(JSON.parse(json))
  } catch {
    return readFeedNotificationData(null)
  }
}
