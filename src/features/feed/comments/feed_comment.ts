import type { FeedCommentData, FeedCommentReplyData } from '../../../api/news/post'
import type { ServerDate } from '../../../core/server_date'
import type { LocalFile } from '../../../platform/file_upload'
import { AppConfig } from '../../../session/build_settings'

export interface FeedCommentReply extends Omit<FeedCommentReplyData, 'id' | 'kitId' | 'postId' | 'parentCommentId'> {
  readonly id: number
  /** Picture in a comment that the user has just written. */
  readonly imageFile?: LocalFile | null
}

export interface FeedComment extends FeedCommentReply {
  readonly replies: readonly FeedCommentReply[]
}

/** Leaves out comments without an ID, because users can't reply to them. */
export function commentsFromData(comments: readonly FeedCommentData[]): readonly FeedComment[] {
  return comments
    .filter(hasId)
    .map((comment) => ({ ...withSafePicture(comment), replies: comment.replies.filter(hasId).map(withSafePicture) }))
}

export const countWithReplies = (comments: readonly FeedComment[]): number =>
  comments.reduce((sum, { replies }) => sum + 1 + replies.length, 0)

const hasId = <Data extends Pick<FeedCommentReplyData, 'id'>>(
  comment: Data,
): comment is Data & { readonly id: number } => comment.id !== null

/** Removes unsafe picture URLs. For example, a comment must not show files from the user's device. */
function withSafePicture<Comment extends FeedCommentReply>(comment: Comment): Comment {
  const isSafe = (AppConfig.isStaging ? /^https?:/ : /^https:/).test(comment.commentImage ?? '')
  return isSafe ? comment : { ...comment, commentImage: null }
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

export function timeSince(createdAt: ServerDate | null, now = Date.now()) {
  const since = createdAt && ('day' in createdAt ? Date.parse(createdAt.day) : createdAt.moment)
  const age = now - (since ?? now)
  if (age >= DAY) return { unit: 'days', number: Math.floor(age / DAY) } as const
  if (age >= HOUR) return { unit: 'hours', number: Math.floor(age / HOUR) } as const
  if (age >= MINUTE) return { unit: 'minutes', number: Math.floor(age / MINUTE) } as const
  return { unit: 'moment', number: 0 } as const
}
