import { useRef, useState } from 'react'
import { Platform, StyleSheet } from 'react-native'
import { WebView as NativeWebView } from 'react-native-webview'
import type { ShouldStartLoadRequest } from 'react-native-webview/lib/WebViewTypes'
import { answerScript, type PageMessage, pageScript } from './web_page_script'

export interface WebPage {
  readonly url: string
  readonly headers?: Readonly<Record<string, string>>
  /** HTML to show instead of loading `url`. The page still has the origin of `url`. */
  readonly html?: string
}

export interface PageNavigation {
  readonly url: string
  /** Origin of the page that wants to open `url`. Null if the app can't determine it. */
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
  /**
   * Called before the current page opens another URL. Return true to allow this. Otherwise, the current page stays
   * visible, and the app can show another page by changing `page`. Not called for POST forms, and not for web pages in
   * iframes.
   */
  readonly onNavigation: (navigation: PageNavigation) => boolean | undefined
  /** Called when the page sends a request to the app with `velmorApp.callHandler`. The page gets the return value. */
  readonly onCall: (call: PageCall) => unknown
  /** Called while a page is loading, with a value from 0 to 1. */
  readonly onProgress: (progress: number) => void
  readonly onFailed: (failure: PageFailure) => void
  /** Called for every page that starts to load, including the response to a form. */
  readonly onLoadStart?: (url: string) => void
  /**
   * Called with the height of the page after the page has loaded, and again if an image changes the height later. If
   * `onHeight` is set, the view does not scroll.
   */
  readonly onHeight?: (height: number) => void
  readonly canZoom?: boolean
  readonly canAutoplay?: boolean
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
    canAutoplay,
  } = properties
  const view = useRef<NativeWebView>(null)
  const visit = useRef(visitTo(page.url))
  const [shown, setShown] = useState({ page, key: 0 })
  if (shown.page !== page) {
    // The native view doesn't load `page` if it is already showing this URL, or if the previous `page` had the same
    // URL. In these cases, a new `key` creates a new native view, which loads the page.
    const isIgnored = [visit.current.url, shown.page.url].some((url) => isSameUrl(page.url, url))
    setShown({ page, key: isIgnored ? shown.key + 1 : shown.key })
    visit.current = visitTo(page.url)
  }

  /**
   * Returns true if the page may open the URL. Must return quickly: Android waits only 250 ms and then allows the
   * navigation.
   */
  function mayLoad({ url, isTopFrame, navigationType }: ShouldStartLoadRequest): boolean {
    const isWebAddress = /^(https?|about|data|blob):/i.test(url)
    // iOS also calls this function for iframes. Iframes may load web pages, but must not open other apps.
    if (Platform.OS === 'ios' && !isTopFrame) return isWebAddress
    const isFormOrReload = ['formsubmit', 'formresubmit', 'reload', 'backforward'].includes(navigationType)
    const { requestedUrl, origin } = visit.current
    const isRequested = requestedUrl !== null && isSameUrl(url, requestedUrl)
    const isAllowed = isRequested || isFormOrReload || url === 'about:blank' || isAnchorIn(visit.current.url, url)
    if (isWebAddress && isAllowed) return true
    return onNavigation({ url, from: origin }) === true
  }

  /** Called if the page wants to open a URL in a new window. Opens the URL in the current window instead. */
  function openWindow(navigation: PageNavigation): void {
    if (onNavigation(navigation))
      view.current?.injectJavaScript(`location.href = ${JSON.stringify(navigation.url)}; true`)
  }

  async function receive(data: string, from: string): Promise<void> {
    const { call, name, values, height, newHeight = height, goTo } = readMessage(data)
    if (typeof newHeight === 'number') onHeight?.(newHeight)
    // Iframes can send messages too, but only the page itself may open a URL.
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
      // Pass every URL to `mayLoad`. By default, the library opens URLs without http(s) in other apps.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={mayLoad}
      // This event only occurs if an iframe opens a new window, because `script` handles the new windows of the page
      // itself. The event doesn't contain the origin of the iframe.
      onOpenWindow={({ nativeEvent }) => openWindow({ url: nativeEvent.targetUrl, from: null })}
      onMessage={({ nativeEvent }) => void receive(nativeEvent.data, nativeEvent.url)}
      onLoadStart={({ nativeEvent }) => {
        visit.current.hasStarted = true
        // If the page has `html`, Android reports another URL here, such as "about:blank".
        if (/^https?:/i.test(nativeEvent.url)) {
          visit.current.url = nativeEvent.url
          if (originOf(nativeEvent.url) !== visit.current.origin) visit.current.origin = null
        }
        onLoadStart?.(nativeEvent.url)
      }}
      onLoadProgress={({ nativeEvent: { progress } }) => progress < 1 && onProgress(progress)}
      onLoad={() => {
        // Android also calls `onLoad` after `mayLoad` has returned false. No page has loaded in this case.
        if (!visit.current.hasStarted) return
        visit.current.requestedUrl = null
        onProgress(1)
      }}
      onError={({ nativeEvent }) => onFailed({ url: nativeEvent.url, status: null })}
      onHttpError={({ nativeEvent }) => onFailed({ url: nativeEvent.url, status: nativeEvent.statusCode })}
      // The system can stop the process of a web page to free memory. The page then stays blank, so report a failure.
      onRenderProcessGone={() => onFailed({ url: visit.current.url, status: null })}
      onContentProcessDidTerminate={() => onFailed({ url: visit.current.url, status: null })}
      // On Android, `injectedJavaScriptBeforeContentLoaded` sometimes doesn't run in the new page. `injectedJavaScript`
      // runs the same script after the page has loaded. If the script runs twice, the second run has no effect.
      injectedJavaScriptBeforeContentLoaded={script}
      injectedJavaScript={script}
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={!canAutoplay}
      // If `onHeight` is set, the parent makes the view as high as its content. The parent then scrolls, not the view.
      scrollEnabled={!onHeight}
      scalesPageToFit={canZoom}
      setBuiltInZoomControls={canZoom}
      style={styles.view}
    />
  )
}

interface Visit {
  /** URL of the current page. After a redirect or a form, it differs from the URL that the app has requested. */
  url: string
  /** URL that the app has requested, or null after the page has loaded. */
  requestedUrl: string | null
  hasStarted: boolean
  /**
   * Origin of the page that the app has requested. Becomes null if this page itself opens a page of another origin, for
   * example with a form. The app then can't determine which of the two pages has sent a message.
   */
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

/** True if both URLs open the same page. Web views change URLs slightly: for example, they add a "/" after the host. */
function isSameUrl(a: string, b: string): boolean {
  return a === b || (URL.canParse(a) && URL.canParse(b) && new URL(a).href === new URL(b).href)
}

function isAnchorIn(pageUrl: string, url: string): boolean {
  return url.includes('#') && isSameUrl(url.replace(/#.*/s, ''), pageUrl.replace(/#.*/s, ''))
}

const styles = StyleSheet.create({ view: { flex: 1, backgroundColor: 'transparent' } })
