import { purses, type Unconfirmed } from '../src/api/single_request'
import { Bloc } from '../src/core/bloc'
import type { Fault } from './controls'
import { until, untilIdle, type useSandbox } from './test_helpers'

/** `unclear`: the customer must decide, or retry. */
type Outcome = 'done' | 'refused' | 'unclear'

interface SingleRequestCase {
  /** Path of the request that must take effect only once. */
  readonly call: string
  /** Path of the request that tells the app whether an earlier attempt was successful. */
  readonly lookup: string
  /** Signs in and prepares the data that the page needs. */
  readonly start: () => Promise<unknown>
  /**
   * Opens a new page, taps its button `taps` times, and resolves to the result. `isAgreed` is true if the customer agrees
   * to pay twice. `outcomeOf` converts an `Unconfirmed`.
   */
  readonly send: (taps: number, isAgreed: boolean) => Promise<Outcome>
  /** Number of orders, payments or registrations on the server. */
  readonly count: () => number | Promise<number>
  /** True if the app uses `SingleRequest`, because a second copy of the request would also take effect. */
  readonly isPayment?: boolean
  /** Keeps new payments pending. */
  readonly delayPayment?: () => void
  /** True if the page can't open without the response to `lookup`. */
  readonly isLookupRequired?: boolean
  /** True if the app switches to another profile after the request. */
  readonly switchesProfile?: boolean
}

/** If the result of the earlier request is known, the customer sees it. */
export const outcomeOf = ({ result }: Unconfirmed): Outcome => (result === null ? 'unclear' : 'done')

const lostResponse = { loseResponse: true, times: 1 }
/**
 * Simulates a phone that sends the same request twice by itself. The server accepts the first copy and rejects the
 * second copy. The app gets only the response to the second copy.
 */
const rejectedResend = { ...lostResponse, body: { status: 'error', message: 'Token was already used.' } }
const faultCases: readonly [name: string, fault: Omit<Fault, 'path'>, outcomes: readonly Outcome[]][] = [
  ['takes effect once if the button is tapped twice', { times: 1 }, ['done']],
  ['reports success if the response is lost', lostResponse, ['done']],
  ['reports success if the phone has sent the request twice', rejectedResend, ['done']],
  ['reports success if the response is empty', { ...lostResponse, body: { status: 'success' } }, ['done']],
  [
    'reports success if the server reports a timeout but has handled the request',
    { ...lostResponse, status: 504 },
    ['done'],
  ],
  [
    'can be sent again after a rejection without a message',
    { body: { status: 'error' }, times: 1 },
    ['refused', 'done'],
  ],
]

/** Tests that a request takes effect only once, and that the app reports the right result. */
export function testSingleRequest(
  name: string,
  sandbox: ReturnType<typeof useSandbox>,
  {
    call,
    lookup,
    start,
    send,
    count,
    isPayment = false,
    delayPayment,
    isLookupRequired,
    switchesProfile,
  }: SingleRequestCase,
): void {
  describe(name, () => {
    let before: number
    beforeEach(async () => {
      await start()
      before = await count()
    })
    const newCount = async () => (await count()) - before
    /** If the response never arrives, `send` fails after two minutes. Ignore this, because another test may be running. */
    const sendUnanswered = () => void send(1, false).catch(() => {})

    test.each(faultCases)('%s', async (_, fault, outcomes) => {
      sandbox.addFaults({ path: call, ...fault })
      for (const expected of outcomes) {
        expect(await send(2, false)).toBe(expected)
        expect(await newCount()).toBe(expected === 'done' ? 1 : 0)
      }
    })

    if (!isLookupRequired) {
      test('is sent although the server refuses to tell whether there is an earlier one', async () => {
        sandbox.addFaults({ path: lookup, method: 'GET', body: { status: 'error' } })
        expect(await send(1, false)).toBe('done')
        sandbox.clearFaults()
        expect(await newCount()).toBe(1)
      })
    }

    test('reports the result later if the response is lost and the lookup fails', async () => {
      const release = sandbox.hold(call, lostResponse)
      const sending = send(1, false)
      await until(() => sandbox.requests(call).length > 0)
      sandbox.addFaults({ path: lookup, drop: true })
      release()
      expect(await sending).toBe('unclear')
      sandbox.clearFaults()
      expect(await send(1, false)).toBe('done')
      expect(await newCount()).toBe(1)
    })

    test('reports the result after a restart if the app was killed', async () => {
      sandbox.addFaults({ path: call, ...lostResponse, hang: true })
      sendUnanswered()
      while ((await newCount()) === 0) await untilIdle()
      await purses.init()
      expect(await send(1, false)).toBe('done')
      expect(await newCount()).toBe(1)
    })

    test('takes effect once if the app restarts while the server is processing the request', async () => {
      const release = sandbox.hold(call, { loseResponse: true, hang: true, times: 1 })
      sendUnanswered()
      await until(() => sandbox.requests(call).length > 0)
      await purses.init()
      const outcome = await send(1, false)
      release()
      await untilIdle()
      // If the server rejects duplicates, as for kits, the app sends the request again without asking the customer.
      if (outcome !== 'done') expect([outcome, await send(1, false)]).toEqual(['unclear', 'done'])
      expect(await newCount()).toBe(1)
    })

    test('can be sent again if the request never reached the server', async () => {
      sandbox.addFaults({ path: call, drop: true, times: 1 })
      expect(await send(2, false)).toBe('unclear')
      if (isPayment) expect(await send(1, false)).toBe('unclear')
      expect(await send(2, isPayment)).toBe('done')
      expect(await newCount()).toBe(1)
    })

    if (!switchesProfile) {
      test('reports the result later if a link has closed the page', async () => {
        const isClosed = jest.spyOn(Bloc.prototype, 'isClosed', 'get').mockReturnValue(true)
        await send(1, false)
        isClosed.mockRestore()
        expect(await send(1, false)).toBe('done')
        expect(await newCount()).toBe(1)
      })
    }

    if (!delayPayment) return
    test('is sent once if the app restarts during the request, and the payment stays pending', async () => {
      delayPayment()
      const release = sandbox.hold(call, { loseResponse: true, hang: true, times: 1 })
      sendUnanswered()
      await until(() => sandbox.requests(call).length > 0)
      await purses.init()
      expect(await send(1, false)).toBe('unclear')
      release()
      await untilIdle()
      expect(await send(1, false)).toBe('unclear')
      expect(await newCount()).toBe(1)
    })

    test('is sent again only if the customer agrees, while the payment is pending', async () => {
      delayPayment()
      expect([await send(1, false), await send(1, false)]).toEqual(['unclear', 'unclear'])
      expect(await newCount()).toBe(1)
      expect(await send(1, true)).toBe('unclear')
      expect(await newCount()).toBe(2)
    })
  })
}
