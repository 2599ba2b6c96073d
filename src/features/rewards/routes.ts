import { notBuilt } from '../../ui/navigation/not_built'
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

export const rewardsRoutes = routeTable(rewardsTexts, {
  '/referral-page': { screenName: 'referral_page', screen: notBuilt },
  '/history-of-invitations-page': { screenName: 'history_of_invitations_page', screen: notBuilt },
  // Analytics has known these two by this spelling from the start.
  '/velmor-coins-page': { screenName: 'vemor_coins_page', screen: notBuilt },
  '/velmor-coins-history-page': { screenName: 'vemor_coins_history_page', screen: notBuilt },
  '/reward-detail-page': { screenName: 'reward_detail_page', screen: notBuilt, fromOutside: { id: 'int' } },
  '/reward-checkout-page': { screenName: 'reward_checkout_page', screen: notBuilt, fromOutside: { id: 'int' } },
  '/coins-exchange-complete-page': {
    screenName: 'coins_exchange_complete_page',
    screen: notBuilt,
    fromOutside: 'never',
  },
  '/my-qr-korva': { screenName: 'my_qr_korva_page', screen: notBuilt, fromOutside: { fromDeepLink: 'bool' } },
})
