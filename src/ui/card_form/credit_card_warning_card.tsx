import Info from 'lucide-react-native/icons/info'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Text } from '../text'
import { AppBoxDecoration, colors, space } from '../theme'

interface WarningCardProps {
  readonly description?: 'creditCardWarningDetail.description' | 'velmorScan.protectDetail'
}

export function CreditCardWarningCard({ description = 'creditCardWarningDetail.description' }: WarningCardProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.card}>
      <Info color={colors.primary} aria-hidden />
      <View style={styles.texts}>
        <Text kind="headline">{t('creditCardWarningDetail.title')}</Text>
        <Text kind="subheadline" color="textSoft">
          {t(description)}
        </Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, flexDirection: 'row', gap: 12, padding: space.m },
  texts: { flex: 1, gap: space.xs },
})
