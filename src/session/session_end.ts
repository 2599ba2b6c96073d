import { Listeners } from '../core/listeners'

/** Why the server has ended a session. `message` is the server's text for the user. */
export type SessionEnd =
  { readonly cause: 'tokenRefused' } | { readonly cause: 'profileClosed'; readonly message: string }

export const sessionEndListeners = new Listeners<[end: SessionEnd]>()
