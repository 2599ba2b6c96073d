import * as v from 'valibot'
import { JsonStore } from '../session/json_store'
import { userRepository } from '../session/user_repository'
import { Refusal } from './load_and_send'
import { askFor, LOOKS, lookAfter } from './lost_response'

/** A payment is `pending` while the bank has not decided. */
export type Outcome = 'done' | 'pending' | 'refused'

/** What an attempt has left at the servers, such as an order or a bill. */
export interface Trace<Result> {
  /** Tells new traces from older ones. A response needs none, nor does anything unique. */
  readonly id?: string | number | null
  readonly outcome: Outcome
  readonly result: Result
}

/** For whatever can't be pending, such as a saved address. */
export const done = <Result>(result: Result, id?: Trace<Result>['id']): Trace<Result> => ({
  id,
  outcome: 'done',
  result,
})

export interface Settled<Result> extends Trace<Result> {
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
  /** The servers were asked for a while, and did not know. */
  isLookedUp: v.boolean(),
})
type Entry = v.InferOutput<typeof entry>

/** Outlives sign-outs and restarts of the app. */
export const openRequests = new JsonStore('open_requests', v.fallback(v.record(v.string(), entry), {}))

/** By owner and name. A page that is opened again joins the attempt that its predecessor started. */
export const attemptsInProgress = new Map<string, Promise<Settled<unknown>>>()

interface Options<Result> {
  /** It exists only once, such as a bill that is paid: any trace settles the request, even if another phone has sent it. */
  readonly isUnique?: boolean
  /** For requests whose content can't be part of the name, such as an address: whether this trace has the same content. */
  readonly isWanted?: (result: Result) => boolean
  /** Tells the customer. If a link has closed it before the response arrives, the next attempt tells. */
  readonly page?: ClosablePage
}

/** A page's controller. */
export interface ClosablePage {
  readonly isClosed: boolean
}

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
   * such requests have left at the servers.
   */
  constructor(
    name: string,
    private readonly getTraces: () => Promise<readonly Trace<Result>[]>,
    private readonly options: Options<Result> = {},
  ) {
    this.owner = ownerNow(options.isUnique)
    this.key = `${this.owner} ${name}`
  }

  /** There was an attempt, and nobody knows how it ended. */
  get isUnclear(): boolean {
    return this.entry !== undefined
  }

  /** The response said that the bank decides later. For servers that don't list such payments. */
  get wasPending(): boolean {
    return this.entry?.isAnswered ?? false
  }

  /**
   * Sends the request, unless a previous attempt is done or pending. Fails if it was refused, or if there is no response
   * and no trace; then `isUnclear` tells whether it may still take effect. `send` throws a `Refusal` for whatever the
   * servers, or the bank, have turned down; `run` passes it on once the servers confirm that there is no trace.
   * `isAnother`: the customer knows that the previous attempt is pending, and wants this one as well.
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
   * The previous attempt, if nobody knew how it ended. Null if it was refused, has left no trace so far, or is pending
   * while the customer wants another one. Fails if the servers can't be asked.
   */
  async findEarlier(isAnother = false, looks = 1): Promise<Settled<Result> | null> {
    if (!this.entry && !this.options.isUnique) return null
    const found = await this.look(looks)
    if (!found || isRefused(found)) return null
    if (!isAnother || found.outcome === 'done') return { ...found, isEarlier: true }
    await this.forget()
    return null
  }

  /** The customer has seen the outcome. */
  async forget(): Promise<void> {
    await this.save(undefined)
  }

  private get entry(): Entry | undefined {
    return openRequests.values[this.key]
  }

  private async attempt(send: () => Promise<Trace<Result>>, isAnother: boolean): Promise<Settled<Result>> {
    // If the app was closed before the response, the request may still be under way.
    const isInterrupted = this.entry && !this.entry.isAnswered && !this.entry.isLookedUp
    const earlier = await this.findEarlier(isAnother, isInterrupted ? LOOKS : 1)
    if (earlier) return earlier
    const idsBefore = this.entry?.idsBefore ?? (this.options.isUnique ? [] : (await this.loadTraces()).map(idOf))
    await this.save({ startedAt: Date.now(), idsBefore, isAnswered: false, isLookedUp: false })
    try {
      return await this.settle(await send(), true)
    } catch (error) {
      const found = await lookAfter(error, (looks) => this.look(looks))
      if (found && !isRefused(found)) return found
      if (error instanceof Refusal) await this.forget()
      throw found && !(error instanceof Refusal) ? new Refusal() : error
    }
  }

  private async look(looks: number): Promise<Settled<Result> | null> {
    // The connection can be lost while the bank still decides.
    const found = await askFor(
      () => this.findNew(),
      looks,
      (one) => one.outcome !== 'pending',
    )
    if (this.entry && looks > 1) await this.save({ ...this.entry, isLookedUp: true })
    return found
  }

  private async findNew(): Promise<Settled<Result> | null> {
    const { idsBefore = [] } = this.entry ?? {}
    const traces = await this.loadTraces()
    const found = traces.filter((trace) => !idsBefore.includes(idOf(trace)) && this.isWanted(trace))
    for (const outcome of ['done', 'pending', 'refused'] as const) {
      const trace = found.find((one) => one.outcome === outcome)
      if (trace) return this.settle(trace, this.entry?.isAnswered ?? false)
    }
    return null
  }

  private isWanted({ result }: Trace<Result>): boolean {
    return this.options.isWanted?.(result) ?? true
  }

  private async loadTraces(): Promise<readonly Trace<Result>[]> {
    const traces = await this.getTraces()
    if (ownerNow(this.options.isUnique) !== this.owner) throw new Error('Somebody else uses the app now')
    return traces
  }

  /** What is pending, or what nobody was told of, stays on record. */
  private async settle(trace: Trace<Result>, hasResponse: boolean): Promise<Settled<Result>> {
    const startedAt = this.entry?.startedAt ?? null
    const isUntold = this.options.page?.isClosed ?? false
    const isAnswered = hasResponse && !isUntold
    if (isUntold) await this.save(this.entry && { ...this.entry, isLookedUp: true })
    else if (trace.outcome !== 'pending') await this.forget()
    else if (this.entry && isAnswered !== this.entry.isAnswered) await this.save({ ...this.entry, isAnswered })
    return { ...trace, isEarlier: false, isAnswered, startedAt }
  }

  private async save(changed: Entry | undefined): Promise<void> {
    const { [this.key]: former, ...others } = openRequests.values
    if (former || changed) await openRequests.replace(changed ? { ...others, [this.key]: changed } : others)
  }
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
