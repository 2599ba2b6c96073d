let pace = 1

/** The one way to wait: a test, or a browser opened for one, can shorten all waits at once. */
export function wait(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds * pace))
}

/** 1 is real time, 0 leaves every fixed wait out. */
export function setPaceOfWaits(factor: number): void {
  pace = factor
}

/**
 * Counts down to 0, one number every `seconds`: the first comes after one period. Ends after 0, or when
 * the returned function is called. Timers stand still while a phone sleeps: the clock says how many numbers to skip.
 */
export function countDown(ticks: number, onTick: (remaining: number) => void, seconds = 1): () => void {
  if (ticks <= 0) return () => {}
  const period = Math.max(1, seconds * 1000 * pace)
  const end = Date.now() + ticks * period
  let remaining = ticks
  const timer = setInterval(() => {
    // Each time at least one less, also when the clock was set back.
    remaining = Math.max(0, Math.min(remaining - 1, Math.ceil((end - Date.now()) / period)))
    if (remaining === 0) clearInterval(timer)
    onTick(remaining)
  }, period)
  return () => clearInterval(timer)
}

/** Fails when the work takes longer; the work itself goes on unheard. */
export function withinTime<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`no answer within ${milliseconds} ms`)), milliseconds)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
