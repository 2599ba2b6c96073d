import { userRepository } from '../../session/user_repository'
import { launchUrl } from '../../state/launch_url'
import { push, pushNamed } from '../navigation/navigation'

/** Answers a call of a page, which sent these values. What it returns goes back to the page. */
export type PageHandler = (values: readonly unknown[]) => unknown

/** What the operator's pages can ask of the app. */
const WebViewJavaScriptCallback = {
  /** Follows a path as if it came with a link: "/report/heart". */
  onNavigate([path]: readonly unknown[]): void {
    void push('/link', { path: typeof path === 'string' ? path : null })
  },

  /** Opens a route of the app. Those that take secrets or set passwords refuse. */
  onRoute([route, values]: readonly unknown[]): void {
    if (typeof route === 'string') void pushNamed(route, values)
  },

  async onOpenBrowser([url]: readonly unknown[]): Promise<void> {
    if (typeof url === 'string') await launchUrl(url)
  },
}

/** The names under which most pages call. */
export const commonHandlers: Readonly<Record<string, PageHandler>> = {
  Navigate: WebViewJavaScriptCallback.onNavigate,
  Route: WebViewJavaScriptCallback.onRoute,
  OpenBrowser: WebViewJavaScriptCallback.onOpenBrowser,
  GetAppVersion: () => userRepository.appVersion ?? '',
}
