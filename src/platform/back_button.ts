import { BackHandler } from 'react-native'

/** Adds a handler for Android's back button. If it returns true, older handlers are not called. */
export function onBackPressed(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler)
  return () => subscription.remove()
}
