import { useState } from 'react'
import { launchUrl } from '../state/launch_url'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { logError } from '../telemetry/error_log'
import { Button } from '../ui/button'
import { useHasPageBelow } from '../ui/navigation/back_press'
import { pop, popUntil, pushNamed, replaceAll, topPage } from '../ui/navigation/navigation'
import { Page } from '../ui/pages/page'
import { sessionHeaders } from '../ui/web_page/web_page_request'
import { WebPageView } from '../ui/web_page/web_page_view'
import type { WebviewScreenBottomActionArguments, WebviewScreenProperties } from './shell_routes'

export function WebviewScreen({ url = '', title = '', bottomAction, popRoute, widgetTitle }: WebviewScreenProperties) {
  const [headers] = useState(sessionHeaders)
  const hasPageBelow = useHasPageBelow()
  return (
    <Page
      title={widgetTitle ?? title}
      onBack={popRoute && hasPageBelow ? () => goBackTo(popRoute) : undefined}
      bottom={bottomAction && <WebviewScreenBottomActionWidget {...bottomAction} />}
    >
      <WebPageView url={url} headers={headers} />
    </Page>
  )
}

function goBackTo(popRoute: string): void {
  const isTarget = (name: string | null | undefined) =>
    Boolean(name && (name.endsWith(popRoute) || name.startsWith('feed_page') || name === 'dashboard_page'))
  pop()
  popUntil((_, screenName) => isTarget(screenName))
  if (!isTarget(topPage()?.screenName)) replaceAll('/dashboard')
}

function WebviewScreenBottomActionWidget({ route, label }: WebviewScreenBottomActionArguments) {
  async function open(): Promise<void> {
    // Do not log the query string, because it can contain personal data.
    void analyticsRepository.logEvent('tap_webview_button', { route: route.replace(/[?#].*/s, '') })
    await (/^(http|https|fb):\/\//.test(route) ? launchUrl(route) : pushNamed(route))
  }
  return <Button label={label} kind="accent" onPress={() => open().catch(logError)} testID="webview_bottom_action" />
}
