import i18next from 'i18next'
import { showAlertSheet } from '../../../ui/dialogs/alerts'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'

export function showCheckInSuccessDialog(): Promise<void> {
  const t = i18next.t
  return showAlertSheet({
    picture: <OutcomeAnimation outcome="done" />,
    title: t('carePage.selectStartTakingVitaminSuccessModal.title'),
    content: t('carePage.selectStartTakingVitaminSuccessModal.description'),
    buttons: [{ label: t('carePage.selectStartTakingVitaminSuccessModal.closeButton') }],
  })
}
