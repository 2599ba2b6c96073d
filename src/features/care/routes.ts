import { userRepository } from '../../session/user_repository'
import { routeTable } from '../../ui/navigation/routes'
import type {
  CareAppointmentPageArguments,
  CareCalendarEditArguments,
  CareCalendarPageArguments,
  CareConsultPaymentSuccessPageArguments,
  CarePaymentPageArguments,
  CareSelectPackagePageArguments,
  CareSubscriptionPageArguments,
  CareSubscriptionRedeemCodeSuccessPageArguments,
  CareSubscriptionSuccessPageArguments,
} from './route_arguments'
import { careTexts } from './texts'

/** `from` is the name of the page that opened the quiz. */
type QuizOrigin = { readonly from?: string }

declare module '../../ui/navigation/navigation' {
  interface Routes {
    /** `enabled` has no effect, but links can contain it. */
    '/care-landing-page': { readonly enabled?: boolean }
    '/care_landing_page': { readonly enabled?: boolean }
    '/care/quiz-start': QuizOrigin
    '/care/quiz-continue': QuizOrigin
    '/care/quiz-take-a-quiz': QuizOrigin
    '/care/quiz-have-dna-result': object
    '/care/quiz-show-dna-result-page': QuizOrigin
    '/care/quiz-do-not-have-dna-page': QuizOrigin
    '/care/quiz': QuizOrigin
    '/care/redeem-activation-code': object
    '/care-select-package': CareSelectPackagePageArguments
    '/care-subscription': CareSubscriptionPageArguments
    '/care-subscription-success': CareSubscriptionSuccessPageArguments
    '/care-subscription-redeem-code-success': CareSubscriptionRedeemCodeSuccessPageArguments
    '/care-payment': CarePaymentPageArguments
    '/care-consul-payment': { readonly packageKey: string }
    '/care-consult-payment-success': CareConsultPaymentSuccessPageArguments
    '/care-tracking': { readonly cycleId?: number | null }
    '/care-appointment': CareAppointmentPageArguments
    '/care_activity_page': object
    '/care-setting-shipping-address': object
    '/care-setting-change-payment-method': object
    '/care-vitamin-schedule-page': CareCalendarPageArguments
    '/care-calendar-edit-page': CareCalendarEditArguments
  }
  interface RouteResults {
    /** Returned if the start date of the cycle may have changed. */
    '/care-calendar-edit-page': true
    /** Returned if the member has saved a new card. */
    '/care-setting-change-payment-method': true
  }
}

const landingPage = {
  screenName: 'care_landing_page',
  screen: () => import('./landing/care_landing_page').then((file) => file.CareLandingPage),
}

export const careRoutes = routeTable(careTexts, { '/care-landing-page': landingPage })

