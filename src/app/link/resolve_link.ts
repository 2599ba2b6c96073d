import { parseWholeNumber } from '../../core/number_format'
import { AppConfig } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import type { RouteRequest } from '../../ui/navigation/navigation'
import type { AppLink } from '../app_link'
import { type CareActivation, prepareCareActivation } from './care_activation'
import { scanCoupon } from './coupon_scan'
import { dashboard, LinkError } from './link_target'
import { openReport } from './open_report'
import { updateCart } from './update_cart'

export async function resolveLink(link: AppLink): Promise<RouteRequest | CareActivation> {
  const { segments, queryParameters } = link
  const [topic, code] = segments
  if (AppConfig.isCare && topic === 'care-register') return prepareCareActivation(code)
  if (AppConfig.isDNA && topic === 'coupon-scan') return scanCoupon(code, parseWholeNumber(queryParameters.metadata))
  if (userRepository.getToken() === null) return { route: '/login', values: {} }
  return screenOfBothApps(link) ?? (AppConfig.isDNA ? screenOfDna(link) : screenOfCare(link))
}

function screenOfBothApps({ segments, queryParameters }: AppLink): RouteRequest | null {
  const [topic, detail] = segments
  switch (topic) {
    case 'dashboard':
      return dashboard(parseWholeNumber(detail) ?? 0)
    case 'feed':
      return detail ? { route: '/feed', values: { id: detail } } : dashboard('feed')
    case 'forgot-password':
      return { route: '/forgot-password', values: {} }
    case 'vitamin-calendar': {
      const cycleId = parseWholeNumber(detail)
      if (cycleId === null) throw new LinkError('The cycle is not a number')
      const [day = -1] = Object.values(queryParameters).flatMap((value) => parseWholeNumber(value) ?? [])
      return { route: '/care-vitamin-schedule-page', values: { cycleId, day } }
    }
    default:
      return null
  }
}

function screenOfCare({ segments }: AppLink): RouteRequest {
  return segments[0] === 'care-select-package' ? { route: '/care-select-package', values: {} } : dashboard('care')
}

function screenOfDna(link: AppLink): RouteRequest | Promise<RouteRequest> {
  const [topic, detail, more] = link.segments
  switch (topic) {
    case 'marketplace':
      return screenOfShop(link)
    case 'coupon': {
      const couponCode = link.segments.slice(1).at(-1)
      if (!couponCode) return dashboard('marketplace')
      return { route: '/marketplace/coupon-page', values: { couponCode, hideBottomAction: false } }
    }
    case 'my-coupons':
      return { route: '/marketplace/my-coupons', values: {} }
    case 'report':
      return openReport(detail, more)
    case 'upgrade-package':
      return { route: '/upgrade-package', values: {} }
    case 'refer-friends':
      return userRepository.isGuest ? dashboard('report') : { route: '/referral-page', values: {} }
    case 'my-qr-korva':
      if (userRepository.isGuest || !userRepository.kitCode) return dashboard('profile')
      return { route: '/my-qr-korva', values: { fromDeepLink: true } }
    case 'velmor-scan':
      return { route: '/velmor-scan', values: { fromDeepLink: true, selectedPackage: detail === 'package' } }
    case 'velmor-coins-page':
      return { route: '/velmor-coins-page', values: {} }
    default:
      return dashboard('report')
  }
}

function screenOfShop({ segments, queryParameters }: AppLink): RouteRequest | Promise<RouteRequest> {
  const [, topic, ...others] = segments
  const productKey = others.at(-1)
  if (topic === 'cart') return { route: '/marketplace/cart', values: { fromDeepLink: true } }
  if (topic === 'update-cart') return updateCart(queryParameters.products)
  const isProduct = topic?.startsWith('product') && productKey && parseWholeNumber(productKey) === null
  return isProduct ? { route: '/marketplace/product', values: { productKey } } : dashboard('marketplace')
}
