import i18next from 'i18next'
import { AppConfig, build } from '../../../session/build_settings'
import { mainTab } from '../../../state/dashboard_tabs'
import { openTab } from '../../../ui/navigation/go_home'
import { popUntil, push, replaceAll } from '../../../ui/navigation/navigation'
import { Logo } from '../../../ui/pictures/logo'
import { type CareQuizState, isPreSubOrHasCarePackage } from './care_quiz_bloc'

/** Opens the packages, or the dashboard if there is nothing to buy. */
export function leaveQuiz(state: CareQuizState, from: string | undefined): void {
  if (AppConfig.isDNA && from === '/dna_quiz_get_start_page') {
    void push('/webview', {
      url: `${build().BASE_API_URL}care/select-package`,
      popRoute: 'report_page',
      widgetTitle: <Logo app="care" />,
    })
  } else if (isPreSubOrHasCarePackage(state)) {
    openTab(mainTab())
  } else if (AppConfig.isCare) {
    replaceAll('/care-select-package', { from: '/care/quiz' })
  } else {
    popUntil((route) => route === '/dashboard' || route === '/view-report')
    void push('/webview', {
      title: i18next.t('careQuizPage.summaryPage.packagesTitle'),
      url: `${build().BASE_URL}/care/select-package`,
    })
  }
}
