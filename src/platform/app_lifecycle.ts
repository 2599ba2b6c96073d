import { AppState } from 'react-native'

/** Calls the listener each time the app comes back from the background. */
export function onAppResumed(listener: () => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') listener()
  })
  return () => subscription.remove()
}
