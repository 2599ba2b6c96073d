import { type ReactNode, useEffect, useRef, useState } from 'react'
import { Animated, Easing, View } from 'react-native'
import { withTimeout } from '../../core/wait'
import { nativeDriver, useReducedMotion } from '../../ui/motion'

/** Position and width in points, relative to the window. */
export interface PicturePosition {
  readonly x: number
  readonly y: number
  readonly width: number
}

/** Resolves to null if the view has just been removed. */
export async function positionInWindow(view: View | null): Promise<PicturePosition | null> {
  if (!view) return null
  const position = new Promise<PicturePosition>((resolve) =>
    view.measureInWindow((x, y, width) => resolve({ x, y, width })),
  )
  return withTimeout(100, position).catch(() => null)
}

interface PictureTransitionProps {
  readonly from?: PicturePosition | null
  readonly children: ReactNode
}

/** Moves a picture from its place on the previous page to its place on this page. */
export function PictureTransition({ from, children }: PictureTransitionProps) {
  const view = useRef<View>(null)
  const isMotionReduced = useReducedMotion()
  const [progress] = useState(() => new Animated.Value(0))
  const [target, setTarget] = useState<PicturePosition | null>(null)
  useEffect(() => {
    if (from) void positionInWindow(view.current).then(setTarget)
  }, [from])
  useEffect(() => {
    if (!target) return
    const move = Animated.timing(progress, {
      toValue: 1,
      duration: 260,
      easing: Easing.out(Easing.cubic),
      ...nativeDriver,
    })
    move.start()
    return () => move.stop()
  }, [target, progress])

  const isAnimated = from && !isMotionReduced
  return (
    <View ref={view} style={{ zIndex: 1 }}>
      <Animated.View style={isAnimated && (target ? transformBetween(from, target, progress) : { opacity: 0 })}>
        {children}
      </Animated.View>
    </View>
  )
}

function transformBetween(from: PicturePosition, to: PicturePosition, progress: Animated.Value) {
  const between = (start: number, end: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [start, end] })
  return {
    transformOrigin: 'top left',
    transform: [
      { translateX: between(from.x - to.x, 0) },
      { translateY: between(from.y - to.y, 0) },
      { scale: between(from.width / to.width, 1) },
    ],
  }
}
