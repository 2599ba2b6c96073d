/** Web pages call the app through a global object with this name. */
const APP = 'velmorApp'

/** Name of the iframe that replaces the native web view in the browser. */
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
  // An image that loads later than the page can change the height of the page.
  const sendNewHeight = () => document.readyState === 'complete' && sendToApp({ newHeight: height() })
  document.addEventListener('load', sendNewHeight, true)
})();`

/** Returns a script for the page that has called the app. The script passes the app's response to the page. */
export const answerScript = (call: number, value: unknown): string =>
  `window.${APP}?.answer(${call}, ${JSON.stringify(value ?? null)}); true`

/** A message from a web page. The types are `unknown`, because any page can send messages, even invalid ones. */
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
