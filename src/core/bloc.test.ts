import { Bloc, type Emit, type EventMode, EventOf } from './bloc'

class Typed extends EventOf<Form, { text: string }> {}
class Saved extends EventOf<Form, { name: string }> {}
class Broken extends EventOf<Form> {}

type State = { readonly text: string; readonly log: readonly string[] }

/** Saves end when the test says so. */
class Form extends Bloc<State> {
  readonly end = new Map<string, () => void>()

  constructor(mode?: EventMode) {
    super({ text: '', log: [] })
    this.on(Typed, ({ text }, emit) => emit({ text }))
    this.on(Saved, this.save, mode)
    this.on(Broken, async () => {
      throw new Error('broken')
    })
  }

  private async save({ name }: Saved, emit: Emit<State>) {
    emit({ log: [...this.state.log, `${name} begins`] })
    await new Promise<void>((resolve) => this.end.set(name, resolve))
    emit({ log: [...this.state.log, `${name} ends`] })
  }
}

const settled = () => new Promise((resolve) => setImmediate(resolve))

test.each<[EventMode, string[]]>([
  ['concurrent', ['a begins', 'b begins', 'b ends', 'a ends']],
  ['droppable', ['a begins', 'a ends', 'c begins']],
  ['restartable', ['a begins', 'b begins', 'b ends']],
  ['sequential', ['a begins', 'a ends', 'b begins', 'b ends']],
])('%s events', async (mode, expected) => {
  const form = new Form(mode)
  form.add(new Saved({ name: 'a' }))
  form.add(new Saved({ name: 'b' }))
  form.end.get('b')?.()
  await settled()
  form.end.get('a')?.()
  await settled()
  form.end.get('b')?.()
  if (mode === 'droppable') form.add(new Saved({ name: 'c' }))
  await settled()
  expect(form.state.log).toEqual(expected)
})

test('a handler runs at once, listeners get every change, and what they add waits its turn', () => {
  const form = new Form()
  const seen: string[] = []
  form.subscribe((before, now) => {
    seen.push(`${before.text}>${now.text}`)
    if (now.text === 'a') form.add(new Typed({ text: 'ab' }))
    if (now.text === 'a') seen.push('after adding')
  })
  form.add(new Typed({ text: 'a' }))
  form.add(new Typed({ text: 'ab' }))
  expect(seen).toEqual(['>a', 'after adding', 'a>ab'])
})

test('every listener hears of the changes in order, even if another one fails or adds an event', async () => {
  const form = new Form()
  const seen: string[] = []
  form.subscribe((_, { log }) => {
    if (log.length === 2) form.add(new Typed({ text: 'next' }))
    throw new Error('a view that fails')
  })
  form.subscribe((_, { text, log }) => seen.push(text || (log.at(-1) ?? '')))
  form.add(new Saved({ name: 'a' }))
  form.end.get('a')?.()
  await settled()
  expect(seen).toEqual(['a begins', 'a ends', 'next'])
})

test('an error reaches the observer and the controller lives on; after closing nothing is heard', async () => {
  const errors: unknown[] = []
  Bloc.observer = { onEvent: () => {}, onError: (error) => errors.push(error) }
  const form = new Form()
  form.add(new Broken())
  await settled()
  form.add(new Saved({ name: 'a' }))
  expect(errors).toEqual([new Error('broken')])
  expect(form.state.log).toEqual(['a begins'])

  form.close()
  form.end.get('a')?.()
  form.add(new Typed({ text: 'late' }))
  await settled()
  expect(form.state).toEqual({ text: '', log: ['a begins'] })
})

test('a controller takes only its own events', () => {
  class Other extends Bloc<{ readonly count: number }> {}
  class Counted extends EventOf<Other> {}
  // @ts-expect-error: the compiler refuses it before anybody sees it fail
  expect(() => new Form().add(new Counted())).toThrow('Form has no handler for Counted')
})
