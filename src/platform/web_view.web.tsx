import { useEffect, useRef } from 'react'
import { type PageMessage, webViewName } from './web_page_script'
import type { WebPage, WebViewProps } from './web_view'

interface FrameMessage extends PageMessage {
  /** URL that the page wants to open, in the same window or in a new one. */
  readonly goTo?: unknown
  /** URL of a page that has started to load. `status` is its HTTP status. */
  readonly shows?: unknown
  readonly status?: unknown
}

/** Shows a page of the sandbox in an iframe. A script from the sandbox connects the page with this view. */
export function WebView(properties: WebViewProps) {
  const { page } = properties
  const latestProperties = useRef(properties)
  latestProperties.current = properties
  const frame = useRef<HTMLIFrameElement>(null)
  const hasStarted = useRef(false)
  /** Number of loaded pages that `checkForFailure` has not checked yet. */
  const uncheckedLoads = useRef(0)

  useEffect(() => {
    let isCurrent = true
    hasStarted.current = false
    latestProperties.current.onProgress(0.1)
    announceToSandbox(page)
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
      const { onCall, mayNavigate, onLoadStart, onFailed, onHeight, onProgress } = latestProperties.current
      const { call, name, values, height, newHeight, goTo, shows, status }: FrameMessage = Object(data)
      if (typeof shows === 'string') {
        hasStarted.current = true
        onLoadStart?.(shows)
        onProgress(0.6)
        if (Number(status) >= 400) onFailed({ url: shows, status: Number(status) })
      }
      if (typeof height === 'number') {
        uncheckedLoads.current += 1
        // Ignore the height of the previous page.
        if (hasStarted.current) {
          onHeight?.(height)
          onProgress(1)
        }
      }
      if (typeof newHeight === 'number') onHeight?.(newHeight)
      if (typeof goTo === 'string' && mayNavigate({ url: goTo, from: origin })) {
        frame.current.contentWindow.location.replace(goTo)
      }
      if (typeof call !== 'number' || typeof name !== 'string') return
      const answer = await onCall({ name, values: Array.isArray(values) ? values : [], from: origin })
      source.postMessage({ call, answer: answer ?? null }, { targetOrigin: origin })
    }
    window.addEventListener('message', receive)
    return () => window.removeEventListener('message', receive)
  }, [])

  /** Calls `onFailed` if the iframe shows an error page of the browser. */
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
      // The page must not open windows, or load another page in place of the app.
      sandbox="allow-scripts allow-same-origin allow-forms allow-modals"
      allowFullScreen
      style={{ flex: 1, width: '100%', border: 0 }}
      onLoad={({ currentTarget }) => {
        const isCrossOrigin = currentTarget.contentDocument === null
        if (isCrossOrigin) setTimeout(checkForFailure, 1000, page)
      }}
    />
  )
}

async function announceToSandbox(page: WebPage): Promise<void> {
  const reply = await fetch(new URL('/sandbox/web-view', page.url), { method: 'POST', body: JSON.stringify(page) })
  if (!reply.ok) throw new Error(`The sandbox does not know ${page.url}`)
}
