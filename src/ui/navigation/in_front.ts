import { useIsFocused } from '@react-navigation/native'
import { createContext, useContext } from 'react'

/** False in a tab that has given way to another one. */
export const ShownContext = createContext(true)

/** Whether the page around this view can be seen: no other page lies above it, and no other tab is open. */
export function useIsInFront(): boolean {
  const isPageInFront = useIsFocused()
  return useContext(ShownContext) && isPageInFront
}
