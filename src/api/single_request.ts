import * as v from 'valibot'
import { JsonStore } from '../session/json_store'
import { userRepository } from '../session/user_repository'
import { Refusal } from './load_and_send'
import { findAfterError, findRepeatedly, MAX_LOOKUPS } from './lost_response'

/** A payment is `pending` until the bank has decided. */
export type Outcome = 'done' | 'pending' | 'refused'

/** A record on the server that was created by an attempt, such as an order or a bill. */
export interface Trace<Result> {
  /** Distinguishes new traces from older ones. Not needed for unique requests and for the result of `send`. */
  readonly id?: string | number | null
  readonly outcome: Outcome
  readonly result: Result
}

/** Creates the trace of a request that can't be pending, such as saving an address. */
export const done = <Result>(result: Result, id?: Trace<Result>['id']): Trace<Result> => ({
  id,
  outcome: 'done',
  result,
})

export interface Settled<Result> extends Trace<Result> {
  /** True if this is the result of an earlier attempt. Nothing was sent this time. */
  readonly isEarlier: boolean
  /** True if the app has received the response to the request. Some data is only available in the response. */
  readonly isAnswered: boolean
  /** Start time of the attempt in milliseconds. Null if the customer knows its outcome or has used another phone. */
  readonly startedAt: number | null
}

/** A stored attempt whose outcome is unknown. It must not contain personal data except IDs. */
const entry = v.object({
  startedAt: v.number(),
  /** IDs of the traces that existed before the attempt. All others were created by the attempt. */
  idsBefore: v.array(v.string()),
  isAnswered: v.boolean(),
  /** True if the app has already looked for a result several times. */
  isLookedUp: v.boolean(),
})
type Entry = v.InferOutput<typeof entry>

/** Attempts with unknown outcome, by `SingleRequest.key`. They are kept after a sign-out and a restart of the app. */
export const openRequests = new JsonStore('open_requests', v.fallback(v.record(v.string(), entry), {}))

/** Running attempts, by `SingleRequest.key`. If a page is closed and opened again, it waits for the running attempt. */
export const attemptsInProgress = new Map<string, Promise<Settled<unknown>>>()

interface Options<Result> {
  /** For requests that can only succeed once, such as paying a bill. Any trace counts, even one from another phone. */
  readonly isUnique?: boolean
  /** Returns true if a trace has the same content. Needed if the name can't contain it, for example an address. */
  readonly isWanted?: (result: Result) => boolean
  /** Controller of the page that shows the outcome. If it is closed before, the next attempt shows the outcome. */
  readonly page?: ClosablePage
}

export interface ClosablePage {
  readonly isClosed: boolean
}

/**
 * A request that must take effect only once, such as a payment, even if the customer tries several times. `run` first
 * checks the outcome of the previous attempt, even if it was made on another page or before a restart of the app. Each
 * profile of a member and each guest has separate attempts.
 */
export class SingleRequest<Result> {
  private readonly owner: string
  private readonly key: string

  /**
   * `name` contains the type of the request and the IDs of its objects: `scanPackage ${packageKey}`. `getTraces` loads
   * all records that such requests have created on the server.
   */
  constructor(
    name: string,
    private readonly getTraces: () => Promise<readonly Trace<Result>[]>,
    private readonly options: Options<Result> = {},
  ) {
    this.owner = currentOwner(options.isUnique)
    this.key = `${this.owner} ${name}`
  }

  /** True if there was an attempt whose outcome is unknown. */
  get isUnclear(): boolean {
    return this.entry !== undefined
  }

  /** True if the response said that the payment is pending. Needed if `getTraces` doesn't return pending payments. */
  get wasPending(): boolean {
    return this.entry?.isAnswered ?? false
  }

  /**
   * Sends the request, unless a previous attempt is done or pending. If the server or the bank refuses the request,
   * `send` must throw a `Refusal`. If `send` fails, `run` looks for a trace of the request, and rejects if there is
   * none. `isUnclear` is then true if the request may still take effect later. Set `isAnother` if the customer knows
   * about the pending attempt and wants a second one.
   */
  run(send: () => Promise<Trace<Result>>, isAnother = false): Promise<Settled<Result>> {
    const current = attemptsInProgress.get(this.key) as Promise<Settled<Result>> | undefined
    if (current) {
      return current.then(async (settled) => {
        if (!this.isWanted(settled)) return this.run(send, isAnother)
        await this.settle(settled, settled.isAnswered)
        return { ...settled, isEarlier: true }
      })
    }
    const attempt = this.attempt(send, isAnother).finally(() => attemptsInProgress.delete(this.key))
    attemptsInProgress.set(this.key, attempt)
    return attempt
  }

