import { useFocusEffect } from '@react-navigation/native'
import { useCallback, useRef } from 'react'
import { Listeners } from '../../core/listeners'

const pageInFront = new Listeners()

/** What this page does when it is in front, and the link that has opened it is tapped again. */
export function useAskedAgain(handler: () => void): void {
  const latest = useRef(handler)
  latest.current = handler
  useFocusEffect(useCallback(() => pageInFront.add(() => latest.current()), []))
}

/** Tells the page in front that it was asked for once more. */
export const askAgain = (): void => pageInFront.tell()
