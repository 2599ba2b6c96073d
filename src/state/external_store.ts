import { build } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { launchUrl } from './launch_url'

/** In Indonesia the shop is a site of its own, which opens in place of the shop in the app. */
export function isShopElsewhere(): boolean {
  return userRepository.region === 'ID'
}

export function openExternalStore(): Promise<void> {
  return launchUrl(`${build().VELMOR_SHOP_WWW_URL}/shop/`)
}
