import { type ReactNode, useEffect, useRef, useState } from 'react'
import { Animated, Easing, View } from 'react-native'
import { withinTime } from '../../core/wait'
import { useNativeDriver, useReducedMotion } from '../../ui/motion'

/** In the window, in points. */
export interface Place {
  readonly x: number
  readonly y: number
  readonly width: number
}

/** Nobody waits long for it: a view that has just gone has none. */
export async function placeOf(view: View | null): Promise<Place | null> {
  if (!view) return null
  const place = new Promise<Place>((resolve) => view.measureInWindow((x, y, width) => resolve({ x, y, width })))
  return withinTime(100, place).catch(() => null)
}

interface MovingPictureProps {
  /** Where the same picture was on the page before. */
  readonly from?: Place | null
  readonly children: ReactNode
}

/** A picture that comes along from one page to the next. */
export function MovingPicture({ from, children }: MovingPictureProps) {
  const view = useRef<View>(null)
  const isStill = useReducedMotion()
  const [way] = useState(() => new Animated.Value(0))
  const [here, setHere] = useState<Place | null>(null)
  useEffect(() => {
    if (from) void placeOf(view.current).then(setHere)
  }, [from])
  useEffect(() => {
    if (!here) return
    const move = Animated.timing(way, {
      toValue: 1,
      duration: 260,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    })
    move.start()
    return () => move.stop()
  }, [here, way])

  const isOnItsWay = from && !isStill
  return (
    <View ref={view} style={{ zIndex: 1 }}>
      <Animated.View style={isOnItsWay && (here ? wayBetween(from, here, way) : { opacity: 0 })}>
        {children}
      </Animated.View>
    </View>
  )
}

function wayBetween(from: Place, here: Place, way: Animated.Value) {
  const between = (start: number, end: number) => way.interpolate({ inputRange: [0, 1], outputRange: [start, end] })
  return {
    transformOrigin: 'top left',
    transform: [
      { translateX: between(from.x - here.x, 0) },
      { translateY: between(from.y - here.y, 0) },
      { scale: between(from.width / here.width, 1) },
    ],
  }
}
