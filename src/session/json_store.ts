import * as v from 'valibot'
import { initLogger } from '../core/console_log'
import { Listeners } from '../core/listeners'
import { type TextStore, textStore } from '../platform/text_store'

const log = initLogger('JsonStore')

/** What is left out stays as it is; null brings back the default. */
export type Changes<Values> = { readonly [Key in keyof Values]?: Values[Key] | null }

/** The words in which kept values are described: one that is missing or damaged reads as none. */
export const text = v.fallback(v.nullable(v.string()), null)
export const number = v.fallback(v.nullable(v.number()), null)
export const flag = v.fallback(v.boolean(), false)

const nothing = {}

/**
 * A JSON document that the device keeps. It is held in memory, so that reading takes no time. Writes take it
 * whole, one after the other: an older one never lands last. Its schema names a fallback for every value, so
 * that a damaged one costs no more than itself.
 */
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

  /** Reads what the device keeps. When this ends, a damaged document is gone. */
  async init(): Promise<void> {
    this.document = undefined
    this.cachedValues = undefined
    this.content()
    await this.lastWrite
  }

  /** Holds for the app at once. Answers whether the device has taken it, too. */
  update(changes: Changes<Values>): Promise<boolean> {
    const hasChanges = Object.keys(changes).length > 0
    return hasChanges ? this.replace({ ...this.content(), ...changes }) : this.lastWrite
  }

  /** Forgets what was there before; without a new document nothing is kept. */
  replace(document: Changes<Values> = nothing): Promise<boolean> {
    this.document = document
    this.cachedValues = undefined
    this.nextWrite ??= this.lastWrite.then(() => this.write())
    this.lastWrite = this.nextWrite
    this.listeners.tell()
    return this.lastWrite
  }

  /** Whether the device keeps nothing that could be read under this name. */
  get isEmpty(): boolean {
    return this.content() === nothing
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
      return {} // it may be there again at the next start
    }
    const document = json === null ? nothing : parseObject(json)
    if (document) return document
    log.error(`${this.name} is damaged and starts afresh`)
    void this.replace()
    return nothing
  }

  private async write(): Promise<boolean> {
    this.nextWrite = undefined
    const document = this.content()
    try {
      if (document === nothing) await this.store.remove(this.name)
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
    const found: unknown = JSON.parse(json)
    return typeof found === 'object' && found !== null ? found : undefined
  } catch {
    return undefined // the error quotes the text, which no log may hold
  }
}
