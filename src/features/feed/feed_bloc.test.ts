import { missing, stateAfter, untilIdle, useSandbox } from '../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../sandbox/test_users'
import { languages } from '../../core/language'
import { phone } from '../../platform/phone'
import { build, installBuildSettings } from '../../session/build_settings'
import { getName } from './feed'
import { FeedBloc, FeedFetched, FeedLiked, FeedLoadMore, type FeedState, UpdateTotalComments } from './feed_bloc'

const sandbox = useSandbox()

const isLoaded = ({ status }: FeedState) => status === 'success'
const isSettled = ({ nextPage }: FeedState) => nextPage === 'success' || nextPage === 'failure'
const idsOf = ({ items }: FeedState) => items.map(({ id }) => id)
const events = () => phone.events().flatMap((event) => ('event' in event ? [event.event] : []))

async function openFeed(): Promise<FeedBloc> {
  const bloc = new FeedBloc()
  await stateAfter(bloc, new FeedFetched(), isLoaded)
  return bloc
}

test('loads all posts for guests and members, even if a new post is published and a request fails', async () => {
  const lists: number[][] = []
  for (const startSession of [continueAsGuest, () => signInAs('member@velmor.example')]) {
    sandbox.reset()
    await startSession()
    const bloc = await openFeed()
    await stateAfter(bloc, new FeedLoadMore(), isSettled)
    sandbox.changeState({ newPost: 'Just in' })
    sandbox.addFaults(
      { path: '/api/newsfeeds/feed', drop: true, times: 1 },
      { path: '/api/guest/feeds', drop: true, times: 1 },
    )
    expect((await stateAfter(bloc, new FeedLoadMore(), isSettled)).nextPage).toBe('failure')
    expect(bloc.state.status).toBe('success')
    for (let page = 3; page <= 5; page += 1) await stateAfter(bloc, new FeedLoadMore(), isSettled)
    lists.push(idsOf(bloc.state))
  }
  const allIds = Array.from({ length: 40 }, (_, index) => 140 - index)
  expect(lists).toEqual([allIds, allIds])
  expect(events()).toContain('load_more_newsfeed')
})

const thaiTitle = 'สายตื่นเช้าหรือสายนอนดึก? ลองถามยีนคุณดู'
const englishTitle = 'Early bird or night owl? Ask your genes'

test.each([
  ['thai', [englishTitle, '', englishTitle]],
  ['english', [thaiTitle, thaiTitle, '']],
] as const)('replaces an empty %s text only in the English app', async (language, titles) => {
  await signInAs('member@velmor.example')
  sandbox.changeState({ postsWithout: language })
  const [post] = (await openFeed()).state.items
  expect(languages.map((code) => post && getName(post, code))).toEqual(titles)
})

test('shows the posts only after the quiz check, so that the quiz button does not move them', async () => {
  const settings = build()
  installBuildSettings({ ...settings, APP_NAME: 'care' })
  await signInAs('member@velmor.example')
  sandbox.addFaults({ path: '/api/users/account', delayMs: 100 })
  const { state } = await openFeed()
  installBuildSettings(settings)
  expect(state.isQuizDone).not.toBeNull()
})

describe('liking a post', () => {
  const post = 140
  const likeCall = `/api/newsfeeds/post/${post}/like`
  const likeIn = (state: FeedState) => {
    const { isLiked, totalLikes } = state.items.find(({ id }) => id === post) ?? missing('post')
    return { isLiked, totalLikes }
  }
  const likesSent = () => sandbox.requests(likeCall).length
  let bloc: FeedBloc
  let before: number

  beforeEach(async () => {
    await signInAs('member@velmor.example')
    bloc = await openFeed()
    before = likeIn(bloc.state).totalLikes
  })

  const likeAfterReload = async () => likeIn((await openFeed()).state)

  test('updates the count immediately, and can be undone', async () => {
    bloc.add(new FeedLiked({ id: post }))
    expect(likeIn(bloc.state)).toEqual({ isLiked: true, totalLikes: before + 1 })
    await untilIdle()
    expect(await likeAfterReload()).toEqual({ isLiked: true, totalLikes: before + 1 })
    bloc.add(new FeedLiked({ id: post }))
    expect(likeIn(bloc.state)).toEqual({ isLiked: false, totalLikes: before })
    await untilIdle()
    expect(await likeAfterReload()).toEqual({ isLiked: false, totalLikes: before })
    expect(events().filter((event) => event === 'like_feed')).toHaveLength(1)
  })

  test('sends one request for three quick taps, and keeps the like while the feed reloads', async () => {
    const release = sandbox.hold(likeCall)
    for (let tap = 0; tap < 3; tap += 1) bloc.add(new FeedLiked({ id: post }))
    await stateAfter(bloc, new FeedFetched(), isLoaded)
    expect(likeIn(bloc.state)).toEqual({ isLiked: true, totalLikes: before + 1 })
    release()
    await untilIdle()
    expect(await likeAfterReload()).toEqual({ isLiked: true, totalLikes: before + 1 })
    expect(sandbox.requests(`/api/newsfeeds/post/${post}`)).toHaveLength(1)
  })

  test.each([
    ['retries a request that the server did not receive', { drop: true, times: 1 }, true, 2],
    ['does not repeat a request if only its response was lost', { loseResponse: true, times: 1 }, true, 1],
    ['reverts the like if the server rejects it', { body: { status: 'error', message: 'No' }, times: 1 }, false, 1],
    ['reverts the like if the connection stays lost', { drop: true }, false, 1],
  ])('%s', async (_, fault, isLiked, calls) => {
    sandbox.addFaults({ path: `/api/newsfeeds/post/${post}`, ...fault })
    bloc.add(new FeedLiked({ id: post }))
    await untilIdle()
    expect(likeIn(bloc.state).isLiked).toBe(isLiked)
    expect(await likeAfterReload()).toEqual(likeIn(bloc.state))
    expect(likesSent()).toBe(calls)
  })

  test('does not apply a pending like to the next member who signs in', async () => {
    const release = sandbox.hold(likeCall, { drop: true, times: 1 })
    bloc.add(new FeedLiked({ id: post }))
    await untilIdle()
    await signInAs('care@velmor.example')
    expect((await likeAfterReload()).isLiked).toBe(false)
    release()
    await untilIdle()
    expect((await likeAfterReload()).isLiked).toBe(false)
    expect(likesSent()).toBe(1)
  })

  test('does nothing for guests', async () => {
    await continueAsGuest()
    bloc.add(new FeedLiked({ id: post }))
    expect(likeIn(bloc.state).isLiked).toBe(false)
  })
})

test('updates the comment count of posts in the list, and ignores other posts', async () => {
  await continueAsGuest()
  const bloc = await openFeed()
  const before = bloc.state
  bloc.add(new UpdateTotalComments({ id: 1, totalComments: 7 }))
  expect(bloc.state).toEqual(before)
  bloc.add(new UpdateTotalComments({ id: 140, totalComments: 7 }))
  expect(bloc.state.items[0]?.totalComments).toBe(7)
})
