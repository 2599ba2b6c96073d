import * as v from 'valibot'
import { JsonStore } from '../session/json_store'
import { userRepository } from '../session/user_repository'
import { Refusal } from './load_and_send'
import { findAfterError, findRepeatedly, MAX_LOOKUPS } from './lost_response'

/** A payment is `pending` until the bank has approved or declined it. */
export type Outcome = 'done' | 'pending' | 'refused'

/** A record that a request has created on the server, such as an order or a bill. */
export interface Trace<Result> {
  /** Distinguishes the new record from older records. Not needed if the server accepts the request only once. */
  readonly id?: string | number | null
  readonly outcome: Outcome
  readonly result: Result
}

export const doneTrace = <Result>(result: Result, id?: Trace<Result>['id']): Trace<Result> => ({
  id,
  outcome: 'done',
  result,
})

export interface Settled<Result> extends Trace<Result> {
  /** True if this is the outcome of an earlier attempt. */
  readonly isEarlier: boolean
  /** False if the app has not received the response to the request. */
  readonly isAnswered: boolean
  /** Start time of the attempt in milliseconds, or null if it is unknown. */
  readonly startedAt: number | null
}

/**
 * An attempt to send a request. The phone stores the attempt until the customer has seen the outcome, so don't add
 * personal data.
 */
const attemptSchema = v.object({
  startedAt: v.number(),
  /** IDs of the records that existed on the server before the attempt. */
  idsBefore: v.array(v.string()),
  isAnswered: v.boolean(),
  /** True if the app has already waited for the outcome. The next `run` then checks the outcome only once. */
  isLookedUp: v.boolean(),
})
type StoredAttempt = v.InferOutput<typeof attemptSchema>

/** Stored attempts, by `SingleRequest.key`. Keep them after a sign-out, because they prevent double payments. */
export const openRequests = new JsonStore('open_requests', v.fallback(v.record(v.string(), attemptSchema), {}))

/** Running attempts, by `SingleRequest.key`. */
export const attemptsInProgress = new Map<string, Promise<Settled<unknown>>>()

interface Options<Result> {
  /** Set this if the server accepts the request only once, such as the payment of a bill. */
  readonly isUnique?: boolean
  /** Returns true if the record on the server contains the data of this request, for example the same address. */
  readonly hasSameContent?: (result: Result) => boolean
  /**
   * Controller of the page that shows the outcome. If the customer closes this page before the outcome is known, the
   * phone keeps the attempt, so that the next `run` can return the outcome.
   */
  readonly page?: ClosablePage
}

export interface ClosablePage {
  readonly isClosed: boolean
}

/** Prevents double payments and orders: `run` first checks whether an earlier attempt was successful. */
export class SingleRequest<Result> {
  private readonly owner: string
  private readonly key: string

  /**
   * `name` is stored on the phone, so it must not contain personal data except IDs. `getTraces` loads the records that
   * the request may have created.
   */
  constructor(
    name: string,
    private readonly getTraces: () => Promise<readonly Trace<Result>[]>,
    private readonly options: Options<Result> = {},
  ) {
    this.owner = currentOwner(options.isUnique)
    this.key = `${this.owner} ${name}`
  }

  /** True if the app doesn't know whether an earlier attempt was successful. */
  get isUnclear(): boolean {
    return this.storedAttempt !== undefined
  }

  /** True if the server has replied that the payment is pending. */
  get wasPending(): boolean {
    return this.storedAttempt?.isAnswered ?? false
  }

  /**
   * Sends the request. If an earlier attempt was successful or is pending, returns the outcome of that attempt instead.
   *
   * `send` must throw a `Refusal` if the server or the bank refuses the request.
   *
   * If `ignorePending` is true, `run` sends the request even if an earlier payment is pending. Ask the customer first.
   */
  run(send: () => Promise<Trace<Result>>, ignorePending = false): Promise<Settled<Result>> {
    const current = attemptsInProgress.get(this.key) as Promise<Settled<Result>> | undefined
    if (current) {
      return current.then(async (settled) => {
        if (!this.isMatch(settled)) return this.run(send, ignorePending)
        await this.settle(settled, settled.isAnswered)
        return { ...settled, isEarlier: true }
      })
    }
    const attempt = this.attempt(send, ignorePending).finally(() => attemptsInProgress.delete(this.key))
    attemptsInProgress.set(this.key, attempt)
    return attempt
  }

  /**
   * Returns the earlier attempt if it was successful or is pending, otherwise null. If `ignorePending` is true, a
   * pending attempt is not returned, but deleted from the phone.
   */
  async findEarlier(ignorePending = false, lookups = 1): Promise<Settled<Result> | null> {
    if (!this.storedAttempt && !this.options.isUnique) return null
    // A `Refusal` tells the caller that nothing was paid. After an earlier attempt, this is not certain, so use
    // `findFinal`, which never throws a `Refusal`.
    const found = await (this.storedAttempt ? this.findFinal(lookups) : this.findNew())
    if (!found || isRefused(found)) return null
    if (!ignorePending || found.outcome === 'done') return { ...found, isEarlier: true }
    await this.forget()
    return null
  }

