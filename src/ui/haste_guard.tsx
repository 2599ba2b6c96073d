import { useCallback, useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

/** Taps that follow each other this closely, in milliseconds, are all meant for what stood there at the first one. */
const HASTE = 250

/** Lies over what it guards, and catches the taps that would hit what has only just come. `view` names what is shown. */
export function HasteGuard({ view }: { readonly view: string }) {
  const [settled, setSettled] = useState(view)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const waitForCalm = useCallback(() => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setSettled(view), HASTE)
  }, [view])
  useEffect(() => {
    waitForCalm()
    return () => clearTimeout(timer.current)
  }, [waitForCalm])
  if (settled === view) return null
  return <View style={StyleSheet.absoluteFill} onTouchStart={waitForCalm} testID="haste_guard" />
}
