import type { AppName, BuildSettings } from '../src/session/build_settings'

export function siteOf(app: AppName, port: number): string {
  return `http://${app === 'care' ? 'care.localhost' : '127.0.0.1'}:${port}`
}

export function buildSettings(port: number, app: AppName, delayFactor = 1): BuildSettings {
  const companySite = siteOf('dna', port)
  return {
    environment: 'STAGING',
    APP_NAME: app,
    BASE_URL: companySite,
    BASE_API_URL: `${companySite}/api/`,
    BASE_CARE_URL: siteOf('care', port),
    VELMOR_SHOP_WWW_URL: `${companySite}/shop`,
    INDONESIA_STORE_URL: `${companySite}/shop/shop/`,
    LINE_URL: `http://foreign.localhost:${port}/line`,
    SUPPORT_PHONE: '+6620000000',
    SOCIAL_PAGE_URL: `http://foreign.localhost:${port}/social`,
    SOCIAL_APP_URL: 'fb://page/velmor',
    STATUS_PAGE_URL: `${companySite}/status/`,
    APP_STORE_URL: `http://foreign.localhost:${port}/app-store`,
    PLAY_STORE_URL: `http://foreign.localhost:${port}/play-store`,
    CARE_APP_STORE_URL: `http://foreign.localhost:${port}/app-store/care`,
    CARE_PLAY_STORE_URL: `http://foreign.localhost:${port}/play-store/care`,
    ZOOM_URL: `http://foreign.localhost:${port}/zoom`,
    CDN_URL: `${companySite}/cdn`,
    VIDEO_URL: `${companySite}/video`,
    VIDEO_PICTURES_URL: `${companySite}/cdn/videos`,
    DOCUMENT_URL: `http://document.localhost:${port}/`,
    EDGE_TO_EDGE_CATEGORIES: ['Velmor DNA', 'Velmor Care'],
    CARD_VAULT_URL: `${companySite}/vault`,
    OMISE_PUBLIC_KEY: 'pkey_of_the_sandbox',
    ANALYTICS_ENABLED: true,
    LOG_GROUP_NAME_ERROR: `/app/velmor${app}/sandbox/error`,
    delayFactor,
  }
}
