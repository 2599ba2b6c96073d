/** A set of callbacks. The type parameter lists their arguments: `new Listeners<[text: string]>()`. */
export class Listeners<Values extends readonly unknown[] = []> {
  private readonly all = new Set<(...values: Values) => void>()

  readonly add = (listener: (...values: Values) => void): (() => void) => {
    this.all.add(listener)
    return () => this.all.delete(listener)
  }

  notify(...values: Values): void {
    for (const listener of this.all) listener(...values)
  }
}
