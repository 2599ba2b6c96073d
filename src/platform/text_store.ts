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

/** Encrypted by the system; on iOS it outlives the app, so what it holds needs a match elsewhere. */
export const secureTextStore: TextStore = {
  read: (name) => SecureStore.getItem(name),
  write: (name, text) => SecureStore.setItemAsync(name, text),
  remove: (name) => SecureStore.deleteItemAsync(name),
}
