/** Name of the global object through which web pages call the app. */
const APP = 'velmorApp'

/** In the browser, an iframe with this name replaces the native web view. */
export const webViewName = 'web-view'

/**
 * Returns the script that runs in every page of a web view. It lets the page call the app, for example with
 * `velmorApp.callHandler('Route', '/notification')`, which resolves to the app's response. The script can run later
 * than the page's own scripts, so the page may have to wait for the event "velmorAppReady".
 *
 * @param send Source code of a function that sends a `PageMessage` to the app.
 */
export const pageScript = (send: string): string => `;(() => {
  if (window.${APP}) return
  const sendToApp = ${send}
  const pending = new Map()
  let calls = 0
  window.${APP} = {
    callHandler: (name, ...values) =>
      new Promise((resolve) => {
        calls += 1
        pending.set(calls, resolve)
        sendToApp({ call: calls, name, values })
      }),
    answer: (call, value) => {
      pending.get(call)?.(value)
      pending.delete(call)
    },
  }
  window.dispatchEvent(new Event('${APP}Ready'))
  // The app can't show a second window. If the page opens a URL in a new window, the URL opens in the current one.
  const goTo = (url) => sendToApp({ goTo: new URL(url, document.baseURI).href })
  window.open = (url) => {
    if (url) goTo(url)
    return window
  }
  window.addEventListener('click', (event) => {
    const link = event.target.closest('a[target=_blank i]')
    if (!link || event.defaultPrevented) return
    event.preventDefault()
    goTo(link.href)
  })
  // The height of the body doesn't include the margins of its first and last element.
  const height = () => Math.max(document.body.scrollHeight, document.documentElement.offsetHeight)
  const sendHeight = () => sendToApp({ height: height() })
  if (document.readyState === 'complete') sendHeight()
  else window.addEventListener('load', sendHeight)
  // Images that load after the page can change its height.
  const sendNewHeight = () => document.readyState === 'complete' && sendToApp({ newHeight: height() })
  document.addEventListener('load', sendNewHeight, true)
})();`

/** Returns the script that passes the app's response to the page that made the call. */
export const answerScript = (call: number, value: unknown): string =>
  `window.${APP}?.answer(${call}, ${JSON.stringify(value ?? null)}); true`

/** Message from a web page. The types are `unknown`, because every page can send messages, including invalid ones. */
export interface PageMessage {
  readonly call?: unknown
  readonly name?: unknown
  readonly values?: unknown
  /** Content height in pixels, sent once the page has finished loading. */
  readonly height?: unknown
  /** Content height in pixels, sent when an image has loaded later. */
  readonly newHeight?: unknown
  /** URL that the page wants to open in a new window. */
  readonly goTo?: unknown
}
