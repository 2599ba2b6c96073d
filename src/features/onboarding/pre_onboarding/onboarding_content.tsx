import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import type { OnboardingPage } from '../../../api/guests/public_account_repository'
import { fromLanguageCode } from '../../../api/localized_text'
import { Button } from '../../../ui/button'
import { GradientText } from '../../../ui/gradient'
import { LottieAnimation } from '../../../ui/pictures/lottie_animation'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import { Helix } from '../helix'
import { titleGradient } from '../title_gradient'

interface OnboardingContentProps {
  readonly page: OnboardingPage
  readonly onSkip: () => void
}

export function OnboardingContent({ page, onSkip }: OnboardingContentProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const { spaceAbove, width, height } = useAnimationSize()
  const { title, description, previewAnimationLottie } = page
  return (
    <View style={[styles.page, { paddingTop: spaceAbove }]}>
      {previewAnimationLottie && (
        <LottieAnimation
          source={previewAnimationLottie}
          width={width}
          height={height}
          placeholder={
            <View style={styles.placeholder}>
              <Helix width={96} height={height * 0.8} />
            </View>
          }
        />
      )}
      <View style={styles.title}>
        <GradientText kind="title_2" gradient={titleGradient} isHeader centered lines={2} style={styles.titleText}>
          {fromLanguageCode(title, language)}
        </GradientText>
      </View>
      <Text color="textSoft" centered style={styles.description}>
        {fromLanguageCode(description, language)}
      </Text>
      <View style={styles.rest} />
      <Button kind="secondary" label={t('dnaOnBoardingPage.skipButton')} onPress={onSkip} />
    </View>
  )
}

function useAnimationSize() {
  const { width, height } = useWindowDimensions()
  const spaceAbove = height > 1000 ? height * 0.1 : height > 900 ? height * 0.15 : height > 700 ? height * 0.1 : space.m
  const preferredSize = height > 1000 ? width * 0.75 : 330
  const maxHeight = Math.max(180, height - spaceAbove - 400)
  return { spaceAbove, width: Math.min(preferredSize, width - 2 * space.l), height: Math.min(preferredSize, maxHeight) }
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', paddingHorizontal: space.l, paddingBottom: 12 },
  placeholder: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  title: { marginTop: space.l },
  titleText: { fontSize: 24, lineHeight: 36 },
  description: { marginTop: space.s, fontSize: 18, lineHeight: 27 },
  rest: { flex: 1 },
})
