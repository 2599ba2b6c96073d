import * as v from 'valibot'
import { buildConfiguration } from '../platform/build_configuration'

export type AppName = 'dna' | 'care'

const address = v.pipe(v.string(), v.url())

const settingsSchema = v.pipe(
  v.object({
    environment: v.picklist(['PRODUCTION', 'STAGING']),
    APP_NAME: v.picklist(['dna', 'care']),
    /** The member site; no "/" at the end. */
    BASE_URL: address,
    /** The member API; ends in "/". */
    BASE_API_URL: v.pipe(address, v.endsWith('/')),
    BASE_CARE_URL: address,
    VELMOR_SHOP_WWW_URL: address,
    /** The support chat. */
    LINE_URL: address,
    /** Where people answer the phone; without it the app offers the chat alone. */
    SUPPORT_PHONE: v.optional(v.pipe(v.string(), v.regex(/^\+\d+$/))),
    /** The operator in a social network: the page, and the same in the network's own app. */
    SOCIAL_PAGE_URL: v.optional(address),
    SOCIAL_APP_URL: v.optional(address),
    STATUS_PAGE_URL: address,
    /** Store pages of the DNA app. */
    APP_STORE_URL: address,
    PLAY_STORE_URL: address,
    /** Store pages of the Care app. */
    CARE_APP_STORE_URL: address,
    CARE_PLAY_STORE_URL: address,
    /** Where phones get the app for video calls. */
    ZOOM_URL: address,
    CDN_URL: address,
    /** The service that plays the videos; no "/" at the end. */
    VIDEO_URL: address,
    /** And the pictures of those videos; no "/" at the end. */
    VIDEO_PICTURES_URL: address,
    /** No server is there: documents that came as a text seem to come from here, and so from nobody who is trusted. */
    DOCUMENT_URL: address,
    /** Categories of the shop whose pictures fill their cards to the edge. */
    EDGE_TO_EDGE_CATEGORIES: v.array(v.string()),
    /** Where card data becomes a token. */
    CARD_VAULT_URL: address,
    OMISE_PUBLIC_KEY: v.pipe(v.string(), v.nonEmpty()),
    ANALYTICS_ENABLED: v.boolean(),
    LOG_GROUP_NAME_ERROR: v.pipe(v.string(), v.nonEmpty()),
    /** Factor on the fixed waits; only a trial build in the browser sets it. */
    paceOfWaits: v.optional(v.number(), 1),
  }),
  v.check(
    ({ environment, ...values }) => environment === 'STAGING' || !Object.values(values).some(isUnencrypted),
    'In production every address is https',
  ),
)

export type BuildSettings = v.InferOutput<typeof settingsSchema>

let settings: BuildSettings | undefined

/** Sets flavour, environment and addresses. Refuses a configuration with a gap, so that no build guesses. */
export function installBuildSettings(configuration: unknown): void {
  settings = v.parse(settingsSchema, configuration)
}

/** What this build was made with. */
export function build(): BuildSettings {
  settings ??= v.parse(settingsSchema, buildConfiguration)
  return settings
}

/** Completes an address that can be relative to the operator's site. Null if it can't be read. */
export function absoluteAddress(address: string): string | null {
  const { BASE_URL } = build()
  return URL.canParse(address, BASE_URL) ? new URL(address, BASE_URL).href : null
}

export const AppConfig = {
  get appName(): AppName {
    return build().APP_NAME
  },
  get isDNA(): boolean {
    return build().APP_NAME === 'dna'
  },
  get isCare(): boolean {
    return build().APP_NAME === 'care'
  },
  get isProduction(): boolean {
    return build().environment === 'PRODUCTION'
  },
  get isStaging(): boolean {
    return build().environment === 'STAGING'
  },
  get isAnalyticsEnabled(): boolean {
    return build().ANALYTICS_ENABLED
  },
  /** The push topic that every signed-in member joins. */
  get ALL_MEMBERS_TOPIC(): string {
    return build().environment === 'PRODUCTION' ? 'all_members' : 'all_members_test'
  },
}

/** The tab that the dashboard opens when none is asked for. */
export const DEFAULT_DASHBOARD_TAB_INDEX = 0

/** Whether an origin, such as "https://host", is that of the operator's member site or API, Care site or shop. */
export function isOperatorSite(origin: string): boolean {
  const { BASE_URL, BASE_API_URL, BASE_CARE_URL, VELMOR_SHOP_WWW_URL } = build()
  return [BASE_URL, BASE_API_URL, BASE_CARE_URL, VELMOR_SHOP_WWW_URL].some((site) => new URL(site).origin === origin)
}

function isUnencrypted(value: unknown): boolean {
  return typeof value === 'string' && value.startsWith('http:')
}
