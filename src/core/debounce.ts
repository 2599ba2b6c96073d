interface Pending {
  readonly run: () => void
  readonly timer: ReturnType<typeof setTimeout>
}

const pending = new Map<string, Pending>()

/** Calls `run` after a delay. Another call with the same key replaces `run` and restarts the delay. */
export function debounce(key: string, run: () => void, milliseconds = 500): void {
  cancelDebounced(key)
  const timer = setTimeout(() => flushDebounced(key), milliseconds)
  pending.set(key, { run, timer })
}

export function cancelDebounced(key: string): void {
  const waiting = pending.get(key)
  if (waiting) clearTimeout(waiting.timer)
  pending.delete(key)
}

export function flushDebounced(key: string): void {
  const waiting = pending.get(key)
  cancelDebounced(key)
  waiting?.run()
}
