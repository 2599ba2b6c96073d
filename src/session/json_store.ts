import * as v from 'valibot'
import { initLogger } from '../core/console_log'
import { Listeners } from '../core/listeners'
import { type TextStore, textStore } from '../platform/text_store'

const log = initLogger('JsonStore')

/** Changes to a stored document. Null resets a field to its default value. */
export type Changes<Values> = { readonly [Key in keyof Values]?: Values[Key] | null }

export const text = v.fallback(v.nullable(v.string()), null)
export const number = v.fallback(v.nullable(v.number()), null)
export const flag = v.fallback(v.boolean(), false)

/** Means that nothing is stored. Compare with `===`, because a stored document can also be `{}`. */
const noDocument = {}
const unreadableDocument = {}

/** A JSON document on the device. In the schema, every field needs a fallback for invalid values. */
export class JsonStore<Values extends object> {
  private document: object | undefined
  private cachedValues: Values | undefined
  private lastWrite = Promise.resolve(true)
  private nextWrite: Promise<boolean> | undefined
  private readonly listeners = new Listeners()
  readonly onChange = this.listeners.add

  constructor(
    private readonly name: string,
    private readonly schema: v.GenericSchema<unknown, Values>,
    private readonly store: TextStore = textStore,
  ) {}

  get values(): Readonly<Values> {
    this.cachedValues ??= v.parse(this.schema, this.content())
    return this.cachedValues
  }

  async init(): Promise<void> {
    this.document = undefined
    this.cachedValues = undefined
    this.content()
    await this.lastWrite
  }

  /** Resolves to false if the device can't store the changes. */
  update(changes: Changes<Values>): Promise<boolean> {
    const hasChanges = Object.keys(changes).length > 0
    return hasChanges ? this.replace({ ...this.content(), ...changes }) : this.lastWrite
  }

  /** Replaces the whole document. Without an argument, deletes the document. */
  replace(document: Changes<Values> = noDocument): Promise<boolean> {
    this.document = document
    this.cachedValues = undefined
    this.nextWrite ??= this.lastWrite.then(() => this.write())
    this.lastWrite = this.nextWrite
    this.listeners.notify()
    return this.lastWrite
  }

  get isEmpty(): boolean {
    return this.content() === noDocument
  }

  private content(): object {
    this.document ??= this.read()
    return this.document
  }

  private read(): object {
    let json: string | null
    try {
      json = this.store.read(this.name)
    } catch (error) {
      log.error(`${this.name} can't be read: ${error}`)
      return unreadableDocument
    }
    const document = json === null ? noDocument : parseObject(json)
    if (document) return document
    log.error(`${this.name} is damaged and will be deleted`)
    void this.replace()
    return noDocument
  }

  private async write(): Promise<boolean> {
    this.nextWrite = undefined
    const document = this.content()
    try {
      if (document === noDocument) await this.store.remove(this.name)
      else await this.store.write(this.name, JSON.stringify(document))
      return true
    } catch (error) {
      log.error(`${this.name} can't be written: ${error}`)
      return false
    }
  }
}

function parseObject(json: string): object | undefined {
  try {
    const value: unknown = JSON.parse(json)
    return typeof value === 'object' && value !== null ? value : undefined
  } catch {
    return undefined // don't log the error, because its message contains personal data
  }
}
