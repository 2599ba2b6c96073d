import { useFocusEffect, useNavigation } from '@react-navigation/native'
import i18next from 'i18next'
import { useCallback, useEffect, useRef, useState } from 'react'
import { onBackPressed } from '../../platform/back_button'
import { dialogInFront } from '../dialogs/dialog_stack'
import { showNotice } from '../dialogs/notice'
import { canPop } from './navigation'

/**
 * True if there is a page below this page. `canPop` is only called when this page opens, because later it would also
 * return true if there is a page above this page.
 */
export function useHasPageBelow(): boolean {
  const [hasPageBelow] = useState(canPop)
  return hasPageBelow
}

/**
 * Calls `handler` when the user presses the system's back button while this page is in front. If `handler` returns
 * true, the page stays open. On iOS, the swipe-back gesture is disabled, because it would not call `handler`.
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

/** While this component is rendered, the system's back button calls `to` instead of closing the page. */
export function SystemBackHandler({ to: onBack }: { readonly to: () => void }): null {
  usePageBack(() => {
    onBack()
    return true
  })
  return null
}

/** If there is no page below, the user must press the system's back button twice within 2 seconds to close the app. */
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
