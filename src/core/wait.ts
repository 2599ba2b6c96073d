let delayFactor = 1

/** Use this function for every fixed delay. Tests can then shorten all delays with `setDelayFactor`. */
export function wait(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds * delayFactor))
}

export function setDelayFactor(factor: number): void {
  delayFactor = factor
}

/**
 * Calls `onTick` every `seconds`, with the numbers from `ticks - 1` down to 0. Returns a function that stops the
 * countdown. Timers pause while the phone sleeps. After the phone wakes up, the countdown skips the missed numbers.
 */
export function countDown(ticks: number, onTick: (remaining: number) => void, seconds = 1): () => void {
  if (ticks <= 0) return () => {}
  const period = Math.max(1, seconds * 1000 * delayFactor)
  const end = Date.now() + ticks * period
  let remaining = ticks
  const timer = setInterval(() => {
    // If the user sets the clock back, `remaining` must still decrease.
    remaining = Math.max(0, Math.min(remaining - 1, Math.ceil((end - Date.now()) / period)))
    if (remaining === 0) clearInterval(timer)
    onTick(remaining)
  }, period)
  return () => clearInterval(timer)
}

/** Rejects if `work` takes longer than `milliseconds`. `work` is not canceled, but its result is ignored. */
export function withTimeout<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`timed out after ${milliseconds} ms`)), milliseconds)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
