import type { TextStore } from './text_store'

export class MemoryTextStore implements TextStore {
  readonly texts = new Map<string, string>()
  isBroken = false

  read(name: string): string | null {
    return this.texts.get(name) ?? null
  }

  async write(name: string, text: string): Promise<void> {
    if (this.isBroken) throw new Error('the store is full')
    this.texts.set(name, text)
  }

  async remove(name: string): Promise<void> {
    if (this.isBroken) throw new Error('the store is read-only')
    this.texts.delete(name)
  }
}

export const textStore = new MemoryTextStore()
export const secureTextStore = new MemoryTextStore()
