import { useTranslation } from 'react-i18next'
import { Button } from '../../../ui/button'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { CareLogoPage } from './care_logo_page'
import { ProfileWithoutQuiz } from './profile_without_quiz'
import { ViewCareProductsButton } from './quiz_entry_actions'

export function CareQuizDoNotHaveDNAPage({ from }: Routes['/care/quiz-do-not-have-dna-page']) {
  const { t } = useTranslation()
  return (
    <CareLogoPage
      buttons={
        <>
          <Button
            kind="accent"
            label={t('careQuizDoNotHaveDnaPage.getStarted')}
            onPress={() => push('/care/quiz', { from })}
            testID="careQuizDoNotHaveDnaPage.getStarted"
          />
          <ViewCareProductsButton />
        </>
      }
    >
      <ProfileWithoutQuiz
        welcome={t('careQuizDoNotHaveDnaPage.welcome')}
        message={t('careQuizDoNotHaveDnaPage.yourProfileHasNoQuiz')}
      />
      <Text kind="title_2" isHeader centered>
        {t('careQuizDoNotHaveDnaPage.title')}
      </Text>
      <Text color="textSoft" centered>
        {t('careQuizDoNotHaveDnaPage.description')}
      </Text>
    </CareLogoPage>
  )
}
