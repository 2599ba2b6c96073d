import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, View } from 'react-native'
import type { CouponData } from '../../../api/shop/coupon'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { reportCrash } from '../../../telemetry/error_log'
import { push } from '../../../ui/navigation/navigation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { TextPlaceholder } from '../../../ui/text_placeholder'
import { colors, radius, space } from '../../../ui/theme'
import { NewCouponLabel } from '../coupon/coupon_label'
import { SectionHeading } from './section_heading'

export function MarketplaceCouponBar({ coupons }: { readonly coupons: readonly CouponData[] }) {
  const { t } = useTranslation()
  function openAll(): void {
    void analyticsRepository.logViewAllCouponsEvent()
    void push('/marketplace/my-coupons')
  }
  return (
    <View>
      <SectionHeading
        title={t('marketplacePage.coupon')}
        link={{ label: t('marketplacePage.all'), onPress: openAll }}
      />
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.coupons}>
        {coupons.length === 0 && [0, 1].map((index) => <CouponPlaceholder key={index} />)}
        {coupons.map((coupon) => (
          <MarketplaceCouponItem key={coupon.couponId} coupon={coupon} />
        ))}
      </ScrollView>
    </View>
  )
}

function MarketplaceCouponItem({ coupon }: { readonly coupon: CouponData }) {
  const { highlightName, shortDescription, thumbnail, label } = coupon.detail ?? {}
  return (
    <Tappable
      role="button"
      aria-label={[highlightName, shortDescription, label?.text].filter(Boolean).join(', ')}
      onPress={() => openCoupon(coupon)}
      style={styles.coupon}
    >
      <View style={styles.picture}>
        {thumbnail && <NetworkImage url={thumbnail} width="100%" height="100%" placeholder={null} />}
      </View>
      <View style={styles.texts}>
        <Text kind="footnote" lines={2} style={styles.name}>
          {highlightName ?? ''}
        </Text>
        <Text kind="badge" color="textSoft" lines={2} style={styles.description}>
          {shortDescription ?? ''}
        </Text>
        <NewCouponLabel label={label ?? null} />
      </View>
    </Tappable>
  )
}

const CouponPlaceholder = () => (
  <View style={styles.coupon} aria-hidden testID="waiting_coupon">
    <View style={styles.picture} />
    <View style={styles.texts}>
      <TextPlaceholder width="90%" height={18} />
      <TextPlaceholder width="60%" height={14} />
    </View>
  </View>
)

function openCoupon({ couponCode, memberProfileCouponId: mpcId }: CouponData): void {
  if (couponCode === null) reportCrash('Coupon code is null')
  else void push('/marketplace/coupon-page', { couponCode, mpcId, hideBottomAction: false })
}

const styles = StyleSheet.create({
  coupons: { gap: space.s, paddingHorizontal: space.m, paddingVertical: space.xs },
  coupon: {
    width: 232,
    minHeight: 96,
    flexDirection: 'row',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  picture: { width: 80, backgroundColor: colors.field },
  texts: { flex: 1, padding: space.s, gap: 2 },
  name: { fontWeight: '600', lineHeight: 18 },
  description: { fontWeight: '400', flexGrow: 1 },
})
