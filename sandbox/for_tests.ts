import { setTimeout as sleep } from 'node:timers/promises'
import type { Bloc, EventOf } from '../src/core/bloc'
import { setPaceOfWaits } from '../src/core/wait'
import { type AppName, installBuildSettings } from '../src/session/build_settings'
import { buildSettings } from './build_settings'
import type { Change, Fault, RecordedRequest } from './levers'
import { type Sandbox, startSandbox } from './server'
import type { Mail } from './world/mails'

/** Gives a test file its own sandbox, as on the first day before each test, and points the app to it. */
export function useSandbox({ app = 'dna' }: { app?: AppName } = {}) {
  let sandbox: Sandbox

  beforeAll(async () => {
    sandbox = await startSandbox()
    installBuildSettings(buildSettings(sandbox.port, app))
    setPaceOfWaits(0)
  })
  beforeEach(() => sandbox.levers.reset())
  afterAll(() => sandbox.close())

  return {
    /** Address of the operator's servers. */
    get url(): string {
      return sandbox.url
    },
    reset: () => sandbox.levers.reset(),
    faults: (...faults: Fault[]) => sandbox.levers.faults(...faults),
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
const PATIENCE = 15_000

/** Long enough for a call and its answer: on a busy machine each of these turns takes longer, as they do. */
export async function aWhile(): Promise<void> {
  for (let turn = 0; turn < 25; turn += 1) await sleep(2)
}
