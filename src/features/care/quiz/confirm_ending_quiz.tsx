import i18next from 'i18next'
import { Image, StyleSheet } from 'react-native'
import { showAlertSheet } from '../../../ui/dialogs/alerts'

export function showConfirmEndingQuizModal(): Promise<true | undefined> {
  const t = i18next.t
  return showAlertSheet<true>({
    picture: <Image source={require('../../../../assets/images/quiz-without-save.png')} style={styles.picture} />,
    title: t('endingQuizWithoutSaveTitle'),
    content: t('endingQuizWithoutSaveDetail'),
    buttons: [{ label: t('dialog.cancelButton') }, { label: t('dialog.confirmButton'), answer: true }],
    testID: 'confirm_ending_quiz',
  })
}

const styles = StyleSheet.create({ picture: { width: 220, height: 160 } })
