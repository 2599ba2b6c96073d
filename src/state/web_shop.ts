import { build } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { launchUrl } from './launch_url'

/** Customers in Indonesia buy in the company's web shop, not in the app. */
export const isWebShopCustomer = (): boolean => userRepository.region === 'ID'

export function openWebShop(): Promise<void> {
  return launchUrl(build().INDONESIA_STORE_URL)
}