  /**
   * Looks for the outcome of the previous attempt if it is unknown. Returns null if the attempt was refused or has no
   * trace yet, or if it is pending and the customer wants a second one. Rejects if the traces can't be loaded.
   */
  async findEarlier(isAnother = false, lookups = 1): Promise<Settled<Result> | null> {
    if (!this.entry && !this.options.isUnique) return null
    const found = await this.findFinal(lookups)
    if (!found || isRefused(found)) return null
    if (!isAnother || found.outcome === 'done') return { ...found, isEarlier: true }
    await this.forget()
    return null
  }

  /** Deletes the stored attempt. Call this when the customer has seen the outcome. */
  async forget(): Promise<void> {
    await this.save(undefined)
  }

  private get entry(): Entry | undefined {
    return openRequests.values[this.key]
  }

  private async attempt(send: () => Promise<Trace<Result>>, isAnother: boolean): Promise<Settled<Result>> {
    // If the app was closed before the response arrived, the server may still be processing the request.
    const isInterrupted = this.entry && !this.entry.isAnswered && !this.entry.isLookedUp
    const earlier = await this.findEarlier(isAnother, isInterrupted ? MAX_LOOKUPS : 1)
    if (earlier) return earlier
    const idsBefore = this.entry?.idsBefore ?? (this.options.isUnique ? [] : (await this.loadTraces()).map(idOf))
    await this.save({ startedAt: Date.now(), idsBefore, isAnswered: false, isLookedUp: false })
    try {
      return await this.settle(await send(), true)
    } catch (error) {
      const found = await findAfterError(error, (lookups) => this.findFinal(lookups))
      if (found && !isRefused(found)) return found
      if (error instanceof Refusal) await this.forget()
      throw found && !(error instanceof Refusal) ? new Refusal() : error
    }
  }

  /** Waits for a final outcome, because the connection can be lost while the bank is still deciding. */
  private async findFinal(lookups: number): Promise<Settled<Result> | null> {
    const found = await findRepeatedly(
      () => this.findNew(),
      lookups,
      ({ outcome }) => outcome !== 'pending',
    )
    if (this.entry && lookups > 1) await this.save({ ...this.entry, isLookedUp: true })
    return found
  }

  private async findNew(): Promise<Settled<Result> | null> {
    const { idsBefore = [] } = this.entry ?? {}
    const traces = await this.loadTraces()
    const found = traces.filter((trace) => !idsBefore.includes(idOf(trace)) && this.isWanted(trace))
    for (const outcome of ['done', 'pending', 'refused'] as const) {
      const trace = found.find((candidate) => candidate.outcome === outcome)
      if (trace) return this.settle(trace, this.entry?.isAnswered ?? false)
    }
    return null
  }

  private isWanted({ result }: Trace<Result>): boolean {
    return this.options.isWanted?.(result) ?? true
  }

  private async loadTraces(): Promise<readonly Trace<Result>[]> {
    const traces = await this.getTraces()
    if (currentOwner(this.options.isUnique) !== this.owner) throw new Error('The user or the profile has changed')
    return traces
  }

  /** Keeps the stored attempt if it is pending, or if its page was closed before it could show the outcome. */
  private async settle(trace: Trace<Result>, hasResponse: boolean): Promise<Settled<Result>> {
    const startedAt = this.entry?.startedAt ?? null
    const isPageClosed = this.options.page?.isClosed ?? false
    const isAnswered = hasResponse && !isPageClosed
    if (isPageClosed) await this.save(this.entry && { ...this.entry, isLookedUp: true })
    else if (trace.outcome !== 'pending') await this.forget()
    else if (this.entry && isAnswered !== this.entry.isAnswered) await this.save({ ...this.entry, isAnswered })
    return { ...trace, isEarlier: false, isAnswered, startedAt }
  }

  private async save(changed: Entry | undefined): Promise<void> {
    const { [this.key]: former, ...others } = openRequests.values
    if (former || changed) await openRequests.replace(changed ? { ...others, [this.key]: changed } : others)
  }
}

/** Assigns the attempts of a guest to the account that the guest has created. */
export async function handOverOpenRequests(memberId: number, profileId: number): Promise<void> {
  const guest = `${currentOwner()} `
  const member = `${ownerOf(memberId, profileId)} `
  const entries = Object.entries(openRequests.values)
  const renamed = entries.map(([key, value]) => [key.startsWith(guest) ? member + key.slice(guest.length) : key, value])
  await openRequests.replace(Object.fromEntries(renamed))
}

/** Unique requests belong to all profiles of a member, because the app may switch the profile after such a request. */
function currentOwner(isUnique = false): string {
  const { memberId, profileId, publicAccountId } = userRepository
  if (memberId === null) return `guest/${publicAccountId}`
  return isUnique ? `member/${memberId}` : ownerOf(memberId, profileId)
}

const ownerOf = (memberId: number, profileId: number | null): string => `member/${memberId}/${profileId}`

const isRefused = ({ outcome }: Trace<unknown>): boolean => outcome === 'refused'

const idOf = ({ id }: Trace<unknown>): string => `${id}`
