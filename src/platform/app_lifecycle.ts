import { AppState } from 'react-native'

export function onAppResumed(listener: () => void): () => void {
  let wasInBackground = false
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'background') wasInBackground = true
    // On iOS, the app is also "inactive" while a system dialog is open. Closing the dialog must not call the listener.
    if (state !== 'active' || !wasInBackground) return
    wasInBackground = false
    listener()
  })
  return () => subscription.remove()
}
