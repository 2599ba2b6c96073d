import BadgePercent from 'lucide-react-native/icons/badge-percent'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CartDiscountDetail } from '../../../api/shop/discount'
import { Text } from '../../../ui/text'
import { colors, radius } from '../../../ui/theme'
import { priceText } from '../price_text'

interface SpecialDiscountBadgeProps {
  readonly discount: CartDiscountDetail
  readonly currency: string | null
  readonly kind: 'caption_2' | 'footnote'
  readonly color: string
  readonly hasBorder: boolean
}

export function SpecialDiscountBadge({ discount, currency, kind, color, hasBorder }: SpecialDiscountBadgeProps) {
  const { t } = useTranslation()
  return (
    <View style={[styles.badge, { borderColor: hasBorder ? color : colors.surface }]}>
      <BadgePercent size={14} color={color} style={styles.icon} aria-hidden />
      <Text kind={kind} style={[styles.text, { color }]}>
        {t('marketplacePage.specialDiscount', { amount: priceText(discount.discount, currency) })}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingVertical: 2,
    paddingHorizontal: 6,
    borderWidth: 0.5,
    // Text with two lines does not fit into fully round corners.
    borderRadius: radius.s,
    backgroundColor: colors.surface,
  },
  icon: { flexShrink: 0 },
  text: { flexShrink: 1 },
})
