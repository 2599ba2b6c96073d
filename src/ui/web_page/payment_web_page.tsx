import { type ComponentProps, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { mainTab } from '../../state/dashboard_tabs'
import { launchIfChat } from '../../state/launch_url'
import { showBackConfirmDialog } from '../dialogs/confirmations'
import { IconButton } from '../icon_button'
import { useHasPageBelow, usePageBack } from '../navigation/back_press'
import { openTab } from '../navigation/go_home'
import { pop, push } from '../navigation/navigation'
import { Page } from '../pages/page'
import { WebPageView } from './web_page_view'
import { commonHandlers } from './web_view_java_script_callback'

interface PaymentWebPageProps
  extends Pick<ComponentProps<typeof WebPageView>, 'url' | 'headers' | 'canNavigateFreely' | 'paymentPath'> {
  readonly title: string
  /** Shown when the user wants to leave the payment. */
  readonly leaveQuestion: string
  /** Called when the user leaves this page and there is no previous page. */
  readonly goHome: () => void
  /** Called for every address that the web pages open. The same address can be reported twice. */
  readonly onVisit?: (url: string) => void
}

export function PaymentWebPage({ title, leaveQuestion, goHome, onVisit, ...web }: PaymentWebPageProps) {
  const { t } = useTranslation()
  const pagesLoaded = useRef(0)
  const hasPageBelow = useHasPageBelow()

  async function leave(): Promise<void> {
    const hasStartedPayment = pagesLoaded.current > 1 || !hasPageBelow
    if (hasStartedPayment && !(await showBackConfirmDialog(leaveQuestion))) return
    if (hasPageBelow) pop()
    else goHome()
  }
  usePageBack(() => {
    void leave()
    return true
  })

  return (
    <Page
      title={title}
      onBack={() => void leave()}
      actions={<IconButton icon="close" label={t('dialog.closeButton')} onPress={() => void leave()} />}
    >
      <WebPageView
        {...web}
        language={null}
        handlers={handlers}
        interceptNavigation={(url) => {
          onVisit?.(url)
          return launchIfChat(url)
        }}
        onLoadStart={(url) => {
          pagesLoaded.current += 1
          onVisit?.(url)
        }}
        canZoom={false}
      />
    </Page>
  )
}

const handlers = {
  ...commonHandlers,
  /** After a payment, web pages call this function with "/home" to open the dashboard. */
  Navigate([path]: readonly unknown[]): string {
    if (path === '/home') openTab(mainTab())
    else void push('/link', { path: typeof path === 'string' ? path : null })
    return 'Success'
  },
}
