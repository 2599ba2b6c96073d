import { type RefObject, useLayoutEffect, useRef, useState } from 'react'
import { AccessibilityInfo, type View } from 'react-native'
import { delayOf } from '../core/wait'
import { dialogInFront } from './dialogs/dialog_stack'
import { topPageId } from './navigation/navigation'
import { touchTarget } from './theme'

/** Users need about this time to notice a new button. */
const FADE_MS = 1000
const STEP_MS = 40
/** Time between two checks of whether the button has moved. */
const IDLE_MS = 100

/**
 * Fades a button in each time it has appeared, moved or changed its label. Until it `isReady`, a tap may be meant for
 * what was at this place before. Keyboards and screen readers also have to wait, because a focused button can change.
 */
export function useFadeInBeforeUse(button: RefObject<View | null>, isActive: boolean, label?: string) {
  const [opacity, setOpacity] = useState(1)
  const isReady = useRef((): boolean => true)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a button with a new label is a new button to the user
  useLayoutEffect(() => {
    const duration = delayOf(FADE_MS)
    if (!isActive || duration === 0) return
    let place = placeOf(button.current)
    let [remaining, lastUpdate, isMotionReduced] = [duration, Date.now(), false]
    let timer: ReturnType<typeof setTimeout> | undefined
    void AccessibilityInfo.isReduceMotionEnabled().then((isReduced) => {
      isMotionReduced = isReduced
    })
    function update(): boolean {
      const [newPlace, now] = [placeOf(button.current), Date.now()]
      if (hasMoved(place, newPlace)) [place, remaining] = [newPlace, duration]
      // A busy phone handles taps late, so don't count the time in which it was busy. Its clock may also change.
      remaining -= Math.min(Math.abs(now - lastUpdate), IDLE_MS)
      lastUpdate = now
      setOpacity(remaining <= 0 ? 1 : isMotionReduced ? 0.4 : 1 - (0.6 * remaining) / duration)
      clearTimeout(timer)
      timer = setTimeout(update, remaining <= 0 ? IDLE_MS : STEP_MS)
      return remaining <= 0
    }
    update()
    isReady.current = update
    return () => {
      clearTimeout(timer)
      isReady.current = () => true
      setOpacity(1)
    }
  }, [button, isActive, label])
  return { opacity, isReady: () => isReady.current() }
}

interface Place {
  readonly layer: string
  readonly x: number
  readonly y: number
}

function placeOf(view: View | null): Place {
  let [x, y] = [0, 0]
  // Positions in the layout, unlike positions on the screen, do not change when the user scrolls.
  for (let node = view; node; node = node.offsetParent as View | null) {
    x += node.offsetLeft
    y += node.offsetTop
  }
  // Each page or dialog that opens or closes covers or uncovers the button.
  return { layer: `${topPageId()} ${dialogInFront()?.id}`, x, y }
}

/** Ignores small moves, after which the finger still hits the same button. */
const hasMoved = (before: Place, now: Place): boolean =>
  before.layer !== now.layer || Math.hypot(before.x - now.x, before.y - now.y) > touchTarget / 2
