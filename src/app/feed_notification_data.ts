import * as v from 'valibot'
import { absoluteAddress } from '../session/build_settings'

const feedNotificationTypes = ['REPORT', 'NEWSFEED', 'UPGRADE_PACKAGE', 'NAVIGATE', 'OPEN_BROWSER'] as const

const text = v.fallback(v.nullable(v.string()), null)
/** A complete URL, or a path on the company's website. */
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
  notificationId: text,
  postId: text,
  blogTitle: text,
  type: v.fallback(v.nullable(v.pipe(v.string(), v.toUpperCase(), v.picklist(feedNotificationTypes))), null),
  url: address,
  /** Path of a screen of the app, such as "/report/heart". */
  path: text,
  image: address,
  productKey: text,
  productTitle: text,
})

export type FeedNotificationData = Readonly<v.InferOutput<typeof feedNotificationData>>

export function readFeedNotificationData(message: unknown): FeedNotificationData {
  return v.parse(feedNotificationData, Object(message))
}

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
