import { useTranslation } from 'react-i18next'
import { build } from '../../../session/build_settings'
import { Button } from '../../../ui/button'
import { push, replace } from '../../../ui/navigation/navigation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { radius } from '../../../ui/theme'
import { CareLogoPage } from './care_logo_page'

const from = '/care/quiz-have-dna-result'

function signIn(): void {
  const onLoginSuccess = () => replace('/switch-profile', { from })
  void push('/login', { from, signInWithVelmorDNA: true, onLoginSuccess })
}

/** Asks guests whether they have a DNA result. */
export function CareQuizHaveDNAResultPage() {
  const { t } = useTranslation()
  return (
    <CareLogoPage
      bottom={
        <>
          <Button
            label={t('careQuizHaveDNAResultPage.yesButton')}
            onPress={signIn}
            testID="careQuizHaveDNAResultPage.yesButton"
          />
          <Button
            kind="outlined"
            label={t('careQuizHaveDNAResultPage.noButton')}
            onPress={() => push('/care/quiz')}
            testID="careQuizHaveDNAResultPage.noButton"
          />
        </>
      }
    >
      <NetworkImage
        url={`${build().CDN_URL}/care/dist/packages/care-quiz-dna-package.webp`}
        width="100%"
        height={240}
        borderRadius={radius.l}
      />
      <Text kind="title_2" isHeader centered>
        {t('careQuizHaveDNAResultPage.title')}
      </Text>
      <Text color="textSoft" centered>
        {t('careQuizHaveDNAResultPage.subtitle')}
      </Text>
    </CareLogoPage>
  )
}
