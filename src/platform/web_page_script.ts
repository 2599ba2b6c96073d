/** Web pages call the app through a global object with this name. */
const APP = 'velmorApp'

/** Name of the iframe that replaces the native web view in the browser. */
export const webViewName = 'web-view'

/**
 * Returns a script that lets a web page call the app, for example `velmorApp.callHandler('Route', '/notification')`.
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
  // The app has only one window, so all URLs open in this window.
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
  // The height of the body doesn't include the outer margins.
  const height = () => Math.max(document.body.scrollHeight, document.documentElement.offsetHeight)
  const sendHeight = () => sendToApp({ height: height() })
  if (document.readyState === 'complete') sendHeight()
  else window.addEventListener('load', sendHeight)
  // Images that load later can change the height.
  const sendNewHeight = () => document.readyState === 'complete' && sendToApp({ newHeight: height() })
  document.addEventListener('load', sendNewHeight, true)
})();`

/** Returns a script that passes the app's response to the page. */
export const answerScript = (call: number, value: unknown): string =>
  `window.${APP}?.answer(${call}, ${JSON.stringify(value ?? null)}); true`

/** A message from a web page. Any page can send invalid messages, so all types are `unknown`. */
export interface PageMessage {
  readonly call?: unknown
  readonly name?: unknown
  readonly values?: unknown
  /** Content height in pixels, sent after the page has loaded. */
  readonly height?: unknown
  /** New content height in pixels, sent after an image has loaded. */
  readonly newHeight?: unknown
  /** URL that the page wants to open in a new window. */
  readonly goTo?: unknown
}
