/*
 * The phone that the app believes it runs on in the browser and in tests. Whatever the browser can't do for
 * real takes its part from here. In the browser this object is `window.phone`.
 */

import { Listeners } from '../core/listeners'

type Permission = 'granted' | 'denied'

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
  /** Whether the store has a new version of the app, and the app has asked for it. */
  readonly storeUpdate: 'none' | 'available' | 'started'
}

/** A notification of the app itself that stands in the tray. */
interface ShownNotification {
  readonly id: string
  readonly title: string
  readonly body: string | null
  readonly picture: string | null
  /** Comes back to the app when the notification is tapped. */
  readonly payload: string
}

interface PhoneSignals {
  push: PushData
  pushOpened: PushData
  notificationTapped: string
  link: string
  resumed: undefined
  /** The settings or the network have changed. */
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
  /** Whether the screen turns with the phone. */
  turnsScreen = false
  readonly topics = new Set<string>()
  readonly crashReports: { error: string; stackTrace: string; reason?: string }[] = []
  readonly openedUrls: string[] = []
  /** Texts that the app has asked the system to pass on. */
  readonly sharedTexts: string[] = []
  backHandlers: readonly (() => boolean)[] = []

  private launch: { push?: PushData | null; link?: string | null } = {}
  private isAway = false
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

  /** What the device answers when asked. */
  set(settings: Partial<PhoneSettings>): void {
    this.settings = { ...this.settings, ...settings }
    this.signals.changed.tell(undefined)
  }

  /** The operator's servers are out of reach, or back again. */
  offline(isOffline: boolean): void {
    this.isOffline = isOffline
    this.signals.changed.tell(undefined)
  }

  /** A message arrives while the app is open, or is tapped in the tray, which brings the app back. */
  push(message: PushData, when: 'foreground' | 'background' = 'foreground'): void {
    if (when === 'foreground') {
      this.signals.push.tell(message)
      return
    }
    this.background()
    this.signals.pushOpened.tell(message)
    this.foreground()
  }

  /** What the app itself shows in the tray, the newest last. */
  notifications(): readonly ShownNotification[] {
    return this.shownNotifications
  }

  /** One with the id of another takes its place. */
  showNotification(notification: ShownNotification): void {
    this.shownNotifications = [...this.shownNotifications.filter(({ id }) => id !== notification.id), notification]
  }

  removeNotifications(): void {
    this.shownNotifications = []
  }

  /** The newest notification in the tray is tapped, or the one with this id. */
  tapNotification(id = this.shownNotifications.at(-1)?.id): void {
    const tapped = this.shownNotifications.find((notification) => notification.id === id)
    if (!tapped) throw new Error('There is no such notification')
    this.shownNotifications = this.shownNotifications.filter((notification) => notification !== tapped)
    this.signals.notificationTapped.tell(tapped.payload)
  }

  /** The number on the icon of the app; 0 is none. */
  badge(): number {
    return this.badgeCount
  }

  showBadge(count: number): void {
    this.badgeCount = count
  }

  /** A link to the app is tapped elsewhere while the app runs. */
  openLink(url: string): void {
    this.background()
    this.signals.link.tell(url)
    this.foreground()
  }

  /** The user goes to another app. */
  background(): void {
    this.isAway = true
  }

  /** The user comes back. */
  foreground(): void {
    this.isAway = false
    this.signals.resumed.tell(undefined)
  }

  /** The system's back button; answers whether the app was left. */
  back(): boolean {
    this.isAway = false
    const isHandled = this.backHandlers.toReversed().some((handler) => handler())
    if (!isHandled) this.background()
    return this.isAway
  }

  /** Addresses that the app handed to other apps, in order. */
  opened(): readonly string[] {
    return this.openedUrls
  }

  /** Analytics events, user properties and screen views, in order. */
  events(): readonly RecordedEvent[] {
    return this.recordedEvents
  }

  record(event: RecordedEvent): void {
    this.recordedEvents.push(event)
  }

  /** What opens the app: a tapped message, a link. */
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
