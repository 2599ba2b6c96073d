import i18next from 'i18next'
import { showAlertSheet } from '../../../ui/dialogs/alerts'

export function showRescheduleConfirmationModal(): Promise<true | undefined> {
  const t = i18next.t
  return showAlertSheet<true>({
    title: t('careAppointmentPage.rescheduleModal.title'),
    content: t('careAppointmentPage.rescheduleModal.description'),
    buttons: [
      { label: t('careAppointmentPage.rescheduleModal.cancelButton'), kind: 'danger' },
      { label: t('careAppointmentPage.rescheduleModal.rescheduleButton'), kind: 'accent', answer: true },
    ],
    testID: 'reschedule_sheet',
  })
}
