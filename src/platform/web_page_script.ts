/** The name under which a page finds the app. */
const APP = 'velmorApp'

/** The name of the frame that replaces the web view in the browser. */
export const webViewName = 'web-view'

/**
 * Runs in every page of a web view. There, `velmorApp.callHandler('Route', '/notification')` asks the app for
 * something and promises its answer; "velmorAppReady" tells pages that were faster than this script.
 * `send` is the code of a function that hands an object to the app.
 */
export const pageScript = (send: string): string => `;(() => {
  if (window.${APP}) return
  const tell = ${send}
  const waiting = new Map()
  let calls = 0
  window.${APP} = {
    callHandler: (name, ...values) =>
      new Promise((resolve) => {
        calls += 1
        waiting.set(calls, resolve)
        tell({ call: calls, name, values })
      }),
    answer: (call, value) => {
      waiting.get(call)?.(value)
      waiting.delete(call)
    },
  }
  window.dispatchEvent(new Event('${APP}Ready'))
  // Here, a page has one window: its own.
  const goTo = (url) => tell({ goTo: new URL(url, document.baseURI).href })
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
  // The margins of what stands first and last lie outside the body.
  const height = () => Math.max(document.body.scrollHeight, document.documentElement.offsetHeight)
  const tellHeight = () => tell({ height: height() })
  if (document.readyState === 'complete') tellHeight()
  else window.addEventListener('load', tellHeight)
  // A picture that comes late.
  document.addEventListener('load', () => document.readyState === 'complete' && tell({ newHeight: height() }), true)
})();`

/** Runs in the page that called, with what the app has to say. */
export const answerScript = (call: number, value: unknown): string =>
  `window.${APP}?.answer(${call}, ${JSON.stringify(value ?? null)}); true`

/** What a page has sent; any page can send anything. */
export interface PageMessage {
  readonly call?: unknown
  readonly name?: unknown
  readonly values?: unknown
  /** It is complete, and so high. */
  readonly height?: unknown
  readonly newHeight?: unknown
  /** Where it would open a window. */
  readonly goTo?: unknown
}
