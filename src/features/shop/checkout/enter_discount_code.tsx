import CircleAlert from 'lucide-react-native/icons/circle-alert'
import TicketPercent from 'lucide-react-native/icons/ticket-percent'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import type { CartDiscountDetail } from '../../../api/shop/discount'
import { DEFAULT_CURRENCY } from '../../../core/money'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { priceText } from '../price_text'
import { TapArea } from '../tap_area'

interface EnterDiscountCodeProps {
  readonly discountDetail: CartDiscountDetail | null
  readonly onTap?: () => void
  readonly onRemove?: () => void
}

/** Shows the coupon that is applied to the cart. */
export function EnterDiscountCode({ discountDetail, onTap, onRemove }: EnterDiscountCodeProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const warning = fromLanguageCode(discountDetail?.warningMessage, language)
  const isValid = discountDetail?.isValid === true
  const warningColor = isValid ? colors.textSoft : colors.danger
  return (
    <TapArea disabled={!onTap} onPress={onTap} style={styles.panel}>
      <View style={styles.row}>
        <TicketPercent size={24} color={colors.accent} aria-hidden />
        <Tappable role={onTap && 'button'} disabled={!onTap} onPress={onTap} style={styles.label}>
          <Text kind="subheadline">{t('marketplaceCheckoutPage.discount')}</Text>
        </Tappable>
        {discountDetail ? (
          <Chip detail={discountDetail} color={isValid ? colors.accent : colors.textSoft} onRemove={onRemove} />
        ) : (
          <Text kind="subheadline" color="textSoft">
            {t('marketplaceCheckoutPage.enterCouponCode')}
          </Text>
        )}
        {onTap && <Icon name="forward" size={20} color={colors.textSoft} />}
      </View>
      {warning !== '' && (
        <View style={styles.warning}>
          <CircleAlert size={16} color={warningColor} style={styles.sign} aria-hidden />
          <Text kind="footnote" lines={3} style={[styles.text, { color: warningColor }]}>
            {warning}
          </Text>
        </View>
      )}
    </TapArea>
  )
}

interface ChipProps {
  readonly detail: CartDiscountDetail
  readonly color: string
  readonly onRemove?: () => void
}

function Chip({ detail: { discount, currency }, color, onRemove }: ChipProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.touchArea}>
      <View style={[styles.chip, { borderColor: color }, discount === null && styles.onlyIcon]}>
        {discount !== null && (
          <Text kind="subheadline" style={{ color }}>{`-${priceText(discount, currency ?? DEFAULT_CURRENCY)}`}</Text>
        )}
      </View>
      <Tappable
        role="button"
        aria-label={t('marketplaceCheckoutPage.removeDiscount')}
        disabled={!onRemove}
        onPress={onRemove}
        style={styles.remove}
      >
        <Icon name="close" size={16} color={color} />
      </Tappable>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { gap: space.xs },
  row: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flex: 1, minHeight: touchTarget, justifyContent: 'center' },
  // Reaches into the gap on its right, so that the tappable area of the icon does not cover the amount.
  touchArea: { minHeight: touchTarget, justifyContent: 'center', marginRight: -space.s, paddingRight: space.s },
  chip: {
    minHeight: 28,
    justifyContent: 'center',
    paddingLeft: 10,
    paddingRight: touchTarget - space.s,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.s,
  },
  onlyIcon: { paddingLeft: 0 },
  remove: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 0,
    width: touchTarget,
    alignItems: 'flex-end',
    justifyContent: 'center',
    paddingRight: space.s + 10,
  },
  warning: { flexDirection: 'row', gap: space.xs, paddingBottom: space.xs },
  sign: { flexShrink: 0, marginTop: 2 },
  text: { flexShrink: 1 },
})
