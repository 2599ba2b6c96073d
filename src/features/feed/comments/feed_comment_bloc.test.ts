import { missing, stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import { countWithReplies } from './feed_comment'
import {
  type CommentBoxId,
  draftIn,
  FeedCommentAdded,
  FeedCommentBloc,
  FeedCommentImageChanged,
  FeedCommentListFetched,
  FeedCommentReplyCancel,
  type FeedCommentState,
  FeedCommentTextChanged,
  ReplyFeedComment,
} from './feed_comment_bloc'

const sandbox = useSandbox()

const POST = '139'
const isLoaded = ({ pageStatus }: FeedCommentState) => pageStatus === 'success' || pageStatus === 'failure'
const isSettled = ({ status, sending }: FeedCommentState) =>
  sending === null && (status === 'submissionSuccess' || status === 'submissionFailure')
const photo = { uri: 'data:image/jpeg;base64,/9j/4AAQ', name: 'photo.jpeg' }
const commentsSent = () => sandbox.requests(`/api/newsfeeds/post/${POST}/comment`)

async function open(id = POST): Promise<FeedCommentBloc> {
  const bloc = new FeedCommentBloc(id)
  await stateAfter(bloc, new FeedCommentListFetched(), isLoaded)
  return bloc
}

function write(bloc: FeedCommentBloc, text: string, boxId: CommentBoxId = 'comments'): Promise<FeedCommentState> {
  bloc.add(new FeedCommentTextChanged({ boxId, text }))
  return stateAfter(bloc, new FeedCommentAdded({ boxId }), isSettled)
}

const newestOf = ({ comments }: Pick<FeedCommentState, 'comments'>) => comments.at(-1) ?? missing('comment')

test('loads comments for guests, but does not let them comment', async () => {
  await continueAsGuest()
  const bloc = await open()
  expect(countWithReplies(bloc.state.comments)).toBeGreaterThan(bloc.state.comments.length)
  bloc.add(new FeedCommentTextChanged({ boxId: 'comments', text: 'Hello' }))
  bloc.add(new FeedCommentAdded({ boxId: 'comments' }))
  expect(bloc.state).toMatchObject({ status: 'initial', sending: null })
})

test('fails to load comments of a deleted post', async () => {
  await signInAs('member@velmor.example')
  expect((await open('7')).state).toMatchObject({
    pageStatus: 'failure',
    errorMessage: 'This post is not there any more.',
  })
})

test('ignores pictures that are files on the device', async () => {
  await continueAsGuest()
  const comments = ['file:///private/notes.jpeg', 'https://cdn.velmor.example/1.jpeg'].map((commentImage, index) => ({
    id: index + 1,
    commentImage,
    replies: [{ id: index + 11, commentImage }],
  }))
  sandbox.addFaults({ path: '/api/guest/post', body: { status: 'success', data: { id: 1, comments } } })
  const pictures = (await open()).state.comments.flatMap(({ commentImage, replies }) => [
    commentImage,
    replies[0]?.commentImage,
  ])
  expect(pictures).toEqual([null, null, 'https://cdn.velmor.example/1.jpeg', 'https://cdn.velmor.example/1.jpeg'])
})

describe('writing a comment', () => {
  let bloc: FeedCommentBloc
  let before: number
  beforeEach(async () => {
    await signInAs('member@velmor.example')
    bloc = await open()
    before = bloc.state.comments.length
  })

  test('does not send an empty text', () => {
    bloc.add(new FeedCommentTextChanged({ boxId: 'comments', text: '  ' }))
    bloc.add(new FeedCommentAdded({ boxId: 'comments' }))
    expect(bloc.state.sending).toBeNull()
  })

  test('sends a comment with a picture, and ignores the send button in the meantime', async () => {
    bloc.add(new FeedCommentImageChanged({ boxId: 'comments', imageFile: photo }))
    const sent = write(bloc, '')
    expect(bloc.state).toMatchObject({ sending: { text: '', imageFile: photo }, drafts: { comments: { text: '' } } })
    bloc.add(new FeedCommentTextChanged({ boxId: 'comments', text: 'Next' }))
    bloc.add(new FeedCommentAdded({ boxId: 'comments' }))
    const { comments, drafts } = await sent
    expect(comments).toHaveLength(before + 1)
    expect(newestOf({ comments })).toMatchObject({ comment: '', imageFile: photo, memberId: 1001, replies: [] })
    expect(drafts.comments).toEqual({ text: 'Next', imageFile: null })
    expect(commentsSent()).toHaveLength(1)
    expect(newestOf((await open()).state).commentImage).toMatch(/^http.*photo\.jpeg$/)
  })

  test('stops replying after one reply on the comments page, but not on the replies page', async () => {
    const [first = missing('comment'), second = missing('comment')] = bloc.state.comments
    const replyCounts = () => bloc.state.comments.slice(0, 2).map(({ replies }) => replies.length)
    const [firstCount = 0, secondCount = 0] = replyCounts()
    bloc.add(new FeedCommentImageChanged({ boxId: 'comments', imageFile: photo }))
    bloc.add(new ReplyFeedComment({ commentId: first.id }))
    expect(draftIn(bloc.state, 'comments').imageFile).toBeNull()
    await write(bloc, 'One')
    expect(bloc.state.replyCommentId).toBeNull()
    await write(bloc, 'Two', second.id)
    await write(bloc, 'Three', second.id)
    expect(replyCounts()).toEqual([firstCount + 1, secondCount + 2])
    bloc.add(new ReplyFeedComment({ commentId: first.id }))
    bloc.add(new FeedCommentReplyCancel())
    await write(bloc, 'Four')
    expect(newestOf(bloc.state)).toMatchObject({ comment: 'Four' })
    expect((await open()).state.comments.map(({ replies }) => replies.map(({ comment }) => comment))).toEqual(
      bloc.state.comments.map(({ replies }) => replies.map(({ comment }) => comment)),
    )
  })

  test.each([
    [
      'the server rejects the comment',
      { path: '/comment', body: { status: 'error', message: 'Too long' }, times: 1 },
      'Too long',
    ],
    ['the server does not receive the comment', { path: '/comment', drop: true, times: 1 }, null],
    ['the connection stays lost', { path: '', drop: true }, null],
  ])('restores the text and the picture if %s', async (_, { path, ...fault }, errorMessage) => {
    const [{ id: commentId } = missing('comment')] = bloc.state.comments
    bloc.add(new ReplyFeedComment({ commentId }))
    bloc.add(new FeedCommentImageChanged({ boxId: 'comments', imageFile: photo }))
    sandbox.addFaults({ path: `/api/newsfeeds/post/${POST}${path}`, ...fault })
    const sent = write(bloc, 'Hello')
    bloc.add(new FeedCommentTextChanged({ boxId: 'comments', text: 'again' }))
    expect(await sent).toMatchObject({
      status: 'submissionFailure',
      errorMessage,
      pageStatus: 'success',
      comments: { length: before },
      drafts: { comments: { text: 'Hello again', imageFile: photo } },
      replyCommentId: commentId,
      sending: null,
    })
  })

  test('does not post a comment twice if the response is lost', async () => {
    sandbox.addFaults({ path: `/api/newsfeeds/post/${POST}/comment`, loseResponse: true, times: 1 })
    expect((await write(bloc, 'Once')).status).toBe('submissionSuccess')
    expect(bloc.state.comments).toHaveLength(before + 1)

    sandbox.addFaults(
      { path: `/api/newsfeeds/post/${POST}/comment`, loseResponse: true, times: 1 },
      { path: `/api/newsfeeds/post/${POST}`, drop: true },
    )
    expect((await write(bloc, 'And once')).status).toBe('submissionFailure')
    sandbox.clearFaults()
    expect((await write(bloc, 'And once')).comments).toHaveLength(before + 2)
    expect((await write(bloc, 'And once')).comments).toHaveLength(before + 3)
    expect((await open()).state.comments).toHaveLength(before + 3)
  })
})
