import { coverMotif } from './report_covers'

const words: Readonly<Record<string, readonly [title: string, text: string]>> = {
  'sleep-report': ['Your sleep report is here', 'What your genes say about your nights'],
  'sleep-report-th': ['รายงานการนอนมาแล้ว', 'ดูว่ายีนบอกอะไรเกี่ยวกับการนอนของคุณ'],
  'sleep-report-hk': ['你的睡眠報告來了', '看看基因怎樣影響你的睡眠'],
}

/** A poster over the dashboard. */
export function drawAnnouncement(name: string): string | null {
  const [title, text] = words[name] ?? []
  if (!title) return null
  return `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="640" viewBox="0 0 600 640" text-anchor="middle" font-family="sans-serif">
  <linearGradient id="g" x2="0" y2="1"><stop stop-color="#1f2757"/><stop offset="1" stop-color="#4a58a8"/></linearGradient>
  <rect width="600" height="640" fill="url(#g)"/>
  <circle cx="300" cy="236" r="190" fill="#fff" opacity=".08"/><circle cx="60" cy="610" r="130" fill="#fff" opacity=".06"/><circle cx="560" cy="40" r="90" fill="#fff" opacity=".06"/>
  <g transform="translate(130 66) scale(1.7)">${coverMotif('sleep')}</g>
  <text x="300" y="510" font-size="42" font-weight="700" fill="#fff">${title}</text>
  <text x="300" y="566" font-size="27" fill="#dfe4ff">${text}</text>
</svg>`
}
