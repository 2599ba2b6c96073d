import { accepted, loadPage, send } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import { NewsFeedRepository } from '../../../api/news/newsfeed_repository'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { deepEqual } from '../../../core/deep_equal'
import type { LocalFile } from '../../../platform/file_upload'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import { commentsFromData, type FeedComment, type FeedCommentReply } from './feed_comment'

type CommentId = number

/** 'comments' is the text box for new comments. A comment ID is the text box for replies to this comment. */
export type CommentBoxId = 'comments' | CommentId

export class FeedCommentListFetched extends EventOf<FeedCommentBloc> {}
export class FeedCommentTextChanged extends EventOf<FeedCommentBloc, { boxId: CommentBoxId; text: string }> {}
export class FeedCommentImageChanged extends EventOf<
  FeedCommentBloc,
  { boxId: CommentBoxId; imageFile: LocalFile | null }
> {}
export class FeedCommentAdded extends EventOf<FeedCommentBloc, { boxId: CommentBoxId }> {}
/** The user has tapped "Reply" below a comment. */
export class ReplyFeedComment extends EventOf<FeedCommentBloc, { commentId: number }> {}
export class FeedCommentReplyCancel extends EventOf<FeedCommentBloc> {}

interface Draft {
  readonly text: string
  readonly imageFile: LocalFile | null
}

interface WrittenComment extends Draft {
  readonly parentCommentId: number | null
}

export type FeedCommentState = {
  readonly pageStatus: ApiStatus
  readonly status: 'initial' | 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'
  readonly errorMessage: string | null
  /** Oldest first. */
  readonly comments: readonly FeedComment[]
  readonly drafts: Readonly<Partial<Record<CommentBoxId, Draft>>>
  /** ID of the comment that the user is replying to on the comments page. */
  readonly replyCommentId: number | null
  readonly sending: WrittenComment | null
}

const emptyDraft: Draft = { text: '', imageFile: null }

export class FeedCommentBloc extends Bloc<FeedCommentState> {
  /** The last comment that the app failed to send. The server may have saved this comment anyway. */
  private lastFailed: WrittenComment | null = null

  constructor(
    readonly feedId: string,
    private readonly news = new NewsFeedRepository(),
  ) {
    super({
      pageStatus: 'initial',
      status: 'initial',
      errorMessage: '',
      comments: [],
      drafts: {},
      replyCommentId: null,
      sending: null,
    })
    this.on(FeedCommentListFetched, this.onFetched, 'restartable')
    this.on(FeedCommentTextChanged, ({ boxId, text }, emit) => emit(this.withDraft(boxId, { text })))
    this.on(FeedCommentImageChanged, ({ boxId, imageFile }, emit) => emit(this.withDraft(boxId, { imageFile })))
    this.on(ReplyFeedComment, ({ commentId }, emit) => emit(this.replyingTo(commentId)))
    this.on(FeedCommentReplyCancel, (_, emit) => emit(this.replyingTo(null)))
    this.on(FeedCommentAdded, this.onAdded, 'droppable')
  }

  private onFetched(_: FeedCommentListFetched, emit: Emit<FeedCommentState>) {
    return loadPage(emit, async () => ({ comments: await this.getComments() }))
  }

  private withDraft(boxId: CommentBoxId, changes: Partial<Draft>): Pick<FeedCommentState, 'drafts'> {
    return { drafts: { ...this.state.drafts, [boxId]: { ...draftIn(this.state, boxId), ...changes } } }
  }

  /** Starts or cancels a reply. Removes the picture, so that the app does not send it with the wrong comment. */
  private replyingTo(replyCommentId: number | null): Partial<FeedCommentState> {
    return { replyCommentId, ...this.withDraft('comments', { imageFile: null }) }
  }

