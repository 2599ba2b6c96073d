import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import type { FeedSurveyFormData } from '../../../api/news/post'
import { userRepository } from '../../../session/user_repository'
import {
  FeedItemAchieved,
  FeedItemBloc,
  FeedItemFetched,
  FeedItemLiked,
  type FeedItemState,
  FeedItemSurveyAnswerChanged,
  FeedItemSurveyAnswerSubmitted,
  type OpenedPost,
} from './feed_item_bloc'

const sandbox = useSandbox()

const isLoaded = ({ pageStatus }: FeedItemState) => pageStatus === 'success' || pageStatus === 'failure'
const isDone = ({ status }: FeedItemState) => status === 'submissionSuccess' || status === 'submissionFailure'

async function open(post: OpenedPost, notificationId?: number): Promise<FeedItemBloc> {
  const bloc = new FeedItemBloc(post)
  await stateAfter(bloc, new FeedItemFetched({ notificationId }), isLoaded)
  return bloc
}

test.each([
  ['a guest', continueAsGuest, () => ({ profileId: null, guestUUID: userRepository.publicAccountId })],
  ['a member', () => signInAs('member@velmor.example'), () => ({ profileId: 2001, guestUUID: null })],
])('loads a post for %s, and logs the notification from which it was opened', async (_, startSession, userIds) => {
  await startSession()
  const bloc = await open({ id: '140' }, 55)
  expect(bloc.state.feed?.contentEN).toContain('<html')
  await untilIdle()
  expect(sandbox.requests('/api/newsfeeds/log')).toMatchObject([
    { body: { ...userIds(), newsfeedPostId: 140, notificationId: 55 } },
  ])
})

test('fails if the post is deleted or its ID is missing', async () => {
  await signInAs('member@velmor.example')
  expect((await open({ id: '7' })).state).toMatchObject({
    pageStatus: 'failure',
    errorMessage: 'This post is not there any more.',
  })
  expect((await open({ id: null })).state.pageStatus).toBe('failure')
})

test('loads the post for another member if viewOnly is set, and ignores likes and completed challenges', async () => {
  await signInAs('member@velmor.example')
  const lastRequest = () => sandbox.requests('/api/newsfeeds/post/139').at(-1)?.body
  const bloc = await open({ id: '139', viewOnly: true, viewAsKitId: 'VD24A103870001' })
  expect(lastRequest()).toEqual({ memberId: 1001, profileId: 2001 })
  for (const event of [new FeedItemLiked(), new FeedItemAchieved()]) bloc.add(event)
  expect(bloc.state.feed).toMatchObject({ isLiked: false, isAchieved: false })
  await open({ id: '139', viewOnly: true, viewAsKitId: '1234' })
  expect(lastRequest()).toEqual({ memberId: 1234, profileId: 2001 })
  expect((await open({ id: '139', viewOnly: true })).state.pageStatus).toBe('failure')
})

describe.each([
  ['is rejected', { body: { status: 'error', message: 'Not now' } }, 'submissionFailure', false],
  ['does not reach the server', { drop: true }, 'submissionFailure', false],
  ['succeeds, but loses its response', { loseResponse: true }, 'submissionSuccess', true],
])('a submission that %s', (_, fault, status, isSaved) => {
  beforeEach(() => signInAs('member@velmor.example'))

  test('completes a challenge only if the server has saved it', async () => {
    const bloc = await open({ id: '139' })
    const { totalAchieves = 0 } = bloc.state.feed ?? {}
    sandbox.addFaults({ path: '/api/newsfeeds/post/139/achieve', ...fault, times: 1 })
    expect(await stateAfter(bloc, new FeedItemAchieved(), isDone)).toMatchObject({
      status,
      pageStatus: 'success',
      feed: { isAchieved: isSaved, totalAchieves: totalAchieves + Number(isSaved) },
    })
    if (!isSaved) await stateAfter(bloc, new FeedItemAchieved(), isDone)
    expect(bloc.state.feed).toMatchObject({ isAchieved: true, totalAchieves: totalAchieves + 1 })
    expect(bloc.state.feed?.challengeDoneAt).not.toBeNull()
  })

  test('keeps the survey answers until the server has saved them', async () => {
    const bloc = await open({ id: '137' })
    const { surveyForm = [] } = bloc.state.feed ?? {}
    const [rested, reasons] = surveyForm as readonly [FeedSurveyFormData, FeedSurveyFormData]
    bloc.add(new FeedItemSurveyAnswerChanged({ question: { ...rested, value: 2 } }))
    const items = reasons.items.map((item) => ({ ...item, value: item.key === 'phone' }))
    bloc.add(new FeedItemSurveyAnswerChanged({ question: { ...reasons, items } }))
    const surveyAnswers = {
      rested: 2,
      reasons: { thoughts: false, noise: false, phone: true, children: false },
      hours: null,
      nap: null,
      wish: null,
    }
    expect(bloc.state.surveyAnswers).toEqual(surveyAnswers)

    sandbox.addFaults({ path: '/api/newsfeeds/post/137/send-answer', ...fault, times: 1 })
    const first = await stateAfter(bloc, new FeedItemSurveyAnswerSubmitted(), isDone)
    expect(first).toMatchObject({ status, pageStatus: 'success', surveyAnswers: isSaved ? null : surveyAnswers })
    if (!isSaved) await stateAfter(bloc, new FeedItemSurveyAnswerSubmitted(), isDone)
    expect(bloc.state).toMatchObject({ surveyAnswers: null, feed: { isAnswered: true } })
    const [sent] = sandbox.requests('/api/newsfeeds/post/137/send-answer')
    expect(sent?.body).toEqual({ memberId: 1001, profileId: 2001, answer: surveyAnswers })
  })
})
