interface Pending {
  readonly run: () => void
  readonly timer: ReturnType<typeof setTimeout>
}

const pending = new Map<string, Pending>()

/** Runs the action once nothing new came under this key for a while; a new call replaces the waiting one. */
export function debounce(key: string, run: () => void, milliseconds = 500): void {
  cancelDebounced(key)
  const timer = setTimeout(() => flushDebounced(key), milliseconds)
  pending.set(key, { run, timer })
}

/** Drops what waits under this key. */
export function cancelDebounced(key: string): void {
  const waiting = pending.get(key)
  if (waiting) clearTimeout(waiting.timer)
  pending.delete(key)
}

/** Runs what waits under this key at once. */
export function flushDebounced(key: string): void {
  const waiting = pending.get(key)
  cancelDebounced(key)
  waiting?.run()
}
