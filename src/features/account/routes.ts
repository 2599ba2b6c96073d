import { notBuilt } from '../../ui/not_built'
import { routeTable } from '../../ui/routes'
import type { RegisterPageArgument, RegisterPageArguments } from './route_arguments'
import { accountTexts } from './texts'

declare module '../../ui/navigation' {
  interface Routes {
    '/login': {
      readonly email?: string | null
      readonly from?: string
      readonly signInWithVelmorDNA?: boolean
      readonly onLoginSuccess?: () => void
    }
    '/forgot-password': object
    '/forgot-password-success': { readonly email?: string }
    '/reset-password': { readonly token: string }
    '/verify-account': { readonly email?: string | null }
    '/confirm-email': { readonly uri?: string }
    '/register': RegisterPageArguments
    '/register-success': object
    '/register-v2': RegisterPageArgument
    '/current-password': object
    '/change-password': { readonly currentPassword: string }
    '/change-language': object
    '/change-region-and-language': object
  }
  interface RouteResults {
    /** The region or the language is another one now. */
    '/change-region-and-language': true
  }
}

export const accountRoutes = routeTable(accountTexts, {
  '/login': {
    screenName: 'login_page',
    screen: notBuilt,
    fromOutside: { email: 'text', from: 'text', signInWithVelmorDNA: 'bool' },
  },
  '/forgot-password': { screenName: 'forgot_password_page', screen: notBuilt },
  '/forgot-password-success': {
    screenName: 'forget_password_success_page',
    screen: notBuilt,
    fromOutside: { email: 'text' },
  },
  '/reset-password': { screenName: 'reset_password_page', screen: notBuilt, fromOutside: 'never' },
  '/verify-account': { screenName: 'verify_account_page', screen: notBuilt, fromOutside: { email: 'text' } },
  '/confirm-email': { screenName: 'confirm_email_page', screen: notBuilt, fromOutside: 'never' },
  '/register': {
    screenName: 'register_page',
    screen: notBuilt,
    fromOutside: { campaignId: 'int', signUpMethod: 'text' },
  },
  '/register-success': { screenName: 'register_success_page', screen: notBuilt },
  '/current-password': { screenName: 'enter_current_password_page', screen: notBuilt },
  '/change-password': { screenName: 'change_password_page', screen: notBuilt, fromOutside: 'never' },
  '/change-language': { screenName: 'change_language_page', screen: notBuilt },
  '/change-region-and-language': { screenName: 'change_region_and_language_page', screen: notBuilt },
})

export const accountCareRoutes = routeTable(accountTexts, {
  '/register-v2': { screenName: '/register-v2', screen: notBuilt, fromOutside: 'never' },
})
