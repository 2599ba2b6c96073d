import i18next from 'i18next'
import { DialogContent } from '../dialogs/alerts'
import { showSheet } from '../dialogs/dialog_stack'
import { Text } from '../text'

/** Asks before the address moves to another country. */
export async function showChangeOtherCountryModal(onConfirm: () => void): Promise<void> {
  const { t } = i18next
  const isConfirmed = await showSheet<boolean>((close) => (
    <DialogContent
      title={t('shippingForm.changeCountryModal.title')}
      buttons={[
        { label: t('dialog.cancelButton'), onPress: () => close(false) },
        { label: t('shippingForm.changeCountryModal.confirm'), onPress: () => close(true) },
      ]}
    >
      <Text color="textSoft" centred>
        {t('shippingForm.changeCountryModal.description')}
      </Text>
    </DialogContent>
  ))
  if (isConfirmed) onConfirm()
}
