import { setTimeout as sleep } from 'node:timers/promises'
import { nothing } from '../src/api/fields'
import { missingFields } from '../src/api/missing_fields'
import { replyListeners } from '../src/api/reply'
import { purses } from '../src/api/single_request'
import type { Bloc, EventOf } from '../src/core/bloc'
import { setDelayFactor } from '../src/core/wait'
import { type AppName, installBuildSettings } from '../src/session/build_settings'
import { buildSettings } from './build_settings'
import type { Change, Fault, RecordedRequest } from './controls'
import { UNKNOWN_FIELD } from './replies'
import { type Sandbox, startSandbox } from './server'
import type { Mail } from './world/mails'

/** Jest loads this module once per test file, so each file has its own sandbox. */
let sandbox: Sandbox

/** Fields of the sandbox's responses that the models of the app lack. */
const missingInModels = new Set<string>()
/** These fields have another name in the model. */
const fieldNames = { MemberProfile: 'memberProfile', category_name: 'name' }
/** The models validate or convert these fields, but don't keep them. */
const convertedFields = /parentCommentId|personalizedPackageCode|^\d+\.answer$/

replyListeners.add((model, reply) => {
  const isFromSandbox = typeof reply === 'object' && reply !== null && UNKNOWN_FIELD in reply
  if (!isFromSandbox || !('data' in reply) || model === nothing) return
  for (const field of missingFields(model, reply.data, fieldNames)) {
    if (!convertedFields.test(field)) missingInModels.add(field)
  }
})

/**
 * Starts a sandbox for this test file, and resets it before each test. After each test, checks that the models contain all
 * fields that the sandbox has sent.
 */
export function useSandbox({ app = 'dna' }: { app?: AppName } = {}) {
  beforeAll(async () => {
    sandbox = await startSandbox()
    installBuildSettings(buildSettings(sandbox.port, app))
    setDelayFactor(0)
  })
  beforeEach(async () => {
    sandbox.controls.reset()
    await purses.replace()
  })
  afterEach(() => {
    const fields = [...missingInModels]
    missingInModels.clear()
    expect({ missingInModels: fields }).toEqual({ missingInModels: [] })
  })
  afterAll(() => sandbox.close())

  return {
    get url(): string {
      return sandbox.url
    },
    reset: () => sandbox.controls.reset(),
    addFaults: (...faults: Fault[]) => sandbox.controls.addFaults(...faults),
    hold: (path: string, options?: Omit<Fault, 'path'>) => sandbox.controls.hold(path, options),
    clearFaults: () => sandbox.controls.clearFaults(),
    requests: (path?: string): RecordedRequest[] => sandbox.controls.requests(path),
    outbox: (): readonly Mail[] => sandbox.controls.outbox,
    changeState: (change: Change) => sandbox.controls.changeState(change),
  }
}

/** Adds the event, and resolves to the first state for which `matches` returns true. */
export function stateAfter<State extends object, Controller>(
  bloc: Bloc<State> & Controller,
  event: EventOf<Controller>,
  matches: (state: State) => boolean,
): Promise<State> {
  return new Promise((resolve, reject) => {
    const timeout = setTimeout(() => {
      unsubscribe()
      const last = JSON.stringify(bloc.state).slice(0, 5000)
      reject(new Error(`No matching state after ${event.constructor.name}. Last state: ${last}`))
    }, TIMEOUT_MS)
    timeout.unref() // don't keep the process alive if the test has already failed
    const unsubscribe = bloc.subscribe((_, now) => {
      if (!matches(now)) return
      clearTimeout(timeout)
      unsubscribe()
      setImmediate(resolve, now) // let the event handler finish, so that the bloc accepts the next event
    })
    bloc.add(event)
  })
}

/** `npm test` sets `CI`. It runs other checks at the same time, so the unit tests are much slower. */
const TIMEOUT_MS = process.env.CI ? 120_000 : 10_000

/** Waits until the app stops sending requests. If the app sends requests regularly, use `until` instead. */
export async function untilIdle(): Promise<void> {
  const { controls } = sandbox
  const start = performance.now()
  let seen = controls.requests().length
  for (let idleChecks = 0; idleChecks < 25; idleChecks += 1) {
    await sleep(1)
    const arrived = controls.requests().length
    if (controls.pendingRequests > 0 || arrived !== seen) idleChecks = 0
    seen = arrived
    if (performance.now() - start > TIMEOUT_MS)
      throw new Error(`The app keeps sending requests, last to ${controls.requests().at(-1)?.path}`)
  }
}

export async function until(condition: () => boolean): Promise<void> {
  const start = performance.now()
  while (!condition()) {
    await sleep(1)
    if (performance.now() - start > TIMEOUT_MS)
      throw new Error(`Still false after ${TIMEOUT_MS / 1000} seconds: ${condition}`)
  }
}

/** For values that the test needs: `posts[0] ?? missing('post')`. */
export function missing(what: string): never {
  throw new Error(`There is no ${what}`)
}
