import * as v from 'valibot'
import type { ServerDate } from '../core/server_date'
import { isConnected } from '../platform/network'
import { flag, JsonStore, number, text } from '../session/json_store'
import { userRepository } from '../session/user_repository'
import { LoggedError } from '../telemetry/error_log'
import { asRefusal, Refusal } from './load_and_send'
import { isFinalRefusal, lookFor } from './lost_response'

/*
 * `SingleRequest` sends requests that take effect again if they are sent again, such as payments.
 *
 * It sends the request at once, and believes the response. If the response gets lost, it looks for the *record* that the
 * request has created on the server, such as an order. If there is none, the request may still succeed. So the phone
 * remembers this *attempt* for a day, and asks the customer before the next request that spends from the same *purse*.
 * After a yes, the app always sends the request.
 */

export type Outcome = 'done' | 'pending' | 'refused'

export interface ServerRecord<Result> {
  /** Omit this if the response does not contain the record. */
  readonly id?: string | number | null
  readonly createdAt?: ServerDate | null
  readonly outcome: Outcome
  readonly result: Result
  /** The server's reason if the outcome is `refused`. */
  readonly message?: string | null
  /** True if the customer can finish the pending payment, for example on the bank's page or with a QR code. */
  readonly isUpToCustomer?: boolean
}

interface Settled<Result> extends ServerRecord<Result> {
  /** True if the response got lost, and the app has found this record instead. */
  readonly isFound: boolean
}

export interface ClosablePage {
  readonly isClosed: boolean
}

/** Thrown if the bank has refused a payment. The customer must enter the card again, because its token is used up. */
export class PaymentRefused extends Refusal {}

/** Thrown if the customer must decide whether to send the request again. */
export class Unconfirmed<Result = unknown> extends LoggedError {
  constructor(
    /** Start of the unconfirmed attempt, in milliseconds. */
    readonly startedAt: number,
    /** True if this is an earlier attempt, and the app has sent nothing now. */
    readonly isEarlier: boolean,
    /** What the earlier attempt has bought. Null if the attempt may still succeed. */
    readonly result: Result | null = null,
    /** Why the app does not know the outcome. */
    readonly reason: unknown = null,
  ) {
    super('The customer must decide whether to send the request again')
  }
}

// Every field needs a fallback. Otherwise, an app update that adds a field would delete all stored attempts.
const seenRecord = v.fallback(v.nullable(v.object({ id: text, createdAt: number })), null)
const purseSchema = v.object({
  attempt: v.fallback(
    v.nullable(
      v.object({
        startedAt: v.fallback(v.number(), 0),
        sent: v.fallback(v.unknown(), null),
        isFree: flag,
        lastRecord: seenRecord,
      }),
    ),
    null,
  ),
  /** The newest record that the customer has seen. */
  lastRecord: seenRecord,
})
type Purse = v.InferOutput<typeof purseSchema>
const emptyPurse: Purse = { attempt: null, lastRecord: null }

/** They stay on the phone after a sign-out, so don't add personal data except IDs. */
export const purses = new JsonStore('purses', v.fallback(v.record(v.string(), v.fallback(purseSchema, emptyPurse)), {}))

export interface Attempt<Sent> extends Pick<NonNullable<Purse['attempt']>, 'startedAt' | 'lastRecord'> {
  readonly sent: Sent
}

const MINUTE_MS = 60_000
const DAY_MS = 24 * 60 * MINUTE_MS

export class SingleRequest<Sent, Result> {
  /**
   * @param purse What the request spends from: `memberPurse('coins')`.
   * @param find Returns the records that an attempt may have created. For lists, use `newRecords`.
   * @param page Controller of the page that shows the result. If it closes, the customer gets the result later.
   */
  constructor(
    private readonly purse: string,
    private readonly find: (attempt: Attempt<Sent>) => Promise<readonly ServerRecord<Result>[]>,
    private readonly page: ClosablePage,
  ) {}

  /**
   * Sends the request. Rejects with `Unconfirmed` if the customer must decide whether to send it again.
   *
   * @param sent What `find` needs to know about the request. Stored on the phone.
   * @param isAgreed True if the customer wants to send the request, even if an earlier attempt also succeeds.
   * @param isFree True if the request itself takes no money, for example if it creates a QR code. Never rejects with an
   * `Unconfirmed` for the request itself, because the customer can safely send it again.
   * @param isCardUsed True if an earlier request may have used the card. If the server refuses it for that reason, and there
   * is no new record, this request has failed.
   */
  async run(
    sent: Sent,
    send: (attempt: Attempt<Sent>) => Promise<ServerRecord<Result>>,
    { isAgreed = false, isFree = false, isCardUsed = false } = {},
  ): Promise<Settled<Result>> {
    if (!isAgreed) await this.checkEarlier(isFree)
    const { attempt: stored, lastRecord } = this.stored
    // Another request follows it, so records no longer tell which of the two was refused. `newRecords` then finds nothing.
    const earlier = stored && { ...stored, lastRecord: { id: null, createdAt: null } }
    const mayEarlierTakeMoney = earlier !== null && !earlier.isFree && isRecent(earlier)
    const attempt = { startedAt: Date.now(), sent, isFree, lastRecord }
    const wasConnected = isConnected()
    if (!isFree || !mayEarlierTakeMoney) await this.save({ attempt })
    let reason: unknown = null
    let record: ServerRecord<Result> | null = null
    try {
      record = await send(attempt)
    } catch (error) {
      reason = asRefusal(error)
      if (isFinalRefusal(reason) || !(await wasConnected)) {
        await this.replace(attempt, earlier)
        throw reason
      }
    }
    const isFound = !isAnswer(record)
    const isCardRefused = isCardUsed && reason instanceof Refusal
    if (isFound) record = await lookFor(() => this.findRecord(attempt), isAnswer, isCardRefused ? 1 : undefined)
    if (!isAnswer(record)) {
      if (!isFree && !isCardRefused) throw new Unconfirmed(attempt.startedAt, false, null, reason)
      // The customer can't pay with a QR code that the app has not received.
      await this.replace(attempt, earlier)
      throw reason ?? new Error('The response contains no result')
    }
    if (record.outcome === 'refused') await this.replace(attempt, earlier)
    await this.settle(attempt, record)
    if (record.outcome === 'refused') throw reason instanceof Refusal ? reason : new PaymentRefused(record)
    return { ...record, isFound }
  }

