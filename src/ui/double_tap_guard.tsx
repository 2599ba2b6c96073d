import { useCallback, useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

/** The longest time between two taps of an accidental double tap, in milliseconds. */
const DOUBLE_TAP_TIME = 250

/** Transparent overlay that swallows taps for a moment after the view below has changed. `view` identifies the view. */
export function DoubleTapGuard({ view }: { readonly view: string }) {
  const [readyView, setReadyView] = useState(view)
  const cancelTimer = useRef(() => {})
  const restartTimer = useCallback(() => {
    cancelTimer.current()
    cancelTimer.current = startTimer(() => setReadyView(view))
  }, [view])
  useEffect(() => {
    restartTimer()
    return () => cancelTimer.current()
  }, [restartTimer])
  if (readyView === view) return null
  return <View style={StyleSheet.absoluteFill} onTouchStart={restartTimer} testID="haste_guard" />
}

/**
 * Waits for `DOUBLE_TAP_TIME` and then for the next frame, before it calls `action`. Without the extra frame, the
 * overlay could disappear on a busy phone before a new dialog has reached its final position. Returns a function that
 * cancels the call.
 */
function startTimer(action: () => void): () => void {
  let frame = 0
  const timer = setTimeout(() => {
    frame = requestAnimationFrame(action)
  }, DOUBLE_TAP_TIME)
  return () => {
    clearTimeout(timer)
    cancelAnimationFrame(frame)
  }
}
