import { type Context, Hono } from 'hono'
import { html, raw } from 'hono/html'
import { webPage } from './web_page'

/**
 * Pages to try out links, forms and calls to the app in a web view. The app trusts only pages on the company's site.
 */
export const webViewDemo = new Hono()
  .get('/try', (c) => {
    const { port, hostname } = new URL(c.req.url)
    const isForeign = hostname === 'foreign.localhost'
    const elsewhere = `http://${isForeign ? '127.0.0.1' : 'foreign.localhost'}:${port}/try`
    const headerRows = headerNames.map((name) => html`<tr><td>${name}</td><td>${shorten(c.req.header(name))}</td></tr>`)
    const body = html`
<p id="app">…</p>
<table>${headerRows}</table>
<h2>Links</h2>
${[
  ['Another page', '/privacy'],
  ['A page that leads on', '/try/leads-on?to=/terms-of-service'],
  ['A page that leads to another site', `/try/leads-on?to=${elsewhere}`],
  ['Another site', elsewhere],
  ['A page of another site that leads on', `${elsewhere}/leads-on?to=/try`],
  ['The app', 'velmordna://app/feed/7?from=page'],
  ['The other app', 'velmorcare://app/home'],
  ['Phone', 'tel:021234567'],
  ['Mail', 'mailto:hello@velmor.example'],
  ['Chat', 'whatsapp://send?text=Hello'],
  ['A page that is gone', '/try/gone'],
].map(([label, address]) => html`<p><a href="${address}">${label}</a></p>`)}
<p><a href="/try?window=own" target="_blank">A window of its own</a></p>
<button onclick="window.open('/intro-mobile')">A window by script</button>
<h2>Forms</h2>
<form action="/try/search"><input type="text" name="words" value="vitamin D"><button>Search</button></form>
<form method="post" action="/try/sent"><input type="text" name="words" value="two words &amp; more"><button>Send</button></form>
<h2>Calls to the app</h2>
${calls.map(([label, call]) => html`<button onclick="ask(${call})">${label}</button>`)}
<h2>Pages within this page</h2>
<iframe src="/try/inner" title="Its own"></iframe>
<iframe src="${elsewhere}/inner" title="Another site’s"></iframe>
<script>${raw(script)}</script>`
    return webPage(c, { language: 'en', title: isForeign ? 'A stranger’s page' : 'Try the web view', body })
  })
  .get('/try/leads-on', (c) => c.redirect(c.req.query('to') ?? '/'))
  .get('/try/search', (c) => receivedPage(c, c.req.query('words')))
  .post('/try/sent', async (c) => receivedPage(c, (await c.req.parseBody()).words))
  .get('/try/inner', (c) => {
    const token = c.req.header('x-access-token')
    return c.html(
      html`<p>${token ? 'I know who you are.' : 'I know nothing of you.'}</p><a href="/privacy">Inner link</a>`,
    )
  })

function receivedPage(c: Context, text: unknown) {
  return webPage(c, { language: 'en', title: 'Received', body: html`<p class="note">${text}</p>` })
}

const headerNames = [
  'x-access-token',
  'member-profile-id',
  'tracking-enabled',
  'profile-id',
  'language',
  'app-version',
  'app-name',
  'app-locale',
  'user-country',
  'device-region',
]

const calls = [
  ['Navigate', "'Navigate', '/feed/7'"],
  ['Route', "'Route', '/privacy-policy'"],
  ['Route with arguments', "'Route', '/webview', { url: location.origin + '/terms-of-service', title: 'Terms' }"],
  ['Route to a secret', "'Route', '/change-password', { currentPassword: 'x' }"],
  ['OpenBrowser', "'OpenBrowser', 'https://velmor.example/news'"],
]

const script = `
const app = document.getElementById('app')
async function ask(...call) {
  app.textContent = call[0] + ': ' + JSON.stringify(await velmorApp.callHandler(...call))
}
const greet = async () => {
  app.textContent = 'This is version ' + (await velmorApp.callHandler('GetAppVersion')) + ' of the app.'
}
if (window.velmorApp) greet()
else addEventListener('velmorAppReady', greet)
`

const shorten = (value = '–'): string => (value.length > 24 ? `${value.slice(0, 24)}…` : value)
