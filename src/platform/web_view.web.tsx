import { useEffect, useRef } from 'react'
import { type PageMessage, webViewName } from './web_page_script'
import type { WebPage, WebViewProps } from './web_view'

/** Message from a page in the iframe. The page sends `goTo` for all links, not only for new windows. */
interface FrameMessage extends PageMessage {
  /** URL of a page that has started to load. */
  readonly shows?: unknown
  readonly status?: unknown
}

/**
 * Shows pages of the sandbox in an iframe. The sandbox adds the request headers, and a script to each page. If the user
 * taps a link, the script sends the URL to the app instead of opening it.
 */
export function WebView(properties: WebViewProps) {
  const { page } = properties
  const latestProperties = useRef(properties)
  latestProperties.current = properties
  const frame = useRef<HTMLIFrameElement>(null)
  const hasStarted = useRef(false)
  /** Number of pages that have sent their `height`, but that `checkForFailure` has not checked yet. */
  const loadsToConfirm = useRef(0)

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
      // Nested iframes and other windows can send messages as well.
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
        loadsToConfirm.current += 1
        // Ignore the previous page, which may finish loading after a new one has been requested.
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
   * Detects pages that could not be loaded. The browser then shows an error page, which emits `load` but sends no
   * `height`.
   */
  function checkForFailure(loaded: WebPage): void {
    if (!frame.current) return // already unmounted
    if (loadsToConfirm.current > 0) loadsToConfirm.current -= 1
    else if (latestProperties.current.page === loaded)
      latestProperties.current.onFailed({ url: loaded.url, status: null })
  }

  return (
    <iframe
      ref={frame}
      name={webViewName}
      title="web page"
      // The page must not open windows or replace the app in the browser window.
      sandbox="allow-scripts allow-same-origin allow-forms allow-modals"
      allowFullScreen
      style={{ flex: 1, width: '100%', border: 0 }}
      onLoad={({ currentTarget }) => {
        if (!isEmpty(currentTarget)) setTimeout(checkForFailure, 1000, page)
      }}
    />
  )
}

/** Tells the sandbox which headers or content to use when the iframe requests this URL. */
async function announce(page: WebPage): Promise<void> {
  const reply = await fetch(new URL('/sandbox/web-view', page.url), { method: 'POST', body: JSON.stringify(page) })
  if (!reply.ok) throw new Error(`The sandbox does not know ${page.url}`)
}

/**
 * True while the iframe shows no page yet. The app can access the empty document, but not the pages, because they have
 * another origin.
 */
function isEmpty(frame: HTMLIFrameElement): boolean {
  return frame.contentDocument !== null
}
