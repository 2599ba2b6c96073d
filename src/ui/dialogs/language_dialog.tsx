import { useTranslation } from 'react-i18next'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { ChoiceList, ChoiceRow } from '../row'
import { chooseLanguage, useLanguage } from '../texts'
import { DialogContent } from './alerts'
import { showDialog } from './dialog_stack'

const choices = [
  { language: 'th', name: 'changeLanguagePage.th', testID: 'changeLanguageDialog.thButton' },
  { language: 'en', name: 'changeLanguagePage.en', testID: 'changeLanguageDialog.enButton' },
  { language: 'zh-HK', name: 'changeLanguagePage.zh_HK', testID: 'changeLanguageDialog.zh-HKButton' },
] as const

/** The choice is only stored on the device. */
export function showChangeLanguageDialog(): Promise<void> {
  return showDialog<void>((close) => <LanguageChoice onChosen={close} />)
}

function LanguageChoice({ onChosen }: { readonly onChosen: () => void }) {
  const { t } = useTranslation()
  const appLanguage = useLanguage()
  return (
    <DialogContent title={t('settingPage.menu.changeLanguage')}>
      <ChoiceList>
        {choices.map(({ language, name, testID }) => (
          <ChoiceRow
            key={language}
            label={t(name)}
            isChosen={language === appLanguage}
            onPress={() => {
              void chooseLanguage(language)
              void analyticsRepository.logChangeLanguageEvent(language)
              onChosen()
            }}
            testID={testID}
          />
        ))}
      </ChoiceList>
    </DialogContent>
  )
}
