import { useIsFocused } from '@react-navigation/native'
import { createContext, useContext } from 'react'

/** False inside a hidden tab of the dashboard. True inside the open tab and on all other pages. */
export const IsTabOpenContext = createContext(true)

/** True if the page around this view is visible: no other page is above it and its tab is open. */
export function useIsInFront(): boolean {
  const isPageInFront = useIsFocused()
  return useContext(IsTabOpenContext) && isPageInFront
}
