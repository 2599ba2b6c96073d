import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { SegmentedControl } from '../../ui/forms/segmented_control'
import { chooseLanguage, currentLanguage } from '../../ui/texts'

const languages = [
  { value: 'en', label: 'Eng' },
  { value: 'th', label: 'ไทย' },
] as const

/** English or Thai, for somebody who has just installed the app. In Chinese neither is marked. */
export function ChangeLanguageSwitch() {
  const { t } = useTranslation()
  function choose(language: 'en' | 'th') {
    void chooseLanguage(language)
    void analyticsRepository.logChangeLanguageEvent(language)
  }
  return (
    <View style={{ width: 120 }}>
      <SegmentedControl
        label={t('changeLanguagePage.title')}
        segments={languages}
        chosen={currentLanguage()}
        onChosen={choose}
      />
    </View>
  )
}
