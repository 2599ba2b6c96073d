import type { TextStore } from './text_store'

const inBrowser = (prefix: string): TextStore => ({
  read: (name) => localStorage.getItem(prefix + name),
  write: async (name, text) => localStorage.setItem(prefix + name, text),
  remove: async (name) => localStorage.removeItem(prefix + name),
})

export const textStore = inBrowser('velmor.')

/** A browser has no keychain. The web build is for development and tests, with people of the sandbox only. */
export const secureTextStore = inBrowser('velmor.secure.')
