import { useEffect, useRef, useState } from 'react'
import { useIsInFront } from './navigation/in_front'

/**
 * Returns the seconds until `endTime`. Calls `onEnd` when the time is over.
 *
 * Pauses while the page or tab is hidden. If the time is over when the user returns, calls `onEnd` then.
 */
export function useCountDown(endTime: number, onEnd?: () => void): number {
  const [remaining, setRemaining] = useState(() => secondsUntil(endTime))
  const isInFront = useIsInFront()
  const latestOnEnd = useRef(onEnd)
  latestOnEnd.current = onEnd
  const isRunning = useRef(false)

  useEffect(() => {
    // Don't call `onEnd` for a time in the past, or the page could reload again and again.
    isRunning.current = secondsUntil(endTime) > 0
  }, [endTime])

  useEffect(() => {
    if (!isInFront) return
    let left = secondsUntil(endTime)
    setRemaining(left)
    if (!isRunning.current) return
    const timer = setInterval(() => {
      if (left < 1) {
        clearInterval(timer)
        isRunning.current = false
        latestOnEnd.current?.()
        return
      }
      left = secondsUntil(endTime)
      setRemaining(left)
    }, 1000)
    return () => clearInterval(timer)
  }, [endTime, isInFront])

  return remaining
}

const secondsUntil = (endTime: number): number => Math.max(0, (endTime - Date.now()) / 1000)
