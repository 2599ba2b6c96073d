/*
 * Renders HTML forms and keeps what members submit in memory. A GET request finds the member with
 * `memberOf` and draws a form with a fresh ticket; the POST request finds the member through that
 * ticket alone, stores the choice and answers with a page again. Consents and notification
 * settings share `readChoice` and `choicePage` and differ in their texts, defaults and maps.
 * Deletion has its own form, which must be confirmed with a checkbox before the request is
 * recorded.
 */
import { randomUUID } from 'node:crypto'
import { type Context, Hono } from 'hono'
import { html } from 'hono/html'
import type { Language } from '../../src/core/language'
import type { Member } from '../data/people'
import { webPage } from '../pages/web_page'
import { httpError, requestLanguage } from '../replies'
import { memberOf } from '../world/accounts'
import { familyOf } from '../world/profiles'
import { resettableState } from '../world/resettable_state'

/*
 * Web pages with forms for consents, notifications and account deletion. Submitted forms contain no access token.
 * Instead, a hidden "ticket" in the form identifies the member.
 */

const state = resettableState(() => ({
  consents: new Map<Member, readonly string[]>(),
  notificationSettings: new Map<Member, readonly string[]>(),
  deletionRequests: new Set<Member>(),
  tickets: new Map<string, Member>(),
}))

/**
 * The handlers don't read the `:language` part of the path themselves. They leave the choice of
 * language to `requestLanguage`.
 */
export const calls = new Hono()
  .get('/api/users/account/consent/:language', (c) => consentPage(c, memberOf(c)))
  .post('/api/users/account/consent/:language', async (c) => {
    // An unknown ticket throws here, before any state changes.
    const { member, chosen } = await readChoice(c)
    // The new list replaces the old one, so boxes that were cleared are gone. An empty list is
    // stored too, and means that the member chose nothing.
    state.consents.set(member, chosen)
    return consentPage(c, member, true)
  })
  .get('/care/notification-settings', (c) => notificationPage(c, memberOf(c)))
  .post('/care/notification-settings', async (c) => {
    // Works like the consent form, but with a map of its own, so that saving one form leaves the
    // other unchanged.
    const { member, chosen } = await readChoice(c)
    state.notificationSettings.set(member, chosen)
    return notificationPage(c, member, true)
  })
  .get('/api/users/request-delete-account/:language', (c) => {
    // Once a request exists, opening the page shows the confirmation instead of the form.
    const member = memberOf(c)
    return state.deletionRequests.has(member) ? deletionRequestedPage(c, member) : deletionPage(c, member)
  })
  .post('/api/users/request-delete-account/:language', async (c) => {
    // Browsers don't send a checkbox that is not checked, so `isSure` is then undefined.
    const { ticket, reason = '', isSure } = await c.req.parseBody()
    // The ticket is checked before the checkbox, so an old form gets the 401 error even if the box
    // was not checked.
    const member = senderOf(ticket)
    // Without the confirmation nothing is recorded. The form comes back with the reason that the
    // member typed, so that it need not be typed again.
    if (isSure !== 'yes') return deletionPage(c, member, String(reason))
    // This marks the member and does not touch the account itself. Sending the form twice has the
    // same result as sending it once, because this is a set.
    state.deletionRequests.add(member)
    return deletionRequestedPage(c, member)
  })

/**
 * Each rendered form gets a new ticket. Older tickets stay valid and are not used up, so a form in
 * a second tab, or one reached with the back button, can still be sent.
 */
function ticketFor(member: Member) {
  const ticket = randomUUID()
  state.tickets.set(ticket, member)
  return html`<input type="hidden" name="ticket" value="${ticket}">`
}

/**
 * Accepts any value, because a form field can be missing. A missing ticket becomes the text
 * "undefined", which matches no UUID and gives the 401 error. Tickets are kept in memory, so forms
 * opened before a restart of the server fail in the same way.
 */
function senderOf(ticket: unknown): Member {
  const member = state.tickets.get(String(ticket))
  if (!member) throw httpError(401, 'This form is too old. Please open it again.')
  return member
}

