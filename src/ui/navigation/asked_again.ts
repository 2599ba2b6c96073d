import { useFocusEffect } from '@react-navigation/native'
import { useCallback, useRef } from 'react'

const pagesInFront = new Set<() => void>()

/** What this page does when it is in front, and the link that has opened it is tapped again. */
export function useAskedAgain(handler: () => void): void {
  const latest = useRef(handler)
  latest.current = handler
  useFocusEffect(
    useCallback(() => {
      const hear = () => latest.current()
      pagesInFront.add(hear)
      return () => pagesInFront.delete(hear)
    }, []),
  )
}

/** Tells the page in front that it was asked for once more. */
export function askAgain(): void {
  for (const hear of pagesInFront) hear()
}
