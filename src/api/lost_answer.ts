import { attempt } from '../telemetry/error_log'
import { Refusal } from './load_and_send'

/**
 * For a change that can be made twice without harm, such as another weight in a profile: sends it again if the first
 * response was lost.
 */
export async function sendAgainIfLost<Done>(send: () => Promise<Done>): Promise<Done> {
  try {
    return await send()
  } catch (error) {
    if (error instanceof Refusal) throw error
    return send()
  }
}

/**
 * A request that the servers accept only once, such as a registration, and that must not be stored on the phone. After a
 * lost response, the next attempt may be refused because the first one went through: then `find` tells whether it did.
 */
export class OnlyOnce {
  readonly #lost = new Set<string>()

  /** `name` tells requests of one page apart, such as accounts for different addresses. */
  async run<Done, Found>(
    send: () => Promise<Done>,
    find: () => Promise<Found | null | false>,
    name = '',
  ): Promise<Done | Found> {
    try {
      return await send()
    } catch (error) {
      if (!(error instanceof Refusal)) this.#lost.add(name)
      const found = this.#lost.has(name) && (await attempt(find))
      if (!found) throw error
      return found
    }
  }
}
