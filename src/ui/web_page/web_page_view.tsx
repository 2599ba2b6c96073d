import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../api/load_and_send'
import { loadCurrentProfile } from '../../authentication/current_profile'
import { initLogger } from '../../core/console_log'
import { type PageCall, type PageFailure, type PageNavigation, type WebPage, WebView } from '../../platform/web_view'
import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { launchUrl } from '../../state/launch_url'
import { attempt, logError } from '../../telemetry/error_log'
import { publicPartOf } from '../../telemetry/public_address'
import { push } from '../navigation/navigation'
import { ServerNotResponseWidget } from '../pages/server_not_response_widget'
import { ProgressBar } from './progress_bar'
import { isOperatorPage, type PageHeaders, withLanguage } from './web_page_rules'
import { commonHandlers, type PageHandler } from './web_view_java_script_callback'

export interface WebPageHandle {
  load(url: string): void
}

interface WebPageViewProps {
  /** Where it begins. */
  readonly url?: string
  /** Or a document that a server has sent as a text. It may call the app, and can't reach what the operator's pages keep. */
  readonly html?: string
  /** They go with the operator's pages, where the app itself or another one of them leads there, and with no other. */
  readonly headers?: PageHeaders
  /** What the operator's pages may call, by name. No other page is heard. */
  readonly handlers?: Readonly<Record<string, PageHandler>>
  /** Looks first at where the page wants to go; true says that it has dealt with it. Forms with a body don't ask. */
  readonly onNavigation?: (url: string) => boolean
  /**
   * The pages lead on by themselves, as those of banks must: they send each other forms, and look at where somebody
   * comes from. For pages that need no headers.
   */
  readonly isFree?: boolean
  /** A page begins to load, also after a form. */
  readonly onLoadStart?: (url: string) => void
  /** The height of a page that has loaded. */
  readonly onHeight?: (height: number) => void
  /** In which all pages are asked for, by default that of the app; null: as the addresses come. */
  readonly language?: string | null
  readonly hasProgressBar?: boolean
  readonly canZoom?: boolean
  readonly ref?: Ref<WebPageHandle>
}

interface PageContext {
  /** The app itself or a page of the operator leads here. */
  readonly isLedByUs: boolean
  /** Pages with another number are shown by another view, and share no history. */
  readonly view: number
}
type LedPage = WebPage & PageContext

/** How long a page may take to begin. */
const PATIENCE = 30_000

const log = initLogger('WebPageView')

/** Web pages inside a screen, under the rules that hold for all of them. */
export function WebPageView(properties: WebPageViewProps) {
  const { html, headers, handlers = commonHandlers, isFree = false, hasProgressBar = true } = properties
  const { url = build().DOCUMENT_URL, language = html === undefined ? userRepository.locale : null } = properties
  const inLanguage = (address: string) => (language === null ? address : withLanguage(address, language))
  const pageAt = (address: string, context: PageContext): LedPage => ({
    url: address,
    headers: context.isLedByUs && isOperatorPage(address) ? headers : undefined,
    ...context,
  })
  const [page, setPage] = useState<LedPage>(() => ({ ...pageAt(inLanguage(url), { isLedByUs: true, view: 0 }), html }))
  const [progress, setProgress] = useState(0)
  const [failure, setFailure] = useState(() => faultOf(url))
  const hasFailed = failure !== undefined
  const completePage = useRef<LedPage>(null)
  /** The document is trusted until it leads elsewhere. */
  const isOurs = (from: string) =>
    isOperatorPage(from) || (page.html !== undefined && originOf(from) === originOf(page.url))
  const isComplete = () => completePage.current === page

  const hasBegun = progress > 0.15
  useEffect(() => {
    if (hasBegun || hasFailed) return
    const timer = setTimeout(() => setFailure(null), PATIENCE)
    return () => clearTimeout(timer)
  }, [hasBegun, hasFailed])

  useImperativeHandle(properties.ref, () => ({
    load: (address) => load(address, { isLedByUs: true, view: page.view + 1 }),
  }))

  function load(address: string, context: PageContext): void {
    const wanted = inLanguage(address)
    // A server that leads from there to the address without a language would do so for ever.
    const isSentBack = wanted === page.url && !isComplete()
    show(pageAt(isSentBack ? address : wanted, context))
  }

  function show(next: LedPage): void {
    setProgress(0)
    setFailure(faultOf(next.url))
    setPage(next)
  }

  /** True: the page goes there by itself. */
  function follow({ url: target, from }: PageNavigation): boolean {
    log.info(`URL: ${publicPartOf(target)}`)
    if (properties.onNavigation?.(target)) return false
    if (isFree && isWebAddress(target)) return true
    // An address of the operator that only leads on does so for whoever has led to it.
    const isLedByUs = from !== null && isOurs(from) && (page.isLedByUs || isComplete())
    // A stranger's page could go back to the operator's, and Android would send the headers along once more.
    const view = isLedByUs === isOperatorPage(target) ? page.view : page.view + 1
    if (isWebAddress(target)) load(target, { isLedByUs, view })
    else if ((isLedByUs || isFree) && target.startsWith(APP_LINK)) openAppLink(target)
    else if (/^(tel|mailto|sms|line):/i.test(target)) void launchUrl(target)
    else log.info(`Unsupported scheme: ${target.replace(/:.*/s, '')}`)
    return false
  }

  async function answer({ name, values, from }: PageCall): Promise<unknown> {
    const handler = Object.hasOwn(handlers, name) ? handlers[name] : undefined
    if (!handler || !isOurs(from)) {
      log.warning(`A page at ${publicPartOf(from)} can't call ${name}`)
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
    // If that is because the session has ended, a call of the app itself will say so.
    if (status === 401 && isOperatorPage(failed)) void attempt(loadCurrentProfile)
    // What a server says to a form is for the user to read, and so is what a stranger says.
    if (status === null) setFailure(null)
    else if (isOperatorPage(failed) && !isComplete()) setFailure('')
  }

  function onProgress(now: number): void {
    if (now === 1) completePage.current = page
    setProgress(now)
  }

  if (hasFailed) {
    return (
      <View style={styles.centred}>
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
        onNavigation={follow}
        onCall={answer}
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

/** Nothing else is shown: no files of the phone, for one. */
const isWebAddress = (url: string): boolean => /^https?:/i.test(url)
const faultOf = (url: string): FailureReason | undefined => (isWebAddress(url) ? undefined : '')

const APP_LINK = 'velmordna://'

function openAppLink(link: string): void {
  const [path = '', query] = link.replaceAll(`${APP_LINK}app`, '').split('?')
  void push('/link', { path, ...(query && { queryParameters: Object.fromEntries(new URLSearchParams(query)) }) })
}

const styles = StyleSheet.create({
  view: { flex: 1 },
  centred: { flex: 1, justifyContent: 'center' },
})
