import type { Context } from 'hono'
import { html, raw } from 'hono/html'
import type { Language } from '../../src/core/language'
import { keepWordsWhole } from '../../src/ui/whole_words'
import { siteOf } from '../build_settings'
import { brandFont } from './brand_font'

export interface Sections {
  readonly title: string
  readonly lead: string
  readonly sections: readonly (readonly [heading: string, text: string])[]
}

type Html = ReturnType<typeof html>

interface PageContent {
  readonly language: Language
  readonly title: string
  readonly body: Html
  /** Shown above the title. */
  readonly top?: Html
}

export function webPage(c: Context, { language, title, body, top }: PageContent, status: 200 | 401 | 404 = 200) {
  const page = html`<!doctype html>
<html lang="${language}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>${raw(brandFont(language, siteOf('dna', Number(new URL(c.req.url).port))))}${raw(style)}</style>
</head>
<body>
${top}
<h1>${title}</h1>
${body}
</body>
</html>`
  return c.html(keepWordsWhole(String(page)), status)
}

export function textPage(c: Context, language: Language, { title, lead, sections }: Sections) {
  const texts = sections.map(([heading, text]) => html`<h2>${heading}</h2><p>${text}</p>`)
  return webPage(c, { language, title, body: html`<p class="lead">${lead}</p>${texts}` })
}

const style = `
* { box-sizing: border-box }
body { margin: 0; padding: 20px 20px 40px; text-wrap: pretty; color: #14211f; background: #fff; font: 16px/1.6 Velmor, system-ui, sans-serif }
h1 { margin: 0 0 8px; font-size: 26px; line-height: 1.4 }
h2 { margin: 24px 0 4px; font-size: 17px }
p { margin: 0 0 12px }
a { color: #0a827a }
.lead { color: #5b6766 }
.note { padding: 12px 16px; border-radius: 12px; background: #e3f3f0 }
.card { display: block; margin: 16px 0; border-radius: 16px; overflow: hidden; color: inherit; text-decoration: none;
  box-shadow: 0 2px 16px #0002 }
.card img { display: block; width: 100%; height: 150px; object-fit: cover }
.card div { padding: 12px 16px }
label { display: flex; gap: 12px; align-items: flex-start; padding: 12px 0; border-bottom: 1px solid #dce3e1 }
input[type=checkbox], input[type=radio] { flex: none; width: 22px; height: 22px; margin: 2px 0; accent-color: #0a827a }
textarea, input[type=text] { width: 100%; margin: 4px 0 16px; padding: 12px; border: 1px solid #dce3e1; border-radius: 12px;
  background: #f5f6f9; font: inherit }
button, .button { display: block; width: 100%; min-height: 48px; margin: 12px 0; padding: 10px 16px; border: 0; border-radius: 12px;
  color: #fff; background: #0a827a; font: bold 16px/1.6 Velmor, system-ui, sans-serif; text-align: center; text-decoration: none }
button.danger { background: #c4182f }
small { color: #5b6766 }
table { width: 100%; border-collapse: collapse } td { padding: 8px 0; border-bottom: 1px solid #dce3e1; overflow-wrap: anywhere }
iframe { width: 100%; height: 120px; border: 1px solid #dce3e1; border-radius: 12px }
`
