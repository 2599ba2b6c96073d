import { Bloc, EventOf } from '../core/bloc'
import { type Infer, int, model, required } from './fields'
import { emptyPagedState, PagedList, type PagedState } from './paged_list'
import { readPage } from './pagination'

class Fetched extends EventOf<MessagesBloc> {}
class LoadMore extends EventOf<MessagesBloc> {}

const message = model({ id: required(int) })
type Message = Infer<typeof message>

const SIZE = 10

/** IDs of the messages on the server, newest first. */
let messages: number[]
/** If this is not null, each request for a page adds a function and waits until the test calls it. */
let held: (() => void)[] | null
let fault: object | null

async function getPage(page: number) {
  const reply = fault ?? {
    status: 'success',
    data: messages.slice((page - 1) * SIZE, page * SIZE).map((id) => ({ id })),
    pagination: { page, total: messages.length, totalPage: Math.ceil(messages.length / SIZE) },
  }
  if (held) await new Promise<void>((resolve) => held?.push(resolve))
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

const numbers = (from: number, to: number) => Array.from({ length: from - to + 1 }, (_, index) => from - index)
const flushPromises = () => new Promise((resolve) => setImmediate(resolve))
const shown = () => bloc.state.items.map(({ id }) => id)

async function add(...events: (Fetched | LoadMore)[]): Promise<void> {
  for (const event of events) bloc.add(event)
  await flushPromises()
}

let bloc: MessagesBloc

beforeEach(async () => {
  messages = numbers(30, 1)
  held = null
  fault = null
  bloc = new MessagesBloc()
  await add(new Fetched())
})

test.each([
  ['nothing changes', () => {}],
  ['a few messages arrive', () => messages.unshift(...numbers(33, 31))],
  ['more than a page of messages arrives', () => messages.unshift(...numbers(45, 31))],
  ['messages are deleted', () => messages.splice(2, 3)],
])('loads three pages without gaps and duplicates while %s', async (_, changeMessages) => {
  changeMessages()
  for (let scroll = 0; scroll < 4; scroll += 1) await add(new LoadMore(), new LoadMore())
  expect(shown().filter((id) => id <= 30)).toEqual(numbers(30, 1))
  expect(new Set(shown()).size).toBe(shown().length)
  expect(bloc.state).toMatchObject({ nextPage: 'success', total: messages.length })
})

test('keeps the list when a page fails, and loads the page again on the next scroll', async () => {
  fault = { status: 'error', message: 'Not now' }
  await add(new LoadMore())
  expect(bloc.state).toMatchObject({ status: 'success', nextPage: 'failure', errorMessage: 'Not now', page: 1 })
  expect(shown()).toEqual(numbers(30, 21))
  fault = null
  await add(new LoadMore())
  expect(shown()).toEqual(numbers(30, 11))
})

test('ignores a page that was requested before a reload', async () => {
  held = []
  await add(new LoadMore(), new Fetched(), new LoadMore())
  messages.unshift(31)
  const [lateNext, first, ...others] = held
  expect(others).toEqual([])
  first?.()
  await flushPromises()
  lateNext?.()
  await flushPromises()
  expect(shown()).toEqual(numbers(30, 21))
  expect(bloc.state).toMatchObject({ page: 1, nextPage: 'initial' })

  held = null
  await add(new Fetched())
  expect(shown()).toEqual(numbers(31, 22))
})
