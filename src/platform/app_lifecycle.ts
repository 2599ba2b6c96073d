import { AppState } from 'react-native'

export function onAppResumed(listener: () => void): () => void {
  let wasInBackground = false
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'background') wasInBackground = true
    // iOS also reports "active" when a system dialog closes. Ignore this case.
    if (state !== 'active' || !wasInBackground) return
    wasInBackground = false
    listener()
  })
  return () => subscription.remove()
}
