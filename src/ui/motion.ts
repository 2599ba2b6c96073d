import { useEffect, useState } from 'react'
import { AccessibilityInfo, Animated, Easing, Platform } from 'react-native'

/** Options for animations. The web has no native driver. */
export const nativeDriver = { useNativeDriver: Platform.OS !== 'web' }

/** True if the user has enabled "reduce motion" in the system settings. */
export function useReducedMotion(): boolean {
  const [isReduced, setIsReduced] = useState(false)
  useEffect(() => {
    let isUnmounted = false
    void AccessibilityInfo.isReduceMotionEnabled().then((isEnabled) => !isUnmounted && setIsReduced(isEnabled))
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setIsReduced)
    return () => {
      isUnmounted = true
      subscription.remove()
    }
  }, [])
  return isReduced
}

/** Repeats an animation from 0 to 1. After each run, `turn` jumps back to 0, and `sway` moves back to 0. */
export function useLoopingAnimation(kind: 'turn' | 'sway', duration: number): Animated.Value {
  const isMotionReduced = useReducedMotion()
  const [value] = useState(() => new Animated.Value(0))
  useEffect(() => {
    if (isMotionReduced) return
    const easing = kind === 'turn' ? Easing.linear : Easing.inOut(Easing.ease)
    const to = (toValue: number) => Animated.timing(value, { toValue, duration, easing, ...nativeDriver })
    const animation = Animated.loop(kind === 'turn' ? to(1) : Animated.sequence([to(1), to(0)]))
    animation.start()
    return () => animation.stop()
  }, [value, isMotionReduced, kind, duration])
  return value
}

export function useFadeIn(duration: number): Animated.Value {
  const [opacity] = useState(() => new Animated.Value(0))
  useEffect(() => {
    Animated.timing(opacity, { toValue: 1, duration, easing: Easing.in(Easing.ease), ...nativeDriver }).start()
  }, [opacity, duration])
  return opacity
}
