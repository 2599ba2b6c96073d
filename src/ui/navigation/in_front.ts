import { useIsFocused } from '@react-navigation/native'
import { createContext, useContext } from 'react'

/** False inside a dashboard tab that is not open. */
export const IsTabOpenContext = createContext(true)

/** True if the page around this view is visible: no other page is above it and its tab is open. */
export function useIsInFront(): boolean {
  const isPageInFront = useIsFocused()
  return useContext(IsTabOpenContext) && isPageInFront
}
