import type { TextStore } from './text_store'

const inBrowser = (prefix: string): TextStore => ({
  read: (name) => localStorage.getItem(prefix + name),
  write: async (name, text) => localStorage.setItem(prefix + name, text),
  remove: async (name) => localStorage.removeItem(prefix + name),
})

export const textStore = inBrowser('velmor.')

/** Not encrypted. This is acceptable, because the web build is only for development and tests. */
export const secureTextStore = inBrowser('velmor.secure.')
