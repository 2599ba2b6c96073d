import { AppState } from 'react-native'

/** Calls the listener each time the app comes back from the background. */
export function onAppResumed(listener: () => void): () => void {
  let wasAway = false
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'background') wasAway = true
    // On iOS the app is also "inactive" for a moment under a question of the system: that is no return.
    if (state !== 'active' || !wasAway) return
    wasAway = false
    listener()
  })
  return () => subscription.remove()
}