export const careOnlyRoutes = routeTable(careTexts, {
  '/care_landing_page': landingPage,
  '/care/quiz-start': {
    screenName: 'quiz_start_page',
    screen: () => import('./quiz_entry/care_quiz_start_page').then((file) => file.CareQuizStartPage),
    fromOutside: { from: 'text' },
  },
  '/care/quiz-continue': {
    screenName: 'quiz_continue_page',
    screen: () => import('./quiz_entry/care_quiz_continue_page').then((file) => file.CareQuizContinuePage),
    fromOutside: { from: 'text' },
  },
  '/care/quiz-take-a-quiz': {
    screenName: ({ from }) => (from ? 'care_take_quiz_page' : 'quiz_take_a_quiz_page'),
    screen: () => import('./quiz_entry/care_take_quiz_page').then((file) => file.CareTakeQuizPage),
  },
  '/care/quiz-have-dna-result': {
    screenName: 'quiz_have_dna_result_page',
    screen: () => import('./quiz_entry/care_quiz_have_dna_result_page').then((file) => file.CareQuizHaveDNAResultPage),
  },
  '/care/quiz-show-dna-result-page': {
    screenName: 'quiz_show_dna_result_page',
    screen: () => import('./dna_result/care_quiz_show_dna_result_page').then((file) => file.CareQuizShowDnaResultPage),
    fromOutside: { from: 'text' },
    redirect: () => {
      if (userRepository.token === null) return '/login'
      return userRepository.kitId === null ? '/care/quiz-do-not-have-dna-page' : undefined
    },
  },
  '/care/quiz-do-not-have-dna-page': {
    screenName: 'quiz_do_not_have_dna_page',
    screen: () => import('./quiz_entry/care_quiz_do_not_have_dna_page').then((file) => file.CareQuizDoNotHaveDNAPage),
  },
  '/care/quiz': {
    screenName: 'quiz_page',
    screen: () => import('./quiz/care_quiz_page').then((file) => file.CareQuizPage),
    fromOutside: { from: 'text' },
  },
  '/care/redeem-activation-code': {
    screenName: 'redeem_activation_code_page',
    screen: () => import('./vouchers/redeem_activation_code_page').then((file) => file.RedeemActivationCodePage),
  },
  // Analytics counts this page and the landing page as the same screen.
  '/care-select-package': {
    screenName: 'care_landing_page',
    screen: () => import('./packages/care_select_package_page').then((file) => file.CareSelectPackagePage),
    fromOutside: { from: 'text' },
    redirect: () => (userRepository.token === null ? '/care/quiz-start' : undefined),
  },
  '/care-subscription': {
    screenName: 'care_subscription_page',
    screen: () => import('./checkout/care_subscription_page').then((file) => file.CareSubscriptionPage),
    fromOutside: 'never',
  },
  '/care-subscription-success': {
    screenName: 'care_subscription_success_page',
    screen: () => import('./receipts/care_subscription_success_page').then((file) => file.CareSubscriptionSuccessPage),
    fromOutside: 'never',
  },
  '/care-subscription-redeem-code-success': {
    screenName: 'care_subscription_redeem_code_success_page',
    screen: () =>
      import('./receipts/care_subscription_redeem_code_success_page').then(
        (file) => file.CareSubscriptionRedeemCodeSuccessPage,
      ),
    fromOutside: 'never',
  },
  '/care-payment': {
    screenName: 'care_payment_page',
    screen: () => import('./bill_payment/care_payment_page').then((file) => file.CarePaymentPage),
    fromOutside: 'never',
  },
  '/care-consul-payment': {
    screenName: 'care_consult_payment_page',
    screen: () =>
      import('./consultation_payment/care_consult_payment_page').then((file) => file.CareConsultPaymentPage),
    fromOutside: { packageKey: 'required text' },
  },
  '/care-consult-payment-success': {
    screenName: 'care_consult_payment_success_page',
    screen: () =>
      import('./consultation_payment/care_consult_payment_success_page').then(
        (file) => file.CareConsultPaymentSuccessPage,
      ),
    fromOutside: 'never',
  },
  '/care-tracking': {
    screenName: 'care_tracking_page',
    screen: () => import('./history/care_subscription_history_page').then((file) => file.CareSubscriptionHistory),
    fromOutside: { cycleId: 'int' },
  },
  '/care-appointment': {
    screenName: 'care_appointment_page',
    screen: () => import('./appointment/care_appointment_page').then((file) => file.CareAppointmentPage),
    fromOutside: { onlyBooking: 'bool', bookFreeConsult: 'bool', onlySurvey: 'bool' },
  },
  '/care-setting-shipping-address': {
    screenName: 'care_setting_shipping_address',
    screen: () => import('./subscription/edit_shipping_address_page').then((file) => file.EditShippingAddressPage),
    fromOutside: 'never',
  },
  '/care-setting-change-payment-method': {
    screenName: 'care_setting_change_payment_method',
    screen: () => import('./subscription/change_payment_method_page').then((file) => file.ChangePaymentMethodPage),
    fromOutside: 'never',
  },
  '/care_activity_page': {
    screenName: 'care_activity_page',
    screen: () => import('./activity/care_activity_page').then((file) => file.CareActivityPage),
  },
  '/care-vitamin-schedule-page': {
    screenName: 'care_vitamin_schedule_page',
    screen: () => import('./calendar/care_vitamin_schedule_page').then((file) => file.CareVitaminSchedulePage),
    fromOutside: { cycleId: 'int', day: 'int' },
    ifArgumentsMissing: 'fails',
  },
  '/care-calendar-edit-page': {
    screenName: 'care-calendar-edit-page-view',
    screen: () => import('./calendar/care_calendar_edit_page').then((file) => file.CareCalendarEditPage),
    fromOutside: 'never',
  },
})
