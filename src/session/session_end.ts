/** How the servers end a session: they no longer take the token, or they have closed the profile. */
export type SessionEnd =
  { readonly cause: 'tokenRefused' } | { readonly cause: 'profileClosed'; readonly message: string }

type Listener = (end: SessionEnd) => void

const listeners = new Set<Listener>()

/** For the client of the servers, whichever call has met with the end. */
export function reportSessionEnd(end: SessionEnd): void {
  for (const listener of listeners) listener(end)
}

export function onSessionEnd(listener: Listener): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}
