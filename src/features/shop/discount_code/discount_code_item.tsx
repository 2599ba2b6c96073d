import CircleAlert from 'lucide-react-native/icons/circle-alert'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import { type CouponData, requestCodeOf } from '../../../api/shop/coupon'
import { type CartDiscountDetail, isApplicable } from '../../../api/shop/discount'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { reportCrash } from '../../../telemetry/error_log'
import { useBlocState } from '../../../ui/bloc_hooks'
import { RoundCheckbox } from '../../../ui/forms/checkbox'
import { push } from '../../../ui/navigation/navigation'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, space, touchTarget } from '../../../ui/theme'
import { CouponExpireDate } from '../coupon/coupon_expire_date'
import { CouponLabel } from '../coupon/coupon_label'
import { CouponThumbnail, useThumbnailWidth } from '../coupon/coupon_thumbnail'
import { TapArea } from '../tap_area'
import { type MarketplaceDiscountCodeBloc, SelectDiscountCode } from './marketplace_discount_code_bloc'

interface DiscountCodeItemProps {
  readonly bloc: MarketplaceDiscountCodeBloc
  readonly coupon: CouponData
  readonly discount: CartDiscountDetail
}

export function DiscountCodeItem({ bloc, coupon, discount }: DiscountCodeItemProps) {
  const { t } = useTranslation()
  const thumbnailWidth = useThumbnailWidth()
  const { memberProfileCouponId: id, detail, couponExpiredAt, profileCouponExpiredAt } = coupon
  const isSelected = useBlocState(bloc, (state) => id !== null && state.selectedCouponId === id)
  const isValid = isApplicable(discount)
  const { shortName, discountDescription, thumbnail = null, label = null } = detail ?? {}
  const name = shortName ?? ''
  const end = profileCouponExpiredAt ?? couponExpiredAt
  const color = isValid ? colors.textSoft : FADED
  const select =
    isValid && id !== null ? () => bloc.add(new SelectDiscountCode({ memberProfileCouponId: id })) : undefined
  return (
    <TapArea disabled={!select} onPress={select} testID={`discount_${id}`} style={[AppBoxDecoration.card, styles.card]}>
      <View style={[styles.row, { minHeight: thumbnailWidth }]}>
        <CouponThumbnail url={thumbnail} width={thumbnailWidth} isFaded={!isValid} />
        <View style={styles.texts}>
          <Text kind="subheadline" lines={2} style={[styles.name, !isValid && styles.faded]}>
            {name}
          </Text>
          <CouponLabel label={label && !isValid ? { ...label, color: 'C1C1C1' } : label} />
          <Text kind="caption" lines={1} style={{ color }}>
            {discountDescription ?? ''}
          </Text>
          {end && <CouponExpireDate date={end} color={color} />}
        </View>
        <View style={styles.end}>
          <RoundCheckbox
            isChecked={isSelected}
            label={[name, discountDescription].filter(Boolean).join(', ')}
            color={isValid ? colors.primary : colors.border}
            onChange={select}
          />
          <Tappable
            role="button"
            aria-label={t('marketplaceDiscountCodePage.detailsOf', { name })}
            onPress={() => viewDetails(coupon)}
            style={styles.details}
          >
            <Text kind="caption_bold" color="primary" lines={1}>
              {t('marketplaceDiscountCodePage.viewDetails')}
            </Text>
          </Tappable>
        </View>
      </View>
      {!isValid && <Warning text={discount.warningMessage} />}
    </TapArea>
  )
}

function Warning({ text }: { readonly text: CartDiscountDetail['warningMessage'] }) {
  const { t } = useTranslation()
  const language = useLanguage()
  return (
    <View style={styles.warning}>
      <CircleAlert size={16} color={colors.textSoft} style={styles.sign} aria-hidden />
      <Text kind="footnote" color="textSoft" style={styles.reason}>
        {fromLanguageCode(text, language) || t('marketplaceDiscountCodePage.couponNotCompatible')}
      </Text>
    </View>
  )
}

function viewDetails(coupon: CouponData): void {
  const couponCode = requestCodeOf(coupon)
  if (couponCode === null) {
    reportCrash('Coupon code is null')
    return
  }
  void analyticsRepository.logSelectDiscountPageTapViewDetailsEvent(couponCode)
  void push('/marketplace/coupon-page', { couponCode, mpcId: coupon.memberProfileCouponId, hideBottomAction: true })
}

/** Text color of invalid coupons. Gray, but still readable. */
const FADED = '#6B7674'

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  row: { flexDirection: 'row' },
  texts: { flex: 1, justifyContent: 'center', gap: 2, paddingVertical: space.s, paddingLeft: 12 },
  name: { fontWeight: '600', lineHeight: 21 },
  faded: { color: FADED },
  end: { alignItems: 'center', justifyContent: 'space-between' },
  details: { minWidth: touchTarget, minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: space.s },
  warning: {
    flexDirection: 'row',
    gap: space.s,
    paddingHorizontal: 12,
    paddingVertical: space.s,
    backgroundColor: colors.field,
  },
  sign: { flexShrink: 0, marginTop: 2 },
  reason: { flexShrink: 1 },
})
