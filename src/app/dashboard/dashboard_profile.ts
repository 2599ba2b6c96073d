import { useIsFocused } from '@react-navigation/native'
import { useState } from 'react'
import { useSession } from '../../ui/bloc_hooks'

/** Returns the profile of the dashboard. While another page covers the dashboard, the profile stays the same. */
export function useDashboardProfile(): { readonly profileId: number | null; readonly hasChanged: boolean } {
  const isInFront = useIsFocused()
  const current = useSession((user) => user.profileId)
  const [shown, setShown] = useState({ profileId: current, hasChanged: false })
  if (isInFront && current !== null && current !== shown.profileId) {
    setShown({ profileId: current, hasChanged: true })
  }
  return shown
}
