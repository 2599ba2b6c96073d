import { useEffect, useRef } from 'react'
import { type PageMessage, webViewName } from './web_page_script'
import type { WebPage, WebViewProps } from './web_view'

/**
 * A message from the page in the iframe. Unlike on a phone, the page sends `goTo` for every link, not only for new
 * windows.
 */
interface FrameMessage extends PageMessage {
  /** URL of a page that has started to load. `status` is its HTTP status. */
  readonly shows?: unknown
  readonly status?: unknown
}

/**
 * Replaces the native web view in the browser. Shows pages of the sandbox in an iframe. The sandbox adds the headers of
 * `page` to the requests. It also adds a script to each page: when the user taps a link, the script sends the URL to
 * the app instead of opening it.
 */
export function WebView(properties: WebViewProps) {
  const { page } = properties
  const latestProperties = useRef(properties)
  latestProperties.current = properties
  const frame = useRef<HTMLIFrameElement>(null)
  const hasStarted = useRef(false)
  /** Number of pages that have loaded successfully, but that `checkForFailure` has not checked yet. */
  const uncheckedLoads = useRef(0)

  useEffect(() => {
    let isCurrent = true
    hasStarted.current = false
    latestProperties.current.onProgress(0.1)
    announce(page)
      .then(() => isCurrent && frame.current?.contentWindow?.location.replace(page.url))
      .catch(() => isCurrent && latestProperties.current.onFailed({ url: page.url, status: null }))
    return () => {
      isCurrent = false
    }
  }, [page])

  useEffect(() => {
    async function receive({ source, origin, data }: MessageEvent<unknown>): Promise<void> {
      // Ignore messages from other windows and from iframes inside the page.
      if (!source || source !== frame.current?.contentWindow) return
      const { onCall, onNavigation, onLoadStart, onFailed, onHeight, onProgress } = latestProperties.current
      const { call, name, values, height, newHeight, goTo, shows, status }: FrameMessage = Object(data)
      if (typeof shows === 'string') {
        hasStarted.current = true
        onLoadStart?.(shows)
        onProgress(0.6)
        if (Number(status) >= 400) onFailed({ url: shows, status: Number(status) })
      }
      if (typeof height === 'number') {
        uncheckedLoads.current += 1
        // Ignore the height of the previous page, which may finish loading after the app has requested a new page.
        if (hasStarted.current) {
          onHeight?.(height)
          onProgress(1)
        }
      }
      if (typeof newHeight === 'number') onHeight?.(newHeight)
      if (typeof goTo === 'string' && onNavigation({ url: goTo, from: origin })) {
        frame.current.contentWindow.location.replace(goTo)
      }
      if (typeof call !== 'number' || typeof name !== 'string') return
      const answer = await onCall({ name, values: Array.isArray(values) ? values : [], from: origin })
      source.postMessage({ call, answer: answer ?? null }, { targetOrigin: origin })
    }
    window.addEventListener('message', receive)
    return () => window.removeEventListener('message', receive)
  }, [])

  /**
   * Called after each `load` event of the iframe. Reports a failure if the page has sent no `height`. In this case, the
   * iframe shows an error page of the browser.
   */
  function checkForFailure(loaded: WebPage): void {
    if (!frame.current) return
    if (uncheckedLoads.current > 0) uncheckedLoads.current -= 1
    else if (latestProperties.current.page === loaded)
      latestProperties.current.onFailed({ url: loaded.url, status: null })
  }

  return (
    <iframe
      ref={frame}
      name={webViewName}
      title="web page"
      // With these permissions, the page can't open windows, and can't replace the app in the browser window.
      sandbox="allow-scripts allow-same-origin allow-forms allow-modals"
      allowFullScreen
      style={{ flex: 1, width: '100%', border: 0 }}
      onLoad={({ currentTarget }) => {
        if (!isEmpty(currentTarget)) setTimeout(checkForFailure, 1000, page)
      }}
    />
  )
}

/** Tells the sandbox which headers or which HTML to use when the iframe requests this URL. */
async function announce(page: WebPage): Promise<void> {
  const reply = await fetch(new URL('/sandbox/web-view', page.url), { method: 'POST', body: JSON.stringify(page) })
  if (!reply.ok) throw new Error(`The sandbox does not know ${page.url}`)
}

/**
 * True if the iframe still shows its empty first document. For all other pages, `contentDocument` is null, because they
 * have a different origin than the app.
 */
function isEmpty(frame: HTMLIFrameElement): boolean {
  return frame.contentDocument !== null
}
