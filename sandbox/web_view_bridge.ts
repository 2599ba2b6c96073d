import { Hono } from 'hono'
import { cors } from 'hono/cors'
import * as v from 'valibot'
import { pageScript, webViewName } from '../src/platform/web_page_script'
import { bodyOf } from './replies'

const announcement = v.object({
  url: v.pipe(v.string(), v.url()),
  headers: v.optional(v.record(v.string(), v.string()), {}),
  html: v.optional(v.string()),
})
type Announcement = v.InferOutput<typeof announcement>

type Serve = (request: Request) => Response | Promise<Response>

/**
 * Makes an iframe in the browser behave like a native web view:
 * - The app can send additional HTTP headers with the request for a page.
 * - A script tells the app when the user taps a link.
 */
export class WebViewBridge {
  private readonly announced = new Map<string, Announcement>()

  private readonly calls = new Hono().use(cors()).post('/sandbox/web-view', async (c) => {
    const page = await bodyOf(c, announcement)
    this.announced.set(new URL(page.url).href, page)
    return c.body(null, 204)
  })

  async answer(request: Request, serve: Serve): Promise<Response> {
    const { hostname, pathname, href } = new URL(request.url)
    if (pathname === '/sandbox/web-view') return this.calls.fetch(request)
    // Not every iframe is a web view: on computers, the sandbox also shows the app itself in an iframe.
    const isApp = hostname === 'localhost'
    const isWebView = request.headers.get('sec-fetch-dest') === 'iframe' && !isApp
    if (!isWebView) return serve(request)
    const page = request.method === 'GET' ? this.announced.get(href) : undefined
    this.announced.delete(href)
    if (page?.html !== undefined) return withScript(html(page.html))
    const headers = { ...Object.fromEntries(request.headers), ...page?.headers }
    return withScript(await serve(page ? new Request(href, { headers }) : request))
  }
}

async function withScript(reply: Response): Promise<Response> {
  const { status, headers } = reply
  const target = headers.get('location')
  if (target !== null) return html(redirectScript(target))
  const type = headers.get('content-type') ?? ''
  const text = type.includes('html') ? await reply.text() : `<pre>${escapeText(await reply.text())}</pre>`
  // Insert the script before the scripts of the page, but after the doctype.
  const [doctype = ''] = /^\s*<!doctype[^>]*>/i.exec(text) ?? []
  return html(`${doctype}${scriptFor(status)}${text.slice(doctype.length)}`, status)
}

/** Connects the page of a web view with the app. Does nothing in nested iframes. */
const scriptFor = (status: number): string => `<script>
if (window.name === '${webViewName}') (() => {
  const send = (message) => parent.postMessage(message, '*')
  send({ shows: location.href, status: ${status} })
  ${pageScript('send')}
  addEventListener('message', ({ source, data }) => {
    if (source === parent) window.velmorApp.answer(data.call, data.answer)
  })
  navigation.addEventListener('navigate', (event) => {
    if (event.formData || event.destination.sameDocument || !event.cancelable) return
    event.preventDefault()
    send({ goTo: event.destination.url })
  })
})()
</script>`

/** Asks the app whether the redirect is allowed, like a native web view. `height` tells it that the page has loaded. */
const redirectScript = (target: string): string => `<script>
const goTo = new URL(${inScript(target)}, location.href).href
if (window.name === '${webViewName}') parent.postMessage({ goTo, height: 0 }, '*')
else location.replace(goTo)
</script>`

function html(text: string, status = 200): Response {
  return new Response(text, { status, headers: { 'content-type': 'text/html; charset=utf-8' } })
}

const inScript = (text: string): string => JSON.stringify(text).replaceAll('<', '\\u003c')

const escapeText = (text: string): string => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
