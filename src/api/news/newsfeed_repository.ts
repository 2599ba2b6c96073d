import { appendFile, type LocalFile } from '../../platform/file_upload'
import type { Reader } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { type PageReply, readPage } from '../pagination'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import { type FeedData, feedData, type NewsFeedActionData, newsFeedAction } from './post'

type Action = Promise<Reply<NewsFeedActionData | null>>

/** The news of the operator: posts, and what readers do with them. Guests only read. */
export class NewsFeedRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getFeeds({ memberId, profileId }: Reader, page = 1): Promise<PageReply<FeedData>> {
    return this.client.post('newsfeeds/feed', { memberId, profileId, page }).then(readPage(feedData))
  }

  getFeedsByPublicAccount(page = 1): Promise<PageReply<FeedData>> {
    return this.client.post('guest/feeds', { page }).then(readPage(feedData))
  }

  /** With its comments. */
  getSingleFeed(id: string, { memberId, profileId }: Reader): Promise<Reply<FeedData | null>> {
    return this.client.post(path`newsfeeds/post/${id}`, { memberId, profileId }).then(readReply(feedData))
  }

  getSingleFeedByPublicAccount(id: string): Promise<Reply<FeedData | null>> {
    return this.client.get(path`guest/post/${id}`).then(readReply(feedData))
  }

  /** Likes the post, or takes the like back: whichever was not the case before. */
  likeFeed(id: string, { memberId, profileId }: Reader): Action {
    return this.client.post(path`newsfeeds/post/${id}/like`, { memberId, profileId }).then(readReply(newsFeedAction))
  }

  /** The reader has done what the post has challenged to. */
  achieveFeed(id: string, { memberId, profileId }: Reader): Action {
    return this.client.post(path`newsfeeds/post/${id}/achieve`, { memberId, profileId }).then(readReply(newsFeedAction))
  }

  /** The data holds the id of the new comment. With a parent, it is a reply to that one. */
  async commentFeed(
    id: string,
    { memberId, profileId }: Reader,
    words: { readonly comment: string; readonly image?: LocalFile | null; readonly parentCommentId?: number | null },
  ): Action {
    const form = new FormData()
    form.append('profileId', String(profileId))
    form.append('memberId', String(memberId))
    form.append('comment', words.comment)
    if (words.image) await appendFile(form, 'image', words.image, `image/${words.image.name.replace(/.*\./, '')}`)
    else form.append('image', '')
    form.append('parentCommentId', String(words.parentCommentId ?? ''))
    return this.client.post(path`newsfeeds/post/${id}/comment`, form, { isSlow: true }).then(readReply(newsFeedAction))
  }

  /** By the keys of the questions. What was not answered is null; without any answer, all of it is. */
  sendAnswer(
    id: string,
    { memberId, profileId }: Reader,
    answer: Readonly<Record<string, unknown>> | null,
  ): Promise<Reply<null>> {
    return this.client.post(path`newsfeeds/post/${id}/send-answer`, { profileId, memberId, answer }).then(readOutcome)
  }

  /** Somebody has opened a post, perhaps from a notification. */
  logNotification(opening: {
    readonly profileId: number | null
    readonly guestUUID: string | null
    readonly newsfeedPostId: number | null
    readonly notificationId: number | null
  }): Promise<Reply<null>> {
    return this.client.post('newsfeeds/log', opening).then(readOutcome)
  }
}
