import { type Context, Hono } from 'hono'
import { html } from 'hono/html'
import { type Language, languageOf } from '../../src/core/language'
import { textIn } from '../data/localized'
import { requestLanguage } from '../replies'
import { paymentInfoOf } from '../world/shop_carts'
import { orderWith, setPaymentStatus } from '../world/shop_orders'
import { webPage } from './web_page'
import { webViewDemo } from './web_view_demo'

/** The website of a bank, on which customers approve their payments. */
export const bank = new Hono()
  .route('/', webViewDemo)
  // Page for the payment of shop orders. The form is in an iframe, as on the pages of many banks.
  .get('/authorize/:hash', (c) => {
    const language = requestLanguage(c)
    const { lead, help, shop, about } = texts[language]
    const { price, payment } = orderWith(c.req.param('hash'))
    const { cardName } = paymentInfoOf(payment)
    const title = cardName ? textIn(language, cardName) : texts[language].title
    const line = `http://foreign.localhost:${new URL(c.req.url).port}/line`
    const body = html`<p class="lead">${lead}</p>
<table><tr><td>Velmor</td><td><b>${price.totalAmount.toLocaleString('en')} ${price.currency}</b></td></tr></table>
<iframe src="${c.req.path}/form?language=${language}" title="${title}" style="height: 260px; border: 0"></iframe>
<form method="post"><input type="hidden" name="result"></form>
<script>function submitResult(result) { document.forms[0].result.value = result; document.forms[0].submit() }</script>
<p><a href="${line}">${help}</a></p><p><a href="velmordna://app/marketplace/cart">${shop}</a></p><p><a href="/try">${about}</a></p>`
    return webPage(c, { language, title, body })
  })
  .get('/authorize/:hash/form', (c) => {
    const { code, approve, decline } = texts[requestLanguage(c)]
    return webPage(c, {
      language: requestLanguage(c),
      title: '',
      body: html`<form method="post">
<p>${code}<input type="text" name="code" inputmode="numeric" value="482 913"></p>
<button name="result" value="approved">${approve}</button><button name="result" value="declined" class="danger">${decline}</button></form>`,
    })
  })
  .post('/authorize/:hash/form', async (c) => {
    const { result } = await c.req.parseBody()
    return c.html(html`<script>parent.submitResult('${result === 'approved' ? result : 'declined'}')</script>`)
  })
  // The redirect tells the app that the customer has finished, but not whether the payment was successful.
  .post('/authorize/:hash', async (c) => {
    const { result } = await c.req.parseBody()
    const order = orderWith(c.req.param('hash'))
    if (order.paymentStatus === 'PENDING') setPaymentStatus(order, result === 'approved' ? 'SUCCESSFUL' : 'FAILED')
    const method = order.payment.method === 'INSTALLMENT' ? 'installment' : 'credit-card'
    return c.redirect(
      `http://127.0.0.1:${new URL(c.req.url).port}/marketplace/payment/${method}/${order.orderHash}/completed?language=${order.buyer.language}`,
    )
  })
  // Page for payments that start on a web page, such as the upgrade of a kit.
  .post('/pay', async (c) => {
    const { language, ...payment } = await paymentOf(c)
    const { title, lead, code, approve, decline } = texts[language]
    const body = html`<p class="lead">${lead}</p><table><tr><td>Velmor</td><td><b>${payment.amount}</b></td></tr></table>
<form method="post" action="/answer">${hidden({ ...payment, language })}
<p>${code}<input type="text" name="code" inputmode="numeric" value="482 913"></p>
<button name="result" value="approved">${approve}</button><button name="result" value="declined" class="danger">${decline}</button></form>`
    return webPage(c, { language, title, body })
  })
  // After a payment, the bank returns to the company with a POST form. After a refusal, it uses a redirect.
  .post('/answer', async (c) => {
    const { language, ticket = '', returnTo = '', result } = await paymentOf(c)
    if (result !== 'approved') return c.redirect(`${new URL('upgrade-package-refused', returnTo)}?ticket=${ticket}`)
    const { title, back } = texts[language]
    const body = html`<p class="lead">${back}</p>
<form method="post" action="${returnTo}">${hidden({ ticket, result })}</form><script>document.forms[0].submit()</script>`
    return webPage(c, { language, title, body })
  })

async function paymentOf(c: Context) {
  const { language, ticket, amount, returnTo, result } = await c.req.parseBody<Record<string, string>>()
  return { language: languageOf(language ?? 'en'), ticket, amount, returnTo, result }
}

const hidden = (values: Readonly<Record<string, string | undefined>>) =>
  Object.entries(values).map(([name, value = '']) => html`<input type="hidden" name="${name}" value="${value}">`)

const texts = {
  en: {
    title: 'Chao Phraya Bank',
    lead: 'We have sent a code to the phone that goes with your card.',
    code: 'Code',
    approve: 'Confirm the payment',
    decline: 'Cancel',
    back: 'Back to the shop …',
    help: 'Questions? Chat with us',
    shop: 'Back to Velmor',
    about: 'About this page',
  },
  th: {
    title: 'ธนาคารเจ้าพระยา',
    lead: 'เราส่งรหัสไปยังเบอร์โทรที่ผูกกับบัตรของคุณแล้ว',
    code: 'รหัส',
    approve: 'ยืนยันการชำระเงิน',
    decline: 'ยกเลิก',
    back: 'กำลังกลับไปยังร้านค้า…',
    help: 'มีคำถามไหม แชทกับเรา',
    shop: 'กลับไปที่ Velmor',
    about: 'เกี่ยวกับหน้านี้',
  },
  'zh-HK': {
    title: '昭披耶銀行',
    lead: '驗證碼已發送至與你信用卡連結的電話。',
    code: '驗證碼',
    approve: '確認付款',
    decline: '取消',
    back: '正在返回商店…',
    help: '有疑問？與我們對話',
    shop: '返回 Velmor',
    about: '關於此頁',
  },
} satisfies Record<Language, Readonly<Record<string, string>>>
