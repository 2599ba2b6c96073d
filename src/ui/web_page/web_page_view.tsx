import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../api/load_and_send'
import { loadCurrentProfile } from '../../authentication/current_profile'
import { initLogger } from '../../core/console_log'
import type { Language, LanguageCode } from '../../core/language'
import { type PageCall, type PageFailure, type PageNavigation, type WebPage, WebView } from '../../platform/web_view'
import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { launchUrl } from '../../state/launch_url'
import { attempt, logError } from '../../telemetry/error_log'
import { redactUrl } from '../../telemetry/redact_url'
import { push } from '../navigation/navigation'
import { ServerNotResponseWidget } from '../pages/server_not_response_widget'
import { ProgressBar } from './progress_bar'
import { isCompanyPage, type PageHeaders, withLanguage } from './web_page_rules'
import { commonHandlers, type PageHandler } from './web_view_java_script_callback'

export interface WebPageHandle {
  load(url: string): void
}

interface WebPageViewProps {
  readonly url?: string
  /** HTML document from the server. This document can't read the cookies of the company's websites. */
  readonly html?: string
  /** Headers such as the access token. The app sends them only to the company's websites. */
  readonly headers?: PageHeaders
  /** Functions that the company's websites and the `html` document can call. */
  readonly handlers?: Readonly<Record<string, PageHandler>>
  /** Called before the page opens a link. Return true to block the link. Not called for POST forms. */
  readonly onNavigation?: (url: string) => boolean
  /**
   * If true, links work as in a normal browser: the app doesn't add `headers` or `language` to them. The payment pages
   * of banks need this.
   */
  readonly canNavigateFreely?: boolean
  /**
   * Path of the company's payment pages. These pages get `headers` even if another site opens them, because banks return
   * to them. All pages stay in one web view, so that the payment keeps its history.
   */
  readonly paymentPath?: string
  /** Called for every page, including the results of forms. */
  readonly onLoadStart?: (url: string) => void
  readonly onHeight?: (height: number) => void
  /** Added to all URLs. Pass null to leave the URLs unchanged. */
  readonly language?: Language | LanguageCode | null
  readonly hasProgressBar?: boolean
  readonly canZoom?: boolean
  readonly ref?: Ref<WebPageHandle>
}

interface PageContext {
  /** True if a company page or the app itself has opened the page. */
  readonly isOpenedByCompanyPage: boolean
  /** A new number creates a new web view with an empty history. */
  readonly view: number
}
type PageInContext = WebPage & PageContext

const START_TIMEOUT_MS = 30_000

const log = initLogger('WebPageView')

