import { userRepository } from '../../session/user_repository'
import { launchUrl } from '../../state/launch_url'
import { push, pushNamed } from '../navigation/navigation'

/** The web page receives the return value. */
export type PageHandler = (values: readonly unknown[]) => unknown

const WebViewJavaScriptCallback = {
  /** Opens a link to the app, such as "/report/heart". */
  onNavigate([path]: readonly unknown[]): void {
    void push('/link', { path: typeof path === 'string' ? path : null })
  },

  onRoute([route, values]: readonly unknown[]): void {
    if (typeof route === 'string') void pushNamed(route, values)
  },

  async onOpenBrowser([url]: readonly unknown[]): Promise<void> {
    if (typeof url === 'string') await launchUrl(url)
  },
}

export const commonHandlers: Readonly<Record<string, PageHandler>> = {
  Navigate: WebViewJavaScriptCallback.onNavigate,
  Route: WebViewJavaScriptCallback.onRoute,
  OpenBrowser: WebViewJavaScriptCallback.onOpenBrowser,
  GetAppVersion: () => userRepository.appVersion ?? '',
}
