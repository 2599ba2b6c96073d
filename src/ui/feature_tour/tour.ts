import { Listeners } from '../../core/listeners'

/** One stop of a tour. */
export interface TourStep {
  readonly title?: string
  readonly description: string
  /** Without a text there is no button, and only a tap on the target leads on. */
  readonly closeText: string
  /** The user took the hint: the tour has ended. */
  readonly onTargetTap: () => void
  readonly onClose?: (key: string) => void
}

interface TourListener {
  readonly onStart?: (index: number, key: string) => void
  /** A step was left by its close button. */
  readonly onComplete?: (index: number, key: string) => void
}

/** Leads from one control to the next, in the order of their keys. It never goes on by itself. */
export class Tour {
  listener: TourListener = {}

  private keys: readonly string[] = []
  private index = 0
  private readonly listeners = new Listeners()
  readonly subscribe = this.listeners.add

  /** The step that is on, until the tour is over. */
  get activeKey(): string | null {
    return this.keys[this.index] ?? null
  }

  startShowCase(keys: readonly string[]): void {
    this.keys = keys
    this.begin(0)
  }

  /** Goes on to the next step, if this is the one that is on. */
  completed(key: string): void {
    if (this.activeKey !== key) return
    this.listener.onComplete?.(this.index, key)
    this.begin(this.index + 1)
  }

  /** Ends the tour, whatever is still to come. */
  dismiss(): void {
    this.keys = []
    this.begin(0)
  }

  private begin(index: number): void {
    this.index = index
    const key = this.activeKey
    if (key !== null) this.listener.onStart?.(index, key)
    this.listeners.tell()
  }
}
