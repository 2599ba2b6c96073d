import { useEffect, useRef, useState } from 'react'

/** Returns the seconds until `endTime`. Calls `onEnd` when the time is over. */
export function useCountDown(endTime: number, onEnd?: () => void): number {
  const [remaining, setRemaining] = useState(() => secondsUntil(endTime))
  const latestOnEnd = useRef(onEnd)
  latestOnEnd.current = onEnd

  useEffect(() => {
    let left = secondsUntil(endTime)
    setRemaining(left)
    if (left === 0) return // don't call `onEnd`, or the page could reload again and again
    const timer = setInterval(() => {
      if (left < 1) {
        clearInterval(timer)
        latestOnEnd.current?.()
        return
      }
      left = secondsUntil(endTime)
      setRemaining(left)
    }, 1000)
    return () => clearInterval(timer)
  }, [endTime])

  return remaining
}

const secondsUntil = (endTime: number): number => Math.max(0, (endTime - Date.now()) / 1000)
