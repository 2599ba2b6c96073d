import { Listeners } from '../../core/listeners'

export interface TourStep {
  readonly title?: string
  readonly description: string
  /** If this text is empty, there is no close button. */
  readonly closeText: string
  readonly onTargetTap: () => void
  readonly onClose?: (key: string) => void
}

interface TourListener {
  readonly onStart?: (index: number, key: string) => void
  readonly onComplete?: (index: number, key: string) => void
}

export class Tour {
  listener: TourListener = {}

  private keys: readonly string[] = []
  private index = 0
  private readonly listeners = new Listeners()
  readonly subscribe = this.listeners.add

  get activeKey(): string | null {
    return this.keys[this.index] ?? null
  }

  startShowCase(keys: readonly string[]): void {
    this.keys = keys
    this.begin(0)
  }

  completed(key: string): void {
    if (this.activeKey !== key) return
    this.listener.onComplete?.(this.index, key)
    this.begin(this.index + 1)
  }

  dismiss(): void {
    this.keys = []
    this.begin(0)
  }

  private begin(index: number): void {
    this.index = index
    const key = this.activeKey
    if (key !== null) this.listener.onStart?.(index, key)
    this.listeners.notify()
  }
}
