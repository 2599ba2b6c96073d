/*
 * Draws announcement posters as SVG text, with a motif above a title and a line of text in the
 * requested language. The requested name carries both the poster and the language, so one lookup
 * yields everything that the template needs. The motifs are prepared when the module loads, while
 * the lettering is made for each call.
 */
import { lettering } from './lettering'
import { shapes } from './product_shapes'
import { coverMotif } from './report_covers'

type Words = readonly [title: string, text: string]

/** `motif` contains SVG elements in an area of 340 × 340 units. */
const posters: Readonly<
  Record<string, { readonly motif: string; readonly en: Words; readonly th: Words; readonly zh: Words }>
> = {
  'sleep-report': {
    motif: `<g transform="scale(1.7)">${coverMotif('sleep')}</g>`,
    en: ['Your sleep report is here', 'What your genes say about your nights'],
    th: ['รายงานการนอนมาแล้ว', 'ดูว่ายีนบอกอะไรเกี่ยวกับการนอนของคุณ'],
    zh: ['你的睡眠報告來了', '看看基因怎樣影響你的睡眠'],
  },
  'first-kit': {
    motif: `<g transform="scale(1.42)">${shapes.kit('#0f978d', 'DNA')}</g>`,
    en: ['Get to know your DNA', 'One small sample, over 500 answers'],
    th: ['มารู้จัก DNA ของคุณ', 'ตัวอย่างเดียว รู้ผลกว่า 500 รายการ'],
    zh: ['認識你的 DNA', '一份樣本，超過 500 項結果'],
  },
}

export function drawAnnouncement(name: string): string | null {
  // The language is the part after the last hyphen: "sleep-report-th" gives "sleep-report" and
  // "th". Without a known language nothing matches, the key stays empty and the result is null.
  const [, key = '', language] = /^(.*)-(en|th|zh)$/.exec(name) ?? []
  const poster = posters[key]
  if (!poster) return null
  // The cast only satisfies the compiler. The pattern has already limited `language` to the three
  // keys that each poster has.
  const [title, text] = poster[language as 'en']
  // The motif covers x 130 to 470 and y 66 to 406, so its center (300, 236) is also that of the
  // large pale circle.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="640" viewBox="0 0 600 640">
  <linearGradient id="g" x2="0" y2="1"><stop stop-color="#1f2757"/><stop offset="1" stop-color="#4a58a8"/></linearGradient>
  <rect width="600" height="640" fill="url(#g)"/>
  <circle cx="300" cy="236" r="190" fill="#fff" opacity=".08"/><circle cx="60" cy="610" r="130" fill="#fff" opacity=".06"/><circle cx="560" cy="40" r="90" fill="#fff" opacity=".06"/>
  <g transform="translate(130 66)">${poster.motif}</g>
  ${lettering(title, { x: 300, y: 510, size: 42, fill: '#fff', isBold: true, isCentered: true, maxWidth: 540 })}
  ${lettering(text, { x: 300, y: 566, size: 27, fill: '#dfe4ff', isCentered: true, maxWidth: 540 })}
</svg>`
}
