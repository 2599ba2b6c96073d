import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import type { Language } from '../../core/language'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { SegmentedControl } from '../../ui/forms/segmented_control'
import { chooseLanguage, useLanguage } from '../../ui/texts'

const languages = [
  { value: 'en', label: 'Eng' },
  { value: 'th', label: 'ไทย' },
  { value: 'zh-HK', label: '中文' },
] as const

export function ChangeLanguageSwitch() {
  const { t } = useTranslation()
  const appLanguage = useLanguage()
  function choose(language: Language) {
    void chooseLanguage(language)
    void analyticsRepository.logChangeLanguageEvent(language)
  }
  return (
    <View style={{ width: 180 }}>
      <SegmentedControl
        label={t('changeLanguagePage.title')}
        segments={languages}
        chosen={appLanguage}
        onChosen={choose}
      />
    </View>
  )
}