  /** Clears the input immediately. If the request fails, restores the text. */
  private async onAdded({ boxId }: FeedCommentAdded, emit: Emit<FeedCommentState>) {
    const { text, imageFile } = draftIn(this.state, boxId)
    const sending = { text: text.trim(), imageFile, parentCommentId: parentIdIn(this.state, boxId) }
    if (userRepository.isGuest || (sending.text === '' && !imageFile)) return
    const isReplyFromCommentsPage = boxId === 'comments' && sending.parentCommentId !== null
    emit({ ...this.withDraft(boxId, emptyDraft), sending, ...(isReplyFromCommentsPage && { replyCommentId: null }) })
    await send(
      emit,
      async () => ({ comments: await this.post(sending), sending: null }),
      () => {
        const next = draftIn(this.state, boxId)
        const draft = { text: next.text ? `${text} ${next.text}` : text, imageFile: next.imageFile ?? imageFile }
        const target = isReplyFromCommentsPage && { replyCommentId: sending.parentCommentId }
        return { ...this.withDraft(boxId, draft), ...target, sending: null }
      },
    )
  }

  private async post(written: WrittenComment): Promise<readonly FeedComment[]> {
    const { text, imageFile, parentCommentId } = written
    const comments = deepEqual(this.lastFailed, written) ? await attempt(() => this.findPosted(written)) : null
    if (comments) return comments
    const add = async () => {
      const data = { comment: text, image: imageFile, parentCommentId }
      const posted = accepted(await this.news.commentFeed(this.feedId, userRepository, data))
      if (typeof posted?.id !== 'number') throw new Error('The new comment has no ID')
      return withComment(this.state.comments, parentCommentId, ownComment(posted.id, written))
    }
    try {
      return await sendOrFind(add, () => this.findPosted(written), 1)
    } catch (error) {
      this.lastFailed = written
      throw error
    }
  }

  /** Reloads the comments. Resolves to null if the user's new comment is missing. */
  private async findPosted({ text, parentCommentId }: WrittenComment): Promise<readonly FeedComment[] | null> {
    const idsBefore = new Set(siblings(this.state.comments, parentCommentId).map(({ id }) => id))
    const comments = await this.getComments()
    const isPosted = siblings(comments, parentCommentId).some(
      ({ id, memberId, comment }) =>
        !idsBefore.has(id) && memberId === userRepository.memberId && (comment ?? '').trim() === text,
    )
    return isPosted ? comments : null
  }

  private async getComments(): Promise<readonly FeedComment[]> {
    const reply = await (userRepository.isGuest
      ? this.news.getSingleFeedByPublicAccount(this.feedId)
      : this.news.getSingleFeed(this.feedId, userRepository))
    const post = accepted(reply)
    if (!post) throw new Error('The post is empty')
    return commentsFromData(post.comments)
  }
}

export const draftIn = ({ drafts }: FeedCommentState, boxId: CommentBoxId): Draft => drafts[boxId] ?? emptyDraft

export const parentIdIn = ({ replyCommentId }: FeedCommentState, boxId: CommentBoxId): number | null =>
  boxId === 'comments' ? replyCommentId : boxId

function siblings(comments: readonly FeedComment[], parentCommentId: number | null): readonly FeedCommentReply[] {
  if (parentCommentId === null) return comments
  return comments.find(({ id }) => id === parentCommentId)?.replies ?? []
}

function withComment(
  comments: readonly FeedComment[],
  parentCommentId: number | null,
  added: FeedCommentReply,
): readonly FeedComment[] {
  if (parentCommentId === null) return [...comments, { ...added, replies: [] }]
  return comments.map((comment) =>
    comment.id === parentCommentId ? { ...comment, replies: [...comment.replies, added] } : comment,
  )
}

function ownComment(id: number, { text, imageFile }: Draft): FeedCommentReply {
  const { memberId, fullname, shortName, profileImage } = userRepository
  return {
    id,
    memberId,
    comment: text,
    fullname,
    shortname: shortName,
    profileImage,
    commentImage: null,
    imageFile,
    createdAt: { moment: Date.now(), clock: 'thai' },
  }
}