/** Shows web pages. Only trusted pages get the user's headers and can call the app. */
export function WebPageView(properties: WebPageViewProps) {
  const { html, headers, handlers = commonHandlers, canNavigateFreely = false, hasProgressBar = true } = properties
  const {
    url = build().DOCUMENT_URL,
    paymentPath,
    language = html === undefined ? userRepository.locale : null,
  } = properties
  const inLanguage = (address: string) => (language === null ? address : withLanguage(address, language))
  const pageAt = (address: string, context: PageContext): PageInContext => ({
    url: address,
    headers: context.isOpenedByCompanyPage && isCompanyPage(address) ? headers : undefined,
    ...context,
  })
  const [page, setPage] = useState<PageInContext>(() => ({
    ...pageAt(inLanguage(url), { isOpenedByCompanyPage: true, view: 0 }),
    html,
  }))
  const [progress, setProgress] = useState(0)
  const [failure, setFailure] = useState(() => urlFailure(url))
  const hasFailed = failure !== undefined
  const loadedPage = useRef<PageInContext>(null)
  const isTrusted = (from: string) =>
    isCompanyPage(from) || (page.html !== undefined && originOf(from) === originOf(page.url))
  const hasLoaded = () => loadedPage.current === page
  const isPaymentPage = (address: string) =>
    paymentPath !== undefined && isCompanyPage(address) && new URL(address).pathname.startsWith(paymentPath)

  const hasStarted = progress > 0.15
  useEffect(() => {
    if (hasStarted || hasFailed) return
    const timer = setTimeout(() => setFailure(null), START_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [hasStarted, hasFailed])

  useImperativeHandle(properties.ref, () => ({
    load: (address) => load(address, { isOpenedByCompanyPage: true, view: page.view + 1 }),
  }))

  function load(address: string, context: PageContext): void {
    const urlInLanguage = inLanguage(address)
    // Some servers redirect to the same URL without the language. If the app added the language again, the server would
    // redirect forever.
    const isRedirectedBack = urlInLanguage === page.url && !hasLoaded()
    show(pageAt(isRedirectedBack ? address : urlInLanguage, context))
  }

  function show(next: PageInContext): void {
    setProgress(0)
    setFailure(urlFailure(next.url))
    setPage(next)
  }

  /** Returns true if the web view may open the address. Otherwise, the app opens the address or ignores it. */
  function onNavigation({ url: target, from }: PageNavigation): boolean {
    log.info(`URL: ${redactUrl(target)}`)
    if (properties.onNavigation?.(target)) return false
    if (canNavigateFreely && isWebAddress(target)) return true
    const isRedirect = !hasLoaded()
    const isRedirectFromOtherSite = isRedirect && !page.isOpenedByCompanyPage
    const isOpenedByCompanyPage =
      isPaymentPage(target) || (from !== null && isTrusted(from) && !isRedirectFromOtherSite)
    // Other sites open in a separate web view, so that they can't access the history of the company's websites.
    const isSameView = paymentPath !== undefined || isOpenedByCompanyPage === isCompanyPage(target)
    const view = isSameView ? page.view : page.view + 1
    if (isWebAddress(target)) load(target, { isOpenedByCompanyPage, view })
    else if ((isOpenedByCompanyPage || canNavigateFreely) && target.startsWith(APP_LINK)) openAppLink(target)
    else if (/^(tel|mailto|sms|line):/i.test(target)) void launchUrl(target)
    else log.info(`Unsupported scheme: ${target.replace(/:.*/s, '')}`)
    return false
  }

  async function onCall({ name, values, from }: PageCall): Promise<unknown> {
    const handler = Object.hasOwn(handlers, name) ? handlers[name] : undefined
    if (!handler || !isTrusted(from)) {
      log.warning(`A page at ${redactUrl(from)} can't call ${name}`)
      return null
    }
    try {
      return await handler(values)
    } catch (error) {
      void logError(error)
      return null
    }
  }

  function onFailed({ status, url: failed }: PageFailure): void {
    // If the session has expired, this request signs the user out.
    if (status === 401 && isCompanyPage(failed)) void attempt(loadCurrentProfile)
    const isResponseToForm = hasLoaded()
    if (status === null) setFailure(null)
    // Replace error pages of the company's websites with the app's error message, except for responses to forms.
    else if (isCompanyPage(failed) && !isResponseToForm) setFailure('')
  }

  function onProgress(value: number): void {
    if (value === 1) loadedPage.current = page
    setProgress(value)
  }

  if (hasFailed) {
    return (
      <View style={styles.centered}>
        <ServerNotResponseWidget message={failure} onReload={() => show({ ...page })} />
      </View>
    )
  }
  return (
    <View style={styles.view}>
      {hasProgressBar && progress < 1 && <ProgressBar progress={progress} />}
      <WebView
        key={page.view}
        page={page}
        onNavigation={onNavigation}
        onCall={onCall}
        onProgress={onProgress}
        onFailed={onFailed}
        onLoadStart={properties.onLoadStart}
        onHeight={properties.onHeight}
        canZoom={properties.canZoom}
      />
    </View>
  )
}

const originOf = (url: string): string | null => (URL.canParse(url) ? new URL(url).origin : null)

/** The web view must only open web addresses. Other addresses could be files on the device. */
const isWebAddress = (url: string): boolean => /^https?:/i.test(url)
const urlFailure = (url: string): FailureReason | undefined => (isWebAddress(url) ? undefined : '')

const APP_LINK = 'velmordna://'

function openAppLink(link: string): void {
  const [path = '', query] = link.replaceAll(`${APP_LINK}app`, '').split('?')
  void push('/link', { path, ...(query && { queryParameters: Object.fromEntries(new URLSearchParams(query)) }) })
}

const styles = StyleSheet.create({
  view: { flex: 1 },
  centered: { flex: 1, justifyContent: 'center' },
})
