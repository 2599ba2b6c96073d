import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import {
  type CouponData,
  expiryOf,
  hasLabel,
  isExpired,
  isForCart,
  isProfileCouponExpired,
  shouldShowCountdown,
} from '../../../api/shop/coupon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space, touchTarget } from '../../../ui/theme'
import { TapArea } from '../tap_area'
import { CouponClaimButton, CouponDisabledButton } from './coupon_buttons'
import { CouponAppliedOn, CouponCountdownTimer, CouponExpireDate } from './coupon_expire_date'
import { CouponLabel } from './coupon_label'
import { CouponThumbnail, useThumbnailWidth } from './coupon_thumbnail'

interface CouponItemProps {
  readonly coupon: CouponData
  readonly onPress: () => void
  readonly onClaim?: () => void
  readonly onUse?: () => void
  /** Called when a redeemed coupon expires. */
  readonly onCountDownEnd?: () => void
}

export function CouponItem({ coupon, onPress, onClaim, onUse, onCountDownEnd }: CouponItemProps) {
  const thumbnailWidth = useThumbnailWidth()
  const { shortName, shortDescription, label } = coupon.detail ?? {}
  const isFaded =
    isExpired(coupon) || isProfileCouponExpired(coupon) || coupon.status === 'EXPIRED' || coupon.status === 'COMPLETED'
  const faded = isFaded && styles.faded
  return (
    <TapArea onPress={onPress} style={[AppBoxDecoration.card, styles.card, { minHeight: thumbnailWidth }]}>
      <CouponThumbnail url={coupon.detail?.thumbnail ?? null} width={thumbnailWidth} isFaded={isFaded} />
      <View style={styles.texts}>
        <Tappable role="button" aria-label={shortName ?? ''} onPress={onPress}>
          <Text kind="subheadline" lines={2} style={[styles.name, faded]}>
            {shortName ?? ''}
          </Text>
        </Tappable>
        <Text kind="caption" color="textSoft" lines={coupon.detail && hasLabel(coupon.detail) ? 2 : 3} style={faded}>
          {shortDescription ?? ''}
        </Text>
        <CouponLabel label={isFaded && label ? { ...label, color: '29BCB2' } : (label ?? null)} />
        <View style={styles.end}>
          <View style={styles.date}>
            <BottomLine coupon={coupon} onCountDownEnd={onCountDownEnd} />
          </View>
          <Action coupon={coupon} onClaim={onClaim} onUse={onUse} />
        </View>
      </View>
    </TapArea>
  )
}

function BottomLine({ coupon, onCountDownEnd }: Pick<CouponItemProps, 'coupon' | 'onCountDownEnd'>) {
  const { status, user, couponExpiredAt, profileCouponExpiredAt } = coupon
  const color = colors.textSoft
  if (status === 'COMPLETED' && user?.completedAt) return <CouponAppliedOn date={user.completedAt} />
  if (profileCouponExpiredAt && isProfileCouponExpired(coupon)) {
    return <CouponExpireDate date={profileCouponExpiredAt} color={color} />
  }
  if (couponExpiredAt && isExpired(coupon)) return <CouponExpireDate date={couponExpiredAt} color={color} />
  if (status === 'FULLY_CLAIMED' || status === 'FULLY_REDEEMED') return null
  if (status === 'REDEEMED' && profileCouponExpiredAt && shouldShowCountdown(coupon)) {
    return <CouponCountdownTimer end={profileCouponExpiredAt} onEnd={onCountDownEnd} />
  }
  const end = expiryOf(coupon)
  return end && <CouponExpireDate date={end} color={color} />
}

function Action({ coupon, onClaim, onUse }: Pick<CouponItemProps, 'coupon' | 'onClaim' | 'onUse'>) {
  const { t } = useTranslation()
  const { status, detail } = coupon
  const name = detail?.shortName ?? ''
  if (isForCart(coupon)) return null
  if (status === 'CLAIMABLE') return <CouponClaimButton isClaimed={false} name={name} onPress={onClaim} />
  if (status === 'CLAIMED') return <CouponClaimButton isClaimed name={name} onPress={onUse} />
  if (status === 'FULLY_CLAIMED') return <CouponDisabledButton text={t('marketplaceMyCouponsPage.fullyClaimed')} />
  if (status === 'FULLY_REDEEMED') return <CouponDisabledButton text={t('marketplaceMyCouponsPage.fullyRedeemed')} />
  if (isExpired(coupon) || isProfileCouponExpired(coupon)) {
    return <CouponDisabledButton text={t('marketplaceMyCouponsPage.expired')} />
  }
  return null
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', overflow: 'hidden' },
  // No bottom padding, because the button already has space around it.
  texts: { flex: 1, paddingHorizontal: 12, paddingTop: space.s },
  name: { fontWeight: '600' },
  faded: { color: '#6B7674' },
  end: { flexGrow: 1, minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  date: { flex: 1 },
})
