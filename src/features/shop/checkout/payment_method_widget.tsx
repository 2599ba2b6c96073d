import CreditCard from 'lucide-react-native/icons/credit-card'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { PaymentInfoData } from '../../../api/shop/payment'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, space, touchTarget } from '../../../ui/theme'
import { PaymentMethodSelectedDetail } from '../payment_method_selected_detail'

interface PaymentMethodWidgetProps {
  readonly paymentInfo: PaymentInfoData | null
  readonly onTap: () => void
}

export function PaymentMethodWidget({ paymentInfo, onTap }: PaymentMethodWidgetProps) {
  const { t } = useTranslation()
  return (
    <Tappable role="button" onPress={onTap} style={styles.panel} testID="payment_method">
      <CreditCard size={24} color={colors.accent} aria-hidden />
      <Text kind="subheadline">{t('marketplaceCheckoutPage.paymentMethod')}</Text>
      <View style={styles.chosen}>
        {paymentInfo ? (
          <PaymentMethodSelectedDetail {...paymentInfo} />
        ) : (
          <Text kind="subheadline" color="textSoft" style={styles.prompt}>
            {t('marketplaceCheckoutPage.choosePayment')}
          </Text>
        )}
      </View>
      <Icon name="forward" size={20} color={colors.textSoft} />
    </Tappable>
  )
}

const styles = StyleSheet.create({
  panel: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s },
  chosen: { flex: 1, alignItems: 'flex-end' },
  prompt: { textAlign: 'right' },
})
