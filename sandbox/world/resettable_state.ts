/*
 * The server's data, which is kept in memory. All sandboxes in one process share the data. Each file in this folder
 * contains the data of one topic, with functions to read and change it.
 */

const resetCallbacks: (() => void)[] = []

/**
 * Creates state that is restored when the sandbox is reset. Only its fields are restored, so a list or map must be a
 * field: `resettableState(() => ({ orders: new Map<number, Order>() }))`.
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
