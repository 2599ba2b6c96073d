import { useIsFocused } from '@react-navigation/native'
import { useState } from 'react'
import { useSession } from '../../ui/bloc_hooks'

/**
 * Returns the profile that the dashboard shows. If the user selects another profile on a page above the dashboard, the
 * dashboard keeps the old profile until that page closes. It also keeps the old profile after a sign-out, because it is
 * about to close.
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
