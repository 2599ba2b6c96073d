import type { Emit } from '../core/bloc'
import { withTimeout } from '../core/wait'
import { LoggedError, logError } from '../telemetry/error_log'
import { ApiError, isTokenRevoked, messageInBody } from './api_error'
import type { ApiStatus, Reply } from './reply'

/** Thrown if the server rejects a request. `message` is the server's text for the user. */
export class Refusal extends LoggedError {
  override readonly name = 'Refusal'
  readonly code: string

  constructor({ message, code }: Partial<Pick<Reply<unknown>, 'message' | 'code'>> = {}) {
    super(message ?? '')
    this.code = code ?? ''
  }
}

export function accepted<T>(reply: Reply<T>): T {
  if (!reply.isSuccess) throw new Refusal(reply)
  return reply.data
}

/** HTTP errors after which the server may still accept the request, or may already have accepted it. */
const temporaryStatuses = [401, 408, 429]

/** Converts an HTTP error to a `Refusal` if the server has rejected the request with a reason. */
export function asRefusal(error: unknown): unknown {
  if (!(error instanceof ApiError)) return error
  const { status = 0, body } = error
  const isRefusal = status >= 400 && status < 500 && !temporaryStatuses.includes(status)
  const message = messageInBody(error)
  const code: unknown = Object(body).code
  if (!isRefusal || !(message || code)) return error
  return new Refusal({ message, code: typeof code === 'string' ? code : null })
}

/** True if the server has refused the request for this reason. Some responses contain only the message, no code. */
export function isRefusedWith(code: string, message: string, error: unknown): boolean {
  const refusal = asRefusal(error)
  return refusal instanceof Refusal && (refusal.code === code || refusal.message === message)
}

/** Message of the server for the user. Empty if there is no message, null if the connection failed. */
export type FailureReason = string | null

export function reasonOf(error: unknown): FailureReason {
  if (error instanceof Refusal) return error.message
  if (!(error instanceof ApiError)) return ''
  if (error.kind === 'connection') return null
  const isForUser = Number(error.status) < 500 && !isTokenRevoked(error)
  return isForUser ? (messageInBody(error) ?? '') : ''
}

/** Loads a current value, such as a price, before a payment. A slow or failed request must not prevent the payment. */
export const loadQuickly = <Value>(request: () => Promise<Value>): Promise<Value | undefined> =>
  withTimeout(2000, request()).catch(() => undefined)

/** Loading status of a page. `load` sets these fields, and `LoadedContent` displays them. */
export type LoadState = { readonly status: ApiStatus; readonly errorMessage: FailureReason }
export const initialLoadState: LoadState = { status: 'initial', errorMessage: '' }

/** Sends a request. It can resolve to new values for the state. */
type Work<State> = (() => Promise<Partial<State>>) | (() => Promise<Reply<unknown>>) | (() => Promise<void>)
type WhenFailed<State> = (error: unknown) => Partial<State>
type EmitProgress<State, Status> = Emit<State> & ((progress: { status: Status; errorMessage?: FailureReason }) => void)

/**
 * Loads data for a page and updates `status`. After an error, `errorMessage` contains the reason. Example:
 * `load(emit, async () => ({ orders: accepted(await this.marketplace.getOrders()) }))`
 */
export function load<State>(
  emit: EmitProgress<State, ApiStatus>,
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  return runWithStatus(emit, ['inProgress', 'success', 'failure'], work, whenFailed)
}

/** Like `load`, but updates `pageStatus`. Use this if `status` belongs to a form on the page. */
export function loadPage<State extends { readonly pageStatus: ApiStatus }>(
  emit: Emit<State>,
  work: () => Promise<Partial<State>>,
): Promise<void> {
  return load(withStatusField('pageStatus', emit), work)
}

/**
 * Makes `load` update another field instead of `status`:
 * `load(withStatusField('submitStatus', emit), () => this.care.skipConsult(id))`
 *
 * If two requests run at the same time, they also need different fields for their error messages (`errorName`).
 */
export function withStatusField<State>(
  name: keyof State,
  emit: Emit<State>,
  errorName: keyof State | 'errorMessage' = 'errorMessage',
): EmitProgress<State, ApiStatus> {
  return ({ status, errorMessage, ...changes }: { readonly status?: unknown; readonly errorMessage?: unknown }) =>
    emit({
      ...(status !== undefined && { [name]: status }),
      ...(errorMessage !== undefined && { [errorName]: errorMessage }),
      ...changes,
    } as Partial<State>)
}

type SubmissionStatus = 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'

/** Like `load`, but for forms: `send(emit, () => this.accounts.forgotPassword(email))` */
export function send<State>(
  emit: EmitProgress<State, SubmissionStatus>,
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  return runWithStatus(emit, ['submissionInProgress', 'submissionSuccess', 'submissionFailure'], work, whenFailed)
}

async function runWithStatus<State, Status>(
  emit: EmitProgress<State, Status>,
  [started, done, failed]: readonly [Status, Status, Status],
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  emit({ status: started, errorMessage: '' })
  try {
    const result = await work()
    if (isReply(result)) accepted(result)
    emit(isReply(result) ? { status: done } : { ...result, status: done })
  } catch (cause) {
    const error = asRefusal(cause)
    void logError(error)
    emit({ errorMessage: reasonOf(error), ...whenFailed?.(error), status: failed })
  }
}

const isReply = (result: unknown): result is Reply<unknown> =>
  typeof result === 'object' && result !== null && 'isSuccess' in result
