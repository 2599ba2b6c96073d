import * as v from 'valibot'
import { wait } from '../core/wait'
import { JsonStore } from '../session/json_store'
import { userRepository } from '../session/user_repository'
import { Refusal } from './load_and_send'

/** A payment is `pending` while the bank has not decided. */
export type Outcome = 'done' | 'pending' | 'refused'

/** What an attempt has left at the servers, such as an order or a bill. */
export interface Trace<Result> {
  readonly id: string | number | null
  /** Null if it is something else than what is requested. */
  readonly outcome: Outcome | null
  readonly result: Result
}

export interface Settled<Result> extends Trace<Result> {
  readonly outcome: Outcome
  /** It was done before. Nothing was sent this time. */
  readonly isEarlier: boolean
  /** The servers' response has arrived, and with it whatever only the response contains. */
  readonly isAnswered: boolean
  /** When the attempt began, in milliseconds. Null if the customer knows its outcome, or used another phone. */
  readonly startedAt: number | null
}

/** An attempt whose outcome is unknown, by owner and name. It holds no personal data besides ids. */
const entry = v.object({
  startedAt: v.number(),
  /** What the servers had before. Anything else came from the attempt. */
  idsBefore: v.array(v.string()),
  isAnswered: v.boolean(),
  /** The servers were asked for a while, and had nothing. */
  isLookedUp: v.boolean(),
})
type Entry = v.InferOutput<typeof entry>

/** Outlives sign-outs and restarts of the app. */
export const openRequests = new JsonStore('open_requests', v.fallback(v.record(v.string(), entry), {}))

/** By owner and name. A page that is opened again joins the attempt that its predecessor started. */
export const attemptsInProgress = new Map<string, Promise<Settled<unknown>>>()

/** Requests can take effect some seconds after their response was lost. */
const LOOKS = 4
const LOOK_EVERY = 2000

/**
 * A request that must take effect once, such as a payment, however often the customer tries: `run` first finds out what
 * became of the previous attempt, on any page, also after a restart of the app. Only the same member and profile, or the
 * same guest, see each other's attempts.
 */
export class SingleRequest<Result> {
  private readonly owner: string
  private readonly key: string

  /**
   * The name says what is requested and for what, in ids: `scanPackage ${packageKey}`. `getTraces` loads everything that
   * such requests have left at the servers. Some things exist only once, such as a bill that is paid: with `isUnique`, any
   * trace settles the request, even if another phone has sent it.
   */
  constructor(
    name: string,
    private readonly getTraces: () => Promise<readonly Trace<Result>[]>,
    private readonly isUnique = false,
  ) {
    this.owner = ownerNow(isUnique)
    this.key = `${this.owner} ${name}`
  }

  /** There was an attempt, and nobody knows how it ended. */
  get isUnclear(): boolean {
    return this.entry !== undefined
  }

  /**
   * Sends the request, unless a previous attempt is done or pending. Fails if it was refused, or if there is no response
   * and no trace; then `isUnclear` tells whether it may still take effect. `send` throws a `Refusal` for whatever the
   * servers, or the bank, have turned down; `run` passes it on once the servers confirm that there is no trace.
   */
  run(send: () => Promise<Trace<Result>>): Promise<Settled<Result>> {
    const current = attemptsInProgress.get(this.key) as Promise<Settled<Result>> | undefined
    if (current) return current.then((settled) => ({ ...settled, isEarlier: true }))
    const attempt = this.attempt(send).finally(() => attemptsInProgress.delete(this.key))
    attemptsInProgress.set(this.key, attempt)
    return attempt
  }

  /**
   * The previous attempt, if nobody knew how it ended. Null if it was refused, or has left no trace so far. Fails if the
   * servers can't be asked.
   */
  async findEarlier(looks = 1): Promise<Settled<Result> | null> {
    if (!this.entry && !this.isUnique) return null
    const found = await this.look(looks)
    return found && !isRefused(found) ? { ...found, isEarlier: true } : null
  }

  /** The outcome is known, or the customer decides to do the same thing again. */
  async forget(): Promise<void> {
    await this.save(undefined)
  }

  private get entry(): Entry | undefined {
    return openRequests.values[this.key]
  }

