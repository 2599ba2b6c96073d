/*
 * The server's data is kept in memory. Each subject has its own file here, and other files use its functions. All
 * sandboxes in one process share this data.
 */

const resetCallbacks: (() => void)[] = []

/**
 * Creates state that a reset of the sandbox restores. Only fields are restored, so lists and maps must be fields:
 * `resettableState(() => ({ orders: new Map<number, Order>() }))`.
 */
export function resettableState<State extends object & { [Symbol.iterator]?: never }>(
  createInitialState: () => State,
): State {
  const state = createInitialState()
  resetCallbacks.push(() => Object.assign(state, createInitialState()))
  return state
}

export function resetAllState(): void {
  for (const reset of resetCallbacks) reset()
}

const ids = resettableState(() => ({ next: 9001 }))

export function newId(): number {
  return ids.next++
}
