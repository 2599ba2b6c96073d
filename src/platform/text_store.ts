import * as SecureStore from 'expo-secure-store'
import { SQLiteStorage } from 'expo-sqlite/kv-store'

/** Keeps texts on the device, under names. */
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

/** A push message may wake the app while the phone is locked: the session must be readable then, too. */
const whileLocked = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

/** Encrypted by the system; on iOS it outlives the app, so what it holds needs a match elsewhere. */
export const secureTextStore: TextStore = {
  read: (name) => SecureStore.getItem(name),
  write: (name, text) => SecureStore.setItemAsync(name, text, whileLocked),
  remove: (name) => SecureStore.deleteItemAsync(name),
}
