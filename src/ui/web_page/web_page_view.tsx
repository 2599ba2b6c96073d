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
import {
  APP_LINK,
  type CurrentPage,
  canCallApp,
  canReceiveHeaders,
  isCompanyPage,
  isWebAddress,
  type NavigationSettings,
  resultOfNavigation,
} from './web_page_permissions'
import { type PageHeaders, withLanguage } from './web_page_request'
import { commonHandlers, type PageHandler } from './web_view_java_script_callback'

export interface WebPageHandle {
  load(url: string): void
}

interface WebPageViewProps extends NavigationSettings {
  readonly url?: string
  /** HTML document from the server. This document can't read the cookies of the company's websites. */
  readonly html?: string
  /** Headers such as the access token. The app sends them only to the company's websites. */
  readonly headers?: PageHeaders
  /** Functions that the company's websites and the `html` document can call. */
  readonly handlers?: Readonly<Record<string, PageHandler>>
  /** Called before the page opens a link. Return true to block the link. Not called for POST forms. */
  readonly interceptNavigation?: (url: string) => boolean
  /** Called for every page, including the results of forms. */
  readonly onLoadStart?: (url: string) => void
  readonly onHeight?: (height: number) => void
  /** Added to all URLs. Pass null to leave the URLs unchanged. */
  readonly language?: Language | LanguageCode | null
  /** Shows the app's error message instead of the company's error pages, except for responses to forms. */
  readonly hidesErrorPages?: boolean
  readonly hasProgressBar?: boolean
  readonly canZoom?: boolean
  readonly ref?: Ref<WebPageHandle>
}

/** A new number of `view` creates a new web view with an empty history. */
type ShownPage = WebPage & CurrentPage & { readonly view: number }

const START_TIMEOUT_MS = 30_000

const log = initLogger('WebPageView')

/** Shows web pages. Only trusted pages get the user's headers and can call the app. */
export function WebPageView(properties: WebPageViewProps) {
  const { html, headers, handlers = commonHandlers, hasProgressBar = true } = properties
  const { url = build().DOCUMENT_URL, language = html === undefined ? userRepository.locale : null } = properties
  const inLanguage = (address: string) => (language === null ? address : withLanguage(address, language))
  const withHeaders = (next: ShownPage): ShownPage => ({
    ...next,
    headers: canReceiveHeaders(next) ? headers : undefined,
  })
  const [page, setPage] = useState(() =>
    withHeaders({ url: inLanguage(url), html, isOpenedByTrustedPage: true, view: 0 }),
  )
  const [progress, setProgress] = useState(0)
  const [failure, setFailure] = useState(() => urlFailure(url))
  const hasFailed = failure !== undefined
  const loadedPage = useRef<ShownPage>(null)
  const hasLoaded = () => loadedPage.current === page

  const hasStarted = progress > 0.15
  useEffect(() => {
    if (hasStarted || hasFailed) return
    const timer = setTimeout(() => setFailure(null), START_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [hasStarted, hasFailed])

  useImperativeHandle(properties.ref, () => ({
    load: (address) => load({ url: address, isOpenedByTrustedPage: true, view: page.view + 1 }),
  }))

  function load(next: ShownPage): void {
    const urlInLanguage = inLanguage(next.url)
    // Some servers redirect to the same URL without the language. If the app added the language again, the server would
    // redirect forever.
    const isRedirectedBack = urlInLanguage === page.url && !hasLoaded()
    show(withHeaders(isRedirectedBack ? next : { ...next, url: urlInLanguage }))
  }

  function show(next: ShownPage): void {
    setProgress(0)
    setFailure(urlFailure(next.url))
    setPage(next)
  }

  function mayNavigate(navigation: PageNavigation): boolean {
    const { url: target } = navigation
    log.info(`URL: ${redactUrl(target)}`)
    if (properties.interceptNavigation?.(target)) return false
    const result = resultOfNavigation(navigation, { ...page, hasLoaded: hasLoaded() }, properties)
    if (result.action === 'load') {
      const { isOpenedByTrustedPage, needsNewView } = result
      load({ url: target, isOpenedByTrustedPage, view: needsNewView ? page.view + 1 : page.view })
    }
    if (result.action === 'openScreen') openAppLink(target)
    if (result.action === 'openOtherApp') void launchUrl(target)
    if (result.action === 'ignore') log.info(`Unsupported scheme: ${target.replace(/:.*/s, '')}`)
    return result.action === 'allow'
  }

  async function onCall({ name, values, from }: PageCall): Promise<unknown> {
    const handler = Object.hasOwn(handlers, name) ? handlers[name] : undefined
    if (!handler || !canCallApp(from, page)) {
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
    else if (properties.hidesErrorPages && isCompanyPage(failed) && !isResponseToForm) setFailure('')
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
        mayNavigate={mayNavigate}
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

const urlFailure = (url: string): FailureReason | undefined => (isWebAddress(url) ? undefined : '')

function openAppLink(link: string): void {
  const [path = '', query] = link.replaceAll(`${APP_LINK}app`, '').split('?')
  void push('/link', { path, ...(query && { queryParameters: Object.fromEntries(new URLSearchParams(query)) }) })
}

const styles = StyleSheet.create({
  view: { flex: 1 },
  centered: { flex: 1, justifyContent: 'center' },
})
