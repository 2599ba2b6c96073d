/** A set of callbacks. For callbacks with one argument, write `new Listeners<[text: string]>()`. */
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
