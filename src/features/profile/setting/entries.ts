import { t } from 'i18next'
import type { LucideIcon } from 'lucide-react-native'
import Bell from 'lucide-react-native/icons/bell'
import CalendarHeart from 'lucide-react-native/icons/calendar-heart'
import CircleArrowUp from 'lucide-react-native/icons/circle-arrow-up'
import FileHeart from 'lucide-react-native/icons/file-heart'
import Globe from 'lucide-react-native/icons/globe'
import KeyRound from 'lucide-react-native/icons/key-round'
import LogOut from 'lucide-react-native/icons/log-out'
import MessageCircle from 'lucide-react-native/icons/message-circle'
import Receipt from 'lucide-react-native/icons/receipt'
import ScrollText from 'lucide-react-native/icons/scroll-text'
import ShieldCheck from 'lucide-react-native/icons/shield-check'
import UserRoundX from 'lucide-react-native/icons/user-round-x'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../../authentication/authentication_bloc'
import { otherApps } from '../../../platform/other_apps'
import { AppConfig, build } from '../../../session/build_settings'
import { areReportsReady } from '../../../session/kit_status'
import { userRepository } from '../../../session/user_repository'
import { mainTab } from '../../../state/dashboard_tabs'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { logError } from '../../../telemetry/error_log'
import { openTab } from '../../../ui/navigation/go_home'
import { popWith, push } from '../../../ui/navigation/navigation'
import { showDownloadReportSummaryModal } from '../report_summary/report_summary_modal'

export const entries = {
  paymentHistory: entry(Receipt, 'marketplacePage.paymentHistory', () => push('/marketplace/payment_history')),
  subscription: entry(CalendarHeart, 'settingPage.menu.subscriptionSetting', () => popWith('/setting', true)),
  regionAndLanguage: entry(Globe, 'regionAndLanguage.regionAndLanguageTitle', changeRegionAndLanguage),
  careNotification: entry(Bell, 'settingPage.menu.notificationSetting', openCareNotificationSettings),
  changePassword: entry(KeyRound, 'settingChangePassword.changePassword', () => push('/current-password')),
  manageConsent: entry(ShieldCheck, 'settingPage.menu.manageConsent', () => push('/manage-consent')),
  reportSummary: entry(FileHeart, 'settingPage.menu.reportSummary', showDownloadReportSummaryModal),
  contactSupport: entry(MessageCircle, 'settingPage.menu.contactSupport', contactSupport),
  termsOfService: entry(ScrollText, 'settingPage.menu.termsOfService', () => push('/terms-of-service')),
  deleteAccount: entry(UserRoundX, 'settingPage.menu.deleteAccount', () => push('/delete-account')),
  updateApp: entry(CircleArrowUp, 'settingPage.menu.updateApp', updateApp),
  logOut: entry(LogOut, 'settingPage.menu.logOut', logOut),
}
export type Entry = keyof typeof entries

export function chooseEntries(): { readonly account: readonly Entry[]; readonly support: readonly Entry[] } {
  const { isGuest, kitId, kitStatus } = userRepository
  if (isGuest) return { account: ['regionAndLanguage'], support: ['contactSupport', 'updateApp'] }
  const support = ['contactSupport', 'termsOfService', 'deleteAccount', 'updateApp'] as const
  if (AppConfig.isCare) {
    const account = [
      'subscription',
      'regionAndLanguage',
      'careNotification',
      'changePassword',
      'manageConsent',
    ] as const
    return { account, support }
  }
  const hasResults = kitId !== null && areReportsReady(kitStatus)
  const account = ['paymentHistory', 'regionAndLanguage', 'changePassword', 'manageConsent'] as const
  return { account: hasResults ? [...account, 'reportSummary'] : account, support }
}

function entry<const Label extends string>(icon: LucideIcon, label: Label, open: () => unknown) {
  return { icon, label, open: () => void open() }
}

async function changeRegionAndLanguage(): Promise<void> {
  const isChanged = await push('/change-region-and-language')
  if (isChanged) openTab(mainTab())
}

function openCareNotificationSettings(): void {
  void analyticsRepository.logEvent('view_care_notification_setting')
  void push('/care-notification-settings', {
    title: t('settingPage.menu.notificationSetting'),
    isShowButtonX: false,
  })
}

function contactSupport(): void {
  void analyticsRepository.logContactSupportEvent()
  // `launchUrl` would log a second event.
  otherApps.open(build().LINE_URL).catch(logError)
}

function updateApp(): void {
  void analyticsRepository.logCheckForUpdatesEvent()
  void push('/update-app')
}

/** After the sign-out, `listenToAuthentication` opens the next page. */
function logOut(): void {
  void analyticsRepository.logLogoutEvent()
  authenticationBloc().add(new AuthenticationLogoutRequested())
}
