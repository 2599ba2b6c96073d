import { useFocusEffect } from '@react-navigation/native'
import { useCallback, useRef } from 'react'
import { onBackPressed } from '../platform/back_button'
import { showNotice } from './notice'

/** What the system's back button does while this page is in front. True: the page has dealt with it. */
export function usePageBack(handler: () => boolean): void {
  const latest = useRef(handler)
  latest.current = handler
  useFocusEffect(useCallback(() => onBackPressed(() => latest.current()), []))
}

/** The system's back button leaves this page only when it is pressed again within 2 seconds. */
export function useSecondBackPressToLeave(): void {
  const lastPress = useRef(Number.NEGATIVE_INFINITY)
  usePageBack(() => {
    const isSecond = Date.now() - lastPress.current <= 2000
    if (isSecond) return false
    lastPress.current = Date.now()
    showNotice('Press back again to exit')
    return true
  })
}
