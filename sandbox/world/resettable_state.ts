/* Each file in this folder contains the server's data about one topic. All sandboxes in one process share the data. */

const resetCallbacks: (() => void)[] = []

/** Lists and maps must be fields of the state, because a reset replaces only its fields. */
type NoListOrMap = object & { [Symbol.iterator]?: never }

/** Creates data that is restored when the sandbox is reset. */
export function resettableState<State extends NoListOrMap>(createInitialState: () => State): State {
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
