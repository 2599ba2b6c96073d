import { wait, withTimeout } from '../core/wait'
import { isConnected } from '../platform/network'
import { accepted, asRefusal, Refusal } from './load_and_send'
import { isTokenUsed } from './payments/omise_repository'
import type { Reply } from './reply'

/*
 * If the response to a request is lost, the server may still have processed the request. "Requests that change data" in
 * CONTRIBUTING.md explains when to use which of these functions, and when to use `SingleRequest`.
 */

/** Maximum number of checks after a lost response. */
const MAX_LOOKUPS = 3
const LOOKUP_INTERVAL_MS = 2000
const MAX_LOOKUP_MS = 6000

/** Retries a failed request once. Only use this for requests that are safe to repeat. */
export async function sendWithRetry<Done>(send: () => Promise<Done>): Promise<Done> {
  try {
    return await send()
  } catch (error) {
    if (asRefusal(error) instanceof Refusal) throw error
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
    return findAfterError(error, find, lookups)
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
      if (!isFinalRefusal(asRefusal(error))) this.unansweredNames.add(name)
      return findAfterError(error, () => find(this.unansweredNames.has(name)))
    }
  }
}

/** After a request has failed, looks for its result. If there is none, throws the error. */
async function findAfterError<Found>(
  error: unknown,
  find: () => Promise<Found | null>,
  lookups = MAX_LOOKUPS,
): Promise<Found> {
  const isClear = isFinalRefusal(asRefusal(error)) || !(await isConnected())
  const found = await lookFor(find, undefined, isClear ? 1 : lookups)
  if (found === null) throw error
  return found
}

/** Returns false if the server may have refused only a copy of the request, because it has accepted the first one. */
export const isFinalRefusal = (error: unknown): boolean => error instanceof Refusal && !isTokenUsed(error.message)

/** Looks for the result of a request for at most six seconds. Resolves to null if there is no result yet. */
export async function lookFor<Found>(
  find: () => Promise<Found | null>,
  isFinal: (found: Found) => boolean = () => true,
  lookups = MAX_LOOKUPS,
): Promise<Found | null> {
  let latest: Found | null = null
  const look = async () => {
    for (let count = 1; ; count += 1) {
      latest = await find().catch(() => latest)
      if (count === lookups || (latest !== null && isFinal(latest))) return
      await wait(LOOKUP_INTERVAL_MS)
    }
  }
  await withTimeout(MAX_LOOKUP_MS, look()).catch(() => {})
  return latest
}
