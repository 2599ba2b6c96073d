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

/** A push message can start the app while the phone is locked, and the app must be able to read the session then. */
const readableWhileLocked = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

/**
 * Encrypted by the system. On iOS, the texts remain after the app is deleted. After a new installation they are only
 * valid together with data in `textStore`.
 */
export const secureTextStore: TextStore = {
  read: (name) => SecureStore.getItem(name),
  write: (name, text) => SecureStore.setItemAsync(name, text, readableWhileLocked),
  remove: (name) => SecureStore.deleteItemAsync(name),
}
