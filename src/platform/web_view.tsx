import { useRef, useState } from 'react'
import { Platform, StyleSheet } from 'react-native'
import { WebView as NativeWebView } from 'react-native-webview'
import type { ShouldStartLoadRequest } from 'react-native-webview/lib/WebViewTypes'
import { answerScript, type PageMessage, pageScript } from './web_page_script'

export interface WebPage {
  readonly url: string
  readonly headers?: Readonly<Record<string, string>>
  /** If set, the page shows this HTML instead of loading `url`. */
  readonly html?: string
}

export interface PageNavigation {
  readonly url: string
  /** Origin of the page that wants to open `url`. Null if unknown. */
  readonly from: string | null
}

export interface PageCall {
  readonly name: string
  readonly values: readonly unknown[]
  /** URL or origin of the page that makes the call. */
  readonly from: string
}

export interface PageFailure {
  readonly url: string
  /** HTTP status. Null if there was no response. */
  readonly status: number | null
}

export interface WebViewProps {
  /** To load the same URL again, pass a new object. */
  readonly page: WebPage
  /** Called before the page opens another URL. Not called for POST forms. */
  readonly mayNavigate: (navigation: PageNavigation) => boolean
  /** Called when the page calls `velmorApp.callHandler`. The page gets the return value. */
  readonly onCall: (call: PageCall) => unknown
  /** Called while a page is loading, with a value from 0 to 1. */
  readonly onProgress: (progress: number) => void
  readonly onFailed: (failure: PageFailure) => void
  /** Called for every page that starts to load, including the response to a form. */
  readonly onLoadStart?: (url: string) => void
  /** Called when the height of the page changes. If `onHeight` is set, the parent scrolls instead of this view. */
  readonly onHeight?: (height: number) => void
  readonly canZoom?: boolean
  readonly canAutoplay?: boolean
}

const script = pageScript('(message) => window.ReactNativeWebView.postMessage(JSON.stringify(message))')

export function WebView(properties: WebViewProps) {
  const {
    page,
    mayNavigate,
    onCall,
    onProgress,
    onFailed,
    onLoadStart,
    onHeight,
    canZoom = true,
    canAutoplay,
  } = properties
  const view = useRef<NativeWebView>(null)
  const visit = useRef(visitTo(page.url))
  const [shown, setShown] = useState({ page, key: 0 })
  if (shown.page !== page) {
    // The native view doesn't load the same URL twice. A new `key` creates a new view.
    const isIgnored = [visit.current.url, shown.page.url].some((url) => isSameUrl(page.url, url))
    setShown({ page, key: isIgnored ? shown.key + 1 : shown.key })
    visit.current = visitTo(page.url)
  }

  /** Keep this function fast, because Android waits only 250 ms for the result. */
  function mayLoad({ url, isTopFrame, navigationType }: ShouldStartLoadRequest): boolean {
    const isWebAddress = /^(https?|about|data|blob):/i.test(url)
    // On iOS, iframes may load web pages, but must not open other apps.
    if (Platform.OS === 'ios' && !isTopFrame) return isWebAddress
    const isFormOrReload = ['formsubmit', 'formresubmit', 'reload', 'backforward'].includes(navigationType)
    const { requestedUrl, origin } = visit.current
    const isRequested = requestedUrl !== null && isSameUrl(url, requestedUrl)
    const isAllowed = isRequested || isFormOrReload || url === 'about:blank' || isAnchorIn(visit.current.url, url)
    if (isWebAddress && isAllowed) return true
    return mayNavigate({ url, from: origin })
  }

  /** Opens the URL in the current window, because the app has only one window. */
  function openWindow(navigation: PageNavigation): void {
    if (mayNavigate(navigation))
      view.current?.injectJavaScript(`location.href = ${JSON.stringify(navigation.url)}; true`)
  }

  async function receive(data: string, from: string): Promise<void> {
    const { call, name, values, height, newHeight = height, goTo } = readMessage(data)
    if (typeof newHeight === 'number') onHeight?.(newHeight)
    // Iframes can send messages, but must not open URLs.
    const { origin } = visit.current
    const isFromPage = origin === null || origin === originOf(from)
    if (typeof goTo === 'string' && isFromPage) openWindow({ url: goTo, from: origin })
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
      // Without `originWhitelist`, the library opens URLs such as "tel:191" instead of calling `mayLoad`.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={mayLoad}
      // This event can come from an iframe with an unknown origin.
      onOpenWindow={({ nativeEvent }) => openWindow({ url: nativeEvent.targetUrl, from: null })}
      onMessage={({ nativeEvent }) => void receive(nativeEvent.data, nativeEvent.url)}
      onLoadStart={({ nativeEvent }) => {
        visit.current.hasStarted = true
        // If the page shows `html`, Android can report the URL "about:blank". Don't store this URL.
        if (/^https?:/i.test(nativeEvent.url)) {
          visit.current.url = nativeEvent.url
          if (originOf(nativeEvent.url) !== visit.current.origin) visit.current.origin = null
        }
        onLoadStart?.(nativeEvent.url)
      }}
      onLoadProgress={({ nativeEvent: { progress } }) => progress < 1 && onProgress(progress)}
      onLoad={() => {
        // Android also calls `onLoad` after `mayLoad` has blocked a page.
        if (!visit.current.hasStarted) return
        visit.current.requestedUrl = null
        onProgress(1)
      }}
      onError={({ nativeEvent }) => onFailed({ url: nativeEvent.url, status: null })}
      onHttpError={({ nativeEvent }) => onFailed({ url: nativeEvent.url, status: nativeEvent.statusCode })}
      // The system can stop a web page to free memory. The page is then blank.
      onRenderProcessGone={() => onFailed({ url: visit.current.url, status: null })}
      onContentProcessDidTerminate={() => onFailed({ url: visit.current.url, status: null })}
      // On Android, the first injection sometimes fails. So inject the script twice.
      injectedJavaScriptBeforeContentLoaded={script}
      injectedJavaScript={script}
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={!canAutoplay}
      scrollEnabled={!onHeight}
      scalesPageToFit={canZoom}
      setBuiltInZoomControls={canZoom}
      style={styles.view}
    />
  )
}

interface Visit {
  /** URL of the current page. Changes after a redirect. */
  url: string
  requestedUrl: string | null
  hasStarted: boolean
  /** Origin of the URL that the app has requested. Becomes null as soon as the web view loads another website. */
  origin: string | null
}

const visitTo = (url: string): Visit => ({ url, requestedUrl: url, hasStarted: false, origin: originOf(url) })

function readMessage(data: string): PageMessage {
  try {
    return Object(JSON.parse(data))
  } catch {
    return {}
  }
}

const originOf = (url: string): string | null => (URL.canParse(url) ? new URL(url).origin : null)

/** Web views can add a "/" after the host. */
function isSameUrl(a: string, b: string): boolean {
  return a === b || (URL.canParse(a) && URL.canParse(b) && new URL(a).href === new URL(b).href)
}

function isAnchorIn(pageUrl: string, url: string): boolean {
  return url.includes('#') && isSameUrl(url.replace(/#.*/s, ''), pageUrl.replace(/#.*/s, ''))
}

const styles = StyleSheet.create({ view: { flex: 1, backgroundColor: 'transparent' } })