/**
 * The "reports" box is checked until the member saves for the first time. After that the stored
 * list counts, even if it is empty, because `??` replaces only a missing entry.
 */
const consentPage = (c: Context, member: Member, isSaved = false) =>
  choicePage(c, member, consentTexts[requestLanguage(c)], state.consents.get(member) ?? ['reports'], isSaved)

/**
 * Same rule as for consents, but here "supplements" is checked at first.
 */
const notificationPage = (c: Context, member: Member, isSaved = false) =>
  choicePage(
    c,
    member,
    notificationTexts[requestLanguage(c)],
    state.notificationSettings.get(member) ?? ['supplements'],
    isSaved,
  )

/**
 * With `all`, a repeated field becomes an array, while a single one stays a plain value. Wrapping
 * and flattening covers all cases: "news" gives ["news"], two checked boxes give both keys, and no
 * checked box gives an empty list.
 */
async function readChoice(c: Context) {
  const { ticket, choice = [] } = await c.req.parseBody({ all: true })
  return { member: senderOf(ticket), chosen: [choice].flat().map(String) }
}

function choicePage(c: Context, member: Member, texts: ChoiceTexts, current: readonly string[], isSaved: boolean) {
  const language = requestLanguage(c)
  const { title, lead, saved, save, choices } = texts
  // The key of a choice is the value that the form sends and the state stores. The label is just
  // for display, so a saved choice stays checked when the language changes.
  const boxes = Object.entries(choices).map(
    ([key, label]) =>
      html`<label><input type="checkbox" name="choice" value="${key}" ${current.includes(key) ? 'checked' : ''}>${label}</label>`,
  )
  const note = isSaved ? html`<p class="note" role="status">${saved}</p>` : ''
  // The form has no action, so the browser posts it to the address of the page itself. The GET and
  // POST routes must therefore have the same path.
  const body = html`<p class="lead">${lead}</p>${note}
<form method="post">${ticketFor(member)}${boxes}<button>${save}</button></form>`
  return webPage(c, { language, title, body })
}

/**
 * `reason` is missing when the page is first opened, and filled when the form comes back because
 * the checkbox was not checked.
 */
function deletionPage(c: Context, member: Member, reason?: string) {
  const language = requestLanguage(c)
  const { title, lead, why, sure, send } = deletionTexts[language]
  // These names complete the lead text, which announces the people whose data will be deleted.
  const names = familyOf(member).map(({ firstName }) => html`<li>${firstName}</li>`)
  // The `html` template escapes the reason, so markup typed into the text area comes back as text.
  const body = html`<p class="lead">${lead}</p><ul>${names}</ul>
<form method="post">${ticketFor(member)}
<p>${why}<textarea name="reason" rows="3">${reason ?? ''}</textarea></p>
<label><input type="checkbox" name="isSure" value="yes">${sure}</label>
<button class="danger">${send}</button></form>`
  return webPage(c, { language, title, body })
}

function deletionRequestedPage(c: Context, { email }: Member) {
  const language = requestLanguage(c)
  const { title, done } = deletionTexts[language]
  return webPage(c, { language, title, body: html`<p class="note" role="status">${done}</p><p>${email}</p>` })
}

/**
 * Texts of one form with checkboxes. The keys of `choices` must be the same in all languages,
 * because they are stored, and the defaults refer to them.
 */
interface ChoiceTexts {
  readonly title: string
  readonly lead: string
  readonly saved: string
  readonly save: string
  readonly choices: Readonly<Record<string, string>>
}

/**
 * The type requires an entry for each language. Renaming the key "supplements" would leave the
 * form with no box checked at first.
 */
