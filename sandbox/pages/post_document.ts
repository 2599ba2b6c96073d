import { html, raw } from 'hono/html'
import type { Language } from '../../src/core/language'
import { keepWordsWhole } from '../../src/ui/whole_words'
import { type Localized, textIn } from '../data/localized'
import { type Topic, textsByTopic } from '../data/post_bodies'
import { brandFont } from './brand_font'

const labels = {
  en: { tip: 'Try this', source: 'Where this comes from' },
  th: { tip: 'ลองดู', source: 'ข้อมูลจากไหน' },
  'zh-HK': { tip: '試試看', source: '資料來源' },
}

/** The app shows this page below the title of a post. */
export function postDocument(topic: Topic, language: Language, origin: string, foreignSite: string): string {
  const { paragraphs, tip } = textsByTopic[topic]
  const inLanguage = (text: Localized) => keepWordsWhole(textIn(language, text))
  return String(html`<!doctype html>
<html lang="${language}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>${raw(brandFont(language, origin))}${raw(style)}</style>
<body>
${paragraphs.map((text) => html`<p>${inLanguage(text)}</p>`)}
<aside><b>${labels[language].tip}</b>${inLanguage(tip)}</aside>
<p><a href="${foreignSite}/studies/${topic}">${labels[language].source}</a></p>
</body>
</html>`)
}

const calls = [
  ['Navigate', '/report', 'My reports', 'รายงานของฉัน', '我的報告'],
  ['Route', '/notification', 'My messages', 'ข้อความของฉัน', '我的訊息'],
  ['OpenBrowser', 'https://velmor.example/news', 'On the web', 'ดูบนเว็บ', '網上版本'],
] as const

/** A post that tests the web view. Its buttons call functions of the app. */
export function postDocumentWithCalls(language: Language, origin: string, foreignSite: string): string {
  const labelIndex = { en: 2, th: 3, 'zh-HK': 4 } as const
  const buttons = calls.map(
    (call) =>
      html`<button onclick="velmorApp.callHandler('${call[0]}', '${call[1]}')">${call[labelIndex[language]]}</button>`,
  )
  // The script adds an image after the page has loaded, to test that the app adapts the height of the web view.
  return postDocument('app', language, origin, foreignSite).replace(
    '</body>',
    `${html`${buttons}<small>Velmor <span id="version"></span></small>`}
<script>
const ready = window.velmorApp ? Promise.resolve() : new Promise((resolve) => addEventListener('velmorAppReady', resolve))
ready.then(() => velmorApp.callHandler('GetAppVersion')).then((version) => { document.querySelector('#version').textContent = version })
setTimeout(() => document.body.append(Object.assign(new Image(), { src: '${origin}/cdn/news/phone.svg', alt: '' })), 300)
</script></body>`,
  )
}

const style = `
body { margin: 0; padding: 0 16px 8px; color: #14211f; font: 17px/1.6 Velmor, system-ui, sans-serif }
p { margin: 0 0 14px } a { color: #0a7870 }
aside { margin: 18px 0; padding: 14px 16px; border-radius: 12px; background: #e3f3f0 }
aside b { display: block; color: #0a7870 }
img { display: block; width: 100%; margin-top: 16px; border-radius: 12px }
small { color: #5b6766 }
button { display: block; width: 100%; min-height: 48px; margin: 10px 0; border: 1px solid #0a7870; border-radius: 12px; color: #0a7870; background: #fff; font: 600 16px Velmor, system-ui, sans-serif }
`
