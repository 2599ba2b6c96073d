import { type Context, Hono } from 'hono'
import { html, raw } from 'hono/html'
import type { Language } from '../../src/core/language'
import { type Finding, findingsOf, type Level } from '../data/findings'
import { textIn } from '../data/localized'
import { productWith } from '../data/reports'
import { webPage } from '../pages/web_page'
import { httpError, requestLanguage } from '../replies'
import { memberOf } from '../world/accounts'
import { familyOf, fullNameOf } from '../world/profiles'
import { giveReportConsent } from '../world/report_consents'

export const calls = new Hono()
  .get('/api/report/:productKey/:kitCode/:language', (c) => reportPage(c, ownerOf(c)))
  .get('/api/report/:productKey/:finding/:kitCode/:language', (c) => findingPage(c, ownerOf(c)))
  .get('/api/sample-report/:productKey/:language', (c) => reportPage(c, null))
  .get('/api/sample-report/:productKey/:finding/:language', (c) => findingPage(c, null))
  // Redirects from a report to the Care packages. Don't use an HTTP redirect here, because tests need this page in the
  // history of the web view.
  .get('/care/redirect', (c) => {
    const target = new URL(c.req.query('to') ?? '/', c.req.url)
    if (target.origin !== new URL(c.req.url).origin) throw httpError(400, 'The redirect leads to another site.')
    const body = html`<p class="lead">${texts[requestLanguage(c)].oneMoment}</p>
<script>setTimeout(() => location.assign(${raw(JSON.stringify(target.href).replaceAll('<', '\\u003c'))}), 300)</script>`
    return webPage(c, { language: requestLanguage(c), title: 'Velmor Care', body })
  })

/** Null for sample reports. */
type Owner = { readonly name: string; readonly kitCode: string } | null

function ownerOf(c: Context): Owner {
  const kitCode = c.req.param('kitCode') ?? ''
  const profile = familyOf(memberOf(c)).find((candidate) => candidate.kitCode === kitCode)
  if (!profile) throw httpError(404, 'This report does not exist.')
  return { name: fullNameOf(profile), kitCode }
}

function reportPage(c: Context, owner: Owner) {
  const { language, key, name, about, findings } = subjectOf(c)
  const { sample, inShort: summary, all, care, careText } = texts[language]
  // In the sandbox, users consent to a report by opening it.
  if (owner) giveReportConsent(owner.kitCode, key)
  const notable = findings.filter(({ level }) => level === 'high').length
  const cards = findings.map(
    (finding) => html`<a class="finding" href="${addressOf(key, finding, owner, language)}">
<b>${textIn(language, finding.name)}</b>${gauge(finding.level, language)}</a>`,
  )
  const carePage = `/care/redirect?to=${encodeURIComponent(`/api/care/select-package?language=${language}`)}`
  // The last image does not exist. The app must show the report anyway.
  const body = html`<p class="lead">${textIn(language, about)}</p>
<p class="note">${owner ? html`<b>${owner.name}</b><br>` : html`<b>${sample}</b><br>`}${summary(findings.length, notable)}</p>
${cards}
<a class="offer" href="${carePage}"><b>${care}</b><br>${careText}</a>
<p><a class="button" href="velmordna://app/dashboard/1">${all}</a></p>
<img src="/api/report-seal" alt="" onerror="this.remove()">`
  return webPage(c, { language, title: textIn(language, name), body, top: topOf(key) })
}

function findingPage(c: Context, owner: Owner) {
  const { language, key, name, findings } = subjectOf(c)
  const { means, gene, next } = texts[language]
  const index = findings.findIndex((candidate) => candidate.key === c.req.param('finding'))
  const finding = findings[index]
  const following = findings[(index + 1) % findings.length]
  if (!finding || !following) throw httpError(404, 'This page does not exist.')
  const body = html`<p class="lead">${textIn(language, name)}</p>${gauge(finding.level, language)}
<h2>${means}</h2><p>${textIn(language, finding.advice)}</p>
<table><tr><td>${gene}</td><td><b>${finding.gene}</b></td></tr></table>
<p><a class="button" href="${addressOf(key, following, owner, language)}">${next}: ${textIn(language, following.name)}</a></p>`
  return webPage(c, { language, title: textIn(language, finding.name), body, top: topOf(key) })
}

