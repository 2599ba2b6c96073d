import { useIsFocused } from '@react-navigation/native'
import { useState } from 'react'
import { useSession } from '../../ui/bloc_hooks'

/**
 * The profile to which the dashboard belongs. One that was chosen on a page above counts once the user is back. Whoever
 * signs out leaves the dashboard: it does not begin anew for nobody.
 */
export function useProfileInFront(): { readonly profileId: number | null; readonly hasChanged: boolean } {
  const isInFront = useIsFocused()
  const current = useSession((user) => user.profileId)
  const [inFront, setInFront] = useState({ profileId: current, hasChanged: false })
  if (isInFront && current !== null && current !== inFront.profileId) {
    setInFront({ profileId: current, hasChanged: true })
  }
  return inFront
}
