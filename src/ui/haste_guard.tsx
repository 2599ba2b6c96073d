import { useCallback, useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

/** Taps that follow each other this closely, in milliseconds, are all meant for what stood there at the first one. */
const HASTE = 250

/** Lies over what it guards, and catches the taps that would hit what has only just come. `view` names what is shown. */
export function HasteGuard({ view }: { readonly view: string }) {
  const [settled, setSettled] = useState(view)
  const stopWaiting = useRef(() => {})
  const waitForCalm = useCallback(() => {
    stopWaiting.current()
    stopWaiting.current = afterHaste(() => setSettled(view))
  }, [view])
  useEffect(() => {
    waitForCalm()
    return () => stopWaiting.current()
  }, [waitForCalm])
  if (settled === view) return null
  return <View style={StyleSheet.absoluteFill} onTouchStart={waitForCalm} testID="haste_guard" />
}

/** Waits for the next frame, too: on a busy phone, a dialog gets to its final place only then. */
function afterHaste(action: () => void): () => void {
  let frame = 0
  const timer = setTimeout(() => {
    frame = requestAnimationFrame(action)
  }, HASTE)
  return () => {
    clearTimeout(timer)
    cancelAnimationFrame(frame)
  }
}
