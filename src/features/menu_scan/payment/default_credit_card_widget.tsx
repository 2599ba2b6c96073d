import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CardType } from '../../../api/payments/omise_card_input'
import type { DefaultCreditCard } from '../../../api/payments/omise_repository'
import { Button } from '../../../ui/button'
import { CardHeader } from '../../../ui/card_form/card_header'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'

interface SavedCardProps {
  readonly card: DefaultCreditCard
  readonly payText: string
  readonly onPay: () => void
  readonly onEdit: () => void
}

export function DefaultCreditCardWidget({ card, payText, onPay, onEdit }: SavedCardProps) {
  const { t } = useTranslation()
  // The server sends the last four digits as a number, without leading zeros.
  const digits = String(card.lastDigits ?? '').padStart(4, '0')
  return (
    <View style={styles.panel}>
      <CardHeader cardType={brands[card.cardBrand ?? ''] ?? null} />
      <View style={styles.card}>
        <Text style={styles.digits}>{t('velmorScan.cardEndingIn', { digits })}</Text>
        <Button
          kind="secondary"
          label={t('velmorScan.edit')}
          onPress={() => void confirmEdit(onEdit)}
          testID="scan_other_card"
        />
      </View>
      <Button label={payText} kind="accent" isSpending onPress={onPay} testID="scan_pay" />
    </View>
  )
}

const brands: Readonly<Record<string, CardType | undefined>> = {
  Visa: 'visa',
  MasterCard: 'mastercard',
  JCB: 'jcb',
  Amex: 'amex',
}

async function confirmEdit(onEdit: () => void): Promise<void> {
  const t = i18next.t
  const isConfirmed = await showAppAlertDialog<boolean>({
    title: t('velmorScan.editCreditCard'),
    content: t('velmorScan.confirmEditCreditCard'),
    buttons: [
      { label: t('dialog.cancelButton'), answer: false },
      { label: t('dialog.confirmButton'), answer: true },
    ],
  })
  if (isConfirmed) onEdit()
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  digits: { flex: 1 },
})
