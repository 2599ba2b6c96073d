import { appendFile, type LocalFile } from '../../platform/file_upload'
import type { UserIds } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { type PageReply, readPage } from '../pagination'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import { type FeedData, feedData, type NewsFeedActionData, newsFeedAction } from './post'

type Action = Promise<Reply<NewsFeedActionData | null>>

export class NewsFeedRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getFeeds({ memberId, profileId }: UserIds, page = 1): Promise<PageReply<FeedData>> {
    return this.client.post('newsfeeds/feed', { memberId, profileId, page }).then(readPage(feedData))
  }

  getFeedsByPublicAccount(page = 1): Promise<PageReply<FeedData>> {
    return this.client.post('guest/feeds', { page }).then(readPage(feedData))
  }

  /** Returns the post with its comments. */
  getSingleFeed(id: string, { memberId, profileId }: UserIds): Promise<Reply<FeedData | null>> {
    return this.client.post(path`newsfeeds/post/${id}`, { memberId, profileId }).then(readReply(feedData))
  }

  getSingleFeedByPublicAccount(id: string): Promise<Reply<FeedData | null>> {
    return this.client.get(path`guest/post/${id}`).then(readReply(feedData))
  }

  /** Toggles the like. */
  likeFeed(id: string, { memberId, profileId }: UserIds): Action {
    return this.client.post(path`newsfeeds/post/${id}/like`, { memberId, profileId }).then(readReply(newsFeedAction))
  }

  /** Marks the challenge of the post as completed. */
  achieveFeed(id: string, { memberId, profileId }: UserIds): Action {
    return this.client.post(path`newsfeeds/post/${id}/achieve`, { memberId, profileId }).then(readReply(newsFeedAction))
  }

  async commentFeed(
    id: string,
    { memberId, profileId }: UserIds,
    content: { readonly comment: string; readonly image?: LocalFile | null; readonly parentCommentId?: number | null },
  ): Action {
    const form = new FormData()
    form.append('profileId', String(profileId))
    form.append('memberId', String(memberId))
    form.append('comment', content.comment)
    if (content.image) await appendFile(form, 'image', content.image, `image/${content.image.name.replace(/.*\./, '')}`)
    else form.append('image', '')
    form.append('parentCommentId', String(content.parentCommentId ?? ''))
    return this.client.post(path`newsfeeds/post/${id}/comment`, form, { isSlow: true }).then(readReply(newsFeedAction))
  }

  /** Each key of `answer` is the `key` of a question. If the user has skipped all questions, `answer` is null. */
  sendAnswer(
    id: string,
    { memberId, profileId }: UserIds,
    answer: Readonly<Record<string, unknown>> | null,
  ): Promise<Reply<null>> {
    return this.client.post(path`newsfeeds/post/${id}/send-answer`, { profileId, memberId, answer }).then(readOutcome)
  }

  /** Records that the user has opened a post. `notificationId` is null if the user did not tap a notification. */
  logNotification(opening: {
    readonly profileId: number | null
    readonly guestUUID: string | null
    readonly newsfeedPostId: number | null
    readonly notificationId: number | null
  }): Promise<Reply<null>> {
    return this.client.post('newsfeeds/log', opening).then(readOutcome)
  }
}
