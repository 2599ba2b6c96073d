import { accepted, loadPage, send } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import { NewsFeedRepository } from '../../../api/news/newsfeed_repository'
import type { FeedSurveyFormData } from '../../../api/news/post'
import type { ApiStatus, Reply } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { parseWholeNumber } from '../../../core/number_format'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { type Feed, feedsFromData } from '../feed'
import { likes, withLike } from '../likes'

export class FeedItemFetched extends EventOf<FeedItemBloc, { notificationId?: number | null }> {}
export class FeedItemLiked extends EventOf<FeedItemBloc> {}
class FeedItemLikeReverted extends EventOf<FeedItemBloc, { id: number; isLiked: boolean }> {}
/** The user has completed the challenge of the post. */
export class FeedItemAchieved extends EventOf<FeedItemBloc> {}
export class UpdateTotalComments extends EventOf<FeedItemBloc, { totalComments: number }> {}
export class FeedItemSurveyAnswerChanged extends EventOf<FeedItemBloc, { question: FeedSurveyFormData }> {}
export class FeedItemSurveyClearAnswers extends EventOf<FeedItemBloc> {}
export class FeedItemSurveyAnswerSubmitted extends EventOf<FeedItemBloc> {}

export type FeedItemState = {
  readonly pageStatus: ApiStatus
  readonly status: 'initial' | 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'
  readonly errorMessage: string | null
  /** Null or incomplete while the page loads. */
  readonly feed: Feed | null
  /** Answers by question key. Null until the user answers the first question. */
  readonly surveyAnswers: Readonly<Record<string, unknown>> | null
}

export interface OpenedPost {
  readonly id?: string | null
  /** Shown while the page loads. */
  readonly feed?: Feed
  /** Disables likes, challenges and surveys. */
  readonly viewOnly?: boolean
  /** Member ID. If `viewOnly` is true, the page shows the post as this member sees it. A kit code has no effect. */
  readonly viewAsKitId?: string | null
}

const MIN_KIT_CODE_LENGTH = 14

export class FeedItemBloc extends Bloc<FeedItemState> {
  constructor(
    private readonly opened: OpenedPost,
    private readonly news = new NewsFeedRepository(),
  ) {
    super({
      pageStatus: 'initial',
      status: 'initial',
      errorMessage: '',
      feed: opened.feed ?? null,
      surveyAnswers: null,
    })
    this.on(FeedItemFetched, this.onFetched, 'restartable')
    this.on(FeedItemLiked, this.onLiked)
    this.on(FeedItemLikeReverted, ({ id, isLiked }, emit) => {
      const { feed } = this.state
      if (feed?.id === id) emit({ feed: withLike(feed, isLiked) })
    })
    this.on(FeedItemAchieved, this.onAchieved, 'droppable')
    this.on(UpdateTotalComments, ({ totalComments }, emit) => {
      const { feed } = this.state
      if (feed) emit({ feed: { ...feed, totalComments } })
    })
    this.on(FeedItemSurveyAnswerChanged, this.onSurveyAnswerChanged)
    this.on(FeedItemSurveyClearAnswers, (_, emit) => emit({ surveyAnswers: null }))
    this.on(FeedItemSurveyAnswerSubmitted, this.onSurveyAnswerSubmitted, 'droppable')
    this.onClose(likes().onReverted((id, isLiked) => this.add(new FeedItemLikeReverted({ id, isLiked }))))
  }

  get canInteract(): boolean {
    return !userRepository.isGuest && !this.opened.viewOnly
  }

  private onFetched({ notificationId = null }: FeedItemFetched, emit: Emit<FeedItemState>) {
    const { profileId, publicAccountId: guestUUID } = userRepository
    const newsfeedPostId = parseWholeNumber(this.opened.id)
    void attempt(() => this.news.logNotification({ profileId, guestUUID, newsfeedPostId, notificationId }))
    return loadPage(emit, async () => {
      const feed = await this.getFeed()
      void analyticsRepository.logViewFeedEvent(String(feed.id), feed.type ?? '')
      return { feed }
    })
  }

  private onLiked(_: FeedItemLiked, emit: Emit<FeedItemState>) {
    const { feed } = this.state
    if (!feed || !this.canInteract) return
    if (!feed.isLiked) void analyticsRepository.logLikeFeedEvent(String(feed.id))
    emit({ feed: likes().toggle(feed) })
  }

  private async onAchieved(_: FeedItemAchieved, emit: Emit<FeedItemState>) {
    const { feed } = this.state
    if (!feed || feed.isAchieved || !this.canInteract) return
    await this.submit(
      emit,
      () => this.news.achieveFeed(String(feed.id), userRepository),
      ({ isAchieved }) => isAchieved,
      (done) => ({ isAchieved: true, totalAchieves: feed.totalAchieves + 1, challengeDoneAt: done?.createdAt ?? null }),
    )
  }

  private onSurveyAnswerChanged({ question }: FeedItemSurveyAnswerChanged, emit: Emit<FeedItemState>) {
    const { key, type, value, items } = question
    const questions = this.state.feed?.surveyForm.filter((item) => item.type !== 'Submit') ?? []
    const unanswered = Object.fromEntries(questions.map((item) => [item.key, null]))
    const answer =
      type === 'Checkbox' ? Object.fromEntries(items.map((item) => [item.key, item.value === true])) : value
    emit({ surveyAnswers: { ...(this.state.surveyAnswers ?? unanswered), [key ?? '']: answer } })
  }

  private async onSurveyAnswerSubmitted(_: FeedItemSurveyAnswerSubmitted, emit: Emit<FeedItemState>) {
    const { feed, surveyAnswers } = this.state
    if (!feed || feed.isAnswered || !this.canInteract) return
    await this.submit(
      emit,
      () => this.news.sendAnswer(String(feed.id), userRepository, surveyAnswers),
      ({ isAnswered }) => isAnswered,
      () => ({ isAnswered: true, totalAnswers: feed.totalAnswers + 1 }),
    )
  }

  /** Changes the post on the server. If the response is lost, reloads the post to check if the change was saved. */
  private submit<Data>(
    emit: Emit<FeedItemState>,
    call: () => Promise<Reply<Data>>,
    isDone: (feed: Feed) => boolean,
    changesOf: (data: Data) => Partial<Feed>,
  ): Promise<void> {
    const change = async () => {
      const changes = changesOf(accepted(await call()))
      const { feed } = this.state
      return feed && { ...feed, ...changes }
    }
    const find = async () => [await this.getFeed()].find(isDone) ?? null
    return send(emit, async () => ({ feed: await sendOrFind(change, find, 1), surveyAnswers: null }))
  }

  private async getFeed(): Promise<Feed> {
    const id = this.opened.id ?? ''
    const reply = await (userRepository.isGuest
      ? this.news.getSingleFeedByPublicAccount(id)
      : this.news.getSingleFeed(id, { memberId: this.memberIdForRequest(), profileId: userRepository.profileId }))
    const data = accepted(reply)
    const [feed] = feedsFromData(data ? [data] : [])
    if (!feed) throw new Error('The post is empty')
    return likes().applyTo(feed)
  }

  private memberIdForRequest(): number | null {
    const { viewOnly, viewAsKitId } = this.opened
    const isKitCode = (viewAsKitId ?? '').length >= MIN_KIT_CODE_LENGTH
    if (!viewOnly || isKitCode) return userRepository.memberId
    const memberId = parseWholeNumber(viewAsKitId)
    if (memberId === null) throw new Error('viewAsKitId must be a member ID or a kit code')
    return memberId
  }
}
