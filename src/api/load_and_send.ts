import type { Emit } from '../core/bloc'
import { LoggedError, logError } from '../telemetry/error_log'
import type { ApiStatus, Reply } from './reply'

/** The server has understood the call, and refuses. The message is its own, written for the user. */
export class Refusal extends LoggedError {
  override readonly name = 'Refusal'
  readonly code: string

  constructor({ message, code }: Pick<Reply<unknown>, 'message' | 'code'>) {
    super(message ?? '')
    this.code = code ?? ''
  }
}

/** The data of a reply; fails where the server refuses. */
export function accepted<T>(reply: Reply<T>): T {
  if (!reply.isSuccess) throw new Refusal(reply)
  return reply.data
}

/** Why the server refuses; empty when there was no answer. */
export const reasonOf = (error: unknown): string => (error instanceof Refusal ? error.message : '')

/** What the work of a controller brings for the state, and what a failure leaves there. */
type Work<State> = () => Promise<Partial<State>> | Promise<void>
type WhenFailed<State> = (error: unknown) => Partial<State>

/**
 * Loads what a page shows. The status says how far it is, and that it has failed, whatever went wrong:
 * `load(emit, async () => ({ messages: accepted(await this.shop.getMessages()) }))`
 */
export async function load<State>(
  emit: Emit<State> & ((progress: { status: ApiStatus }) => void),
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  emit({ status: 'inProgress' })
  try {
    emit({ ...(await work()), status: 'success' })
  } catch (error) {
    void logError(error)
    emit({ ...whenFailed?.(error), status: 'failure' })
  }
}

type SubmissionStatus = 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'

/**
 * Sends a form. After a failure `errorMessage` says why the server refuses; it is empty when there was no answer.
 * `send(emit, async () => void accepted(await this.accounts.forgotPassword(email)))`
 */
export async function send<State>(
  emit: Emit<State> & ((progress: { status: SubmissionStatus; errorMessage?: string }) => void),
  work: Work<State>,
  whenFailed?: WhenFailed<State>,
): Promise<void> {
  emit({ status: 'submissionInProgress', errorMessage: '' })
  try {
    emit({ ...(await work()), status: 'submissionSuccess' })
  } catch (error) {
    void logError(error)
    emit({ errorMessage: reasonOf(error), ...whenFailed?.(error), status: 'submissionFailure' })
  }
}
