import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'

/** Whether the user has asked the phone for less movement: what only decorates stands still then. */
export function useReducedMotion(): boolean {
  const [isReduced, setIsReduced] = useState(false)
  useEffect(() => {
    let isGone = false
    AccessibilityInfo.isReduceMotionEnabled().then((answer) => !isGone && setIsReduced(answer))
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setIsReduced)
    return () => {
      isGone = true
      subscription.remove()
    }
  }, [])
  return isReduced
}
