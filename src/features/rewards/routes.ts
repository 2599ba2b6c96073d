import { userRepository } from '../../session/user_repository'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { routeTable } from '../../ui/navigation/routes'
import type { CoinsExchangeCompletePageArguments } from './route_arguments'
import { rewardsTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/referral-page': object
    '/history-of-invitations-page': object
    '/velmor-coins-page': object
    '/velmor-coins-history-page': object
    '/reward-detail-page': { readonly id?: number }
    '/reward-checkout-page': { readonly id?: number }
    '/coins-exchange-complete-page': CoinsExchangeCompletePageArguments
    '/my-qr-korva': { readonly fromDeepLink?: boolean }
  }
}

/** Sends guests to the coins page, which asks them to sign in. */
const redirectGuests = () => (userRepository.isGuest ? '/velmor-coins-page' : undefined)

export const rewardsRoutes = routeTable(rewardsTexts, {
  '/referral-page': {
    screenName: 'referral_page',
    screen: () => import('./referral/referral_page').then((file) => file.Referral),
    redirect: redirectGuests,
  },
  '/history-of-invitations-page': {
    screenName: 'history_of_invitations_page',
    screen: () => import('./invitations/history_of_invitations_page').then((file) => file.HistoryOfInvitations),
    redirect: redirectGuests,
  },
  // Keep the typo "vemor", because analytics reports use these screen names.
  '/velmor-coins-page': {
    screenName: 'vemor_coins_page',
    screen: () => import('./coins/velmor_coins_page').then((file) => file.VelmorCoins),
  },
  '/velmor-coins-history-page': {
    screenName: 'vemor_coins_history_page',
    screen: () => import('./coin_history/velmor_coins_history_page').then((file) => file.VelmorCoinsHistory),
    redirect: redirectGuests,
  },
  '/reward-detail-page': {
    screenName: 'reward_detail_page',
    screen: () => import('./reward/reward_detail_page').then((file) => file.RewardDetail),
    fromOutside: { id: 'int' },
    redirect: redirectGuests,
  },
  '/reward-checkout-page': {
    screenName: 'reward_checkout_page',
    screen: () => import('./reward/reward_checkout_page').then((file) => file.RewardCheckout),
    fromOutside: { id: 'int' },
    redirect: redirectGuests,
  },
  '/coins-exchange-complete-page': {
    screenName: 'coins_exchange_complete_page',
    screen: () =>
      import('./exchange_complete/coins_exchange_complete_page').then((file) => file.CoinsExchangeCompletePage),
    fromOutside: 'never',
  },
  '/my-qr-korva': {
    screenName: 'my_qr_korva_page',
    screen: () => import('./my_qr_korva/my_qr_korva').then((file) => file.MyQRKORVA),
    fromOutside: { fromDeepLink: 'bool' },
    onOpen: () => void analyticsRepository.logOpenMyQRCodeEvent(),
  },
})
