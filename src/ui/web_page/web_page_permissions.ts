import type { PageNavigation } from '../../platform/web_view'
import { isCompanySite } from '../../session/build_settings'
import { canLaunch } from '../../state/launch_url'

/*
 * `WebPageView` trusts the company's pages, and the HTML documents that the server sends. Only these pages can call
 * functions of the app and open its screens. The user's headers are sent only to company pages that a trusted page or
 * the app has opened. So a link or redirect of another site can't make requests in the name of the user.
 */

export interface CurrentPage {
  readonly url: string
  /** HTML document that the page shows instead of `url`. */
  readonly html?: string
  /** True if a trusted page or the app has opened the page. Always true for the company's payment pages. */
  readonly isOpenedByTrustedPage: boolean
}

/** Compares the whole origin. So a page of the company's host is not trusted if it uses http instead of https. */
export function isCompanyPage(url: string): boolean {
  return URL.canParse(url) && isCompanySite(new URL(url).origin)
}

/** Returns true if a page at `from` can call functions of the app. */
export const canCallApp = (from: string, current: CurrentPage): boolean =>
  isCompanyPage(from) || (current.html !== undefined && originOf(from) === originOf(current.url))

export const canReceiveHeaders = ({ url, isOpenedByTrustedPage }: CurrentPage): boolean =>
  isOpenedByTrustedPage && isCompanyPage(url)

export interface NavigationSettings {
  /**
   * If true, links work as in a normal browser: the app doesn't add `headers` or `language` to them, and they can open
   * screens of the app. The payment pages of banks need this.
   */
  readonly canNavigateFreely?: boolean
  /** If false, links such as `mailto:` do nothing. Defaults to true. */
  readonly canOpenOtherApps?: boolean
  /**
   * Path of the company's payment pages. These pages get `headers` even if another site opens them, because banks return
   * to them. All pages stay in one web view, so that the payment keeps its history.
   */
  readonly paymentPath?: string
}

type NavigationResult =
  /** The web view opens the URL by itself. */
  | { readonly action: 'allow' }
  /** The app loads the URL in the same web view or in a new one. */
  | { readonly action: 'load'; readonly isOpenedByTrustedPage: boolean; readonly needsNewView: boolean }
  | { readonly action: 'openScreen' | 'openOtherApp' | 'ignore' }

/** Decides what happens when the current page wants to open another URL. */
export function resultOfNavigation(
  { url, from }: PageNavigation,
  current: CurrentPage & { readonly hasLoaded: boolean },
  { canNavigateFreely = false, canOpenOtherApps = true, paymentPath }: NavigationSettings,
): NavigationResult {
  if (canNavigateFreely && isWebAddress(url)) return { action: 'allow' }
  const isRedirectFromOtherSite = !current.hasLoaded && !current.isOpenedByTrustedPage
  const isLinkOfTrustedPage = from !== null && canCallApp(from, current) && !isRedirectFromOtherSite
  if (isWebAddress(url)) {
    const isOpenedByTrustedPage = isLinkOfTrustedPage || isPaymentPage(url, paymentPath)
    // Other sites open in a separate web view, so that they can't access the history of the company's websites.
    const needsNewView = paymentPath === undefined && isOpenedByTrustedPage !== isCompanyPage(url)
    return { action: 'load', isOpenedByTrustedPage, needsNewView }
  }
  if ((isLinkOfTrustedPage || canNavigateFreely) && url.startsWith(APP_LINK)) return { action: 'openScreen' }
  // The system passes this link to the app, like a link in a browser.
  if (/^velmordna:/i.test(url)) return { action: 'openOtherApp' }
  const isAllowed = isLinkOfTrustedPage
    ? canLaunch(url) && !/^velmorcare:/i.test(url)
    : /^(tel|mailto|sms|line):/i.test(url)
  return { action: canOpenOtherApps && isAllowed ? 'openOtherApp' : 'ignore' }
}

const isPaymentPage = (url: string, paymentPath?: string): boolean =>
  paymentPath !== undefined && isCompanyPage(url) && new URL(url).pathname.startsWith(paymentPath)

/** The web view must only open web addresses. Other addresses could be files on the device. */
export const isWebAddress = (url: string): boolean => /^https?:/i.test(url)

const originOf = (url: string): string | null => (URL.canParse(url) ? new URL(url).origin : null)

export const APP_LINK = 'velmordna://'
