import { initLogger } from '../core/console_log'
import type { Language } from '../core/language'
import { Listeners } from '../core/listeners'
import type { Moment } from '../core/server_date'
import { fullNameOf } from '../core/text_format'
import { deviceFacts } from '../platform/device'
import { clearWebData } from '../platform/web_data'
import { appData, type Session } from './app_data'
import type { Changes } from './json_store'
import { removeLegacyLogin, sharedPrefs } from './shared_prefs'

const userFields = [
  'memberId',
  'careMemberId',
  'carePackage',
  'profileId',
  'username',
  'token',
  'kitId',
  'kitCode',
  'kitStatus',
  'isPremium',
  'canUpgradePackage',
] as const
export type User = Pick<Session, (typeof userFields)[number]>
export type UserIds = Pick<User, 'memberId' | 'profileId'>

/** One or more countries with the same shop, prices and features. */
interface Region {
  readonly key: string
  readonly currency: string | null
  readonly countryCodes: readonly string[]
}

/** The countries of all regions except "INTER". All other countries belong to "INTER". */
const COUNTRIES_WITH_REGION = 'US SG TH AU EU HK IN ID IR IQ JP OM QA SA KR CH TW TR AE GB'.split(' ')

const log = initLogger('UserRepository')

/** The current user. Call `update` to change the fields. */
class UserRepository implements Session {
  readonly memberId: number | null = null
  readonly username: string | null = null
  readonly token: string | null = null
  readonly publicAccountId: string | null = null
  readonly publicAccountToken: string | null = null
  readonly profileId: number | null = null
  readonly firstName: string = 'Guest'
  readonly lastName: string = ''
  readonly shortName: string | null = null
  readonly gender: string | null = null
  readonly profileImage: string | null = null
  readonly isAdmin: boolean = false
  readonly showUpdate: boolean = false
  readonly isPremium: boolean = false
  readonly canUpgradePackage: boolean = false
  readonly partnerIds: Session['partnerIds'] = []
  readonly kitId: number | null = null
  readonly kitCode: string | null = null
  readonly kitStatus: string | null = null
  readonly careMemberId: number | null = null
  readonly carePackage: Session['carePackage'] = null

  /** When the profile was last changed. Used to ignore outdated responses. */
  profileUpdatedAt: Moment | null = null

  /** Country of the SIM card, such as "TH". */
  deviceRegion: string | null = null
  fcmToken: string | null = null
  /** True if the app may track the user for ads. */
  isTracking = false
  /** True if the tab bar shows the menu scan. */
  isVelmorScanReady = false

  private readonly listeners = new Listeners()
  readonly onChange = this.listeners.add

  load(): void {
    const { fullname: _, ...session } = appData.values
    Object.assign(this, session)
    this.listeners.notify()
  }

  update(changes: Changes<Session>): Promise<boolean> {
    if (changes.profileId !== undefined && changes.profileId !== this.profileId) this.profileUpdatedAt = null
    const isStored = appData.update(changes)
    this.load()
    return isStored
  }

  setIsAdmin(isAdmin: boolean): Promise<boolean> {
    return this.update({ isAdmin })
  }

  /** Stores the new session, and deletes the personal data of the previous member. */
  beginSession(session: Changes<Session>): Promise<boolean> {
    if (!this.isGuest) this.deletePersonalData()
    const { lastMemberId } = sharedPrefs.values
    const isOtherMember = lastMemberId !== null && session.memberId != null && session.memberId !== lastMemberId
    // Each member must accept the terms of the menu scan.
    if (isOtherMember) void sharedPrefs.update({ isAcceptPrivacyVelmorScan: null })
    const isStored = appData.replace(session)
    this.load()
    return isStored
  }

  async endSession(): Promise<void> {
    this.deletePersonalData()
    const removal = Promise.all([appData.remove(), removeLegacyLogin()])
    this.load()
    await removal
  }

  /** Moves the login of older app versions from `sharedPrefs` to `appData`. */
  async moveLegacyLogin(): Promise<void> {
    const { memberId, username, token, kitId, kitCode, showUpdate, isAdmin } = sharedPrefs.values
    if (memberId === null) return
    const login = { memberId, username, token, kitId, kitCode, showUpdate, isAdmin }
    const isStored = this.getToken() !== null || (await this.beginSession(login))
    if (isStored) await removeLegacyLogin()
  }

  getToken(): string | null {
    return this.token ?? this.publicAccountToken
  }

  get isGuest(): boolean {
    return this.token === null && this.publicAccountToken !== null
  }

  getUser(): User {
    return Object.fromEntries(userFields.map((name) => [name, this[name]])) as User
  }

  get fullname(): string {
    return fullNameOf(this.firstName, this.lastName)
  }

  get locale(): Language {
    return sharedPrefs.values.locale ?? 'en'
  }

  get country(): string | null {
    return sharedPrefs.values.country
  }

  get region(): string {
    return this.country ?? this.deviceRegion ?? 'TH'
  }

  get currency(): string | null {
    return sharedPrefs.values.currency
  }

  get countryCodes(): readonly string[] {
    return sharedPrefs.values.countryCodes
  }

  setRegion({ key, currency, countryCodes }: Region): void {
    const upperCased = countryCodes.map((code) => code.toUpperCase())
    void sharedPrefs.update({ country: key, currency, countryCodes: upperCased })
    this.listeners.notify()
  }

  isThai(): boolean {
    return this.country?.toLowerCase() === 'th'
  }

  /** True if the country belongs to the user's region. */
  isCountryMatch(code: string | null): boolean {
    if (code === null) return false
    const country = code.toUpperCase()
    return this.country === 'INTER' ? !COUNTRIES_WITH_REGION.includes(country) : this.countryCodes.includes(country)
  }

  get appVersion(): string | null {
    return deviceFacts().appVersion
  }

  get buildNumber(): string | null {
    return deviceFacts().buildNumber
  }

  get deviceModel(): string | null {
    const { model, operatingSystem } = deviceFacts()
    return model && `${operatingSystem === 'ios' ? 'iOS' : 'Android'},${model}`
  }

  get deviceOs(): string {
    return deviceFacts().operatingSystem
  }

  /** Text that users can send to support. Must not contain tokens. */
  toClipboard(): string {
    return [
      `memberId: ${this.memberId}`,
      `profileId: ${this.profileId}`,
      `kitId: ${this.kitId}`,
      `kitCode: ${this.kitCode}`,
      `partnerIds: [${this.partnerIds.join(', ')}]`,
      `publicAccountId: ${this.publicAccountId}\n`,
    ].join('\n')
  }

  private deletePersonalData(): void {
    this.profileUpdatedAt = null
    // Deleting the cookies also signs the user out of web pages.
    if (this.getToken() !== null) clearWebData().catch((error) => log.error(`Web data was not deleted: ${error}`))
    if (this.memberId !== null) void sharedPrefs.update({ lastMemberId: this.memberId })
  }
}

export const userRepository = new UserRepository()
