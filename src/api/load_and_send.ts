import type { Emit } from '../core/bloc'
import { LoggedError, logError } from '../telemetry/error_log'
import { ApiError, isTokenRevoked, messageInBody } from './api_error'
import type { ApiStatus, Reply } from './reply'

/** Thrown when the server rejects a request. `message` is the server's text for the user. */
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

/** The server's message about a failed request. Empty if the server sent no message, null if the connection failed. */
export type FailureReason = string | null

export function reasonOf(error: unknown): FailureReason {
  if (error instanceof Refusal) return error.message
  if (!(error instanceof ApiError)) return ''
  if (error.kind === 'connection') return null
  const isForUser = Number(error.status) < 500 && !isTokenRevoked(error)
  return isForUser ? (messageInBody(error) ?? '') : ''
}

/**
 * Loading status of a page. Add these fields to the state of the page's controller: `load` sets them, and the view
 * `LoadedContent` displays them.
 */
export type LoadState = { readonly status: ApiStatus; readonly errorMessage: FailureReason }
export const initialLoadState: LoadState = { status: 'initial', errorMessage: '' }

/**
 * Function that sends a request and resolves to the new values for the state. If the state needs no new values, the
 * function can resolve to the reply instead. In this case, `load` checks whether the server has accepted the request.
 */
type Work<State> = (() => Promise<Partial<State>>) | (() => Promise<Reply<unknown>>) | (() => Promise<void>)
type WhenFailed<State> = (error: unknown) => Partial<State>
type EmitProgress<State, Status> = Emit<State> & ((progress: { status: Status; errorMessage?: FailureReason }) => void)

/**
 * Loads data for a page and updates `status`. After any error, `status` is "failure" and `errorMessage` contains the
 * reason, which `failureMessage` converts to a text for the user. Example:
 * `load(emit, async () => ({ messages: accepted(await this.shop.getMessages()) }))`
 */
export function load<State>(
  emit: EmitProgress<State, ApiStatus>,
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  return runWithStatus(emit, ['inProgress', 'success', 'failure'], work, whenFailed)
}

/** Like `load`, for a page with a form. Updates `pageStatus`, because `status` belongs to the form. */
export function loadPage<State extends { readonly pageStatus: ApiStatus }>(
  emit: Emit<State>,
  work: () => Promise<Partial<State>>,
): Promise<void> {
  return load(withStatusField('pageStatus', emit), work)
}

/**
 * Makes `load` update a different field than `status`, for controllers with several requests. Example:
 * `load(withStatusField('submitStatus', emit), () => this.care.skipConsult(id))`
 *
 * Requests that run at the same time also need different fields for the error message (`errorName`). If a request has
 * other outcomes than success and failure, it can set the status itself: `async () => ({ submitStatus: 'pending' })`.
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

/** Like `load`, for sending a form: `send(emit, () => this.accounts.forgotPassword(email))` */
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
  } catch (error) {
    void logError(error)
    emit({ errorMessage: reasonOf(error), ...whenFailed?.(error), status: failed })
  }
}

const isReply = (result: unknown): result is Reply<unknown> =>
  typeof result === 'object' && result !== null && 'isSuccess' in result
