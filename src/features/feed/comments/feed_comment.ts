import type { FeedCommentData, FeedCommentReplyData } from '../../../api/news/post'
import type { LocalFile } from '../../../platform/file_upload'
import { AppConfig } from '../../../session/build_settings'

export interface FeedCommentReply extends Omit<FeedCommentReplyData, 'id'> {
  readonly id: number
  /** The picture as it lies on this phone, from which the comment was written. */
  readonly imageFile?: LocalFile | null
}

export interface FeedComment extends FeedCommentReply {
  readonly replies: readonly FeedCommentReply[]
}

/** Nobody could reply to a comment without a number. */
export function commentsFromData(comments: readonly FeedCommentData[]): readonly FeedComment[] {
  return comments
    .filter(hasId)
    .map((comment) => ({ ...withSafePicture(comment), replies: comment.replies.filter(hasId).map(withSafePicture) }))
}

export const countWithReplies = (comments: readonly FeedComment[]): number =>
  comments.reduce((sum, { replies }) => sum + 1 + replies.length, 0)

const hasId = <Data extends FeedCommentReplyData>(comment: Data): comment is Data & { readonly id: number } =>
  comment.id !== null

/** What others have written must not open files of this phone. */
function withSafePicture<Comment extends FeedCommentReply>(comment: Comment): Comment {
  const isSafe = (AppConfig.isStaging ? /^https?:/ : /^https:/).test(comment.commentImage ?? '')
  return isSafe ? comment : { ...comment, commentImage: null }
}