function subjectOf(c: Context) {
  const product = productWith(c.req.param('productKey'))
  const about = findingsOf[product?.key ?? '']
  if (!product || !about) throw httpError(404, 'This report does not exist.')
  return { language: requestLanguage(c), key: product.key, name: product.name, ...about }
}

function addressOf(product: string, finding: Finding, owner: Owner, language: Language): string {
  const page = `${product}/${finding.key}`
  return owner ? `/api/report/${page}/${owner.kitCode}/${language}` : `/api/sample-report/${page}/${language}`
}

const topOf = (key: string) =>
  html`<style>${raw(style)}</style><img class="cover" src="/cdn/reports/covers/${key}.svg" alt="">`

const levels = ['low', 'normal', 'high'] as const

function gauge(level: Level, language: Language) {
  const segments = levels.map((segment) => html`<i class="${segment === level ? `on ${level}` : ''}"></i>`)
  return html`<span class="gauge">${segments}<em class="${level}">${texts[language].levels[level]}</em></span>`
}

interface Texts {
  readonly sample: string
  readonly inShort: (all: number, notable: number) => string
  readonly levels: Readonly<Record<Level, string>>
  readonly all: string
  readonly means: string
  readonly gene: string
  readonly next: string
  readonly care: string
  readonly careText: string
  readonly oneMoment: string
}

const texts: Readonly<Record<Language, Texts>> = {
  en: {
    sample: 'A sample: these are not your results',
    inShort: (all, notable) => `${all} questions, ${notable} worth a closer look`,
    levels: { low: 'Low', normal: 'Normal', high: 'High' },
    all: 'All reports',
    means: 'What it means for you',
    gene: 'Gene',
    next: 'Next',
    care: 'Want to do something about it?',
    careText: 'Velmor Care puts together what suits your DNA.',
    oneMoment: 'One moment …',
  },
  th: {
    sample: 'ตัวอย่างรายงาน ไม่ใช่ผลของคุณ',
    inShort: (all, notable) => `ตรวจ ${all} เรื่อง มี ${notable} เรื่องที่ควรดูเพิ่ม`,
    levels: { low: 'ต่ำ', normal: 'ปกติ', high: 'สูง' },
    all: 'ดูรายงานทั้งหมด',
    means: 'หมายความว่าอะไรสำหรับคุณ',
    gene: 'ยีน',
    next: 'ถัดไป',
    care: 'อยากเริ่มดูแลตัวเองไหม',
    careText: 'Velmor Care จัดสิ่งที่เหมาะกับ DNA ของคุณให้',
    oneMoment: 'กรุณารอสักครู่…',
  },
  'zh-HK': {
    sample: '報告範例，並非你的結果',
    inShort: (all, notable) => `共 ${all} 項，${notable} 項值得留意`,
    levels: { low: '低', normal: '正常', high: '高' },
    all: '所有報告',
    means: '對你來說代表甚麼',
    gene: '基因',
    next: '下一項',
    care: '想開始行動？',
    careText: 'Velmor Care 為你配搭適合你 DNA 的方案。',
    oneMoment: '請稍候…',
  },
}

const style = `
.cover { display: block; width: calc(100% + 40px); height: 200px; margin: -20px -20px 20px; object-fit: cover; border-radius: 0 0 24px 24px }
.finding { display: block; margin: 12px 0; padding: 16px; border-radius: 16px; color: inherit; text-decoration: none; box-shadow: 0 2px 16px #0002 }
.gauge { display: flex; align-items: center; gap: 6px; margin-top: 8px }
.gauge i { flex: 1; height: 8px; border-radius: 4px; background: #e5eae9 }
.gauge .on.low { background: #3b7dd8 } .gauge .on.normal { background: #1a7a48 } .gauge .on.high { background: #c2410c }
.gauge em { min-width: 60px; font-style: normal; font-weight: bold; text-align: right }
em.low { color: #2c62ad } em.normal { color: #1a7a48 } em.high { color: #c2410c }
.offer { display: block; margin: 24px 0 8px; padding: 16px; border-radius: 16px; color: #6e2b0b; background: #ffe9d9; text-decoration: none }
`
