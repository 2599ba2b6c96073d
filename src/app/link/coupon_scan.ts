import { t } from 'i18next'
import { MarketplaceCouponRepository } from '../../api/shop/marketplace_coupon_repository'
import { SessionUpdated, sessionBloc } from '../../authentication/session_bloc'
import { userRepository } from '../../session/user_repository'
import type { RouteRequest } from '../../ui/navigation/navigation'
import { LinkError, shopWithError } from './link_target'

export async function scanCoupon(code: string | undefined, metadata: number | null): Promise<RouteRequest> {
  if (!code) throw new LinkError('code is null')
  if (userRepository.getToken() === null) {
    sessionBloc().add(new SessionUpdated({ couponCode: code }))
    return { route: '/dna-on-boarding-page', values: {} }
  }
  if (!userRepository.isGuest && userRepository.profileId === null) {
    sessionBloc().add(new SessionUpdated({ couponCode: code }))
    return { route: '/switch-profile', values: {} }
  }
  const { isSuccess, data, message } = await new MarketplaceCouponRepository().applyCoupon(code, metadata, 'DEEP_LINK')
  // Guests can open the coupon even if the server can't add it to their coupons.
  if (data?.couponCode && (isSuccess || userRepository.isGuest)) {
    return { route: '/marketplace/coupon-page', values: { couponCode: data.couponCode, hideBottomAction: false } }
  }
  if (isSuccess) throw new LinkError('couponCode is null')
  return shopWithError(t('link.couponError'), message?.replaceAll('Error: ', '') || t('link.invalidCoupon'))
}
