import { type RefObject, useEffect, useRef } from 'react'
import type { View } from 'react-native'
import { delayOf } from '../core/wait'
import { dialogInFront } from './dialogs/dialog_stack'
import { topPageId } from './navigation/navigation'
import { touchTarget } from './theme'

/** Users who think that their tap was lost usually tap the same place again within 1.5 seconds. */
const SECOND_TAP_MS = 1600
const CHECK_INTERVAL_MS = 200

interface Place {
  readonly page: string | null
  readonly dialog: number | undefined
  readonly x: number
  readonly y: number
}

/**
 * Returns a function that tells whether a button has been usable at its current place for a while. Before that, a tap
 * may be meant for what the user saw there earlier.
 */
export function useSecondTapGuard(view: RefObject<View | null>, isUsable: boolean, label?: string): () => boolean {
  const isReady = useRef((): boolean => false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a button with a new label is a new button to the user
  useEffect(() => {
    if (!isUsable) return
    let place = placeOf(view.current)
    // Count checks instead of measuring the time, because a busy phone handles taps late.
    const checks = delayOf(SECOND_TAP_MS) / CHECK_INTERVAL_MS
    let remainingChecks = checks
    isReady.current = () => {
      const newPlace = placeOf(view.current)
      if (hasMoved(place, newPlace)) {
        place = newPlace
        remainingChecks = checks
      }
      return remainingChecks <= 0
    }
    const timer = setInterval(() => {
      if (!isReady.current()) remainingChecks -= 1
    }, CHECK_INTERVAL_MS)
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
  before.page !== now.page ||
  before.dialog !== now.dialog ||
  Math.hypot(now.x - before.x, now.y - before.y) > touchTarget / 2
