import i18next from 'i18next'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { Text } from '../../../ui/text'

/** Whether the member wants another time for the consultation. */
export function showRescheduleConfirmationModal(): Promise<true | undefined> {
  const t = i18next.t
  return showSheet<true>(
    (close) => (
      <DialogContent
        title={t('careAppointmentPage.rescheduleModal.title')}
        buttons={[
          { label: t('careAppointmentPage.rescheduleModal.cancelButton'), kind: 'danger', onPress: close },
          {
            label: t('careAppointmentPage.rescheduleModal.rescheduleButton'),
            kind: 'accent',
            onPress: () => close(true),
          },
        ]}
      >
        <Text color="textSoft" centred>
          {t('careAppointmentPage.rescheduleModal.description')}
        </Text>
      </DialogContent>
    ),
    { testID: 'reschedule_sheet' },
  )
}
