import { useTranslation } from 'react-i18next'
import { Pressable, StyleSheet, View } from 'react-native'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { Text } from '../../ui/text'
import { chooseLanguage, currentLanguage } from '../../ui/texts'
import { colors, radius, space, touchTarget } from '../../ui/theme'

const choices = [
  { language: 'en', label: 'Eng' },
  { language: 'th', label: 'ไทย' },
] as const

/** English or Thai, for somebody who has just installed the app. All other languages count as Thai here. */
export function ChangeLanguageSwitch() {
  const { t } = useTranslation()
  const chosen = currentLanguage() === 'en' ? 'en' : 'th'

  function choose(language: 'en' | 'th') {
    void chooseLanguage(language)
    void analyticsRepository.logChangeLanguageEvent(language)
  }

  return (
    <View style={styles.switch} role="radiogroup" accessibilityLabel={t('dnaOnBoardingPage.language')}>
      <View style={styles.track} />
      {choices.map(({ language, label }) => {
        const isChosen = language === chosen
        return (
          <Pressable
            key={language}
            role="radio"
            aria-checked={isChosen}
            accessibilityLabel={label}
            onPress={() => choose(language)}
            style={styles.choice}
          >
            <View style={[styles.pill, isChosen && styles.chosen]}>
              <Text kind="subheadline" color={isChosen ? 'onPrimary' : 'textSoft'}>
                {label}
              </Text>
            </View>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  switch: { flexDirection: 'row', height: touchTarget, alignItems: 'center' },
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: (touchTarget - 36) / 2,
    height: 36,
    borderRadius: radius.round,
    backgroundColor: colors.field,
  },
  choice: { height: touchTarget, justifyContent: 'center' },
  pill: {
    minWidth: 52,
    height: 36,
    paddingHorizontal: space.m,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: { backgroundColor: colors.primary },
})
