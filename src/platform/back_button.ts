import { BackHandler } from 'react-native'

/** The newest handler is called first. If it returns true, the older ones are not called. */
export function onBackPressed(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler)
  return () => subscription.remove()
}
