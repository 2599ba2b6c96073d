import * as v from 'valibot'
import { buildConfiguration } from '../platform/build_configuration'

export type AppName = 'dna' | 'care'

const address = v.pipe(v.string(), v.url())

const settingsSchema = v.pipe(
  v.object({
    environment: v.picklist(['PRODUCTION', 'STAGING']),
    APP_NAME: v.picklist(['dna', 'care']),
    /** Website for members. Must not end with "/". */
    BASE_URL: address,
    BASE_API_URL: v.pipe(address, v.endsWith('/')),
    BASE_CARE_URL: address,
    VELMOR_SHOP_WWW_URL: address,
    /** Web shop for customers in Indonesia. */
    INDONESIA_STORE_URL: address,
    /** Support chat in the messenger LINE. */
    LINE_URL: address,
    SUPPORT_PHONE: v.optional(v.pipe(v.string(), v.regex(/^\+\d+$/))),
    SOCIAL_PAGE_URL: v.optional(address),
    /** Opens `SOCIAL_PAGE_URL` in the app of the social network. */
    SOCIAL_APP_URL: v.optional(address),
    STATUS_PAGE_URL: address,
    APP_STORE_URL: address,
    PLAY_STORE_URL: address,
    CARE_APP_STORE_URL: address,
    CARE_PLAY_STORE_URL: address,
    /** Download page of the app for video calls. */
    ZOOM_URL: address,
    CDN_URL: address,
    /** Website of the video player. Must not end with "/". */
    VIDEO_URL: address,
    /** Base URL for the preview images of the videos. Must not end with "/". */
    VIDEO_PICTURES_URL: address,
    /**
     * Web views show HTML texts from the server as if they were a page at this URL. Don't use the URL of a real
     * website, because the HTML could read the cookies of this website.
     */
    DOCUMENT_URL: address,
    /** Shop categories whose product pictures fill the whole width of the card. */
    EDGE_TO_EDGE_CATEGORIES: v.array(v.string()),
    /** Service that exchanges card data for a payment token. */
    CARD_VAULT_URL: address,
    OMISE_PUBLIC_KEY: v.pipe(v.string(), v.nonEmpty()),
    ANALYTICS_ENABLED: v.boolean(),
    LOG_GROUP_NAME_ERROR: v.pipe(v.string(), v.nonEmpty()),
    /** Browser tests use this factor to shorten all fixed delays. */
    delayFactor: v.optional(v.number(), 1),
  }),
  v.check(
    ({ environment, ...values }) => environment === 'STAGING' || !Object.values(values).some(isUnencrypted),
    'Production builds must use https for all URLs',
  ),
)

export type BuildSettings = v.InferOutput<typeof settingsSchema>

let settings: BuildSettings | undefined

export function installBuildSettings(configuration: unknown): void {
  settings = v.parse(settingsSchema, configuration)
}

export function build(): BuildSettings {
  settings ??= v.parse(settingsSchema, buildConfiguration)
  return settings
}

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
  get ALL_MEMBERS_TOPIC(): string {
    return build().environment === 'PRODUCTION' ? 'all_members' : 'all_members_test'
  },
}

export const DEFAULT_DASHBOARD_TAB_INDEX = 0

export function isCompanySite(origin: string): boolean {
  const { BASE_URL, BASE_API_URL, BASE_CARE_URL, VELMOR_SHOP_WWW_URL } = build()
  return [BASE_URL, BASE_API_URL, BASE_CARE_URL, VELMOR_SHOP_WWW_URL].some((site) => new URL(site).origin === origin)
}

function isUnencrypted(value: unknown): boolean {
  return typeof value === 'string' && value.startsWith('http:')
}
