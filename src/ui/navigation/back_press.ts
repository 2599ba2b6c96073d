import { useFocusEffect, useNavigation } from '@react-navigation/native'
import i18next from 'i18next'
import { useCallback, useEffect, useRef, useState } from 'react'
import { onBackPressed } from '../../platform/back_button'
import { dialogInFront } from '../dialogs/dialog_stack'
import { showNotice } from '../dialogs/notice'
import { canPop } from './navigation'

/**
 * True if there is a page below this one. Checked only when the page opens, because `canPop` also returns true if there
 * is a page above this one.
 */
export function useHasPageBelow(): boolean {
  const [hasPageBelow] = useState(canPop)
  return hasPageBelow
}

/**
 * Handles the system's back button while this page is in front. Return true to keep the button from closing the page.
 * Disables the swipe-back gesture on iOS, because it would close the page without calling the handler.
 */
export function usePageBack(handler: () => boolean): void {
  const latest = useRef(handler)
  latest.current = handler
  useFocusEffect(useCallback(() => onBackPressed(() => !dialogInFront() && latest.current()), []))
  const navigation = useNavigation()
  useEffect(() => {
    navigation.setOptions({ gestureEnabled: false })
    return () => navigation.setOptions({ gestureEnabled: true })
  }, [navigation])
}

/** Replaces the action of the system's back button, for example if a link opened the page and no page is below. */
export function SystemBackHandler({ to: onBack }: { readonly to: () => void }): null {
  usePageBack(() => {
    onBack()
    return true
  })
  return null
}

/** If there is no page below, the system's back button closes the app only when pressed twice within 2 seconds. */
export function useDoubleBackToExit(): void {
  const lastPress = useRef(Number.NEGATIVE_INFINITY)
  usePageBack(() => {
    const isSecond = Date.now() - lastPress.current <= 2000
    if (isSecond || canPop()) return false
    lastPress.current = Date.now()
    showNotice(i18next.t('app.backAgainToExit'))
    return true
  })
}
