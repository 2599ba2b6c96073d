import { Hono } from 'hono'
import { html } from 'hono/html'
import { requestLanguage } from '../replies'
import { webPage } from './web_page'
import { webViewDemo } from './web_view_demo'

const chats = {
  en: {
    title: 'Velmor support',
    texts: ['Hello! How can we help?', 'We answer every day from 9 to 18.'],
    open: 'Open in LINE',
  },
  th: { title: 'ฝ่ายดูแลลูกค้า Velmor', texts: ['สวัสดีค่ะ มีอะไรให้เราช่วยไหมคะ', 'ตอบทุกวัน 9.00–18.00 น.'], open: 'เปิดใน LINE' },
  'zh-HK': {
    title: 'Velmor 客戶服務',
    texts: ['你好！有甚麼可以幫到你？', '服務時間：每日 9:00–18:00'],
    open: '在 LINE 開啟',
  },
}

/** Websites that do not belong to the company, such as the support chat. */
export const foreignHost = new Hono()
  .route('/', webViewDemo)
  .get('/line', (c) => {
    const language = requestLanguage(c)
    const { title, texts, open } = chats[language]
    const bubbles = texts.map((text) => html`<p class="note">${text}</p>`)
    return webPage(c, {
      language,
      title,
      body: html`${bubbles}<a class="button" href="line://ti/p/@velmor">${open}</a>`,
    })
  })
  .get('*', (c) => {
    const body = html`<p>You have left Velmor for <code>${c.req.path}</code>.</p>`
    return webPage(c, { language: 'en', title: 'Somebody else’s page', body })
  })
