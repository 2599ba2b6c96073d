import { routeTable } from '../../ui/navigation/routes'
import type { RegisterPageArgument, RegisterPageArguments } from './route_arguments'
import { accountTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/login': {
      readonly email?: string | null
      readonly from?: string
      readonly signInWithVelmorDNA?: boolean
      /** Opens the next page after the sign-in. Defaults to the profile selection. */
      readonly onLoginSuccess?: () => void
    }
    '/forgot-password': { readonly email?: string | null }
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
    /** True if the user has saved a region or language. */
    '/change-region-and-language': true
  }
}

export const accountRoutes = routeTable(accountTexts, {
  '/login': {
    screenName: 'login_page',
    screen: () => import('./login/login_page').then((file) => file.LoginPage),
    fromOutside: { email: 'text', from: 'text', signInWithVelmorDNA: 'bool' },
  },
  '/forgot-password': {
    screenName: 'forgot_password_page',
    screen: () => import('./forgot_password/forgot_password_page').then((file) => file.ForgotPasswordPage),
  },
  '/forgot-password-success': {
    screenName: 'forget_password_success_page',
    screen: () => import('./forgot_password/forgot_password_success').then((file) => file.ForgotPasswordSuccess),
    fromOutside: { email: 'text' },
  },
  '/reset-password': {
    screenName: 'reset_password_page',
    screen: () => import('./reset_password/reset_password_page').then((file) => file.ResetPasswordPage),
    fromOutside: 'never',
  },
  '/verify-account': {
    screenName: 'verify_account_page',
    screen: () => import('./verify_account/verify_account_page').then((file) => file.VerifyAccountPage),
    fromOutside: { email: 'text' },
  },
  '/confirm-email': {
    screenName: 'confirm_email_page',
    screen: () => import('./confirm_email/confirm_email_page').then((file) => file.ConfirmEmailPage),
    fromOutside: 'never',
  },
  '/register': {
    screenName: 'register_page',
    screen: () => import('./register/register_page').then((file) => file.RegisterPage),
    fromOutside: { campaignId: 'int', signUpMethod: 'text' },
  },
  '/register-success': {
    screenName: 'register_success_page',
    screen: () => import('./register/register_success').then((file) => file.RegisterSuccess),
  },
  '/current-password': {
    screenName: 'enter_current_password_page',
    screen: () => import('./change_password/current_password_page').then((file) => file.CurrentPasswordPage),
  },
  '/change-password': {
    screenName: 'change_password_page',
    screen: () => import('./change_password/change_password_page').then((file) => file.ChangePasswordPage),
    fromOutside: 'never',
  },
  '/change-language': {
    screenName: 'change_language_page',
    screen: () => import('./change_language/change_language_page').then((file) => file.ChangeLanguagePage),
  },
  '/change-region-and-language': {
    screenName: 'change_region_and_language_page',
    screen: () =>
      import('./change_language/change_region_and_language_page').then((file) => file.ChangeRegionAndLanguage),
  },
})

export const accountCareRoutes = routeTable(accountTexts, {
  '/register-v2': {
    screenName: '/register-v2',
    screen: () => import('./voucher_sign_up/voucher_sign_up_page').then((file) => file.RegisterPageV2),
    fromOutside: 'never',
  },
})
