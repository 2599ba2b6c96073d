import { Listeners } from '../core/listeners'

/** Why the server has ended a session. `message` is the server's text for the user. */
export type SessionEnd =
  { readonly cause: 'tokenRefused' } | { readonly cause: 'profileClosed'; readonly message: string }

export const sessionEndListeners = new Listeners<[end: SessionEnd]>()

let check = async (): Promise<boolean> => false

/** Call this after a failed request. If it resolves to true, the app already tells the user that the session has ended. */
export const hasSessionEnded = (): Promise<boolean> => check()

export function setSessionCheck(newCheck: typeof check): void {
  check = newCheck
}
