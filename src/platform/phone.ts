/* A simulated phone for browsers and unit tests. In the browser, tests control it through `window.phone`. */

import { Listeners } from '../core/listeners'

type Permission = 'granted' | 'denied'

export interface PhoneSettings {
  readonly platform: 'android' | 'ios'
  readonly model: string
  readonly appVersion: string
  readonly buildNumber: string
  /** Country of the SIM card, such as "th". */
  readonly region: string | null
  readonly locale: string
  readonly pushToken: string | null
  readonly permissions: Readonly<Record<string, Permission>>
  readonly storeUpdate: 'none' | 'available' | 'started'
}

interface ShownNotification {
  readonly id: string
  readonly title: string
  readonly body: string | null
  readonly picture: string | null
  readonly payload: string
}

interface PhoneSignals {
  push: PushData
  pushOpened: PushData
  notificationTapped: string
  link: string
  resumed: undefined
  changed: undefined
}

type PushData = Readonly<Record<string, unknown>>
type RecordedEvent = Readonly<Record<string, unknown>>
type Signals = { readonly [Signal in keyof PhoneSignals]: Listeners<[value: PhoneSignals[Signal]]> }

export class Phone {
  settings: PhoneSettings = {
    platform: 'android',
    model: 'Pixel 7',
    appVersion: '1.0.0',
    buildNumber: '1',
    region: 'th',
    locale: 'en-US',
    pushToken: 'push-token-of-this-browser',
    permissions: {},
    storeUpdate: 'none',
  }
  isOffline = false
  allowsLandscape = false
  readonly topics = new Set<string>()
  readonly crashReports: { error: string; stackTrace: string; reason?: string }[] = []
  readonly openedUrls: string[] = []
  readonly sharedTexts: string[] = []
  backHandlers: readonly (() => boolean)[] = []

  private launch: { push?: PushData | null; link?: string | null } = {}
  private isInBackground = false
  private badgeCount = 0
  private shownNotifications: readonly ShownNotification[] = []
  private readonly recordedEvents: RecordedEvent[] = []
  private readonly signals: Signals = {
    push: new Listeners(),
    pushOpened: new Listeners(),
    notificationTapped: new Listeners(),
    link: new Listeners(),
    resumed: new Listeners(),
    changed: new Listeners(),
  }

  set(settings: Partial<PhoneSettings>): void {
    this.settings = { ...this.settings, ...settings }
    this.signals.changed.notify(undefined)
  }

  offline(isOffline: boolean): void {
    this.isOffline = isOffline
    this.signals.changed.notify(undefined)
  }

  push(message: PushData): void {
    this.signals.push.notify(message)
  }

  tapPushInBackground(message: PushData): void {
    this.background()
    this.signals.pushOpened.notify(message)
    this.foreground()
  }

  notifications(): readonly ShownNotification[] {
    return this.shownNotifications
  }

  showNotification(notification: ShownNotification): void {
    this.shownNotifications = [...this.shownNotifications.filter(({ id }) => id !== notification.id), notification]
  }

  removeNotifications(): void {
    this.shownNotifications = []
  }

  tapNotification(id = this.shownNotifications.at(-1)?.id): void {
    const tapped = this.shownNotifications.find((notification) => notification.id === id)
    if (!tapped) throw new Error('The notification does not exist')
    this.shownNotifications = this.shownNotifications.filter((notification) => notification !== tapped)
    this.signals.notificationTapped.notify(tapped.payload)
  }

  badge(): number {
    return this.badgeCount
  }

  showBadge(count: number): void {
    this.badgeCount = count
  }

  openLink(url: string): void {
    this.background()
    this.signals.link.notify(url)
    this.foreground()
  }

  background(): void {
    this.isInBackground = true
  }

  foreground(): void {
    this.isInBackground = false
    this.signals.resumed.notify(undefined)
  }

  /** Presses the back button of the phone. Returns true if the app goes to the background. */
  back(): boolean {
    this.isInBackground = false
    const isHandled = this.backHandlers.toReversed().some((handler) => handler())
    if (!isHandled) this.background()
    return this.isInBackground
  }

  opened(): readonly string[] {
    return this.openedUrls
  }

  events(): readonly RecordedEvent[] {
    return this.recordedEvents
  }

  record(event: RecordedEvent): void {
    this.recordedEvents.push(event)
  }

  launchWith(launch: { push?: PushData | null; link?: string | null }): void {
    this.launch = { ...this.launch, ...launch }
  }

  takeLaunchPush(): PushData | null {
    const { push = null } = this.launch
    this.launchWith({ push: null })
    return push
  }

  takeLaunchLink(): string | null {
    const { link = null } = this.launch
    this.launchWith({ link: null })
    return link
  }

  on<Signal extends keyof PhoneSignals>(signal: Signal, listener: (value: PhoneSignals[Signal]) => void): () => void {
    return this.signals[signal].add(listener)
  }
}

export const phone = new Phone()
