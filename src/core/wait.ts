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
 * the returned function is called.
 */
export function countDown(ticks: number, onTick: (remaining: number) => void, seconds = 1): () => void {
  let remaining = ticks
  if (remaining <= 0) return () => {}
  const timer = setInterval(
    () => {
      remaining -= 1
      if (remaining === 0) clearInterval(timer)
      onTick(remaining)
    },
    seconds * 1000 * pace,
  )
  return () => clearInterval(timer)
}

/** Fails when the work takes longer; the work itself goes on unheard. */
export function withinTime<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`no answer within ${milliseconds} ms`)), milliseconds)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
