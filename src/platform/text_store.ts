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

/** A push message can start the app while the phone is locked. The app must then be able to read the session. */
const readableWhileLocked = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

/**
 * The system encrypts these texts. On iOS, they stay on the phone when the user deletes the app. If `textStore` is
 * empty, they are from an old installation: ignore them.
 */
export const secureTextStore: TextStore = {
  read: (name) => SecureStore.getItem(name),
  write: (name, text) => SecureStore.setItemAsync(name, text, readableWhileLocked),
  remove: (name) => SecureStore.deleteItemAsync(name),
}
