import * as SecureStore from 'expo-secure-store'
import { SQLiteStorage } from 'expo-sqlite/kv-store'

export interface TextStore {
  read(name: string): string | null
  write(name: string, text: string): Promise<void>
  remove(name: string): Promise<void>
}

const storage = new SQLiteStorage('velmor')

export const textStore: TextStore = {
  read: (name) => storage.getItemSync(name),
  write: (name, text) => storage.setItemAsync(name, text),
  remove: async (name) => {
    await storage.removeItemAsync(name)
  },
}

/**
 * Allows the app to read the session while the phone is locked, because a push message can start the app at that time.
 */
const readableWhileLocked = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

/**
 * Stores texts that the system encrypts, such as the session. On iOS, these texts stay on the phone when the user
 * deletes the app. After a new installation, `textStore` is empty. In this case, ignore the old texts.
 */
export const secureTextStore: TextStore = {
  read: (name) => SecureStore.getItem(name),
  write: (name, text) => SecureStore.setItemAsync(name, text, readableWhileLocked),
  remove: (name) => SecureStore.deleteItemAsync(name),
}
