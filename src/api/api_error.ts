/**
 * What went wrong with a call:
 * - `connection`: no answer came, or none in time;
 * - `status`: the server refused with an HTTP status, and perhaps a body that says why;
 * - `format`: the answer is none that the app can read;
 * - `other`: the call could not be made.
 */
export type ApiErrorKind = 'connection' | 'status' | 'format' | 'other'

/** The message is for logs and holds nothing of the bodies; these may carry tokens. */
export class ApiError extends Error {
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

/** What a server that refused a call says to the user; null when it says nothing. */
export function messageOfRefusal(error: unknown): string | null {
  const body = error instanceof ApiError ? error.body : null
  const message = typeof body === 'object' && body !== null && 'message' in body ? body.message : null
  return typeof message === 'string' ? message : null
}

/** So a server says that it no longer takes the token of the call. */
export function isRevocation(body: unknown): boolean {
  return typeof body === 'object' && body !== null && 'auth' in body && body.auth === false
}
