import { deepEqual } from './deep_equal'

export type Emit<State> = (changes: Partial<State>) => void

/**
 * What happens if an event is added while the previous event of the same class is still being handled:
 * - `concurrent`: both events are handled at the same time.
 * - `droppable`: the new event is ignored. Use it for payments, orders and sign-ups.
 * - `restartable`: the new event is handled, and the result of the previous event is ignored. Use it to load data.
 * - `sequential`: the new event waits for the previous event.
 */
export type EventMode = 'concurrent' | 'droppable' | 'restartable' | 'sequential'

interface BlocObserver {
  onEvent(event: object): void
  onError(error: unknown): void
}

/**
 * Base class for events. The type parameters are the controller that handles the event, and the fields of the event:
 *
 *   export class LoginEmailChanged extends EventOf<LoginBloc, { email: string }> {}
 */
export const EventOf = class {
  constructor(values?: object) {
    Object.assign(this, values)
  }
} as EventClassOf
export interface EventOf<Controller> {
  /** Never set. The compiler needs this field to reject events of other controllers. */
  readonly [receiver]: (controller: Controller) => void
}
declare const receiver: unique symbol

interface EventClassOf {
  new <Controller>(): EventOf<Controller>
  new <Controller, Values extends object>(
    ...values: object extends Values ? [values?: Values] : [values: Values]
  ): EventOf<Controller> & Readonly<Values>
}

type EventClass<Event extends object> = new (...values: never[]) => Event
type Handler<State> = (event: object, emit: Emit<State>) => void | Promise<void>

/** Base class for controllers. They receive events and change their state. */
export abstract class Bloc<State extends object> {
  static observer: BlocObserver | undefined

  private currentState: State
  private hasClosed = false
  private readonly handlers = new Map<unknown, Handler<State>>()
  private readonly listeners = new Set<(before: State, now: State) => void>()
  private readonly cleanUps: (() => void)[] = []
  private readonly queue: object[] = []
  private isBusy = false

  constructor(initialState: State) {
    this.currentState = initialState
  }

  get state(): State {
    return this.currentState
  }

  get isClosed(): boolean {
    return this.hasClosed
  }

  /** Handles the event without a delay, so that text fields don't lose letters while the user types. */
  add(event: EventOf<this>): void {
    if (this.hasClosed) return
    this.queue.push(event)
    this.dispatchQueue()
  }

  /** Calls the listener after every change of the state. Returns a function that removes the listener. */
  subscribe(listener: (before: State, now: State) => void): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** Removes all listeners. Handlers that are still running can't change the state anymore. */
  close(): void {
    if (this.hasClosed) return
    this.hasClosed = true
    this.queue.length = 0
    this.listeners.clear()
    for (const cleanUp of this.cleanUps.splice(0)) cleanUp()
  }

  protected on<Event extends EventOf<this>>(
    eventClass: EventClass<Event>,
    handler: (event: Event, emit: Emit<State>) => void | Promise<void>,
    mode: EventMode = 'concurrent',
  ): void {
    if (this.handlers.has(eventClass)) throw new Error(`${eventClass.name} already has a handler`)
    this.handlers.set(eventClass, inMode(mode, handler.bind(this) as Handler<State>))
  }

  protected onClose(cleanUp: () => void): void {
    if (this.hasClosed) cleanUp()
    else this.cleanUps.push(cleanUp)
  }

  private dispatchQueue(): void {
    if (this.isBusy) return
    this.isBusy = true
    try {
      for (let next = this.queue.shift(); next; next = this.queue.shift()) this.dispatch(next)
    } finally {
      this.isBusy = false
    }
  }

  private dispatch(event: object): void {
    const handler = this.handlers.get(event.constructor)
    if (!handler) throw new Error(`${this.constructor.name} has no handler for ${event.constructor.name}`)
    Bloc.observer?.onEvent(event)
    const report = (error: unknown) => Bloc.observer?.onError(error)
    try {
      handler(event, (changes) => this.emit(changes))?.catch(report)
    } catch (error) {
      report(error)
    }
  }

  private emit(changes: Partial<State>): void {
    if (this.hasClosed) return
    const before = this.currentState
    const now = { ...before, ...changes }
    if (deepEqual(before, now)) return
    this.currentState = now
    // Don't handle new events until all listeners have received the current state.
    const wasBusy = this.isBusy
    this.isBusy = true
    for (const listener of [...this.listeners]) {
      try {
        listener(before, now)
      } catch (error) {
        // An error in a view must not stop the event handler, for example during a payment.
        Bloc.observer?.onError(error)
      }
    }
    this.isBusy = wasBusy
    this.dispatchQueue()
  }
}

/** Returns a function that always returns the same controller. The first call creates the controller. */
export function shared<Controller>(create: () => Controller): () => Controller {
  let controller: Controller | undefined
  return () => {
    controller ??= create()
    return controller
  }
}

function inMode<State>(mode: EventMode, handler: Handler<State>): Handler<State> {
  switch (mode) {
    case 'concurrent':
      return handler
    case 'droppable': {
      let isRunning = false
      return async (event, emit) => {
        if (isRunning) return
        isRunning = true
        try {
          await handler(event, emit)
        } finally {
          isRunning = false
        }
      }
    }
    case 'restartable': {
      let latestRun = 0
      return (event, emit) => {
        const run = ++latestRun
        return handler(event, (changes) => {
          if (run === latestRun) emit(changes)
        })
      }
    }
    case 'sequential': {
      let running: Promise<void> | undefined
      return (event, emit) => {
        const turn = running ? running.then(() => handler(event, emit)) : Promise.resolve(handler(event, emit))
        const end = turn
          .catch(() => {})
          .then(() => {
            if (running === end) running = undefined
          })
        running = end
        return turn
      }
    }
  }
}
