import { wait } from '../core/wait'
import { LoggedError } from '../telemetry/error_log'
import { accepted, Refusal } from './load_and_send'
import type { Reply } from './reply'

/*
 * If the response to a request is lost, the server may still have processed the request. The functions in this file
 * then check the result or send the request again. They forget the request when the page is closed. Payments, orders,
 * and registrations of kits and profiles therefore need a `SingleRequest`, which remembers its attempts even after a
 * restart of the app.
 */

/** Maximum number of checks after a lost response. The server may need some seconds to process the request. */
export const MAX_LOOKUPS = 4
const LOOKUP_INTERVAL_MS = 2000

/** Sends a request that is safe to repeat, such as a new weight in a profile. Retries once, except after a refusal. */
export async function sendWithRetry<Done>(send: () => Promise<Done>): Promise<Done> {
  try {
    return await send()
  } catch (error) {
    if (error instanceof Refusal) throw error
    return send()
  }
}

/**
 * Sends a request for a change that must be made only once, such as using a coupon. If the request fails, `find` checks
 * whether the server has made the change anyway. If `sendOrFind` rejects with a `Refusal`, the server has not made the
 * change.
 */
export async function sendOrFind<Result>(
  send: () => Promise<Result>,
  find: () => Promise<Result | null>,
  lookups = MAX_LOOKUPS,
): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    const found = await findAfterError(error, (times) => findRepeatedly(find, times), lookups)
    if (found === null) throw error
    return found
  }
}

/** Like `sendOrFind`, for requests whose result is not needed. */
export async function sendOrCheck(send: () => Promise<Reply<unknown>>, isDone: () => Promise<boolean>): Promise<void> {
  await sendOrFind<unknown>(
    async () => accepted(await send()),
    async () => (await isDone()) || null,
  )
}

/**
 * For requests that the server accepts only once, such as creating an account. If the response to an attempt is lost,
 * the server may refuse the next attempt because the account already exists. `run` therefore calls `find` after each
 * error. `find` returns the result of the successful attempt, or null if no attempt was successful.
 */
export class OneTimeRequest {
  private readonly unansweredNames = new Set<string>()

  /**
   * `wasUnanswered` is true if the response to an attempt was lost. If `wasUnanswered` is false, the server has refused
   * all attempts, probably because the user already had an account. `find` must not return this older account.
   *
   * `name` distinguishes different requests of the same page, such as new accounts with different email addresses.
   */
  async run<Done, Found>(
    send: () => Promise<Done>,
    find: (wasUnanswered: boolean) => Promise<Found | null>,
    name = '',
  ): Promise<Done | Found> {
    try {
      return await send()
    } catch (error) {
      if (!(error instanceof Refusal)) this.unansweredNames.add(name)
      const found = await findAfterError(error, () => find(this.unansweredNames.has(name)))
      if (found === null) throw error
      return found
    }
  }
}

/**
 * Calls `find` to check whether the server has processed a failed request. This is necessary even after a refusal: some
 * phones send a request twice. The server may then have accepted the first copy and refused only the second copy.
 *
 * If `find` fails after a refusal, the function rejects with the error of `find` instead of the refusal, because the
 * server may have accepted the first copy.
 */
export async function findAfterError<Found>(
  error: unknown,
  find: (lookups: number) => Promise<Found | null>,
  lookups = MAX_LOOKUPS,
): Promise<Found | null> {
  const isRefusal = error instanceof Refusal
  try {
    return await find(isRefusal ? 1 : lookups)
  } catch (lookupError) {
    throw isRefusal ? lookupError : error
  }
}

/** Calls `find` until it returns a final result, but at most `times` times. Rejects if the last call fails. */
export async function findRepeatedly<Found>(
  find: () => Promise<Found | null>,
  times: number,
  isFinal: (found: Found) => boolean = () => true,
): Promise<Found | null> {
  const found = await find().catch((error) => {
    if (times > 1) return null
    // A `Refusal` would tell callers that the server has refused the original request, such as a payment.
    throw error instanceof Refusal ? new LoggedError('The server has refused to return the result') : error
  })
  if (times === 1 || (found !== null && isFinal(found))) return found
  await wait(LOOKUP_INTERVAL_MS)
  return findRepeatedly(find, times - 1, isFinal)
}
