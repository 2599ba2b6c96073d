import i18next from 'i18next'
import { Image, StyleSheet } from 'react-native'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { Text } from '../../../ui/text'

/** Asks a guest whether the result may be lost. */
export function showConfirmEndingQuizModal(): Promise<true | undefined> {
  const t = i18next.t
  return showSheet<true>(
    (close) => (
      <DialogContent
        picture={<Image source={require('../../../../assets/images/quiz-without-save.png')} style={styles.picture} />}
        title={t('endingQuizWithoutSaveTitle')}
        buttons={[
          { label: t('dialog.cancelButton'), kind: 'outlined', onPress: close },
          { label: t('dialog.confirmButton'), onPress: () => close(true) },
        ]}
      >
        <Text color="textSoft" centred>
          {t('endingQuizWithoutSaveDetail')}
        </Text>
      </DialogContent>
    ),
    { testID: 'confirm_ending_quiz' },
  )
}

const styles = StyleSheet.create({ picture: { width: 220, height: 160 } })
