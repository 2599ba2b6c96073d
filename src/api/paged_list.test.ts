import { Bloc, EventOf } from '../core/bloc'
import { type Infer, int, model, required } from './fields'
import { emptyPagedState, PagedList, type PagedState } from './paged_list'
import { readPage } from './pagination'

class Fetched extends EventOf<MessagesBloc> {}
class LoadMore extends EventOf<MessagesBloc> {}

const message = model({ id: required(int) })
type Message = Infer<typeof message>

const PAGE_SIZE = 10

/** IDs of the messages on the server, newest first. */
let messages: number[]
/** Functions that let waiting requests continue. If null, requests don't wait. */
let heldRequests: (() => void)[] | null
let fault: object | null

async function getPage(page: number) {
  const reply = fault ?? {
    status: 'success',
    data: messages.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE).map((id) => ({ id })),
    pagination: { page, total: messages.length, totalPage: Math.ceil(messages.length / PAGE_SIZE) },
  }
  if (heldRequests) await new Promise<void>((resolve) => heldRequests?.push(resolve))
  return readPage(message)(reply)
}

class MessagesBloc extends Bloc<PagedState<Message>> {
  private readonly pages = new PagedList(getPage)

  constructor() {
    super(emptyPagedState)
    this.on(Fetched, (_, emit) => this.pages.loadFirst(emit))
    this.on(LoadMore, (_, emit) => this.pages.loadNext(this, emit))
  }
}

const messageIds = (newest: number, oldest: number) =>
  Array.from({ length: newest - oldest + 1 }, (_, index) => newest - index)
const flushPromises = () => new Promise((resolve) => setImmediate(resolve))
const loadedIds = () => bloc.state.items.map(({ id }) => id)

async function add(...events: (Fetched | LoadMore)[]): Promise<void> {
  for (const event of events) bloc.add(event)
  await flushPromises()
}

let bloc: MessagesBloc

beforeEach(async () => {
  messages = messageIds(30, 1)
  heldRequests = null
  fault = null
  bloc = new MessagesBloc()
  await add(new Fetched())
})

test.each([
  ['nothing changes', () => {}],
  ['a few messages arrive', () => messages.unshift(...messageIds(33, 31))],
  ['more than a page of messages arrives', () => messages.unshift(...messageIds(45, 31))],
  ['messages are deleted', () => messages.splice(2, 3)],
])('loads three pages without gaps and duplicates while %s', async (_, changeMessages) => {
  changeMessages()
  for (let scroll = 0; scroll < 4; scroll += 1) await add(new LoadMore(), new LoadMore())
  expect(loadedIds().filter((id) => id <= 30)).toEqual(messageIds(30, 1))
  expect(new Set(loadedIds()).size).toBe(loadedIds().length)
  expect(bloc.state).toMatchObject({ nextPage: 'success', total: messages.length })
})

test('keeps the list when a page fails to load, and retries on the next scroll', async () => {
  fault = { status: 'error', message: 'Not now' }
  await add(new LoadMore())
  expect(bloc.state).toMatchObject({ status: 'success', nextPage: 'failure', errorMessage: 'Not now', page: 1 })
  expect(loadedIds()).toEqual(messageIds(30, 21))
  fault = null
  await add(new LoadMore())
  expect(loadedIds()).toEqual(messageIds(30, 11))
})

test('ignores a page that was requested before a reload', async () => {
  heldRequests = []
  await add(new LoadMore(), new Fetched(), new LoadMore())
  messages.unshift(31)
  const [lateNext, first, ...others] = heldRequests
  expect(others).toEqual([])
  first?.()
  await flushPromises()
  lateNext?.()
  await flushPromises()
  expect(loadedIds()).toEqual(messageIds(30, 21))
  expect(bloc.state).toMatchObject({ page: 1, nextPage: 'initial' })

  heldRequests = null
  await add(new Fetched())
  expect(loadedIds()).toEqual(messageIds(31, 22))
})
