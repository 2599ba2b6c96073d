import { checkForUpdate, startUpdate } from 'expo-in-app-updates'
import { Platform } from 'react-native'

/** A new version that the store installs while the app stays in use. */
export interface StoreUpdate {
  isAvailable(): Promise<boolean>
  /** Downloads it in the background; the system then installs it and opens the app anew. */
  start(): Promise<void>
}

export const storeUpdate: StoreUpdate = {
  // The App Store has no such thing: it would lay its own page over the app.
  isAvailable: async () => {
    if (Platform.OS !== 'android') return false
    const { updateAvailable, flexibleAllowed } = await checkForUpdate()
    return updateAvailable && flexibleAllowed === true
  },
  start: async () => {
    await startUpdate(false)
  },
}
