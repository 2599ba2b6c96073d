import { Listeners } from '../core/listeners'

/** How the servers end a session: they no longer take the token, or they have closed the profile. */
export type SessionEnd =
  { readonly cause: 'tokenRefused' } | { readonly cause: 'profileClosed'; readonly message: string }

/** The client of the servers tells them, whichever call has met with the end. */
export const sessionEndListeners = new Listeners<[end: SessionEnd]>()
