import { wait } from '../core/wait'
import { attempt } from '../telemetry/error_log'
import { Refusal } from './load_and_send'

/** How often, and every how many milliseconds, the servers are asked. */
const TIMES_ASKED = 4
const ASKED_EVERY = 2000

/**
 * A call that pays or orders has failed, but may have done its work all the same: `find` asks the servers. Where no
 * answer has come, they may still be at it, and are asked again. Some phones send a call again by themselves, and are
 * told that all is done: after a refusal, too, it is worth asking once.
 */
export async function findAfterAll<Found>(
  error: unknown,
  find: () => Promise<Found | null>,
  timesAsked = error instanceof Refusal ? 1 : TIMES_ASKED,
): Promise<Found | null> {
  const found = await find().catch(() => null)
  if (found || timesAsked === 1) return found
  await wait(ASKED_EVERY)
  return findAfterAll(error, find, timesAsked - 1)
}

/**
 * What the servers do only once, such as to make an account for an address. After a try without an answer they may
 * refuse the next one because all is done: from then on, `find` has the last word.
 */
export class OnlyOnce {
  #mayBeDone = false

  async run<Done, Found>(send: () => Promise<Done>, find: () => Promise<Found | null | false>): Promise<Done | Found> {
    try {
      return await send()
    } catch (error) {
      this.#mayBeDone ||= !(error instanceof Refusal)
      const found = this.#mayBeDone && (await attempt(find))
      if (!found) throw error
      return found
    }
  }
}
