import { initLogger } from '../core/console_log'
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
/** Who is signed in, and with which profile: what controllers keep of it in their states. */
export type User = Pick<Session, (typeof userFields)[number]>
/** What calls about posts and messages say of whoever makes them. */
export type Reader = Pick<User, 'memberId' | 'profileId'>

/** Where the user is served from. */
interface Region {
  readonly key: string
  readonly currency: string | null
  readonly countryCodes: readonly string[]
}

/** Countries with a location of their own; "INTER" serves all others. */
const COUNTRIES_WITH_LOCATION = 'US SG TH AU EU HK IN ID IR IQ JP OM QA SA KR CH TW TR AE GB'.split(' ')

const log = initLogger('UserRepository')

/**
 * The one session of the app: who uses it, on which phone, and from where. The read-only fields are kept on the
 * device and change through `update`, `beginSession` and `endSession`.
 */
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

  /** How new that is which the app knows of the profile. */
  profileUpdatedAt: Moment | null = null

  /** Country of the SIM card. */
  deviceRegion: string | null = null
  fcmToken: string | null = null
  /** Advertisers may recognise this phone: where the system asks for that, once the user has agreed. */
  isTracking = false
  /** The tab bar of the DNA app shows the scan of menus. */
  isVelmorScanReady = false

  private readonly listeners = new Listeners()
  /** Views draw anew what they show of the session. */
  readonly onChange = this.listeners.add

  /** Takes over what the device keeps. */
  load(): void {
    const { fullname: _, ...session } = appData.values
    Object.assign(this, session)
    this.listeners.tell()
  }

  /** Answers whether the device has taken the changes; the app has them at once. */
  update(changes: Changes<Session>): Promise<boolean> {
    if (changes.profileId !== undefined && changes.profileId !== this.profileId) this.profileUpdatedAt = null
    const isKept = appData.update(changes)
    this.load()
    return isKept
  }

  setIsAdmin(isAdmin: boolean): Promise<boolean> {
    return this.update({ isAdmin })
  }

  /** Somebody signs in or goes on as a guest: nothing stays of whoever used the app before. */
  beginSession(session: Changes<Session>): Promise<boolean> {
    // A guest who signs in goes on as the same person, also on web pages.
    if (!this.isGuest) this.forgetPerson()
    const isKept = appData.replace(session)
    this.load()
    return isKept
  }

  async endSession(): Promise<void> {
    this.forgetPerson()
    const isForgotten = Promise.all([appData.remove(), removeLegacyLogin()])
    this.load()
    await isForgotten
  }

  /** Older versions kept the login among the preferences. It leaves them once it is safe elsewhere. */
  async moveLegacyLogin(): Promise<void> {
    const { memberId, username, token, kitId, kitCode, showUpdate, isAdmin } = sharedPrefs.values
    if (memberId === null) return
    const login = { memberId, username, token, kitId, kitCode, showUpdate, isAdmin }
    const isSafe = this.getToken() !== null || (await this.beginSession(login))
    if (isSafe) await removeLegacyLogin()
  }

  /** The token that goes with every call: the member's, else the guest's. */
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

  /** Language of the app as the servers write it: "en", "th" or "zh-HK". */
  get locale(): string {
    return sharedPrefs.values.locale ?? 'en'
  }

  get country(): string | null {
    return sharedPrefs.values.country
  }

  /** Same as `country`. While `country` is unknown, the country of the SIM card. */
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
    this.listeners.tell()
  }

  isThai(): boolean {
    return this.country?.toLowerCase() === 'th'
  }

  /** Whether a product or an address in this country suits the user's region. */
  isCountryMatch(code: string | null): boolean {
    if (code === null) return false
    const country = code.toUpperCase()
    return this.country === 'INTER' ? !COUNTRIES_WITH_LOCATION.includes(country) : this.countryCodes.includes(country)
  }

  get appVersion(): string | null {
    return deviceFacts().appVersion
  }

  get buildNumber(): string | null {
    return deviceFacts().buildNumber
  }

  /** Such as "Android,Pixel 7". */
  get deviceModel(): string | null {
    const { model, operatingSystem } = deviceFacts()
    return model && `${operatingSystem === 'ios' ? 'iOS' : 'Android'},${model}`
  }

  get deviceOs(): string {
    return deviceFacts().operatingSystem
  }

  /** What support asks for. It holds no token. */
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

  private forgetPerson(): void {
    this.profileUpdatedAt = null
    // The operator's pages would know them by their cookies.
    if (this.getToken() !== null) clearWebData().catch((error) => log.error(`Web pages still know the user: ${error}`))
    if (this.token === null) return
    // Nobody agrees for somebody else, or picks their region.
    void sharedPrefs.update({ isAcceptPrivacyVelmorScan: null, country: null, currency: null, countryCodes: [] })
  }
}

export const userRepository = new UserRepository()
