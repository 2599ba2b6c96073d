import i18next from 'i18next'
import { showAlertSheet } from '../dialogs/alerts'

/** Asks the user to confirm another delivery country. 'shopDescription' adds a warning about different prices. */
export async function showChangeOtherCountryModal(
  onConfirm: () => void,
  description: 'description' | 'shopDescription' = 'description',
): Promise<void> {
  const { t } = i18next
  const isConfirmed = await showAlertSheet<true>({
    title: t('shippingForm.changeCountryModal.title'),
    content: t(`shippingForm.changeCountryModal.${description}`),
    buttons: [
      { label: t('dialog.cancelButton') },
      { label: t('shippingForm.changeCountryModal.confirm'), answer: true },
    ],
  })
  if (isConfirmed) onConfirm()
}
