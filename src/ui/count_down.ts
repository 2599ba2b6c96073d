import { useEffect, useRef, useState } from 'react'

/**
 * The seconds until a moment in milliseconds, anew each second. `onEnd` is called once, when zero is reached; never for
 * a moment that had passed before: who loads anew at the end would do so for ever.
 */
export function useCountDown(endTime: number, onEnd?: () => void): number {
  const [remaining, setRemaining] = useState(() => secondsUntil(endTime))
  const latestEnd = useRef(onEnd)
  latestEnd.current = onEnd

  useEffect(() => {
    let left = secondsUntil(endTime)
    setRemaining(left)
    if (left === 0) return
    const timer = setInterval(() => {
      if (left < 1) {
        clearInterval(timer)
        latestEnd.current?.()
        return
      }
      left = secondsUntil(endTime)
      setRemaining(left)
    }, 1000)
    return () => clearInterval(timer)
  }, [endTime])

  return remaining
}

const secondsUntil = (moment: number): number => Math.max(0, (moment - Date.now()) / 1000)
