interface PendingCall {
  readonly run: () => void
  readonly timer: ReturnType<typeof setTimeout>
}

const pendingCalls = new Map<string, PendingCall>()

/** Calls `run` after a delay. A new call with the same `key` cancels the previous `run`. */
export function debounce(key: string, run: () => void, milliseconds = 500): void {
  cancelDebounced(key)
  const timer = setTimeout(() => flushDebounced(key), milliseconds)
  pendingCalls.set(key, { run, timer })
}

export function cancelDebounced(key: string): void {
  clearTimeout(pendingCalls.get(key)?.timer)
  pendingCalls.delete(key)
}

export function flushDebounced(key: string): void {
  const call = pendingCalls.get(key)
  cancelDebounced(key)
  call?.run()
}
