import type { SessionEnd } from '../session/session_end'
import { LoggedError } from '../telemetry/error_log'

/**
 * Why a request failed:
 * - `connection`: the app received no response, for example because the phone is offline.
 * - `status`: the server returned an HTTP error. The body may contain the reason.
 * - `format`: the app can't parse the response.
 * - `other`: the request was invalid, so the app did not send it.
 */
type ApiErrorKind = 'connection' | 'status' | 'format' | 'other'

/** `message` is logged, so it must not contain personal data or tokens. */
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

export function messageInBody(error: unknown): string | null {
  const body = error instanceof ApiError ? error.body : null
  const message = typeof body === 'object' && body !== null && 'message' in body ? body.message : null
  return typeof message === 'string' ? message : null
}

export function isTokenRevoked(error: unknown): boolean {
  const body = error instanceof ApiError ? error.body : null
  return typeof body === 'object' && body !== null && 'auth' in body && body.auth === false
}

/** Returns null if the error does not end the session. */
export function sessionEndOf(error: unknown): SessionEnd | null {
  if (isTokenRevoked(error)) return { cause: 'tokenRefused' }
  const message = messageInBody(error)
  return error instanceof ApiError && error.status === 403 && message ? { cause: 'profileClosed', message } : null
}
