import * as v from 'valibot'
import { flag, JsonStore } from '../session/json_store'
import { userRepository } from '../session/user_repository'
import { LoggedError } from '../telemetry/error_log'
import { SLOW_TIMEOUT_MS } from './client'
import { asRefusal, Refusal } from './load_and_send'
import { findAfterError, findRepeatedly, isFinalRefusal, MAX_LOOKUPS } from './lost_response'

/*
 * `SingleRequest` sends requests that must take effect only once, such as payments, orders and registrations.
 *
 * - An *attempt* is one try to send the request. The phone stores it until the customer has seen the outcome.
 * - A *record* is the entry that an attempt has created on the server, such as an order.
 * - The *outcome* tells whether an attempt was successful. A payment is `pending` until the bank has decided.
 *
 * Before a new attempt, `SingleRequest` looks for the record of the previous attempt. So the customer does not pay
 * twice, even if the response was lost or the app was closed.
 *
 * If there is no record yet, the server may still be processing the previous attempt. For as long as that can take, the
 * attempt is *unclear*: `run` sends nothing until the customer has agreed to pay twice in the worst case.
 */

export type Outcome = 'done' | 'pending' | 'refused'

export interface ServerRecord<Result> {
  /** Distinguishes the record from older records. Not needed if there can be only one record. */
  readonly id?: string | number | null
  readonly outcome: Outcome
  readonly result: Result
}

export const successfulRecord = <Result>(result: Result, id?: ServerRecord<Result>['id']): ServerRecord<Result> => ({
  id,
  outcome: 'done',
  result,
})

export interface Settled<Result> extends ServerRecord<Result> {
  /** True if an earlier attempt has created this record. */
  readonly isEarlier: boolean
  /** True if the page has received the server's response. */
  readonly isAnswered: boolean
  /** Start time of the attempt in milliseconds. Null if it is unknown. */
  readonly startedAt: number | null
}

/** Every field needs a fallback. Otherwise, an app update that adds a field would delete all stored attempts. */
const attemptSchema = v.object({
  startedAt: v.fallback(v.number(), 0),
  /** IDs of the records that existed before the attempt. */
  idsBefore: v.fallback(v.array(v.string()), []),
  isAnswered: flag,
})
type StoredAttempt = v.InferOutput<typeof attemptSchema>

/** Stored attempts, by `SingleRequest.key`. They stay on the phone after a sign-out, so don't add personal data. */
export const openRequests = new JsonStore('open_requests', v.fallback(v.record(v.string(), attemptSchema), {}))

/** Running attempts, by `SingleRequest.key`. */
export const attemptsInProgress = new Map<string, Promise<Settled<unknown>>>()

/** Time in milliseconds after which no card payment is pending anymore. */
const MAX_PENDING_MS = 7 * 24 * 60 * 60 * 1000

interface Options<Result> {
  /** True if the server accepts the request only once, such as the payment of a bill. */
  readonly isUnique?: boolean
  /**
   * True if a second request does no harm, for example because the server refuses it. `run` then sends the request even
   * if an earlier attempt is unclear.
   */
  readonly isRepeatable?: boolean
  /** True if the server has no records of pending payments. An attempt then stays unclear for `MAX_PENDING_MS`. */
  readonly hidesPending?: boolean
  /** Returns true if a record on the server has the same data as this request, such as the same address. */
  readonly hasSameContent?: (result: Result) => boolean
  /** Controller of the page that shows the outcome. Used to check whether the page is still open. */
  readonly page?: ClosablePage
}

export interface ClosablePage {
  readonly isClosed: boolean
}

/** Thrown if the bank has refused a payment. The customer must enter the card again, because its token is used up. */
export class PaymentRefused extends Refusal {}

export class SingleRequest<Result> {
  private readonly owner: string
  private readonly key: string

  /** `name` identifies the request, such as "bill 5". The phone stores it, so don't add personal data except IDs. */
  constructor(
    name: string,
    private readonly getRecords: () => Promise<readonly ServerRecord<Result>[]>,
    private readonly options: Options<Result> = {},
  ) {
    this.owner = currentOwner(options.isUnique)
    this.key = `${this.owner} ${name}`
  }

  /** True if the customer has not seen the final outcome of an earlier attempt. */
  get isUnclear(): boolean {
    return this.storedAttempt !== undefined
  }

  /** Start time of that attempt in milliseconds. */
  get startedAt(): number | null {
    return this.storedAttempt?.startedAt ?? null
  }

