import { useEffect, useState } from 'react'
import { AccessibilityInfo, Animated, Easing, Platform } from 'react-native'

/** Browsers move things by themselves, and would say so each time they are asked for a driver. */
export const useNativeDriver = Platform.OS !== 'web'

/** Whether the user has asked the phone for less movement: what only decorates stands still then. */
export function useReducedMotion(): boolean {
  const [isReduced, setIsReduced] = useState(false)
  useEffect(() => {
    let isGone = false
    void AccessibilityInfo.isReduceMotionEnabled().then((answer) => !isGone && setIsReduced(answer))
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setIsReduced)
    return () => {
      isGone = true
      subscription.remove()
    }
  }, [])
  return isReduced
}

/** Decorates: goes from 0 to 1 for as long as the view is there. `turn` then begins anew, `sway` comes back first. */
export function useEndlessMotion(kind: 'turn' | 'sway', duration: number): Animated.Value {
  const isStill = useReducedMotion()
  const [value] = useState(() => new Animated.Value(0))
  useEffect(() => {
    if (isStill) return
    const easing = kind === 'turn' ? Easing.linear : Easing.inOut(Easing.ease)
    const to = (toValue: number) => Animated.timing(value, { toValue, duration, easing, useNativeDriver })
    const motion = Animated.loop(kind === 'turn' ? to(1) : Animated.sequence([to(1), to(0)]))
    motion.start()
    return () => motion.stop()
  }, [value, isStill, kind, duration])
  return value
}

/** The opacity of a view that comes up gently. */
export function useFadeIn(duration: number): Animated.Value {
  const [opacity] = useState(() => new Animated.Value(0))
  useEffect(() => {
    Animated.timing(opacity, { toValue: 1, duration, easing: Easing.in(Easing.ease), useNativeDriver }).start()
  }, [opacity, duration])
  return opacity
}
