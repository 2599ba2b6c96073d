import { checkForUpdate, startUpdate } from 'expo-in-app-updates'
import { Platform } from 'react-native'

export interface StoreUpdate {
  isAvailable(): Promise<boolean>
  start(): Promise<void>
}

export const storeUpdate: StoreUpdate = {
  // Only Android can update the app in the background.
  isAvailable: async () => {
    if (Platform.OS !== 'android') return false
    const { updateAvailable, flexibleAllowed } = await checkForUpdate()
    return updateAvailable && flexibleAllowed === true
  },
  start: async () => {
    await startUpdate(false)
  },
}
