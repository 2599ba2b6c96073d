import i18next from 'i18next'
import { showAlertSheet } from '../dialogs/alerts'

/** `shopDescription` warns that the shop will change its prices and products. */
export type CountryWarning = 'description' | 'shopDescription'

/** Asks the user to confirm another delivery country. */
export async function showChangeOtherCountryModal(onConfirm: () => void, warning: CountryWarning): Promise<void> {
  const { t } = i18next
  const isConfirmed = await showAlertSheet<true>({
    title: t('shippingForm.changeCountryModal.title'),
    content: t(`shippingForm.changeCountryModal.${warning}`),
    buttons: [
      { label: t('shippingForm.changeCountryModal.confirm'), answer: true },
      { label: t('shippingForm.changeCountryModal.cancel'), kind: 'outlined' },
    ],
    isStacked: true,
  })
  if (isConfirmed) onConfirm()
}
