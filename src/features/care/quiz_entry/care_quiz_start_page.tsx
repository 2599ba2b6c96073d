import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, useWindowDimensions } from 'react-native'
import { useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { DividerWithText } from '../../../ui/divider_with_text'
import { SystemBackHandler, useHasPageBelow } from '../../../ui/navigation/back_press'
import { openFeed } from '../../../ui/navigation/go_home'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { ChangeLanguageButtonWidget } from '../../../ui/pages/change_language_button'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { radius, space } from '../../../ui/theme'
import { RedeemCareActivationCodeButton } from '../redeem_care_activation_code_button'
import { getStarted, ViewCareProductsButton } from './quiz_entry_actions'

/** Start page of the Care app for guests, signed-out members and profiles without Care. */
export function CareQuizStartPage({ from }: Routes['/care/quiz-start']) {
  const { t } = useTranslation()
  const { height } = useWindowDimensions()
  const { top, belowLogo, titleSize } = layoutFor(height)
  const isMember = useSession((user) => user.token !== null)
  const canSkipQuiz = isMember && (from === 'switch-profile' || from === 'feed-page')
  const isBackToFeed = !useHasPageBelow() && isMember
  return (
    <Page onBack={isBackToFeed ? openFeed : undefined} bottom={<ChangeLanguageButtonWidget />}>
      {isBackToFeed && <SystemBackHandler to={openFeed} />}
      <Image source={leaf} style={[styles.leaf, { right: -24, top: height * 0.05 }]} />
      <Image source={leaf} style={[styles.leaf, styles.turned, { left: -24, bottom: height * 0.1 }]} />
      <ScrollContent style={[styles.content, { paddingTop: top }]}>
        <Image source={logo} alt="Velmor Care" style={[styles.logo, { marginBottom: belowLogo }]} />
        <Text
          kind="title_1"
          isHeader
          centered
          style={{ fontSize: titleSize, lineHeight: titleSize * 1.4 }}
          testID="careQuizStartPage.title"
        >
          {t('careQuizStartPage.title')}
        </Text>
        <Text kind="headline" color="accent" centered testID="careQuizStartPage.subtitle">
          {t('careQuizStartPage.subtitle')}
        </Text>
        <Text color="textSoft" centered style={{ marginBottom: height * 0.02 }} testID="careQuizStartPage.body">
          {t('careQuizStartPage.body')}
        </Text>
        <Button
          kind="accent"
          label={t('careQuizStartPage.getStartedButton')}
          onPress={() => void getStarted()}
          testID="careQuizStartPage.getStartedButton"
        />
        <DividerWithText word={t('careQuizStartPage.or')} />
        <RedeemCareActivationCodeButton />
        {!from && <SignIn />}
        {canSkipQuiz && <ViewCareProductsButton />}
      </ScrollContent>
    </Page>
  )
}

function SignIn() {
  const { t } = useTranslation()
  return (
    <Tappable role="button" onPress={() => push('/login')} style={styles.signIn} testID="careQuizStartPage.signIn">
      <Text kind="callout" color="textSoft" centered>
        <Text kind="button" color="primary">
          {t('careQuizStartPage.signIn')}
        </Text>
        {t('careQuizStartPage.toVelmorCare')}
      </Text>
    </Tappable>
  )
}

/** Reduces the sizes on small screens, so that all content is visible without scrolling. */
function layoutFor(height: number) {
  const isTall = height >= 800
  return {
    top: height * (height >= 900 ? 0.05 : isTall ? 0.04 : 0),
    belowLogo: height * (isTall ? 0.06 : height >= 601 ? 0.05 : 0.04),
    titleSize: isTall ? 28 : height >= 601 ? 22 : height >= 400 ? 20 : 18,
  }
}

const leaf = require('../../../../assets/images/care-package-bg-leaf.png')
const logo = require('../../../../assets/images/care-logo-full.png')

const styles = StyleSheet.create({
  leaf: { position: 'absolute', width: 72, height: 120 },
  turned: { transform: [{ scaleX: -1 }] },
  content: { gap: 12 },
  logo: { width: 172, height: 100, alignSelf: 'center' },
  signIn: { minHeight: 48, borderRadius: radius.m, alignItems: 'center', justifyContent: 'center', padding: space.xs },
})