  /** Deletes the stored attempt. Call this when the customer has seen the outcome. */
  async forget(): Promise<void> {
    await this.save(undefined)
  }

  private get storedAttempt(): StoredAttempt | undefined {
    return openRequests.values[this.key]
  }

  private async attempt(send: () => Promise<Trace<Result>>, ignorePending: boolean): Promise<Settled<Result>> {
    // If the app was closed before the response arrived, the server may still be processing the request.
    const isInterrupted = this.storedAttempt && !this.storedAttempt.isAnswered && !this.storedAttempt.isLookedUp
    const earlier = await this.findEarlier(ignorePending, isInterrupted ? MAX_LOOKUPS : 1)
    if (earlier) return earlier
    const idsBefore =
      this.storedAttempt?.idsBefore ?? (this.options.isUnique ? [] : (await this.loadTraces()).map(idOf))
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

  /** Checks the outcome up to `lookups` times, because the bank may need some seconds. */
  private async findFinal(lookups: number): Promise<Settled<Result> | null> {
    const found = await findRepeatedly(
      () => this.findNew(),
      lookups,
      ({ outcome }) => outcome !== 'pending',
    )
    if (this.storedAttempt && lookups > 1) await this.save({ ...this.storedAttempt, isLookedUp: true })
    return found
  }

  private async findNew(): Promise<Settled<Result> | null> {
    const { idsBefore = [] } = this.storedAttempt ?? {}
    const traces = await this.loadTraces()
    const found = traces.filter((trace) => !idsBefore.includes(idOf(trace)) && this.isMatch(trace))
    for (const outcome of ['done', 'pending', 'refused'] as const) {
      const trace = found.find((candidate) => candidate.outcome === outcome)
      if (trace) return this.settle(trace, this.storedAttempt?.isAnswered ?? false)
    }
    return null
  }

  private isMatch({ result }: Trace<Result>): boolean {
    return this.options.hasSameContent?.(result) ?? true
  }

  private async loadTraces(): Promise<readonly Trace<Result>[]> {
    const traces = await this.getTraces()
    if (currentOwner(this.options.isUnique) !== this.owner) throw new Error('The user or the profile has changed')
    return traces
  }

  /**
   * Adds details about the attempt to `trace`. Also deletes the stored attempt, unless the outcome is `pending` or the
   * customer has closed the page that shows the outcome.
   */
  private async settle(trace: Trace<Result>, hasResponse: boolean): Promise<Settled<Result>> {
    const { storedAttempt } = this
    const startedAt = storedAttempt?.startedAt ?? null
    const isPageClosed = this.options.page?.isClosed ?? false
    const isAnswered = hasResponse && !isPageClosed
    if (isPageClosed) await this.save(storedAttempt && { ...storedAttempt, isLookedUp: true })
    else if (trace.outcome !== 'pending') await this.forget()
    else if (storedAttempt && isAnswered !== storedAttempt.isAnswered) await this.save({ ...storedAttempt, isAnswered })
    return { ...trace, isEarlier: false, isAnswered, startedAt }
  }

  private async save(changed: StoredAttempt | undefined): Promise<void> {
    const { [this.key]: former, ...others } = openRequests.values
    if (former || changed) await openRequests.replace(changed ? { ...others, [this.key]: changed } : others)
  }
}

/** Assigns the stored attempts of a guest to the guest's new account. */
export async function handOverOpenRequests(memberId: number, profileId: number): Promise<void> {
  const guest = `${currentOwner()} `
  const member = `${ownerOf(memberId, profileId)} `
  const entries = Object.entries(openRequests.values)
  const renamed = entries.map(([key, value]) => [key.startsWith(guest) ? member + key.slice(guest.length) : key, value])
  await openRequests.replace(Object.fromEntries(renamed))
}

/**
 * Returns the owner of a new attempt: the current guest or profile. If the server accepts the request only once
 * (`isUnique`), the owner is the member, so that the app finds the attempt from all profiles of the member.
 */
function currentOwner(isUnique = false): string {
  const { memberId, profileId, publicAccountId } = userRepository
  if (memberId === null) return `guest/${publicAccountId}`
  return isUnique ? `member/${memberId}` : ownerOf(memberId, profileId)
}

const ownerOf = (memberId: number, profileId: number | null): string => `member/${memberId}/${profileId}`

const isRefused = ({ outcome }: Trace<unknown>): boolean => outcome === 'refused'

const idOf = ({ id }: Trace<unknown>): string => `${id}`