const notificationTexts: Readonly<Record<Language, ChoiceTexts>> = {
  en: {
    title: 'Notifications',
    lead: 'What may we remind you of?',
    saved: 'Saved. Thank you.',
    save: 'Save',
    choices: { supplements: 'My daily supplements', calls: 'Calls with my doctor', news: 'News from Velmor Care' },
  },
  th: {
    title: 'การแจ้งเตือน',
    lead: 'อยากให้เราเตือนเรื่องอะไรบ้าง',
    saved: 'บันทึกแล้ว ขอบคุณค่ะ',
    save: 'บันทึก',
    choices: { supplements: 'วิตามินประจำวันของฉัน', calls: 'นัดปรึกษาแพทย์', news: 'ข่าวสารจาก Velmor Care' },
  },
  'zh-HK': {
    title: '通知',
    lead: '你希望我們提醒你甚麼？',
    saved: '已儲存，謝謝。',
    save: '儲存',
    choices: { supplements: '每日營養補充品', calls: '醫生諮詢預約', news: 'Velmor Care 最新消息' },
  },
}

/**
 * The key "reports" is the default of `consentPage`, so it must exist in each language.
 */
const consentTexts: Readonly<Record<Language, ChoiceTexts>> = {
  en: {
    title: 'Your consent',
    lead: 'You decide what may happen with your data, and can change your mind at any time.',
    saved: 'Saved. Thank you.',
    save: 'Save',
    choices: {
      reports: 'Make reports about my health and my diet',
      research: 'Use my results for research, without my name',
      news: 'Send me news and offers',
    },
  },
  th: {
    title: 'ความยินยอมของคุณ',
    lead: 'คุณเป็นคนเลือกว่าเราใช้ข้อมูลได้แค่ไหน และเปลี่ยนใจได้ทุกเมื่อ',
    saved: 'บันทึกแล้ว ขอบคุณค่ะ',
    save: 'บันทึก',
    choices: {
      reports: 'จัดทำรายงานสุขภาพและโภชนาการของฉัน',
      research: 'ใช้ผลตรวจเพื่อการวิจัยโดยไม่ระบุชื่อ',
      news: 'ส่งข่าวสารและโปรโมชันให้ฉัน',
    },
  },
  'zh-HK': {
    title: '你的同意事項',
    lead: '資料如何使用由你決定，並可隨時更改。',
    saved: '已儲存，謝謝。',
    save: '儲存',
    choices: { reports: '為我製作健康及飲食報告', research: '以不記名方式用於研究', news: '向我發送最新消息及優惠' },
  },
}

/**
 * Texts for both deletion pages. The form uses all but `done`, and the confirmation uses `title`
 * and `done`.
 */
interface DeletionTexts {
  readonly title: string
  readonly lead: string
  readonly why: string
  readonly sure: string
  readonly send: string
  readonly done: string
}

const deletionTexts: Readonly<Record<Language, DeletionTexts>> = {
  en: {
    title: 'Delete your account',
    lead: 'All reports, orders and coins of these people go with it, and cannot be brought back:',
    why: 'Why do you leave us? (you need not say)',
    sure: 'I know that nothing can be brought back',
    send: 'Delete my account',
    done: 'We have your request. Your account will be gone within 30 days; we confirm it by mail.',
  },
  th: {
    title: 'ลบบัญชีของคุณ',
    lead: 'รายงาน คำสั่งซื้อ และเหรียญของคนเหล่านี้จะถูกลบทั้งหมดและกู้คืนไม่ได้',
    why: 'บอกเราได้ไหมว่าทำไมถึงอยากลบบัญชี (ไม่บังคับ)',
    sure: 'ฉันเข้าใจว่าข้อมูลจะกู้คืนไม่ได้',
    send: 'ลบบัญชีของฉัน',
    done: 'เราได้รับคำขอแล้ว บัญชีของคุณจะถูกลบภายใน 30 วัน และเราจะยืนยันทางอีเมล',
  },
  'zh-HK': {
    title: '刪除你的帳戶',
    lead: '以下成員的所有報告、訂單及金幣會一併刪除，並且無法復原：',
    why: '可以告訴我們原因嗎？（可不填）',
    sure: '我明白資料無法復原',
    send: '刪除我的帳戶',
    done: '已收到你的要求。帳戶會在 30 日內刪除，我們會以電郵確認。',
  },
}
