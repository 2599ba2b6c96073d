import { Bloc, type Emit, type EventMode, EventOf } from './bloc'

class Typed extends EventOf<Form, { text: string }> {}
class Saved extends EventOf<Form, { name: string }> {}
class Broken extends EventOf<Form> {}

type State = { readonly text: string; readonly log: readonly string[] }

class Form extends Bloc<State> {
  readonly finishSave = new Map<string, () => void>()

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
    await new Promise<void>((resolve) => this.finishSave.set(name, resolve))
    emit({ log: [...this.state.log, `${name} ends`] })
  }
}

const flushPromises = () => new Promise((resolve) => setImmediate(resolve))

test.each<[EventMode, string[]]>([
  ['concurrent', ['a begins', 'b begins', 'b ends', 'a ends']],
  ['droppable', ['a begins', 'a ends', 'c begins']],
  ['restartable', ['a begins', 'b begins', 'b ends']],
  ['sequential', ['a begins', 'a ends', 'b begins', 'b ends']],
])('runs the handlers of %s events in the right order', async (mode, expected) => {
  const form = new Form(mode)
  form.add(new Saved({ name: 'a' }))
  form.add(new Saved({ name: 'b' }))
  form.finishSave.get('b')?.()
  await flushPromises()
  form.finishSave.get('a')?.()
  await flushPromises()
  form.finishSave.get('b')?.()
  if (mode === 'droppable') form.add(new Saved({ name: 'c' }))
  await flushPromises()
  expect(form.state.log).toEqual(expected)
})

test('runs handlers synchronously and queues events that listeners add', () => {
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

test('calls every listener in order, even if another one throws or adds an event', async () => {
  const form = new Form()
  const seen: string[] = []
  form.subscribe((_, { log }) => {
    if (log.length === 2) form.add(new Typed({ text: 'next' }))
    throw new Error('broken view')
  })
  form.subscribe((_, { text, log }) => seen.push(text || (log.at(-1) ?? '')))
  form.add(new Saved({ name: 'a' }))
  form.finishSave.get('a')?.()
  await flushPromises()
  expect(seen).toEqual(['a begins', 'a ends', 'next'])
})

test('reports errors of handlers to the observer, and ignores all changes after closing', async () => {
  const errors: unknown[] = []
  Bloc.observer = { onEvent: () => {}, onError: (error) => errors.push(error) }
  const form = new Form()
  form.add(new Broken())
  await flushPromises()
  form.add(new Saved({ name: 'a' }))
  expect(errors).toEqual([new Error('broken')])
  expect(form.state.log).toEqual(['a begins'])

  form.close()
  form.finishSave.get('a')?.()
  form.add(new Typed({ text: 'late' }))
  await flushPromises()
  expect(form.state).toEqual({ text: '', log: ['a begins'] })
})

test('rejects events of another controller', () => {
  class Other extends Bloc<{ readonly count: number }> {}
  class Counted extends EventOf<Other> {}
  // @ts-expect-error: the event belongs to another controller
  expect(() => new Form().add(new Counted())).toThrow('Form has no handler for Counted')
})
