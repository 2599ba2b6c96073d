import { type RefObject, useEffect, useRef } from 'react'
import type { GestureResponderEvent, View } from 'react-native'
import { delayOf } from '../core/wait'
import { dialogInFront } from './dialogs/dialog_stack'
import { topPageId } from './navigation/navigation'
import { touchTarget } from './theme'

/** Users need about this time to notice a new button. */
const NEW_BUTTON_MS = 1000
/** Users who think that their tap was lost usually tap the same place again within 2 seconds. */
const SECOND_TAP_MS = 2200
const CHECK_INTERVAL_MS = 200

interface Touch {
  readonly time: number
  readonly x: number
  readonly y: number
}

let lastTouch: Touch | null = null

/** The root view must call this function for each touch. */
export function recordTouch({ nativeEvent, timeStamp }: GestureResponderEvent): void {
  const [touch] = nativeEvent.touches
  // Browsers have no `timestamp`. On phones, `timeStamp` is the time when the app handles the touch, which may be late.
  if (touch) lastTouch = { time: nativeEvent.timestamp ?? timeStamp, x: touch.pageX, y: touch.pageY }
}

interface Place {
  readonly page: string | null
  readonly dialog: number | undefined
  readonly x: number
  readonly y: number
}

/**
 * Returns a function that tells whether a tap is meant for this button. If the button has just appeared, moved or
 * changed, the tap may be meant for what was at this place before. So the button ignores taps for a second, or longer
 * if the user has just tapped this place.
 */
export function useSecondTapGuard(view: RefObject<View | null>, isUsable: boolean, label?: string): () => boolean {
  const isReady = useRef((): boolean => false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a button with a new label is a new button to the user
  useEffect(() => {
    if (!isUsable) return
    let place = placeOf(view.current)
    let earlierTouch = lastTouch
    // Count checks instead of measuring the time, because a busy phone handles taps late.
    const checks = delayOf(NEW_BUTTON_MS) / CHECK_INTERVAL_MS
    let remainingChecks = checks
    function isNoticed(): boolean {
      const newPlace = placeOf(view.current)
      if (hasMoved(place, newPlace)) {
        place = newPlace
        earlierTouch = lastTouch
        remainingChecks = checks
      }
      return remainingChecks <= 0
    }
    const timer = setInterval(() => {
      if (!isNoticed()) remainingChecks -= 1
    }, CHECK_INTERVAL_MS)
    isReady.current = () => isNoticed() && !isSecondTap(earlierTouch, lastTouch)
    return () => clearInterval(timer)
  }, [view, isUsable, label])
  return () => isReady.current()
}

function placeOf(view: View | null): Place {
  let [x, y] = [0, 0]
  // Positions in the layout, unlike positions on the screen, do not change when the user scrolls.
  for (let node = view; node; node = node.offsetParent as View | null) {
    x += node.offsetLeft
    y += node.offsetTop
  }
  // Each page or dialog that opens or closes covers or uncovers the button.
  return { page: topPageId(), dialog: dialogInFront()?.id, x, y }
}

/** Ignores small moves, after which the finger still hits the same button. */
const hasMoved = (before: Place, now: Place): boolean =>
  before.page !== now.page || before.dialog !== now.dialog || distance(before, now) > touchTarget / 2

/** Keyboards and screen readers send no touches. `first` and `second` are then the same touch. */
const isSecondTap = (first: Touch | null, second: Touch | null): boolean =>
  first !== null &&
  second !== null &&
  first !== second &&
  second.time - first.time < delayOf(SECOND_TAP_MS) &&
  distance(first, second) < touchTarget

const distance = (a: Pick<Touch, 'x' | 'y'>, b: Pick<Touch, 'x' | 'y'>): number => Math.hypot(a.x - b.x, a.y - b.y)
