import { useIsFocused } from '@react-navigation/native'
import { useState } from 'react'
import { useSession } from '../../ui/bloc_hooks'

/**
 * Returns the profile that the dashboard shows. If the user selects another one on a page above, it changes when that
 * page closes. Signing out closes the dashboard, so a missing profile never triggers a reload.
 */
export function useDashboardProfile(): { readonly profileId: number | null; readonly hasChanged: boolean } {
  const isInFront = useIsFocused()
  const current = useSession((user) => user.profileId)
  const [shown, setShown] = useState({ profileId: current, hasChanged: false })
  if (isInFront && current !== null && current !== shown.profileId) {
    setShown({ profileId: current, hasChanged: true })
  }
  return shown
}
