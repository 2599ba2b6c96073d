import { useFocusEffect } from '@react-navigation/native'
import { useCallback, useRef } from 'react'
import { Listeners } from '../../core/listeners'

const listeners = new Listeners()

/** Calls `handler` if the user opens a link to the page that is already open. */
export function useLinkOpenedAgain(handler: () => void): void {
  const latest = useRef(handler)
  latest.current = handler
  useFocusEffect(useCallback(() => listeners.add(() => latest.current()), []))
}

export const notifyLinkOpenedAgain = (): void => listeners.notify()
