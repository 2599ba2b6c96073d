/** Whoever wants to hear of something: `const listeners = new Listeners<[text: string]>()`. */
export class Listeners<Values extends readonly unknown[] = []> {
  private readonly all = new Set<(...values: Values) => void>()

  /** The returned function takes the listener away again. */
  readonly add = (listener: (...values: Values) => void): (() => void) => {
    this.all.add(listener)
    return () => this.all.delete(listener)
  }

  tell(...values: Values): void {
    for (const listener of this.all) listener(...values)
  }
}
