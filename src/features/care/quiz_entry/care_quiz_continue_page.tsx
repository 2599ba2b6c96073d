import { useTranslation } from 'react-i18next'
import { useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { DividerWithText } from '../../../ui/divider_with_text'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { RedeemCareActivationCodeButton } from '../redeem_care_activation_code_button'
import { CareLogoPage } from './care_logo_page'
import { ProfileWithoutQuiz } from './profile_without_quiz'
import { ViewCareProductsButton } from './quiz_entry_actions'

export function CareQuizContinuePage({ from }: Routes['/care/quiz-continue']) {
  const { t } = useTranslation()
  const isMember = useSession((user) => user.token !== null)
  const isFromDna = from === '/care/quiz-show-dna-result-page'
  const hasSelectedProfile = isMember && (from === 'switch-profile' || isFromDna)
  return (
    <CareLogoPage
      buttons={
        <>
          <Button
            kind="accent"
            label={t('careQuizContinuePage.getStarted')}
            onPress={() =>
              hasSelectedProfile ? push('/care/quiz') : push('/care/quiz-take-a-quiz', { from: '/care/quiz-continue' })
            }
            testID="careQuizContinuePage.getStarted"
          />
          <DividerWithText word={t('careQuizStartPage.or')} />
          <RedeemCareActivationCodeButton />
          {!from && <Button kind="secondary" label={t('careQuizStartPage.signIn')} onPress={() => push('/login')} />}
          {hasSelectedProfile && <ViewCareProductsButton />}
        </>
      }
    >
      <ProfileWithoutQuiz
        welcome={t('careQuizContinuePage.welcome')}
        message={t('careQuizContinuePage.yourProfileHasNoQuiz')}
      />
      <Text kind="title_2" isHeader centered>
        {t(isFromDna ? 'careQuizContinuePage.titleFromDNA' : 'careQuizContinuePage.title')}
      </Text>
      <Text kind="headline" color="accent" centered>
        {t('careQuizContinuePage.subtitle')}
      </Text>
    </CareLogoPage>
  )
}
