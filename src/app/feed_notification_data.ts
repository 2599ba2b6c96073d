import * as v from 'valibot'
import { absoluteAddress } from '../session/build_settings'

const feedNotificationTypes = ['REPORT', 'NEWSFEED', 'UPGRADE_PACKAGE', 'NAVIGATE', 'OPEN_BROWSER'] as const

const text = v.fallback(v.nullable(v.string()), null)
/** A URL, which can be relative to the operator's site. */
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
  id: text,
  /** ID with which the app reports to the server that the user has opened the message. */
  notificationId: text,
  postId: text,
  blogTitle: text,
  type: v.fallback(v.nullable(v.pipe(v.string(), v.toUpperCase(), v.picklist(feedNotificationTypes))), null),
  url: address,
  /** Path of a link to a screen of the app, such as "/report/heart". */
  path: text,
  image: address,
  productKey: text,
  productTitle: text,
})

/** Data of a push message. All values are strings. */
export type FeedNotificationData = Readonly<v.InferOutput<typeof feedNotificationData>>

/** Missing and invalid values become null. */
export function readFeedNotificationData(message: unknown): FeedNotificationData {
  return v.parse(feedNotificationData, Object(message))
}

/** The app stores this text in the notifications that it shows. It gets the text back when the user taps them. */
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
