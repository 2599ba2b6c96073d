import { useFocusEffect, useNavigation } from '@react-navigation/native'
import i18next from 'i18next'
import { useCallback, useEffect, useRef, useState } from 'react'
import { onBackPressed } from '../../platform/back_button'
import { dialogInFront } from '../dialogs/dialog_stack'
import { showNotice } from '../dialogs/notice'
import { canPop } from './navigation'

/** Whether a page lies below this one. That stays as it was at first: by now another page can lie above. */
export function useHasPageBelow(): boolean {
  const [hasPageBelow] = useState(canPop)
  return hasPageBelow
}

/**
 * What the system's back button does while this page is in front. True: the page has dealt with it. The swipe that goes
 * back on iOS asks nobody, so the page does without.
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

/** Has the system's back button lead on from a page that can't be left by it: one that a link has opened. */
export function SystemBack({ to: leadOn }: { readonly to: () => void }): null {
  usePageBack(() => {
    leadOn()
    return true
  })
  return null
}

/** Where no page lies below, the system's back button leaves the app only when it is pressed again within 2 seconds. */
export function useSecondBackPressToLeave(): void {
  const lastPress = useRef(Number.NEGATIVE_INFINITY)
  usePageBack(() => {
    const isSecond = Date.now() - lastPress.current <= 2000
    if (isSecond || canPop()) return false
    lastPress.current = Date.now()
    showNotice(i18next.t('app.backAgainToExit'))
    return true
  })
}
