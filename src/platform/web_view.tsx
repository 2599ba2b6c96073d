import { useRef, useState } from 'react'
import { Platform, StyleSheet } from 'react-native'
import { WebView as NativeWebView } from 'react-native-webview'
import type { ShouldStartLoadRequest } from 'react-native-webview/lib/WebViewTypes'
import { answerScript, type PageMessage, pageScript } from './web_page_script'

export interface WebPage {
  readonly url: string
  readonly headers?: Readonly<Record<string, string>>
  /** Shown in place of what the address holds, as if it came from there. */
  readonly html?: string
}

export interface PageNavigation {
  readonly url: string
  /** Origin of the page that wants to go there; null where it can't be told from an inner frame or another page. */
  readonly from: string | null
}

export interface PageCall {
  readonly name: string
  readonly values: readonly unknown[]
  /** Address of the page that calls, or its origin. */
  readonly from: string
}

export interface PageFailure {
  readonly url: string
  /** Null when there was no answer at all. */
  readonly status: number | null
}

/**
 * Shows web pages. What inner frames do is their own affair: only the page itself navigates and calls the app. Forms
 * are sent as they are, without asking.
 */
export interface WebViewProps {
  /** Another object is loaded, also when it holds the same address. */
  readonly page: WebPage
  /**
   * The page wants to go to a web address, or elsewhere. True: it goes by itself. Otherwise it stays where it is until
   * the view is given another `page`.
   */
  readonly onNavigation: (navigation: PageNavigation) => boolean | undefined
  /** The page gets the answer. */
  readonly onCall: (call: PageCall) => unknown
  /** From 0 to 1. */
  readonly onProgress: (progress: number) => void
  readonly onFailed: (failure: PageFailure) => void
  /** A page begins to load, whoever asked for it. */
  readonly onLoadStart?: (url: string) => void
  /** The height of a page that has loaded. */
  readonly onHeight?: (height: number) => void
  readonly canZoom?: boolean
  /** Films and sounds may begin without a tap on them. */
  readonly canPlayAtOnce?: boolean
}

const script = pageScript('(message) => window.ReactNativeWebView.postMessage(JSON.stringify(message))')

