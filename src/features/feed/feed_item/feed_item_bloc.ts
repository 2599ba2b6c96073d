import { accepted, loadPage, send } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import { NewsFeedRepository } from '../../../api/news/newsfeed_repository'
import type { FeedSurveyFormData } from '../../../api/news/post'
import type { ApiStatus, Reply } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wholeNumberOf } from '../../../core/number_format'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { type Feed, feedsFromData } from '../feed'
import { likes, withLike } from '../likes'

/** The notification is the one that has led here. */
export class FeedItemFetched extends EventOf<FeedItemBloc, { notificationId?: number | null }> {}
export class FeedItemLiked extends EventOf<FeedItemBloc> {}
class FeedItemLikeTakenBack extends EventOf<FeedItemBloc, { id: number; isLiked: boolean }> {}
/** The reader has done what the post challenges to. */
export class FeedItemAchieved extends EventOf<FeedItemBloc> {}
/** Somebody has read the comments. */
export class UpdateTotalComments extends EventOf<FeedItemBloc, { totalComments: number }> {}
/** The question holds its answer: as its value, or in its items where several can be ticked. */
export class FeedItemSurveyAnswerChanged extends EventOf<FeedItemBloc, { question: FeedSurveyFormData }> {}
export class FeedItemSurveyClearAnswers extends EventOf<FeedItemBloc> {}
export class FeedItemSurveyAnswerSubmitted extends EventOf<FeedItemBloc> {}

export type FeedItemState = {
  readonly pageStatus: ApiStatus
  /** Of what the reader does: a challenge that is done, answers that are sent. */
  readonly status: 'initial' | 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'
  readonly errorMessage: string | null
  /** Without its body until the page has loaded. */
  readonly feed: Feed | null
  /** By the keys of the questions, in their order; null where there is no answer yet. */
  readonly surveyAnswers: Readonly<Record<string, unknown>> | null
}

export interface OpenedPost {
  readonly id?: string | null
  /** What is known of it already. */
  readonly feed?: Feed
  /** The reader only looks on, as somebody of this kit or member id. */
  readonly viewOnly?: boolean
  readonly viewAsKitId?: string | null
}

/** Kits have longer names than members have ids. */
const KIT_CODE_LENGTH = 14

/** One post, and what its reader does with it. */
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
    this.on(FeedItemLikeTakenBack, ({ id, isLiked }, emit) => {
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
    this.onClose(likes().onTakenBack((id, isLiked) => this.add(new FeedItemLikeTakenBack({ id, isLiked }))))
  }

  /** Guests only read, and so does whoever looks on as somebody else. */
  get canTakePart(): boolean {
    return !userRepository.isGuest && !this.opened.viewOnly
  }

  private onFetched({ notificationId = null }: FeedItemFetched, emit: Emit<FeedItemState>) {
    const { profileId, publicAccountId: guestUUID } = userRepository
    const newsfeedPostId = wholeNumberOf(this.opened.id)
    void attempt(() => this.news.logNotification({ profileId, guestUUID, newsfeedPostId, notificationId }))
    return loadPage(emit, async () => {
      const feed = await this.getFeed()
      void analyticsRepository.logViewFeedEvent(String(feed.id), feed.type ?? '')
      return { feed }
    })
  }

  private onLiked(_: FeedItemLiked, emit: Emit<FeedItemState>) {
    const { feed } = this.state
    if (!feed || !this.canTakePart) return
    if (!feed.isLiked) void analyticsRepository.logLikeFeedEvent(String(feed.id))
    emit({ feed: likes().turn(feed) })
  }

  private async onAchieved(_: FeedItemAchieved, emit: Emit<FeedItemState>) {
    const { feed } = this.state
    if (!feed || feed.isAchieved || !this.canTakePart) return
    await this.act(
      emit,
      () => this.news.achieveFeed(String(feed.id), userRepository),
      ({ isAchieved }) => isAchieved,
      (done) => ({ isAchieved: true, totalAchieves: feed.totalAchieves + 1, challengeDoneAt: done?.createdAt ?? null }),
    )
  }

  private onSurveyAnswerChanged({ question }: FeedItemSurveyAnswerChanged, emit: Emit<FeedItemState>) {
    const { key, type, value, items } = question
    const questions = this.state.feed?.surveyForm.filter((one) => one.type !== 'Submit') ?? []
    const unanswered = Object.fromEntries(questions.map((one) => [one.key, null]))
    const answer =
      type === 'Checkbox' ? Object.fromEntries(items.map((item) => [item.key, item.value === true])) : value
    emit({ surveyAnswers: { ...(this.state.surveyAnswers ?? unanswered), [key ?? '']: answer } })
  }

  private async onSurveyAnswerSubmitted(_: FeedItemSurveyAnswerSubmitted, emit: Emit<FeedItemState>) {
    const { feed, surveyAnswers } = this.state
    if (!feed || feed.isAnswered || !this.canTakePart) return
    await this.act(
      emit,
      () => this.news.sendAnswer(String(feed.id), userRepository, surveyAnswers),
      ({ isAnswered }) => isAnswered,
      () => ({ isAnswered: true, totalAnswers: feed.totalAnswers + 1 }),
    )
  }

  /** Where the answer is lost, the servers say whether it is done. */
  private act<Data>(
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
      : this.news.getSingleFeed(id, { memberId: this.memberToRead(), profileId: userRepository.profileId }))
    const data = accepted(reply)
    const [feed] = feedsFromData(data ? [data] : [])
    if (!feed) throw new Error('The post is empty')
    return likes().applyTo(feed)
  }

  private memberToRead(): number | null {
    const { viewOnly, viewAsKitId } = this.opened
    if (!viewOnly || (viewAsKitId && viewAsKitId.length >= KIT_CODE_LENGTH)) return userRepository.memberId
    const memberId = wholeNumberOf(viewAsKitId)
    if (memberId === null) throw new Error('Nobody is named as whom the post should be read')
    return memberId
  }
}
