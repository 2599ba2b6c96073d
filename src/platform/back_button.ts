import { BackHandler } from 'react-native'

/** Asks the newest handler first; one that answers true has dealt with the press. */
export function onBackPressed(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler)
  return () => subscription.remove()
}
