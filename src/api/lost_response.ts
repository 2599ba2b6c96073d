import { wait } from '../core/wait'
import { attempt } from '../telemetry/error_log'
import { accepted, Refusal } from './load_and_send'
import type { Reply } from './reply'

/*
 * A request may have taken effect although its response was lost. What is here finds out, or sends it again, while the
 * page is open. Payments, orders, and registrations of kits and people need a `SingleRequest`, which remembers attempts
 * even after a restart of the app.
 */

/** Requests can take effect some seconds after their response was lost. */
export const LOOKS = 4
const LOOK_EVERY = 2000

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
 * For a change that the servers show and make only once, such as a used coupon: nothing has to be remembered. If the
 * request fails, `find` asks whether the change was made all the same. Fails with a `Refusal` only if it was not.
 */
export async function sendOrFind<Result>(
  send: () => Promise<Result>,
  find: () => Promise<Result | null>,
  looks = LOOKS,
): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    const found = await lookAfter(error, (times) => askFor(find, times), looks)
    if (found === null) throw error
    return found
  }
}

/** The same where the response contains nothing that is needed: resolves once the change is made. */
export async function sendOrCheck(send: () => Promise<Reply<unknown>>, isDone: () => Promise<boolean>): Promise<void> {
  await sendOrFind<unknown>(
    async () => accepted(await send()),
    async () => (await isDone()) || null,
  )
}

/**
 * For what the servers accept only once, and what nobody is signed in for yet, such as a new account. After a lost
 * response, the next attempt may be refused because the first one went through: then `find` tells whether it did.
 */
export class OnlyOnce {
  private readonly lost = new Set<string>()

  /** `name` tells requests of one page apart, such as accounts for different addresses. */
  async run<Done, Found>(
    send: () => Promise<Done>,
    find: () => Promise<Found | null | false>,
    name = '',
  ): Promise<Done | Found> {
    try {
      return await send()
    } catch (error) {
      if (!(error instanceof Refusal)) this.lost.add(name)
      const found = this.lost.has(name) && (await attempt(find))
      if (!found) throw error
      return found
    }
  }
}

/**
 * Asks the servers whether a failed request has taken effect. A refusal is no proof that it has not: some phones repeat
 * a request by themselves, and the first one went through. So if nobody can tell, a refusal is not passed on.
 */
export async function lookAfter<Found>(
  error: unknown,
  look: (looks: number) => Promise<Found | null>,
  looks = LOOKS,
): Promise<Found | null> {
  const isRefusal = error instanceof Refusal
  try {
    return await look(isRefusal ? 1 : looks)
  } catch (lookupError) {
    throw isRefusal ? lookupError : error
  }
}

/** Asks until something final shows. Fails if the last response is missing. */
export async function askFor<Found>(
  find: () => Promise<Found | null>,
  times: number,
  isFinal: (found: Found) => boolean = () => true,
): Promise<Found | null> {
  const found = await find().catch((error) => {
    if (times === 1) throw error
    return null
  })
  if (times === 1 || (found !== null && isFinal(found))) return found
  await wait(LOOK_EVERY)
  return askFor(find, times - 1, isFinal)
}
