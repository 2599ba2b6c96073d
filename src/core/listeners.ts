/** A set of callbacks. The type parameter lists their arguments: `new Listeners<[text: string]>()`. */
export class Listeners<Values extends readonly unknown[] = []> {
  private readonly listeners = new Set<(...values: Values) => void>()

  readonly add = (listener: (...values: Values) => void): (() => void) => {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  notify(...values: Values): void {
    for (const listener of this.listeners) listener(...values)
  }
}
