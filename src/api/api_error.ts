import type { SessionEnd } from '../session/session_end'
import { LoggedError } from '../telemetry/error_log'

/**
 * What went wrong with a call:
 * - `connection`: no answer came, or none in time;
 * - `status`: the server refused with an HTTP status, and perhaps a body that says why;
 * - `format`: the answer is none that the app can read;
 * - `other`: the call could not be made.
 */
type ApiErrorKind = 'connection' | 'status' | 'format' | 'other'

/** The message is for logs and holds nothing of the bodies; these may carry tokens. */
export class ApiError extends LoggedError {
  override readonly name = 'ApiError'

  constructor(
    readonly kind: ApiErrorKind,
    message: string,
    readonly status?: number,
    readonly body?: unknown,
  ) {
    super(message)
  }
}

/** What a server that refused with an HTTP status says to the user; null when it says nothing. */
export function messageInBody(error: unknown): string | null {
  const body = error instanceof ApiError ? error.body : null
  const message = typeof body === 'object' && body !== null && 'message' in body ? body.message : null
  return typeof message === 'string' ? message : null
}

/** A server that no longer takes the token of a call says so in the body of its refusal. */
export function isTokenRevoked(error: unknown): boolean {
  const body = error instanceof ApiError ? error.body : null
  return typeof body === 'object' && body !== null && 'auth' in body && body.auth === false
}

/** What a refusal says of the whole session; null when it concerns no more than the call. */
export function sessionEndOf(error: unknown): SessionEnd | null {
  if (isTokenRevoked(error)) return { cause: 'tokenRefused' }
  const message = messageInBody(error)
  return error instanceof ApiError && error.status === 403 && message ? { cause: 'profileClosed', message } : null
}
