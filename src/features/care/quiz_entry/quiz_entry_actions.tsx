import { useTranslation } from 'react-i18next'
import { userRepository } from '../../../session/user_repository'
import { Button } from '../../../ui/button'
import { showAcceptPrivacyDialog } from '../../../ui/dialogs/confirmations'
import { push, replaceAll } from '../../../ui/navigation/navigation'

export async function getStarted(): Promise<void> {
  const { profileId, kitId } = userRepository
  if (profileId === null) {
    if (await showAcceptPrivacyDialog()) void push('/care/quiz-have-dna-result')
  } else {
    void push(kitId === null ? '/care/quiz' : '/care/quiz-show-dna-result-page')
  }
}

export function ViewCareProductsButton() {
  const { t } = useTranslation()
  return (
    <Button
      kind="secondary"
      label={t('careQuizStartPage.viewCareProductButton')}
      onPress={() => replaceAll('/care-select-package')}
      testID="careQuizStartPage.viewCareProductButton"
    />
  )
}
