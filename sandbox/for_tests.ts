import { setTimeout as sleep } from 'node:timers/promises'
import { attemptsInProgress, openRequests } from '../src/api/single_request'
import type { Bloc, EventOf } from '../src/core/bloc'
import { setPaceOfWaits } from '../src/core/wait'
import { type AppName, installBuildSettings } from '../src/session/build_settings'
import { buildSettings } from './build_settings'
import type { Change, Fault, RecordedRequest } from './levers'
import { type Sandbox, startSandbox } from './server'
import type { Mail } from './world/mails'

/** Of the test file that runs; each runs in a process or context of its own. */
let sandbox: Sandbox

/** Gives a test file its own sandbox, as on the first day before each test, and points the app to it. */
export function useSandbox({ app = 'dna' }: { app?: AppName } = {}) {
  beforeAll(async () => {
    sandbox = await startSandbox()
    installBuildSettings(buildSettings(sandbox.port, app))
    setPaceOfWaits(0)
  })
  beforeEach(async () => {
    sandbox.levers.reset()
    attemptsInProgress.clear()
    await openRequests.replace()
  })
  afterAll(() => sandbox.close())

  return {
    /** Address of the operator's servers. */
    get url(): string {
      return sandbox.url
    },
    reset: () => sandbox.levers.reset(),
    faults: (...faults: Fault[]) => sandbox.levers.faults(...faults),
    hold: (path: string, options?: Omit<Fault, 'path'>) => sandbox.levers.hold(path, options),
    clearFaults: () => sandbox.levers.clearFaults(),
    requests: (path?: string): RecordedRequest[] => sandbox.levers.requests(path),
    outbox: (): readonly Mail[] => sandbox.levers.outbox,
    state: (change: Change) => sandbox.levers.state(change),
  }
}

/** Adds the event; the answer is the first state, from then on, that fits. */
export function stateAfter<State extends object, Controller>(
  bloc: Bloc<State> & Controller,
  event: EventOf<Controller>,
  fits: (state: State) => boolean,
): Promise<State> {
  return new Promise((resolve, reject) => {
    const giveUp = setTimeout(() => {
      stop()
      const last = JSON.stringify(bloc.state).slice(0, 5000)
      reject(new Error(`No state fits after ${event.constructor.name}; the last was ${last}`))
    }, PATIENCE)
    giveUp.unref() // a test that has failed before must not keep the process
    const stop = bloc.subscribe((_, now) => {
      if (!fits(now)) return
      clearTimeout(giveUp)
      stop()
      setImmediate(resolve, now) // the handler has ended by then, and takes the next event
    })
    bloc.add(event)
  })
}

/** Less than a test may take, so that it says what is wrong. */
const PATIENCE = 120_000

/**
 * Resolves once all requests are answered or held, and a number of turns of the event loop have brought no new one.
 * On a busy machine the turns take longer, as the app does. It fails where the app polls: wait for a request there.
 */
export async function untilIdle(): Promise<void> {
  const { levers } = sandbox
  const start = performance.now()
  let seen = levers.requests().length
  for (let turn = 0; turn < 25; turn += 1) {
    await sleep(1)
    const arrived = levers.requests().length
    if (levers.pendingRequests > 0 || arrived !== seen) turn = 0
    seen = arrived
    if (performance.now() - start > PATIENCE) throw new Error(`The app still calls ${levers.requests().at(-1)?.path}`)
  }
}

/** Resolves once the condition holds. */
export async function until(condition: () => boolean): Promise<void> {
  const start = performance.now()
  while (!condition()) {
    await sleep(1)
    if (performance.now() - start > PATIENCE) throw new Error(`Never happened: ${condition}`)
  }
}
