import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { mainTab } from '../../../state/dashboard_tabs'
import { launchUrl } from '../../../state/launch_url'
import { showExitConfirmation } from '../../../ui/dialogs/confirmations'
import { IconButton } from '../../../ui/icon_button'
import { useHasPageBelow, usePageBack } from '../../../ui/navigation/back_press'
import { goHome } from '../../../ui/navigation/go_home'
import { pop, push, replaceAll } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { currentLanguage } from '../../../ui/texts'
import { withLanguage } from '../../../ui/web_page/web_page_rules'
import { WebPageView } from '../../../ui/web_page/web_page_view'
import { commonHandlers } from '../../../ui/web_page/web_view_java_script_callback'

/** Where the premium package of the current kit is paid, on pages of the operator and of the bank. */
export function UpgradePackageWebView() {
  const { t } = useTranslation()
  const [start] = useState(firstPage)
  const pagesLoaded = useRef(0)
  const hasPageBelow = useHasPageBelow()

  async function goBack(): Promise<void> {
    const isUnderWay = pagesLoaded.current > 1 || !hasPageBelow
    if (isUnderWay && !(await showExitConfirmation())) return
    if (hasPageBelow) pop()
    else goHome()
  }
  usePageBack(() => {
    void goBack()
    return true
  })

  return (
    <Page
      title="Upgrade Package"
      onBack={() => void goBack()}
      actions={<IconButton icon="close" label={t('dialog.closeButton')} onPress={() => void goBack()} />}
    >
      <WebPageView
        {...start}
        language={null}
        handlers={handlers}
        onNavigation={openChat}
        onLoadStart={() => {
          pagesLoaded.current += 1
        }}
        canZoom={false}
      />
    </Page>
  )
}

function firstPage() {
  const { token, profileId, kitCode, isTracking } = userRepository
  const language = currentLanguage()
  return {
    url: withLanguage(`${build().BASE_URL}/api/payment/upgrade-package-now`, language),
    headers: {
      'x-access-token': token ?? '',
      'member-profile-id': String(profileId),
      'kit-code': kitCode ?? '',
      'tracking-enabled': String(isTracking),
      language,
    },
  }
}

const handlers = {
  ...commonHandlers,
  /** "/home" once all is done: the dashboard then asks how the payment has ended. */
  Navigate([path]: readonly unknown[]): string {
    if (path === '/home') replaceAll('/dashboard', { tab: mainTab() })
    else void push('/link', { path: typeof path === 'string' ? path : null })
    return 'Success'
  },
}

/** The support chat is an app of its own. */
function openChat(url: string): boolean {
  const isChat = URL.canParse(url) && new URL(url).host === new URL(build().LINE_URL).host
  if (isChat) void launchUrl(url)
  return isChat
}
