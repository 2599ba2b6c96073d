import { BackHandler } from 'react-native'

/**
 * Adds a handler for Android's back button. The newest handler is called first. If it returns true, the older handlers
 * are not called.
 */
export function onBackPressed(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler)
  return () => subscription.remove()
}