  private async attempt(send: () => Promise<Trace<Result>>): Promise<Settled<Result>> {
    const isLost = this.entry && !this.entry.isAnswered && !this.entry.isLookedUp
    const earlier = await this.findEarlier(isLost ? LOOKS : 1)
    if (earlier) return earlier
    const idsBefore = this.entry?.idsBefore ?? (this.isUnique ? [] : (await this.getTraces()).map(idOf))
    await this.save({ startedAt: Date.now(), idsBefore, isAnswered: false, isLookedUp: false })
    try {
      return await this.settle(await send(), true)
    } catch (error) {
      // A refusal is not always the truth: some phones repeat a request by themselves, and the first one went through.
      const isAnswered = error instanceof Refusal
      const found = await this.look(isAnswered ? 1 : LOOKS).catch((lookupError) => {
        throw isAnswered ? lookupError : error
      })
      if (found && !isRefused(found)) return found
      if (isAnswered) await this.forget()
      throw found && !isAnswered ? new Refusal({ message: null, code: null }) : error
    }
  }

  private async look(looks: number): Promise<Settled<Result> | null> {
    const found = await askFor(() => this.findNew(), looks)
    if (!found && this.entry && looks > 1) await this.save({ ...this.entry, isLookedUp: true })
    return found
  }

  private async findNew(): Promise<Settled<Result> | null> {
    const { idsBefore = [] } = this.entry ?? {}
    const traces = await this.getTraces()
    if (ownerNow(this.isUnique) !== this.owner) throw new Error('Somebody else uses the app now')
    const found = traces.filter((trace) => !idsBefore.includes(idOf(trace)))
    for (const outcome of ['done', 'pending', 'refused'] as const) {
      const trace = found.find((one) => one.outcome === outcome)
      if (trace) return this.settle(trace, this.entry?.isAnswered ?? false)
    }
    return null
  }

  /** A pending payment stays on record: its outcome is not known yet. */
  private async settle(trace: Trace<Result>, isAnswered: boolean): Promise<Settled<Result>> {
    const startedAt = this.entry?.startedAt ?? null
    const outcome = trace.outcome ?? 'done'
    if (outcome !== 'pending') await this.forget()
    else if (this.entry && isAnswered !== this.entry.isAnswered) await this.save({ ...this.entry, isAnswered })
    return { ...trace, outcome, isEarlier: false, isAnswered, startedAt }
  }

  private async save(changed: Entry | undefined): Promise<void> {
    const { [this.key]: former, ...others } = openRequests.values
    if (former || changed) await openRequests.replace(changed ? { ...others, [this.key]: changed } : others)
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
    const isAnswered = error instanceof Refusal
    const found = await askFor(find, isAnswered ? 1 : looks).catch((lookupError) => {
      throw isAnswered ? lookupError : error
    })
    if (found === null) throw error
    return found
  }
}

/** Asks until something shows. Fails if the last response is missing. */
async function askFor<Found>(find: () => Promise<Found | null>, times: number): Promise<Found | null> {
  const found = await find().catch((error) => {
    if (times === 1) throw error
    return null
  })
  if (found !== null || times === 1) return found
  await wait(LOOK_EVERY)
  return askFor(find, times - 1)
}

/** A guest has signed up: what the guest has begun belongs to the new member. */
export async function handOverOpenRequests(memberId: number, profileId: number): Promise<void> {
  const guest = `${ownerNow()} `
  const member = `${ownerOf(memberId, profileId)} `
  const entries = Object.entries(openRequests.values)
  const renamed = entries.map(([key, value]) => [key.startsWith(guest) ? member + key.slice(guest.length) : key, value])
  await openRequests.replace(Object.fromEntries(renamed))
}

/** What exists only once is the same for all profiles of a member. The app may switch to whoever gets it. */
function ownerNow(isUnique = false): string {
  const { memberId, profileId, publicAccountId } = userRepository
  if (memberId === null) return `guest/${publicAccountId}`
  return isUnique ? `member/${memberId}` : ownerOf(memberId, profileId)
}

const ownerOf = (memberId: number, profileId: number | null): string => `member/${memberId}/${profileId}`

const isRefused = ({ outcome }: Trace<unknown>): boolean => outcome === 'refused'

const idOf = ({ id }: Trace<unknown>): string => `${id}`
