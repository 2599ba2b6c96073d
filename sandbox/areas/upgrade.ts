import { randomUUID } from 'node:crypto'
import { type Context, Hono } from 'hono'
import { html, raw } from 'hono/html'
import type { Language } from '../../src/core/language'
import type { Kit } from '../data/kits'
import { bahtText, textIn } from '../data/localized'
import { reportGroups } from '../data/reports'
import { webPage } from '../pages/web_page'
import { httpError, requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { kitWith, makePremium } from '../world/kits'
import { familyOf } from '../world/profiles'
import { resettableState } from '../world/resettable_state'

const state = resettableState(() => ({
  /** Kits with an unpaid upgrade. The ticket identifies the payment. */
  kitsByTicket: new Map<string, Kit>(),
  unseenResultByKit: new Map<string, 'COMPLETED' | 'FAILED'>(),
}))

export const calls = new Hono()
  .get('/api/payment/upgrade-package-status', (c) => {
    memberOf(c)
    const kitCode = c.req.header('kit-code') ?? ''
    return success(c, state.unseenResultByKit.get(kitCode) ?? (kitWith(kitCode)?.isPremium ? 'UPGRADED' : false))
  })
  .get('/api/payment/upgrade-package-isView', (c) => {
    memberOf(c)
    state.unseenResultByKit.delete(c.req.header('kit-code') ?? '')
    return success(c)
  })
  .get('/api/payment/upgrade-package-now', (c) => {
    const kitCode = c.req.header('kit-code')
    const kit = familyOf(memberOf(c)).some((profile) => profile.kitCode === kitCode) ? kitWith(kitCode) : undefined
    if (!kit) return kitRequiredPage(c)
    const ticket = randomUUID()
    state.kitsByTicket.set(ticket, kit)
    return offerPage(c, ticket)
  })
  .post('/api/payment/upgrade-package-now', async (c) => {
    const { ticket } = await c.req.parseBody()
    makePremium(closePayment(String(ticket), 'COMPLETED'))
    return resultPage(c, true)
  })
  .get('/api/payment/upgrade-package-refused', (c) => {
    memberOf(c)
    closePayment(c.req.query('ticket') ?? '', 'FAILED')
    return resultPage(c, false)
  })

function closePayment(ticket: string, result: 'COMPLETED' | 'FAILED'): Kit {
  const kit = state.kitsByTicket.get(ticket)
  if (!kit) throw httpError(404, 'This payment is over.')
  state.kitsByTicket.delete(ticket)
  state.unseenResultByKit.set(kit.kitCode, result)
  return kit
}

function offerPage(c: Context, ticket: string) {
  const language = requestLanguage(c)
  const { title, lead, price, pay, ask } = texts[language]
  const { port, href } = new URL(c.req.url)
  const amount = textIn(language, PRICE)
  const premium = reportGroups.flatMap(({ products }) => products).filter(({ isPremium }) => isPremium)
  const reports = premium.map(
    ({ key, name }) =>
      html`<div class="card"><img src="/cdn/reports/covers/${key}.svg" alt=""><div><b>${textIn(language, name)}</b></div></div>`,
  )
  const body = html`<p class="lead">${lead}</p><div class="row">${reports}</div>
<p class="price"><b>${amount}</b><br><small>${price}</small></p>
<form method="post" action="http://bank.localhost:${port}/pay">
<input type="hidden" name="ticket" value="${ticket}"><input type="hidden" name="amount" value="${amount}">
<input type="hidden" name="language" value="${language}"><input type="hidden" name="returnTo" value="${href}">
<button>${pay} ${amount}</button></form>
<p class="ask"><a href="http://foreign.localhost:${port}/line">${ask}</a></p>`
  return webPage(c, { language, title, body, top: html`<style>${raw(style)}</style>` })
}

function kitRequiredPage(c: Context) {
  const language = requestLanguage(c)
  const { title, noKit, shop } = texts[language]
  const body = html`<p class="lead">${noKit}</p>
<p><a class="button" href="velmordna://app/marketplace/product/premium">${shop}</a></p>`
  return webPage(c, { language, title, body })
}

function resultPage(c: Context, hasPaid: boolean) {
  const language = requestLanguage(c)
  const { paid, paidText, notPaid, notPaidText, back } = texts[language]
  const body = html`<p class="note" role="status">${hasPaid ? paidText : notPaidText}</p>
<button onclick="velmorApp.callHandler('Navigate', '/home')">${back}</button>`
  return webPage(c, { language, title: hasPaid ? paid : notPaid, body })
}

const PRICE = bahtText(6_900)

const texts = {
  en: {
    title: 'See all that your DNA says',
    lead: 'Premium opens these reports at once. Your kit stays the same, and so does your sample.',
    price: 'once, for all premium reports of this kit',
    pay: 'Pay',
    ask: 'Questions? Chat with us',
    noKit: 'First you need a DNA kit. With a premium one, all reports are open from the start.',
    shop: 'Look at the premium kit',
    paid: 'Thank you!',
    paidText: 'Your payment has gone through. Your premium reports are open.',
    notPaid: 'Nothing was paid',
    notPaidText: 'Your bank has not approved the payment. You can try again at any time.',
    back: 'To my reports',
  },
  th: {
    title: 'รู้ทุกเรื่องที่ DNA ของคุณบอก',
    lead: 'พรีเมียมเปิดรายงานเหล่านี้ให้ทันที ใช้ชุดตรวจเดิม ไม่ต้องเก็บตัวอย่างใหม่',
    price: 'จ่ายครั้งเดียว ได้รายงานพรีเมียมทุกฉบับของชุดตรวจนี้',
    pay: 'ชำระ',
    ask: 'มีคำถามไหม แชทกับเรา',
    noKit: 'คุณต้องมีชุดตรวจ DNA ก่อน ถ้าเลือกชุดพรีเมียมจะเปิดอ่านรายงานได้ทุกฉบับ',
    shop: 'ดูชุดตรวจพรีเมียม',
    paid: 'ขอบคุณค่ะ',
    paidText: 'ชำระเงินเรียบร้อยแล้ว รายงานพรีเมียมเปิดให้คุณแล้ว',
    notPaid: 'ยังไม่มีการชำระเงิน',
    notPaidText: 'ธนาคารยังไม่อนุมัติรายการนี้ คุณลองใหม่ได้ทุกเมื่อ',
    back: 'ไปที่รายงานของฉัน',
  },
  'zh-HK': {
    title: '看清你的 DNA 全貌',
    lead: '升級至 Premium 即時解鎖以下報告，沿用原有套裝，無須再次採樣。',
    price: '一次過付款，解鎖此套裝的所有 Premium 報告',
    pay: '支付',
    ask: '有疑問？與我們對話',
    noKit: '你需要先有一套 DNA 檢測。選用 Premium，所有報告即可全數閱覽。',
    shop: '查看 Premium 套裝',
    paid: '多謝！',
    paidText: '付款成功，你的 Premium 報告已經開放。',
    notPaid: '未有付款',
    notPaidText: '銀行未有批核這次付款，你可以隨時再試。',
    back: '前往我的報告',
  },
} satisfies Record<Language, Readonly<Record<string, string>>>

const style = `
.row { display: flex; gap: 12px; margin: 0 -20px; padding: 0 20px 8px; overflow-x: auto }
.row .card { flex: none; width: 150px; margin: 8px 0 } .row .card img { height: 78px }
.price { margin: 16px 0; text-align: center } .price b { font-size: 34px; line-height: 1.3 }
.ask { text-align: center } form button { background: #c2410c }
`
