import type { Account } from '../../api/accounts/account'
import { userRepository } from '../../session/user_repository'
import { openTab } from '../../ui/navigation/go_home'
import { routeTable } from '../../ui/navigation/routes'
import type { ShippingAddressPageArguments, ShippingAddressPageResult } from './route_arguments'
import { profileTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/profile': object
    '/edit-profile': object
    '/switch-profile': { readonly from?: string }
    '/setting': object
    '/shipping-address': ShippingAddressPageArguments
    '/registerProfile': object
  }
  interface RouteResults {
    /** True if the user has switched to another profile. */
    '/switch-profile': true
    '/edit-profile': Account
    /** True if the user wants to open the subscription tab. */
    '/setting': true
    '/shipping-address': ShippingAddressPageResult
  }
}

const loginForGuests = () => (userRepository.token === null ? '/login' : undefined)

export const profileRoutes = routeTable(profileTexts, {
  '/profile': { run: () => openTab('profile') },
  '/edit-profile': {
    screenName: 'edit_profile_page',
    screen: () => import('./edit_profile/edit_profile_page').then((file) => file.EditProfile),
    redirect: loginForGuests,
  },
  '/switch-profile': {
    screenName: 'switch_profile_page',
    screen: () => import('./switch_profile/switch_profile_page').then((file) => file.SwitchProfilePage),
    transition: 'fullScreenDialog',
    fromOutside: { from: 'text' },
    redirect: loginForGuests,
  },
  '/setting': {
    screenName: 'setting_page',
    screen: () => import('./setting/setting_page').then((file) => file.SettingPage),
    redirect: () => (userRepository.getToken() === null ? '/login' : undefined),
  },
  '/shipping-address': {
    screenName: 'marketplace/shipping_address_page',
    screen: () => import('./shipping_address/shipping_address_page').then((file) => file.ShippingAddressPage),
  },
})

export const profileCareRoutes = routeTable(profileTexts, {
  '/registerProfile': {
    screenName: 'register_profile_page',
    screen: () => import('./register_profile/register_profile_page').then((file) => file.RegisterProfilePage),
    redirect: loginForGuests,
  },
})