export function WebView(properties: WebViewProps) {
  const {
    page,
    onNavigation,
    onCall,
    onProgress,
    onFailed,
    onLoadStart,
    onHeight,
    canZoom = true,
    canPlayAtOnce,
  } = properties
  const view = useRef<NativeWebView>(null)
  const visit = useRef(visitTo(page.url))
  const [shown, setShown] = useState({ page, key: 0 })
  if (shown.page !== page) {
    // The native view ignores an address that it already shows, and one that it was given last.
    const isIgnored = [visit.current.address, shown.page.url].some((address) => isSame(page.url, address))
    setShown({ page, key: isIgnored ? shown.key + 1 : shown.key })
    visit.current = visitTo(page.url)
  }

  /** Has to answer at once: Android waits a quarter of a second and then lets the page go on. */
  function mayLoad({ url, isTopFrame, navigationType }: ShouldStartLoadRequest): boolean {
    const isWebAddress = /^(https?|about|data|blob):/i.test(url)
    // Android asks for inner frames only when they leave the web, and never for forms with a body.
    if (Platform.OS === 'ios' && !isTopFrame) return isWebAddress
    const isRepeated = ['formsubmit', 'formresubmit', 'reload', 'backforward'].includes(navigationType)
    const { address, expected, site } = visit.current
    const isOwn = expected !== null && isSame(url, expected)
    if (isWebAddress && (isOwn || isRepeated || url === 'about:blank' || isPlaceInPage(url, address))) return true
    return onNavigation({ url, from: site }) === true
  }

  /** A window of its own would open in the place of the page. */
  function openWindow(navigation: PageNavigation): void {
    if (onNavigation(navigation))
      view.current?.injectJavaScript(`location.href = ${JSON.stringify(navigation.url)}; true`)
  }

  async function receive(data: string, from: string): Promise<void> {
    const { call, name, values, height, newHeight = height, goTo } = readMessage(data)
    if (typeof newHeight === 'number') onHeight?.(newHeight)
    // Inner frames can send messages, too.
    const { site } = visit.current
    const isPage = site === null || site === originOf(from)
    if (typeof goTo === 'string' && isPage) openWindow({ url: goTo, from: site })
    if (typeof call !== 'number' || typeof name !== 'string') return
    const answer = await onCall({ name, values: Array.isArray(values) ? values : [], from })
    view.current?.injectJavaScript(answerScript(call, answer))
  }

  const { url, headers, html } = shown.page
  return (
    <NativeWebView
      key={shown.key}
      ref={view}
      source={html === undefined ? { uri: url, headers: { ...headers } } : { html, baseUrl: url }}
      // Every address is decided upon here; the package would hand unknown ones to the system.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={mayLoad}
      // The page's own windows are told by its script: this one can be that of an inner frame.
      onOpenWindow={({ nativeEvent }) => openWindow({ url: nativeEvent.targetUrl, from: null })}
      onMessage={({ nativeEvent }) => void receive(nativeEvent.data, nativeEvent.url)}
      onLoadStart={({ nativeEvent }) => {
        visit.current.hasBegun = true
        // Android knows no address for the content that it was given as a text.
        if (/^https?:/i.test(nativeEvent.url)) {
          visit.current.address = nativeEvent.url
          if (originOf(nativeEvent.url) !== visit.current.site) visit.current.site = null
        }
        onLoadStart?.(nativeEvent.url)
      }}
      onLoadProgress={({ nativeEvent: { progress } }) => progress < 1 && onProgress(progress)}
      onLoad={() => {
        // Android also calls a page complete that `mayLoad` has kept from loading.
        if (!visit.current.hasBegun) return
        visit.current.expected = null
        onProgress(1)
      }}
      onError={({ nativeEvent }) => onFailed({ url: nativeEvent.url, status: null })}
      onHttpError={({ nativeEvent }) => onFailed({ url: nativeEvent.url, status: nativeEvent.statusCode })}
      // The system takes the memory of pages that it thinks idle; they would stay blank.
      onRenderProcessGone={() => onFailed({ url: visit.current.address, status: null })}
      onContentProcessDidTerminate={() => onFailed({ url: visit.current.address, status: null })}
      // Android may run the first one too late, and the second one only when all has loaded.
      injectedJavaScriptBeforeContentLoaded={script}
      injectedJavaScript={script}
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={!canPlayAtOnce}
      // As high as its page, it leaves the scrolling to what is around it.
      scrollEnabled={!onHeight}
      scalesPageToFit={canZoom}
      setBuiltInZoomControls={canZoom}
      style={styles.view}
    />
  )
}

interface Visit {
  /** Of the page that is there now: forms lead on. */
  address: string
  /** What the app itself has begun to load. */
  expected: string | null
  hasBegun: boolean
  /** Whose pages the native view shows; null once a form has led from one site to another: either can be at work. */
  site: string | null
}

const visitTo = (url: string): Visit => ({ address: url, expected: url, hasBegun: false, site: originOf(url) })

function readMessage(data: string): PageMessage {
  try {
    return Object(JSON.parse(data))
  } catch {
    return {}
  }
}

const originOf = (url: string): string | null => (URL.canParse(url) ? new URL(url).origin : null)

/** Web views write addresses in their own way: with a "/" after the host, for one. */
function isSame(one: string, other: string): boolean {
  return one === other || (URL.canParse(one) && URL.canParse(other) && new URL(one).href === new URL(other).href)
}

function isPlaceInPage(url: string, page: string): boolean {
  return url.includes('#') && isSame(url.replace(/#.*/s, ''), page.replace(/#.*/s, ''))
}

const styles = StyleSheet.create({ view: { flex: 1, backgroundColor: 'transparent' } })
