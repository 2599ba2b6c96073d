import type { Emit } from '../core/bloc'
import { LoggedError, logError } from '../telemetry/error_log'
import { ApiError, isTokenRevoked, messageInBody } from './api_error'
import type { ApiStatus, Reply } from './reply'

/** The servers have refused a request. The message is theirs, and written for the user. */
export class Refusal extends LoggedError {
  override readonly name = 'Refusal'
  readonly code: string

  constructor({ message, code }: Partial<Pick<Reply<unknown>, 'message' | 'code'>> = {}) {
    super(message ?? '')
    this.code = code ?? ''
  }
}

/** The data of a reply; fails where the server refuses. */
export function accepted<T>(reply: Reply<T>): T {
  if (!reply.isSuccess) throw new Refusal(reply)
  return reply.data
}

/** Why a request failed, in the server's words; empty when it gave no reason, null when the connection was lost. */
export type FailureReason = string | null

export function reasonOf(error: unknown): FailureReason {
  if (error instanceof Refusal) return error.message
  if (!(error instanceof ApiError)) return ''
  if (error.kind === 'connection') return null
  // A server that is down, or refuses the session, does not write for the user.
  const isForUser = Number(error.status) < 500 && !isTokenRevoked(error)
  return isForUser ? (messageInBody(error) ?? '') : ''
}

/** The part of a state that `load` writes, and `LoadedContent` shows. */
export type LoadState = { readonly status: ApiStatus; readonly errorMessage: FailureReason }
export const notLoaded: LoadState = { status: 'initial', errorMessage: '' }

/** Resolves to changes of the state, or to a reply if only its outcome counts. */
type Work<State> = (() => Promise<Partial<State>>) | (() => Promise<Reply<unknown>>) | (() => Promise<void>)
/** Further changes of the state after a failure. */
type WhenFailed<State> = (error: unknown) => Partial<State>
type EmitProgress<State, Status> = Emit<State> & ((progress: { status: Status; errorMessage?: FailureReason }) => void)

/**
 * Loads what a page shows. The status says how far it is, and that it has failed, whatever went wrong; then
 * `errorMessage` holds the reason, which `whyItFailed` puts into words:
 * `load(emit, async () => ({ messages: accepted(await this.shop.getMessages()) }))`
 */
export function load<State>(
  emit: EmitProgress<State, ApiStatus>,
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  return follow(emit, ['inProgress', 'success', 'failure'], work, whenFailed)
}

/** The same for a page with a form, whose `status` is that of the form: how far the page is stands in `pageStatus`. */
export function loadPage<State extends { readonly pageStatus: ApiStatus }>(
  emit: Emit<State>,
  work: () => Promise<Partial<State>>,
): Promise<void> {
  return load(named('pageStatus', emit), work)
}

/**
 * For one of several calls of a controller: `load(named('submitStatus', emit), () => this.care.skipConsult(id))`. A call
 * that runs at the same time as another one needs its own field for the reason, too. If a call can end in more ways than
 * success and failure, the changes of the state contain its status: `{ submitStatus: 'pending' }`.
 */
export function named<State>(
  name: keyof State,
  emit: Emit<State>,
  reasonName: keyof State | 'errorMessage' = 'errorMessage',
): EmitProgress<State, ApiStatus> {
  return ({ status, errorMessage, ...changes }: { readonly status?: unknown; readonly errorMessage?: unknown }) =>
    emit({
      ...(status !== undefined && { [name]: status }),
      ...(errorMessage !== undefined && { [reasonName]: errorMessage }),
      ...changes,
    } as Partial<State>)
}

type SubmissionStatus = 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'

/** The same for a form that is sent: `send(emit, () => this.accounts.forgotPassword(email))` */
export function send<State>(
  emit: EmitProgress<State, SubmissionStatus>,
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  return follow(emit, ['submissionInProgress', 'submissionSuccess', 'submissionFailure'], work, whenFailed)
}

async function follow<State, Status>(
  emit: EmitProgress<State, Status>,
  [begun, done, failed]: readonly [Status, Status, Status],
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  emit({ status: begun, errorMessage: '' })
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
