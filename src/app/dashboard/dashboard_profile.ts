import { useIsFocused } from '@react-navigation/native'
import { useState } from 'react'
import { useSession } from '../../ui/bloc_hooks'

/**
 * Returns the profile whose data the dashboard shows. `hasChanged` is true after the user has switched to another
 * profile.
 *
 * The user can switch the profile on a page above the dashboard. The dashboard then changes only after that page has
 * closed. After a sign-out, `profileId` stays the same until another screen replaces the dashboard.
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