  /**
   * Call this when the customer has seen the outcome of a pending payment.
   *
   * @param isFree True if it was a request with `isFree`. Then keeps an attempt that may still take money.
   */
  async forget({ isFree = false } = {}): Promise<void> {
    if (!isFree || this.stored.attempt?.isFree) await this.save({ attempt: null })
  }

  private async checkEarlier(isFree: boolean): Promise<void> {
    const { attempt } = this.stored
    if (!attempt || (isFree && attempt.isFree) || !isRecent(attempt)) return
    const earlier = { ...attempt, sent: attempt.sent as Sent }
    const found = await lookFor(() => this.findRecord(earlier), isSettled, 1)
    if (isSettled(found)) await this.settle(attempt, found)
    if (found?.outcome === 'refused') return
    throw new Unconfirmed(attempt.startedAt, true, found?.outcome === 'done' ? found.result : null)
  }

  private async findRecord(attempt: Attempt<Sent>): Promise<ServerRecord<Result> | null> {
    const records = await this.find(attempt)
    const withOutcome = (outcome: Outcome) => records.find((record) => record.outcome === outcome)
    return withOutcome('done') ?? withOutcome('pending') ?? withOutcome('refused') ?? null
  }

  /** The customer now sees the outcome, unless the page was closed in the meantime. */
  private async settle(attempt: Pick<Attempt<Sent>, 'startedAt'>, record: ServerRecord<Result>): Promise<void> {
    if (this.page.isClosed) return
    if (record.id !== undefined) await this.save({ lastRecord: toSeenRecord(record) })
    if (isSettled(record)) await this.replace(attempt, null)
  }

  /** Does nothing if the customer has sent another request in the meantime. */
  private async replace({ startedAt }: Pick<Attempt<Sent>, 'startedAt'>, attempt: Purse['attempt']): Promise<void> {
    if (startedAt === this.stored.attempt?.startedAt) await this.save({ attempt })
  }

  private get stored(): Purse {
    return purses.values[this.purse] ?? emptyPurse
  }

  private async save(changes: Partial<Purse>): Promise<void> {
    await purses.update({ [this.purse]: { ...this.stored, ...changes } })
  }
}

const isRecent = ({ startedAt }: { startedAt: number }): boolean => Date.now() - startedAt < DAY_MS

const isSettled = <Result>(record: ServerRecord<Result> | null): record is ServerRecord<Result> =>
  record !== null && record.outcome !== 'pending'

/** True if the customer can now see the result, or finish the payment. */
const isAnswer = <Result>(record: ServerRecord<Result> | null): record is ServerRecord<Result> =>
  record !== null && (record.outcome !== 'pending' || record.isUpToCustomer === true)

export const memberPurse = (name: string): string => `${name} of member ${userRepository.memberId}`

/** Guests have no profile. */
export const profilePurse = (name: string, profileId = userRepository.profileId): string =>
  `${name} of profile ${profileId}`

/** Moves the purse of a guest to the profile with which the guest continues after signing in. */
export async function handOverPurse(name: string, profileId: number): Promise<void> {
  const purse = purses.values[profilePurse(name, null)]
  if (!purse?.attempt || !isRecent(purse.attempt)) return
  await purses.update({ [profilePurse(name, profileId)]: purse, [profilePurse(name, null)]: null })
}

/** Call this when the customer sees records, so that the app does not take them for the result of a later request. */
export async function rememberSeen(purse: string, records: readonly ServerRecord<unknown>[]): Promise<void> {
  const [newest] = records.map(toSeenRecord).sort((a, b) => (b.createdAt ?? 0) - (a.createdAt ?? 0))
  if (newest) await purses.update({ [purse]: { ...emptyPurse, ...purses.values[purse], lastRecord: newest } })
}

/** Returns the records that the attempt can have created. */
export function newRecords<Result>(
  { startedAt, lastRecord }: Attempt<unknown>,
  records: readonly ServerRecord<Result>[],
): readonly ServerRecord<Result>[] {
  if (lastRecord && lastRecord.id === null && lastRecord.createdAt === null) return []
  return records.filter((record) => {
    const { id, createdAt } = toSeenRecord(record)
    if (createdAt === null || (id !== null && id === lastRecord?.id)) return false
    // The clocks of the phone and the server differ. But a refusal from before the attempt belongs to an earlier one.
    const earliest = record.outcome === 'refused' ? startedAt : startedAt - 2 * MINUTE_MS
    const isAfterLast = createdAt > (lastRecord?.createdAt ?? 0)
    return isAfterLast && createdAt >= earliest && createdAt <= startedAt + 4 * MINUTE_MS
  })
}

function toSeenRecord({ id = null, createdAt }: Pick<ServerRecord<unknown>, 'id' | 'createdAt'>) {
  return { id: id === null ? null : `${id}`, createdAt: createdAt && 'moment' in createdAt ? createdAt.moment : null }
}
