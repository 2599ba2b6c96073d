import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Button } from '../../ui/button'
import { push } from '../../ui/navigation/navigation'
import { Text } from '../../ui/text'
import { AppBoxDecoration, space } from '../../ui/theme'
import { showRenewConfirmationModal } from './sheets/renew_confirmation_modal'

/** Shown after the end of a subscription. Offers a renewal or a new subscription. */
export function RenewCard({ isRecurring = true }: { readonly isRecurring?: boolean | null }) {
  const { t } = useTranslation()
  const choosePackage = () => void push('/care-select-package')
  const isVoucher = isRecurring === false
  return (
    <View style={styles.card} testID="renew_card">
      <Text kind="headline" isHeader>
        {t(isVoucher ? 'careSubscriptionPage.oneTimeTitle' : 'carePage.body.renew.title')}
      </Text>
      <Text kind="subheadline" color="textSoft">
        {t(isVoucher ? 'careSubscriptionPage.oneTimeDes' : 'carePage.body.renew.description')}
      </Text>
      <Button
        label={t(`careSubscriptionPage.${isVoucher ? 'subscribeNow' : 'renew'}`)}
        kind="accent"
        onPress={isVoucher ? choosePackage : () => void showRenewConfirmationModal({ onPressed: choosePackage })}
        style={styles.button}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m },
  button: { marginTop: 12 },
})
