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
