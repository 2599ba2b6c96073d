import { t } from 'i18next'
import type appTexts from '../../assets/translations/en/app.json'
import { languageCodeOf } from '../core/language'
import { otherApps } from '../platform/other_apps'
import { build } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { logError } from '../telemetry/error_log'
import { routeTable, screenWith } from '../ui/navigation/routes'
import { currentLanguage } from '../ui/texts'
import { webviewScreen } from './shell_routes'

declare module '../ui/navigation/navigation' {
  interface Routes {
    '/privacy-policy': object
    '/term-of-use': object
    '/terms-of-service': object
    '/delete-account': object
    /** Callers can pass a `language`, but the page always uses the language of the app. */
    '/manage-consent': { readonly language?: string }
    '/visit-store': object
    '/visit-store/shop': object
    '/visit-store/premium': object
    '/contact-us': object
    '/intro-dna': object
    '/care/payment-policy': object
    '/care/my-prescription': object
  }
}

const site = (page: string) => build().BASE_URL + page
const shop = (page: string) => build().VELMOR_SHOP_WWW_URL + page
const api = (page: string) => build().BASE_API_URL + page

export const webPageRoutes = routeTable(null, {
  '/privacy-policy': webPage('privacy_policy_page', 'privacyPolicy', () => site('/privacy')),
  '/term-of-use': webPage('term_of_use_page', 'termsOfService', () => site('/terms-of-service')),
  '/terms-of-service': webPage('term_of_service_page', 'termsOfService', () => site('/terms-of-service')),
  '/delete-account': webPage('delete_account_page', 'deleteAccount', () =>
    api(`users/request-delete-account/${currentLanguage()}`),
  ),
  '/manage-consent': webPage('manage_consent_page', 'manageConsent', () =>
    api(`users/account/consent/${currentLanguage()}`),
  ),
  '/visit-store': webPage('visit_store_page', 'store', () => shop('')),
  '/visit-store/shop': webPage('marketplace_page', 'marketplace', () => shop('/shop/')),
  '/visit-store/premium': webPage('visit_store_premium_page', 'premiumTest', () => shop('/product/premium-dna-test/')),
  '/contact-us': {
    ...webPage('contact_us_page', 'contactSupport', () => build().LINE_URL),
    onOpen: () => void otherApps.open(build().LINE_URL).catch(logError),
  },
  '/intro-dna': webPage('intro_dna_page', 'introToDna', () => site('/intro-mobile')),
  '/care/payment-policy': webPage('payment_policy_page', 'paymentPolicy', () =>
    api(`care/payment-policy/${currentLanguage()}`),
  ),
})

export const careWebPageRoutes = routeTable(null, {
  // Keep the misleading name `visit_store_page`, because analytics reports use it.
  '/care/my-prescription': webPage('visit_store_page', 'prescription', () =>
    api(`care/prescription/${languageCodeOf(currentLanguage())}/${userRepository.careMemberId}`),
  ),
})

function webPage(screenName: string, title: keyof typeof appTexts.webPages, address: () => string) {
  return { screenName, screen: screenWith(webviewScreen, () => ({ url: address(), title: t(`webPages.${title}`) })) }
}