  /**
   * Sends the request. If an earlier attempt was successful or is pending, returns the record of that attempt instead.
   *
   * `send` must throw a `Refusal` if the server or the bank refuses the request.
   *
   * If `run` rejects and `isUnclear` is true, ask the customer whether to send the request again. If `ignorePending` is
   * true, `run` sends the request even if an earlier attempt is pending or unclear.
   */
  run(send: () => Promise<ServerRecord<Result>>, ignorePending = false): Promise<Settled<Result>> {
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
   * Returns an earlier attempt that was successful or is pending. If `ignorePending` is true, deletes a pending or
   * unclear attempt instead.
   *
   * Throws `PaymentRefused` if the customer does not know yet that the attempt was refused.
   */
  async findEarlier(ignorePending = false, lookups = 1): Promise<Settled<Result> | null> {
    if (!this.storedAttempt && !this.options.isUnique) return null
    const wasUnclear = this.mayStillSucceed
    const found = await (this.storedAttempt ? this.findOutcome(lookups) : this.findRecord())
    if (wasUnclear && found?.outcome === 'refused') throw new PaymentRefused()
    const isRelevant = found?.outcome === 'done' || (found?.outcome === 'pending' && !ignorePending)
    if (found && isRelevant) return { ...found, isEarlier: true }
    if (ignorePending) await this.forget()
    return null
  }

  /** Deletes the stored attempt. Call this when the customer has seen the outcome. */
  async forget(): Promise<void> {
    await this.save(undefined)
  }

  private get storedAttempt(): StoredAttempt | undefined {
    return openRequests.values[this.key]
  }

  private async attempt(send: () => Promise<ServerRecord<Result>>, ignorePending: boolean): Promise<Settled<Result>> {
    const { storedAttempt } = this
    // If the clock of the phone was set back, the age of the attempt is unknown. So count from now.
    if (storedAttempt && storedAttempt.startedAt > Date.now())
      await this.save({ ...storedAttempt, startedAt: Date.now() })
    const lookups = this.mayStillSucceed && !ignorePending ? MAX_LOOKUPS : 1
    const earlier = await this.findEarlier(ignorePending, lookups)
    if (earlier) return earlier
    if (this.mayStillSucceed && !this.options.isRepeatable) {
      throw new LoggedError('The server may still be processing the previous attempt')
    }
    const idsBefore =
      this.storedAttempt?.idsBefore ?? (this.options.isUnique ? [] : (await this.loadRecords()).map(idOf))
    await this.save({ startedAt: Date.now(), idsBefore, isAnswered: false })
    try {
      return await this.settle(await send(), true)
    } catch (thrown) {
      const error = asRefusal(thrown)
      const found = await findAfterError(error, (lookups) => this.findOutcome(lookups))
      if (found && !isRefused(found)) return found
      if (isFinalRefusal(error)) await this.forget()
      throw found && !(error instanceof Refusal) ? new PaymentRefused() : error
    }
  }

  /** True if an earlier attempt may still succeed, although the server has no record of it yet. */
  get mayStillSucceed(): boolean {
    if (!this.storedAttempt) return false
    const { isAnswered, startedAt } = this.storedAttempt
    const age = Date.now() - startedAt
    return this.options.hidesPending ? age < MAX_PENDING_MS : age < SLOW_TIMEOUT_MS && !isAnswered
  }

  /** Calls `findRecord` up to `lookups` times, until the outcome is 'done' or 'refused'. */
  private findOutcome(lookups: number): Promise<Settled<Result> | null> {
    return findRepeatedly(
      () => this.findRecord(),
      lookups,
      ({ outcome }) => outcome !== 'pending',
    )
  }

  private async findRecord(): Promise<Settled<Result> | null> {
    const { idsBefore = [] } = this.storedAttempt ?? {}
    const records = await this.loadRecords()
    const found = records.filter((record) => !idsBefore.includes(idOf(record)) && this.isMatch(record))
    for (const outcome of ['done', 'pending', 'refused'] as const) {
      const record = found.find((candidate) => candidate.outcome === outcome)
      if (record) return this.settle(record, this.storedAttempt?.isAnswered ?? false)
    }
    return null
  }

  private isMatch({ result }: ServerRecord<Result>): boolean {
    return this.options.hasSameContent?.(result) ?? true
  }

  private async loadRecords(): Promise<readonly ServerRecord<Result>[]> {
    const records = await this.getRecords()
    if (currentOwner(this.options.isUnique) !== this.owner) throw new Error('The user or the profile has changed')
    return records
  }

  private async settle(record: ServerRecord<Result>, hasResponse: boolean): Promise<Settled<Result>> {
    const { storedAttempt } = this
    const startedAt = storedAttempt?.startedAt ?? null
    const isPageClosed = this.options.page?.isClosed ?? false
    const isAnswered = hasResponse && !isPageClosed
    if (isPageClosed) return { ...record, isEarlier: false, isAnswered, startedAt }
    if (record.outcome !== 'pending') await this.forget()
    else if (storedAttempt && isAnswered !== storedAttempt.isAnswered) await this.save({ ...storedAttempt, isAnswered })
    return { ...record, isEarlier: false, isAnswered, startedAt }
  }

  private async save(changed: StoredAttempt | undefined): Promise<void> {
    const { [this.key]: former, ...others } = openRequests.values
    if (former || changed) await openRequests.replace(changed ? { ...others, [this.key]: changed } : others)
  }
}

/** Assigns a guest's `openRequests` to the guest's new account. */
export async function handOverOpenRequests(memberId: number, profileId: number): Promise<void> {
  const guest = `${currentOwner()} `
  const member = `${ownerOf(memberId, profileId)} `
  const entries = Object.entries(openRequests.values)
  const renamed = entries.map(([key, value]) => [key.startsWith(guest) ? member + key.slice(guest.length) : key, value])
  await openRequests.replace(Object.fromEntries(renamed))
}

function currentOwner(isUnique = false): string {
  const { memberId, profileId, publicAccountId } = userRepository
  if (memberId === null) return `guest/${publicAccountId}`
  return isUnique ? `member/${memberId}` : ownerOf(memberId, profileId)
}

const ownerOf = (memberId: number, profileId: number | null): string => `member/${memberId}/${profileId}`

const isRefused = ({ outcome }: ServerRecord<unknown>): boolean => outcome === 'refused'

const idOf = ({ id }: ServerRecord<unknown>): string => `${id}`
