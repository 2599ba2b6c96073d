import * as v from 'valibot'
import { JsonStore } from '../session/json_store'
import { userRepository } from '../session/user_repository'
import { Refusal } from './load_and_send'
import { findAfterError, findRepeatedly, MAX_LOOKUPS } from './lost_response'

/** Outcome of a request. A payment is `pending` until the bank has approved or declined it. */
export type Outcome = 'done' | 'pending' | 'refused'

/**
 * A record that a request has created on the server, such as an order or a bill. If the app finds the record, the
 * server has received the request, even if the response was lost.
 */
export interface Trace<Result> {
  /**
   * ID of the record on the server. `run` stores the IDs of all existing records before it sends the request. If a new
   * ID appears afterwards, the request has created this record. Requests with `isUnique` don't need IDs.
   */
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
  /** True if this is the result of an earlier attempt. Nothing was sent this time. */
  readonly isEarlier: boolean
  /** True if the app has received the response to the request. Some data is only available in the response. */
  readonly isAnswered: boolean
  /** Start time of the attempt in milliseconds. Null if this phone has no stored attempt. */
  readonly startedAt: number | null
}

/**
 * An attempt to send a request. The phone stores the attempt until the customer has seen the outcome. Never store
 * personal data here, except IDs.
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

/** Stored attempts, by `SingleRequest.key`. They are kept after a sign-out and after a restart of the app. */
export const openRequests = new JsonStore('open_requests', v.fallback(v.record(v.string(), attemptSchema), {}))

/** Running attempts, by `SingleRequest.key`. If a page is closed and opened again, it waits for the running attempt. */
export const attemptsInProgress = new Map<string, Promise<Settled<unknown>>>()

interface Options<Result> {
  /**
   * Set this if the request can succeed only once, such as paying a bill. If the customer has already paid the bill on
   * another phone, `run` returns that payment instead of sending the request.
   */
  readonly isUnique?: boolean
  /**
   * Returns true if a record on the server contains the same data as this request, for example the same address. Needed
   * if requests with the same `name` can contain different data.
   */
  readonly hasSameContent?: (result: Result) => boolean
  /**
   * Controller of the page that shows the outcome. If the user closes the page before `run` has ended, the next `run`
   * returns the outcome.
   */
  readonly page?: ClosablePage
}

export interface ClosablePage {
  readonly isClosed: boolean
}

/**
 * A request that must take effect only once, such as a payment, even if the customer tries several times. `run` first
 * checks the outcome of the previous attempt, even if it was made on another page or before a restart of the app.
 */
export class SingleRequest<Result> {
  private readonly owner: string
  private readonly key: string

  /**
   * `name` identifies the request, for example `scanPackage ${packageKey}`. It is stored on the phone, so it must not
   * contain personal data except IDs. `getTraces` loads the records on the server that the request may have created.
   */
  constructor(
    name: string,
    private readonly getTraces: () => Promise<readonly Trace<Result>[]>,
    private readonly options: Options<Result> = {},
  ) {
    this.owner = currentOwner(options.isUnique)
    this.key = `${this.owner} ${name}`
  }

  /** True if an earlier attempt may have succeeded or may still succeed. */
  get isUnclear(): boolean {
    return this.storedAttempt !== undefined
  }

  /**
   * True if the response to the previous attempt said that the payment was pending. Use `wasPending` in
   * `getTraces` if the server only reports completed payments.
   */
  get wasPending(): boolean {
    return this.storedAttempt?.isAnswered ?? false
  }

  /**
   * Sends the request. If a previous attempt is done or pending, returns the outcome of that attempt instead.
   *
   * If the server or the bank refuses the request, `send` must throw a `Refusal`. After any error, `run` calls
   * `getTraces`, because the server may have processed the request anyway. If there is no successful or pending record,
   * `run` rejects. `isUnclear` then tells whether the request may still succeed later.
   *
   * If `ignorePending` is true, `run` sends the request even if a previous attempt is pending. Use it only after the
   * customer has confirmed this.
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
   * Returns the outcome of the previous attempt if it is done or pending, otherwise null. Rejects if `getTraces` fails.
   *
   * If the customer has already seen the outcome, only requests with `isUnique` return it again. If `ignorePending` is
   * true and the attempt is pending, the function deletes the stored attempt and returns null.
   */
  async findEarlier(ignorePending = false, lookups = 1): Promise<Settled<Result> | null> {
    if (!this.storedAttempt && !this.options.isUnique) return null
    // Callers conclude from a `Refusal` that nothing was paid. If an attempt is stored, this may be wrong, so
    // `findFinal` replaces a `Refusal` with another error. `findNew` keeps the `Refusal`, because the app shows its
    // message.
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
    // If the app was closed before the response arrived, the server may still be processing the request. In this case,
    // check the outcome several times.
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

  /** Checks the outcome up to `lookups` times, because the bank may need some seconds to decide. */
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

  /** Deletes the stored attempt if its outcome is final and the page that shows the outcome is still open. */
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

/** Assigns the stored attempts of a guest to the guest's new account, so that `SingleRequest` still finds them. */
export async function handOverOpenRequests(memberId: number, profileId: number): Promise<void> {
  const guest = `${currentOwner()} `
  const member = `${ownerOf(memberId, profileId)} `
  const entries = Object.entries(openRequests.values)
  const renamed = entries.map(([key, value]) => [key.startsWith(guest) ? member + key.slice(guest.length) : key, value])
  await openRequests.replace(Object.fromEntries(renamed))
}

/**
 * Returns the owner of the stored attempts. Each guest and each profile of a member is a separate owner. Requests with
 * `isUnique` belong to the member instead, because the app may switch the profile after such a request.
 */
function currentOwner(isUnique = false): string {
  const { memberId, profileId, publicAccountId } = userRepository
  if (memberId === null) return `guest/${publicAccountId}`
  return isUnique ? `member/${memberId}` : ownerOf(memberId, profileId)
}

const ownerOf = (memberId: number, profileId: number | null): string => `member/${memberId}/${profileId}`

const isRefused = ({ outcome }: Trace<unknown>): boolean => outcome === 'refused'

const idOf = ({ id }: Trace<unknown>): string => `${id}`
