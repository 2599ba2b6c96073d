import { useCallback, useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

const DOUBLE_TAP_MS = 250

/** Blocks taps for a moment after `view` has changed, to avoid accidental double taps. */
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
  return <View style={StyleSheet.absoluteFill} onTouchStart={restartTimer} testID="double_tap_guard" />
}

function startTimer(action: () => void): () => void {
  let frame = 0
  const timer = setTimeout(() => {
    // Slow phones need one more frame to show the new view.
    frame = requestAnimationFrame(action)
  }, DOUBLE_TAP_MS)
  return () => {
    clearTimeout(timer)
    cancelAnimationFrame(frame)
  }
}
