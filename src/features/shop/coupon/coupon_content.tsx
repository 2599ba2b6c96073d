import type { LucideIcon } from 'lucide-react-native'
import Clock from 'lucide-react-native/icons/clock'
import MapPin from 'lucide-react-native/icons/map-pin'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import {
  type CouponData,
  expiryOf,
  isExpired,
  isProfileCouponExpired,
  shouldShowCountdown,
} from '../../../api/shop/coupon'
import { CollapsibleSection, SectionGap } from '../../../ui/collapsible_section'
import { CountDownWidget } from '../../../ui/count_down_widget'
import { gregorianDate } from '../../../ui/formats'
import { BulletList } from '../../../ui/lists'
import { ImageSlider } from '../../../ui/pictures/image_slider'
import { Text } from '../../../ui/text'
import { colors, radius, space, textStyles } from '../../../ui/theme'

interface CouponContentProps {
  readonly coupon: CouponData
  readonly onCountDownEnd: () => void
}

export function CouponContent({ coupon, onCountDownEnd }: CouponContentProps) {
  const { t } = useTranslation()
  const { images = [], fullName, partnerBranch, description, conditions = [] } = coupon.detail ?? {}
  const end = coupon.profileCouponExpiredAt
  return (
    <>
      <ImageSlider urls={images} />
      <View style={styles.section}>
        <Text kind="title_2" isHeader>
          {fullName ?? '-'}
        </Text>
        <Validity coupon={coupon} />
        {end && shouldShowCountdown(coupon) && (
          <View style={styles.countdown}>
            <Text kind="subheadline" style={styles.endsIn}>
              {t('marketplaceCouponPage.expiredIn')}
            </Text>
            <CouponCountdown endTime={end.moment} onEnd={onCountDownEnd} />
          </View>
        )}
        {partnerBranch != null && <Fact icon={MapPin} color={colors.textSoft} text={partnerBranch} />}
      </View>
      {description != null && (
        <>
          <SectionGap />
          <CollapsibleSection title={t('marketplaceCouponPage.description')} initiallyExpanded>
            <Text kind="callout" color="textSoft">
              {description}
            </Text>
          </CollapsibleSection>
        </>
      )}
      {conditions.length > 0 && (
        <>
          <SectionGap />
          <CollapsibleSection title={t('marketplaceCouponPage.conditions')} initiallyExpanded>
            <BulletList items={conditions} isNumbered textStyle={styles.condition} spacing={space.xs} />
          </CollapsibleSection>
        </>
      )}
    </>
  )
}

function Validity({ coupon }: Pick<CouponContentProps, 'coupon'>) {
  const { t } = useTranslation()
  const isOver = isProfileCouponExpired(coupon) || isExpired(coupon)
  const end = isProfileCouponExpired(coupon) ? coupon.profileCouponExpiredAt : expiryOf(coupon)
  if (!end) return null
  const date = gregorianDate(end, 'dd MMM yyyy')
  return isOver ? (
    <Fact icon={Clock} color={colors.danger} text={t('marketplaceCouponPage.expiredOn', { date })} />
  ) : (
    <Fact icon={Clock} color={colors.text} text={t('marketplaceCouponPage.validUntil', { date })} />
  )
}

interface FactProps {
  readonly icon: LucideIcon
  readonly color: string
  readonly text: string
}

function Fact({ icon: Icon, color, text }: FactProps) {
  return (
    <View style={styles.fact}>
      <Icon size={18} color={color} style={styles.icon} aria-hidden />
      <Text kind="subheadline" style={[styles.text, { color }]}>
        {text}
      </Text>
    </View>
  )
}

export function CouponCountdown({ endTime, onEnd }: { readonly endTime: number; readonly onEnd?: () => void }) {
  return (
    <CountDownWidget
      endTime={endTime}
      onEnd={onEnd}
      itemSize={36}
      itemStyle={styles.item}
      digitStyle={styles.digits}
      separatorColor={colors.accent}
    />
  )
}

const styles = StyleSheet.create({
  section: { gap: 12, padding: space.m },
  fact: { flexDirection: 'row', gap: space.s },
  icon: { flexShrink: 0, marginTop: 2 },
  text: { flexShrink: 1 },
  countdown: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.s,
    padding: 12,
    borderRadius: radius.m,
    backgroundColor: '#FFF1EA',
  },
  endsIn: { flexGrow: 1 },
  item: { borderRadius: radius.s, backgroundColor: colors.accent },
  digits: { ...textStyles.headline, color: colors.onPrimary },
  condition: { ...textStyles.callout, color: colors.textSoft },
})
