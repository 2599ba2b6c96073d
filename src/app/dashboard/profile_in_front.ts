import { useIsFocused } from '@react-navigation/native'
import { useState } from 'react'
import { useSession } from '../../ui/bloc_hooks'

/**
 * The profile to which the dashboard belongs. One that was chosen on a page above counts once the user is back. Whoever
 * signs out leaves the dashboard: it does not begin anew for nobody.
 */
export function useProfileInFront(): number | null {
  const isInFront = useIsFocused()
  const current = useSession((user) => user.profileId)
  const [profileId, setProfileId] = useState(current)
  if (isInFront && current !== null && current !== profileId) setProfileId(current)
  return profileId
}
