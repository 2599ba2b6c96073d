import { useTranslation } from 'react-i18next'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { ChoiceList, ChoiceRow } from '../row'
import { chooseLanguage, useLanguage } from '../texts'
import { DialogContent } from './alerts'
import { showDialog } from './dialog_stack'

const choices = [
  { language: 'th', name: 'changeLanguagePage.th' },
  { language: 'en', name: 'changeLanguagePage.en' },
  { language: 'zh-HK', name: 'changeLanguagePage.zh_HK' },
] as const

/** The choice is only stored on the device. */
export function showChangeLanguageDialog(): Promise<void> {
  return showDialog<void>((close) => <LanguageChoice onChosen={close} />)
}

function LanguageChoice({ onChosen }: { readonly onChosen: () => void }) {
  const { t } = useTranslation()
  const appLanguage = useLanguage()
  return (
    <DialogContent title={t('changeLanguagePage.title')}>
      <ChoiceList>
        {choices.map(({ language, name }) => (
          <ChoiceRow
            key={language}
            label={t(name)}
            isChosen={language === appLanguage}
            onPress={() => {
              void chooseLanguage(language)
              void analyticsRepository.logChangeLanguageEvent(language)
              onChosen()
            }}
            testID={`changeLanguageDialog.${language}Button`}
          />
        ))}
      </ChoiceList>
    </DialogContent>
  )
}
