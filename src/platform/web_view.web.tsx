import { useEffect, useRef } from 'react'
import { type PageMessage, webViewName } from './web_page_script'
import type { WebPage, WebViewProps } from './web_view'

/** What the sandbox adds to what pages send: what has begun to show. All ways to go somewhere come as `goTo`. */
interface FrameMessage extends PageMessage {
  readonly shows?: unknown
  readonly status?: unknown
}

/**
 * A frame. The sandbox, which serves its pages, sees to the rest: it adds the headers, and a script that keeps the
 * page from leaving by itself.
 */
export function WebView(properties: WebViewProps) {
  const { page } = properties
  const latest = useRef(properties)
  latest.current = properties
  const frame = useRef<HTMLIFrameElement>(null)
  /** The page that was asked for has begun to show. */
  const hasBegun = useRef(false)
  /** How many pages have said that they are complete, less those that the frame has reported. */
  const complete = useRef(0)

  useEffect(() => {
    let isWanted = true
    hasBegun.current = false
    latest.current.onProgress(0.1)
    announce(page)
      .then(() => isWanted && frame.current?.contentWindow?.location.replace(page.url))
      .catch(() => isWanted && latest.current.onFailed({ url: page.url, status: null }))
    return () => {
      isWanted = false
    }
  }, [page])

  useEffect(() => {
    async function receive({ source, origin, data }: MessageEvent<unknown>): Promise<void> {
      // Inner frames and other windows can send messages, too.
      if (!source || source !== frame.current?.contentWindow) return
      const { onCall, onNavigation, onLoadStart, onFailed, onHeight, onProgress } = latest.current
      const { call, name, values, height, newHeight, goTo, shows, status }: FrameMessage = Object(data)
      if (typeof shows === 'string') {
        hasBegun.current = true
        onLoadStart?.(shows)
        onProgress(0.6)
        if (Number(status) >= 400) onFailed({ url: shows, status: Number(status) })
      }
      if (typeof height === 'number') {
        complete.current += 1
        // The one before may still have been at it.
        if (hasBegun.current) {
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

  /** The browser's own page about a failure loads like any other, but says nothing. */
  function checkForFailure(loaded: WebPage): void {
    if (!frame.current) return // the user has gone on
    if (complete.current > 0) complete.current -= 1
    else if (latest.current.page === loaded) latest.current.onFailed({ url: loaded.url, status: null })
  }

  return (
    <iframe
      ref={frame}
      name={webViewName}
      title="web page"
      // All but leading the app itself away.
      sandbox="allow-scripts allow-same-origin allow-forms allow-modals"
      allowFullScreen
      style={{ flex: 1, width: '100%', border: 0 }}
      onLoad={({ currentTarget }) => {
        if (!isEmpty(currentTarget)) setTimeout(checkForFailure, 1000, page)
      }}
    />
  )
}

/** The sandbox keeps headers and content for the moment when the frame asks for this address. */
async function announce(page: WebPage): Promise<void> {
  const reply = await fetch(new URL('/sandbox/web-view', page.url), { method: 'POST', body: JSON.stringify(page) })
  if (!reply.ok) throw new Error(`The sandbox does not know ${page.url}`)
}

/** Only the empty document with which a frame begins can be looked into. */
function isEmpty(frame: HTMLIFrameElement): boolean {
  return frame.contentDocument !== null
}
