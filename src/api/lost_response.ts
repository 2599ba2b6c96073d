import { wait } from '../core/wait'
import { LoggedError } from '../telemetry/error_log'
import { accepted, Refusal } from './load_and_send'
import { isTokenUsed } from './payments/omise_repository'
import type { Reply } from './reply'

/*
 * If the response to a request is lost, the server may still have processed the request. "Requests that change data" in
 * CONTRIBUTING.md explains when to use which of these functions, and when to use `SingleRequest`.
 */

/** Maximum number of checks after a lost response. */
export const MAX_LOOKUPS = 4
const LOOKUP_INTERVAL_MS = 2000

/** Retries a failed request once. Only use this for requests that are safe to repeat. */
export async function sendWithRetry<Done>(send: () => Promise<Done>): Promise<Done> {
  try {
    return await send()
  } catch (error) {
    if (error instanceof Refusal) throw error
    return send()
  }
}

/** Sends a request. If it fails, `find` checks whether the server has processed the request anyway. */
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
 * Sends a request that the server refuses the second time. So the customer can simply retry: after an error, this class
 * looks for the result of the earlier try. If the server would accept both requests, use `SingleRequest`.
 */
export class RetriableRequest {
  private readonly unansweredNames = new Set<string>()

  /**
   * Sends the request. After an error, `find` looks for the result on the server.
   *
   * @param name Identifies the request, for example the email address of a new account.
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

/** After a request has failed, checks whether the server has processed the request anyway. */
export async function findAfterError<Found>(
  error: unknown,
  find: (lookups: number) => Promise<Found | null>,
  lookups = MAX_LOOKUPS,
): Promise<Found | null> {
  if (isFinalRefusal(error)) return find(1)
  try {
    return await find(lookups)
  } catch {
    throw error
  }
}

/**
 * Returns false if the server may only have refused a copy of the request. Some phones send a request twice by
 * themselves. The server then refuses the card token of the second copy, and may still be processing the first copy.
 */
export const isFinalRefusal = (error: unknown): boolean => error instanceof Refusal && !isTokenUsed(error.message)

export async function findRepeatedly<Found>(
  find: () => Promise<Found | null>,
  times: number,
  isFinal: (found: Found) => boolean = () => true,
): Promise<Found | null> {
  const found = await find().catch((error) => {
    if (times > 1) return null
    const isCheckRefused = error instanceof Refusal
    throw isCheckRefused ? new LoggedError('The server has refused to return the result') : error
  })
  if (times === 1 || (found !== null && isFinal(found))) return found
  await wait(LOOKUP_INTERVAL_MS)
  return findRepeatedly(find, times - 1, isFinal)
}
