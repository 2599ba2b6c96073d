import { Bloc, EventOf } from '../core/bloc'
import { type Infer, int, model, required } from './fields'
import { noPages, PagedList, type PagedState } from './paged_list'
import { readPage } from './pagination'

class Fetched extends EventOf<MessagesBloc> {}
class LoadMore extends EventOf<MessagesBloc> {}

const message = model({ id: required(int) })
type Message = Infer<typeof message>

const SIZE = 10

/** The newest message has the highest number. */
let messages: number[]
/** Pages that are asked for wait in here until the test lets them come. */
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
    super(noPages)
    this.on(Fetched, (_, emit) => this.pages.loadFirst(emit))
    this.on(LoadMore, (_, emit) => this.pages.loadNext(this, emit))
  }
}

const numbers = (from: number, to: number) => Array.from({ length: from - to + 1 }, (_, place) => from - place)
const settled = () => new Promise((resolve) => setImmediate(resolve))
const shown = () => bloc.state.items.map(({ id }) => id)

async function tell(...events: (Fetched | LoadMore)[]): Promise<void> {
  for (const event of events) bloc.add(event)
  await settled()
}

let bloc: MessagesBloc

beforeEach(async () => {
  messages = numbers(30, 1)
  held = null
  fault = null
  bloc = new MessagesBloc()
  await tell(new Fetched())
})

test.each([
  ['nothing happens', () => {}],
  ['a few arrive', () => messages.unshift(...numbers(33, 31))],
  ['more than a page arrives', () => messages.unshift(...numbers(45, 31))],
  ['some are taken away', () => messages.splice(2, 3)],
])('three pages come without a gap and without doubles while %s', async (_, happen) => {
  happen()
  for (let scroll = 0; scroll < 4; scroll += 1) await tell(new LoadMore(), new LoadMore())
  expect(shown().filter((id) => id <= 30)).toEqual(numbers(30, 1))
  expect(new Set(shown()).size).toBe(shown().length)
  expect(bloc.state).toMatchObject({ nextPage: 'success', total: messages.length })
})

test('a page that did not come is asked for by the next scroll, and what is there stays', async () => {
  fault = { status: 'error', message: 'Not now' }
  await tell(new LoadMore())
  expect(bloc.state).toMatchObject({ status: 'success', nextPage: 'failure', errorMessage: 'Not now', page: 1 })
  expect(shown()).toEqual(numbers(30, 21))
  fault = null
  await tell(new LoadMore())
  expect(shown()).toEqual(numbers(30, 11))
})

test('a page of the old list does not follow the first one of the new', async () => {
  held = []
  await tell(new LoadMore(), new Fetched(), new LoadMore())
  messages.unshift(31)
  const [lateNext, first, ...others] = held
  expect(others).toEqual([])
  first?.()
  await settled()
  lateNext?.()
  await settled()
  expect(shown()).toEqual(numbers(30, 21))
  expect(bloc.state).toMatchObject({ page: 1, nextPage: 'initial' })

  held = null
  await tell(new Fetched())
  expect(shown()).toEqual(numbers(31, 22))
})
