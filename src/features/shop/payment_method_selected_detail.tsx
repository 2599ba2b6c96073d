import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { labelFromLanguageCode } from '../../api/localized_text'
import type { PaymentInfoData } from '../../api/shop/payment'
import { NetworkImage } from '../../ui/pictures/network_image'
import { Text } from '../../ui/text'
import { useLanguage } from '../../ui/texts'
import { space } from '../../ui/theme'

export function PaymentMethodSelectedDetail({
  method,
  creditCardSuffix,
  cardName,
  installmentTermsLength,
  logo,
}: Partial<PaymentInfoData>) {
  const { t } = useTranslation()
  const language = useLanguage()
  if (method === 'CREDIT_CARD') {
    return (
      <Text kind="subheadline" style={styles.text}>
        {t('marketplaceCheckoutPage.creditCardNumber', { suffix: creditCardSuffix || 'xxxx' })}
      </Text>
    )
  }
  if (method !== 'INSTALLMENT') return null
  return (
    <View style={styles.plan}>
      <View style={styles.bank}>
        {logo && (
          <NetworkImage url={logo} width={20} height={20} borderRadius={4} placeholder={null} whenFailed={null} />
        )}
        <Text kind="subheadline" style={styles.text}>
          {labelFromLanguageCode(cardName, language)}
        </Text>
      </View>
      <Text kind="footnote" color="textSoft" style={styles.text}>
        {t('marketplaceCheckoutPage.installmentPlan', { count: installmentTermsLength ?? 0, interest: 0 })}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  text: { flexShrink: 1, textAlign: 'right' },
  plan: { flexShrink: 1, alignItems: 'flex-end' },
  bank: { flexDirection: 'row', alignItems: 'center', gap: space.s },
})
