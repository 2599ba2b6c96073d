import { useFocusEffect, useNavigation } from '@react-navigation/native'
import i18next from 'i18next'
import { useCallback, useEffect, useRef, useState } from 'react'
import { onBackPressed } from '../../platform/back_button'
import { dialogInFront } from '../dialogs/dialog_stack'
import { showBriefNotice } from '../dialogs/notice'
import { canPop } from './navigation'

/** Returns true if another page is below this page. */
export function useHasPageBelow(): boolean {
  // Call `canPop` only once, when this page opens. Later, a page above this page would also make `canPop` return true.
  const [hasPageBelow] = useState(canPop)
  return hasPageBelow
}

/** Calls `handler` when the user presses the system's back button. If `handler` returns true, the page stays open. */
export function usePageBack(handler: () => boolean): void {
  const latest = useRef(handler)
  latest.current = handler
  useFocusEffect(useCallback(() => onBackPressed(() => !dialogInFront() && latest.current()), []))
  const navigation = useNavigation()
  // The swipe-back gesture of iOS doesn't call `handler`, so disable the gesture.
  useEffect(() => {
    navigation.setOptions({ gestureEnabled: false })
    return () => navigation.setOptions({ gestureEnabled: true })
  }, [navigation])
}

/** The system's back button calls `to` instead of closing the page. */
export function SystemBackHandler({ to: onBack }: { readonly to: () => void }): null {
  usePageBack(() => {
    onBack()
    return true
  })
  return null
}

const EXIT_TIME_MS = 2000

/** On the first page, the user must press the system's back button twice to close the app. */
export function useDoubleBackToExit(): void {
  const lastPress = useRef(Number.NEGATIVE_INFINITY)
  const hideNotice = useRef(() => {})
  useFocusEffect(useCallback(() => () => hideNotice.current(), []))
  usePageBack(() => {
    const isSecond = Date.now() - lastPress.current <= EXIT_TIME_MS
    if (isSecond || canPop()) return false
    lastPress.current = Date.now()
    hideNotice.current = showBriefNotice(i18next.t('app.backAgainToExit'), EXIT_TIME_MS)
    return true
  })
}
