/*
 * The phone that the app believes it runs on in the browser and in tests. Whatever the browser can't do for
 * real takes its part from here; `window.phone` is this object.
 */

export type Permission = 'granted' | 'denied'

export interface PhoneSettings {
  readonly platform: 'android' | 'ios'
  readonly model: string
  readonly appVersion: string
  readonly buildNumber: string
  /** Country of the SIM card. */
  readonly region: string | null
  /** Language of the system, such as "en-US". */
  readonly locale: string
  readonly pushToken: string | null
  readonly permissions: Readonly<Record<string, Permission>>
}

interface PhoneSignals {
  push: Readonly<Record<string, unknown>>
  pushOpened: Readonly<Record<string, unknown>>
  link: string
  resumed: undefined
}

class Phone {
  settings: PhoneSettings = {
    platform: 'android',
    model: 'Pixel 7',
    appVersion: '1.0.0',
    buildNumber: '1',
    region: 'th',
    locale: 'en-US',
    pushToken: 'push-token-of-this-browser',
    permissions: {},
  }
  readonly topics = new Set<string>()
  readonly crashReports: { error: string; stackTrace: string; reason?: string }[] = []
  readonly openedUrls: string[] = []
  backHandlers: (() => boolean)[] = []
  isOffline = false
  #launch: { push: Readonly<Record<string, unknown>> | null; link: string | null } = { push: null, link: null }
  readonly #events: Readonly<Record<string, unknown>>[] = []
  readonly #listeners: { [Signal in keyof PhoneSignals]: Set<(value: PhoneSignals[Signal]) => void> } = {
    push: new Set(),
    pushOpened: new Set(),
    link: new Set(),
    resumed: new Set(),
  }

  /** What the device answers when asked. */
  set(settings: Partial<PhoneSettings>): void {
    this.settings = { ...this.settings, ...settings }
  }

  /** What opens the app: a tapped message, a link. */
  launchWith(launch: { push?: Readonly<Record<string, unknown>> | null; link?: string | null }): void {
    this.#launch = { ...this.#launch, ...launch }
  }

  takeLaunchPush(): Readonly<Record<string, unknown>> | null {
    const { push } = this.#launch
    this.#launch = { ...this.#launch, push: null }
    return push
  }

  takeLaunchLink(): string | null {
    const { link } = this.#launch
    this.#launch = { ...this.#launch, link: null }
    return link
  }

  /** A message arrives while the app is open, or is tapped in the tray. */
  push(message: Readonly<Record<string, unknown>>, when: 'foreground' | 'background' = 'foreground'): void {
    this.#signal(when === 'foreground' ? 'push' : 'pushOpened', message)
  }

  openLink(url: string): void {
    this.#signal('link', url)
  }

  foreground(): void {
    this.#signal('resumed', undefined)
  }

  /** The system's back button; answers whether the app was left. */
  back(): boolean {
    return ![...this.backHandlers].reverse().some((handler) => handler())
  }

  leave(): void {}

  offline(isOffline: boolean): void {
    this.isOffline = isOffline
  }

  /** Analytics events, user properties and screen views, in order. */
  events(): readonly Readonly<Record<string, unknown>>[] {
    return this.#events
  }

  record(event: Readonly<Record<string, unknown>>): void {
    this.#events.push(event)
  }

  on<Signal extends keyof PhoneSignals>(signal: Signal, listener: (value: PhoneSignals[Signal]) => void): () => void {
    const listeners = this.#listeners[signal]
    listeners.add(listener)
    return () => listeners.delete(listener)
  }

  #signal<Signal extends keyof PhoneSignals>(signal: Signal, value: PhoneSignals[Signal]): void {
    for (const listener of this.#listeners[signal]) listener(value)
  }
}

export const phone = new Phone()
