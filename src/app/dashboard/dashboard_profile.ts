import { useIsFocused } from '@react-navigation/native'
import { useState } from 'react'
import { useSession } from '../../ui/bloc_hooks'

/**
 * Returns the profile that the dashboard shows. If the user selects another profile on a page above the dashboard, the
 * dashboard changes only after that page has closed. After a sign-out, the dashboard keeps the profile until the next
 * screen replaces the dashboard.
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
