import { NewsFeedRepository } from '../../api/news/newsfeed_repository'
import { emptyPagedState, PagedList, type PagedState } from '../../api/paged_list'
import type { PageReply } from '../../api/pagination'
import { loadCurrentProfile } from '../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../core/bloc'
import { withTimeout } from '../../core/wait'
import { AppConfig } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import type { TabController } from '../../state/tab_controllers'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { attempt } from '../../telemetry/error_log'
import { type Feed, feedsFromData } from './feed'
import { likes, withLike } from './likes'

export class FeedFetched extends EventOf<FeedBloc> {}
export class FeedLoadMore extends EventOf<FeedBloc> {}
export class FeedLiked extends EventOf<FeedBloc, { id: number }> {}
class FeedLikeReverted extends EventOf<FeedBloc, { id: number; isLiked: boolean }> {}
export class UpdateTotalComments extends EventOf<FeedBloc, { id: number; totalComments: number }> {}
export class UpdateFeed extends EventOf<FeedBloc, { feed: Feed }> {}

export type FeedState = PagedState<Feed> & {
  /** Null until the profile has loaded. Always null in the DNA app, because its feed does not offer the quiz. */
  readonly isQuizDone: boolean | null
}

const QUIZ_CHECK_TIMEOUT_MS = 1000

export class FeedBloc extends Bloc<FeedState> {
  /** Seconds by video ID. The cards can't keep them, because the list reuses its rows for other posts. */
  readonly videoPositions = new Map<string, number>()
  private readonly pages = new PagedList((page) => this.getFeeds(page))
  private quizCheck: Promise<unknown> = Promise.resolve()

  constructor(private readonly news = new NewsFeedRepository()) {
    super({ ...emptyPagedState, isQuizDone: null })
    this.on(FeedFetched, this.onFetched)
    this.on(FeedLoadMore, this.onLoadMore)
    this.on(FeedLiked, this.onLiked)
    this.on(FeedLikeReverted, ({ id, isLiked }, emit) => this.updatePost(emit, id, (feed) => withLike(feed, isLiked)))
    this.on(UpdateTotalComments, ({ id, totalComments }, emit) =>
      this.updatePost(emit, id, (feed) => ({ ...feed, totalComments })),
    )
    this.on(UpdateFeed, ({ feed }, emit) => this.updatePost(emit, feed.id, () => feed))
    this.onClose(likes().onReverted((id, isLiked) => this.add(new FeedLikeReverted({ id, isLiked }))))
  }

  private onFetched(_: FeedFetched, emit: Emit<FeedState>) {
    this.quizCheck = attempt(() => this.checkQuiz(emit))
    return this.pages.loadFirst(emit)
  }

  private async onLoadMore(_: FeedLoadMore, emit: Emit<FeedState>) {
    const { page } = this.state
    await this.pages.loadNext(this, emit)
    if (this.state.page > page) void analyticsRepository.logLoadMoreNewsFeedEvent(this.state.page)
  }

  private onLiked({ id }: FeedLiked, emit: Emit<FeedState>) {
    if (userRepository.isGuest) return
    this.updatePost(emit, id, (feed) => {
      if (!feed.isLiked) void analyticsRepository.logLikeFeedEvent(String(id))
      return likes().toggle(feed)
    })
  }

  private updatePost(emit: Emit<FeedState>, id: number, update: (feed: Feed) => Feed): void {
    emit({ items: this.state.items.map((feed) => (feed.id === id ? update(feed) : feed)) })
  }

  private async getFeeds(page: number): Promise<PageReply<Feed>> {
    const reply = await (userRepository.isGuest
      ? this.news.getFeedsByPublicAccount(page)
      : this.news.getFeeds(userRepository, page))
    // If the quiz button appeared after the posts, it would move them while the user taps on them.
    await withTimeout(QUIZ_CHECK_TIMEOUT_MS, this.quizCheck).catch(() => {})
    return { ...reply, data: feedsFromData(reply.data).map((feed) => likes().applyTo(feed)) }
  }

  private async checkQuiz(emit: Emit<FeedState>): Promise<void> {
    if (AppConfig.isCare) emit({ isQuizDone: (await loadCurrentProfile())?.isQuizDone ?? false })
  }
}

export const feedController: TabController<FeedBloc> = {
  create: () => new FeedBloc(),
  load: () => new FeedFetched(),
  reloadsOn: ['tabTapped', 'appResumedLate', 'countryChanged', 'languageChanged'],
}
