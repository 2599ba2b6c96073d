let delayFactor = 1

/** Use this function for every fixed delay, so that tests can shorten the delays. */
export function wait(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, delayOf(milliseconds)))
}

/** Length of a fixed delay, for code that can't use `wait`. */
export const delayOf = (milliseconds: number): number => milliseconds * delayFactor

export function setDelayFactor(factor: number): void {
  delayFactor = factor
}

/** Counts down from `ticks - 1` to 0. Returns a function that stops the countdown. */
export function countDown(ticks: number, onTick: (remaining: number) => void, seconds = 1): () => void {
  if (ticks <= 0) return () => {}
  const period = Math.max(1, seconds * 1000 * delayFactor)
  const end = Date.now() + ticks * period
  let remaining = ticks
  const timer = setInterval(() => {
    // Timers stop while the phone sleeps. Afterwards, the countdown jumps to the correct number.
    remaining = Math.max(0, Math.min(remaining - 1, Math.ceil((end - Date.now()) / period)))
    if (remaining === 0) clearInterval(timer)
    onTick(remaining)
  }, period)
  return () => clearInterval(timer)
}

export function withTimeout<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`timed out after ${milliseconds} ms`)), milliseconds)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
