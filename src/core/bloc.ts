import { deepEqual } from './deep_equal'

/** Puts changes into the state; what is left out keeps its value. */
export type Emit<State> = (changes: Partial<State>) => void

/**
 * How the handler of an event class treats events that arrive while it still runs:
 * - `concurrent`: handlers overlap and re-read the state after each wait;
 * - `droppable`: the new event is ignored (payments, orders, sign-up, log-out);
 * - `restartable`: what the older run still emits is ignored (page loads);
 * - `sequential`: the new event waits for its turn.
 */
export type EventMode = 'concurrent' | 'droppable' | 'restartable' | 'sequential'

/** Told of every event and of every error that a handler let through. */
interface BlocObserver {
  onEvent(event: object): void
  onError(error: unknown): void
}

/**
 * What can be said to one kind of controller, and to no other:
 * `export class LoginEmailChanged extends EventOf<LoginBloc, { email: string }> {}`
 * Where several controllers listen, name what they have in common: `EventOf<{ readonly state: SignUpState }>`.
 */
export const EventOf = class {
  constructor(values?: object) {
    Object.assign(this, values)
  }
} as EventClassOf
export interface EventOf<Controller> {
  /** Only the compiler knows of it. */
  readonly [hearer]: (controller: Controller) => void
}
declare const hearer: unique symbol

interface EventClassOf {
  new <Controller>(): EventOf<Controller>
  new <Controller, Values extends object>(
    ...values: object extends Values ? [values?: Values] : [values: Values]
  ): EventOf<Controller> & Readonly<Values>
}

type EventClass<Event extends object> = new (...values: never[]) => Event
type Handler<State> = (event: object, emit: Emit<State>) => void | Promise<void>

/**
 * A controller: events go in, states come out. A handler runs at once when its event is added, up to
 * its first wait, so that text fields bound to the state lose no letters.
 */
export abstract class Bloc<State extends object> {
  static observer: BlocObserver | undefined

  private currentState: State
  private hasClosed = false
  private readonly handlers = new Map<unknown, Handler<State>>()
  private readonly listeners = new Set<(before: State, now: State) => void>()
  private readonly endings: (() => void)[] = []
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

  /** Hands an event to its handler. Events added by a handler or a listener queue behind it. */
  add(event: EventOf<this>): void {
    if (this.hasClosed) return
    this.queue.push(event)
    this.dispatchQueue()
  }

  /** Calls the listener with every pair of states, also two in a row without a wait. */
  subscribe(listener: (before: State, now: State) => void): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** Ends subscriptions and timers. What still runs may finish, but is not heard any more. */
  close(): void {
    if (this.hasClosed) return
    this.hasClosed = true
    this.queue.length = 0
    this.listeners.clear()
    for (const end of this.endings.splice(0)) end()
  }

  /** Registers the one handler of an event class; it is called as a method of the controller. */
  protected on<Event extends EventOf<this>>(
    eventClass: EventClass<Event>,
    handler: (event: Event, emit: Emit<State>) => void | Promise<void>,
    mode: EventMode = 'concurrent',
  ): void {
    if (this.handlers.has(eventClass)) throw new Error(`${eventClass.name} has a handler already`)
    this.handlers.set(eventClass, inMode(mode, handler.bind(this) as Handler<State>))
  }

  /** Registers the end of a timer or subscription that this controller started. */
  protected onClose(end: () => void): void {
    if (this.hasClosed) end()
    else this.endings.push(end)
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
    // All listeners hear of this change before an event that one of them adds makes the next.
    const wasBusy = this.isBusy
    this.isBusy = true
    for (const listener of [...this.listeners]) {
      try {
        listener(before, now)
      } catch (error) {
        // A view that fails must not turn a payment that went through into one that did not.
        Bloc.observer?.onError(error)
      }
    }
    this.isBusy = wasBusy
    this.dispatchQueue()
  }
}

/** The one controller of a kind that many screens share. It is made when somebody first asks for it. */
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
      let latest = 0
      return (event, emit) => {
        const run = ++latest
        return handler(event, (changes) => {
          if (run === latest) emit(changes)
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
