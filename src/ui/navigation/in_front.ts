import { useIsFocused } from '@react-navigation/native'
import { createContext, useContext } from 'react'

/** False inside the hidden tabs of the dashboard. */
export const IsTabOpenContext = createContext(true)

/** True if the user can see the page or tab that contains this view. */
export function useIsInFront(): boolean {
  const isPageInFront = useIsFocused()
  return useContext(IsTabOpenContext) && isPageInFront
}
