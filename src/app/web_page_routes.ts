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
  '/privacy-policy': webPage('privacy_policy_page', 'settingPage.menu.privacyPolicy', () => site('/privacy')),
  '/term-of-use': webPage('term_of_use_page', 'settingPage.menu.termsOfService', () => site('/terms-of-service')),
  '/terms-of-service': webPage('term_of_service_page', 'settingPage.menu.termsOfService', () =>
    site('/terms-of-service'),
  ),
  '/delete-account': webPage('delete_account_page', 'settingPage.menu.deleteAccount', () =>
    api(`users/request-delete-account/${currentLanguage()}`),
  ),
  '/manage-consent': webPage('manage_consent_page', 'settingPage.menu.manageConsent', () =>
    api(`users/account/consent/${currentLanguage()}`),
  ),
  '/visit-store': webPage('visit_store_page', 'webPages.store', () => shop('')),
  '/visit-store/shop': webPage('marketplace_page', 'webPages.marketplace', () => shop('/shop/')),
  '/visit-store/premium': webPage('visit_store_premium_page', 'webPages.premiumTest', () =>
    shop('/product/premium-dna-test/'),
  ),
  '/contact-us': {
    ...webPage('contact_us_page', 'settingPage.menu.contactSupport', () => build().LINE_URL),
    onOpen: () => void otherApps.open(build().LINE_URL).catch(logError),
  },
  '/intro-dna': webPage('intro_dna_page', 'webPages.introToDna', () => site('/intro-mobile')),
  '/care/payment-policy': webPage('payment_policy_page', 'paymentPolicyPage.title', () =>
    api(`care/payment-policy/${currentLanguage()}`),
  ),
})

export const careWebPageRoutes = routeTable(null, {
  // Keep the misleading name `visit_store_page`, because analytics reports use it.
  '/care/my-prescription': webPage('visit_store_page', 'prescriptionPage.title', () =>
    api(`care/prescription/${languageCodeOf(currentLanguage())}/${userRepository.careMemberId}`),
  ),
})

type Title =
  | `webPages.${keyof typeof appTexts.webPages}`
  | `settingPage.menu.${keyof typeof appTexts.settingPage.menu}`
  | 'paymentPolicyPage.title'
  | 'prescriptionPage.title'

function webPage(screenName: string, title: Title, address: () => string) {
  return { screenName, screen: screenWith(webviewScreen, () => ({ url: address(), title: t(title) })) }
}
