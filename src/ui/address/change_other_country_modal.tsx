import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { showSheet } from '../dialog_stack'
import { Text } from '../text'
import { space } from '../theme'

/** Asks before the address moves to another country. */
export async function showChangeOtherCountryModal(onConfirm: () => void): Promise<void> {
  const isConfirmed = await showSheet<boolean>((close) => <ChangeOtherCountryModal onAnswer={close} />)
  if (isConfirmed) onConfirm()
}

function ChangeOtherCountryModal({ onAnswer }: { readonly onAnswer: (isConfirmed: boolean) => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.sheet}>
      <Text kind="title_2" isHeader>
        {t('shippingForm.changeCountryModal.title')}
      </Text>
      <Text kind="subheadline" color="textSoft">
        {t('shippingForm.changeCountryModal.description')}
      </Text>
      <View style={styles.buttons}>
        <Button label={t('shippingForm.changeCountryModal.confirm')} onPress={() => onAnswer(true)} />
        <Button label={t('shippingForm.changeCountryModal.cancel')} kind="outlined" onPress={() => onAnswer(false)} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: space.m, paddingBottom: space.m, gap: space.xs },
  buttons: { paddingTop: 12, gap: 10 },
})
