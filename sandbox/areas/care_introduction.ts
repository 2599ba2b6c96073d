/*
 * Introduces Care to users in two places: a web page with the steps of the service, and a tutorial
 * for members. The web page needs no member and takes its language from the query. The tutorial
 * calls need a member, and the two that deal with its status work for one profile. The view call
 * adds the profile to a shared set, and the status call reads that set, so the tutorial can be
 * viewed until the first view is recorded. The texts are in the two constants at the end, in three
 * languages.
 */
import { type Context, Hono } from 'hono'
import { html } from 'hono/html'
import { languageOf } from '../../src/core/language'
import { type Localized, localized, textIn } from '../data/localized'
import { webPage } from '../pages/web_page'
import { requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { ownProfile } from '../world/profiles'
import { resettableState } from '../world/resettable_state'

/**
 * A set makes the view call repeatable: recording the same profile twice changes nothing.
 */
const finishedTutorials = resettableState(() => ({ profileIds: new Set<number>() }))

export const calls = new Hono()
  .get('/api/care/landing', (c) => {
    // The language arrives as lang and falls back to English. The link to the packages passes it
    // on under another name, language.
    const language = languageOf(c.req.query('lang') ?? 'en')
    const translate = (text: Localized) => textIn(language, text)
    // The html helper escapes plain strings but inserts nested html results as they are. The steps
    // must therefore also be built with html, or their tags would show as text in the body.
    const steps = landing.steps.map(
      ([picture, background, title, text]) =>
        html`<div class="card"><img src="/cdn/${picture}.svg" alt="" style="object-fit: contain; background: ${background}"><div><b>${translate(title)}</b><br>${translate(text)}</div></div>`,
    )
    const body = html`<p class="lead">${translate(landing.lead)}</p>${steps}
<p><a href="/api/care/select-package?language=${language}">${translate(landing.packages)}</a></p>
<p><a href="tel:+6620000000">+66 2 000 0000</a></p>`
    return webPage(c, { language, title: translate(landing.title), body })
  })
  .get('/api/care/tutorial', (c) => {
    memberOf(c)
    const language = requestLanguage(c)
    // Each page becomes one Markdown string. The blank line ends the heading, so that the text
    // starts as its own paragraph.
    return success(
      c,
      tutorial.map(({ image, title, text }) => ({
        image,
        content: `### ${textIn(language, title)}\n\n${textIn(language, text)}`,
      })),
    )
  })
  .get('/api/care/tutorial/status', (c) =>
    success(c, { canViewTutorial: !finishedTutorials.profileIds.has(profileIdOf(c)) }),
  )
  .post('/api/care/tutorial/view', (c) => {
    finishedTutorials.profileIds.add(profileIdOf(c))
    return success(c)
  })

/**
 * Reads the profile from the profile-id header and passes it through ownProfile, so that a member
 * can only read or set the tutorial status of a profile that belongs to them.
 */
function profileIdOf(c: Context): number {
  return ownProfile(memberOf(c), Number(c.req.header('profile-id'))).profileId
}

/**
 * Each step is a tuple of picture, background, title and text, and the landing handler unpacks it
 * in this order. Without as const, the tuples would become arrays of mixed types, and the handler
 * could not pass the title to translate.
 */
const landing = {
  title: localized('Supplements made for you', 'วิตามินที่จัดมาเพื่อคุณ', '為你度身配製的營養補充品'),
  lead: localized(
    'A doctor reads your DNA and your goals, and puts together what you need each day.',
    'แพทย์ดูทั้ง DNA และเป้าหมายสุขภาพ แล้วจัดสิ่งที่คุณต้องการในแต่ละวัน',
    '醫生會參考你的 DNA 和健康目標，配出你每天所需。',
  ),
  packages: localized('Compare the packages', 'เปรียบเทียบแพ็กเกจ', '比較各個計劃'),
  steps: [
    [
      'quiz/goals',
      '#e3f3f0',
      localized('Tell us your goals', 'บอกเป้าหมายของคุณ', '告訴我們你的目標'),
      localized('A few questions, two minutes.', 'ตอบคำถามสั้น ๆ ใช้เวลาสองนาที', '幾條問題，兩分鐘完成。'),
    ],
    [
      'care/cards/doctor',
      '#d5efeb',
      localized('Talk to a doctor', 'ปรึกษาแพทย์', '與醫生傾談'),
      localized('By video, wherever you are.', 'ผ่านวิดีโอ อยู่ที่ไหนก็คุยได้', '視像通話，身處哪裡都可以。'),
    ],
    [
      'care/cards/sachet',
      '#ffe9df',
      localized('Get your daily sachets', 'รับวิตามินแบบซองรายวัน', '收取每日小包裝'),
      localized('Delivered free every month.', 'จัดส่งฟรีถึงบ้านทุกเดือน', '每月免費送到府上。'),
    ],
  ],
} as const

/**
 * The order of the entries is the order of the tutorial pages. The texts contain Markdown and
 * ::enter:: marks that the server passes on unchanged, so keep them in all three languages when
 * you edit a text.
 */
const tutorial = [
  {
    image: '/cdn/animations/helix.json',
    title: localized('It begins with your DNA', 'เริ่มต้นที่ DNA ของคุณ', '由你的 DNA 開始'),
    text: localized(
      'Your results show what your body uses well, and **what it needs more of**.::enter::A doctor reads them for you.',
      'ผลตรวจบอกว่าร่างกายใช้สารอาหารใดได้ดี และ**ต้องการอะไรเพิ่ม**::enter::โดยมีแพทย์ช่วยอ่านผลให้',
      '檢測結果顯示你的身體善用哪些營養，以及**需要多補充甚麼**。::enter::醫生會為你解讀。',
    ),
  },
  {
    image: '/cdn/animations/habits.json',
    title: localized('One sachet a day', 'วันละหนึ่งซอง', '每日一包'),
    text: localized(
      '![Morning](assets/icons/morning_icon.svg)\n\nEach morning and evening, this page tells you what to take.\n\n- No bottles to count\n- No doses to remember',
      '![เช้า](assets/icons/morning_icon.svg)\n\nทุกเช้าและเย็น หน้านี้จะบอกว่าต้องทานอะไร\n\n- ไม่ต้องนับเม็ด\n- ไม่ต้องจำปริมาณ',
      '![早上](assets/icons/morning_icon.svg)\n\n每天早晚，這一頁都會告訴你要服用甚麼。\n\n- 不用逐樽點算\n- 不用記住份量',
    ),
  },
  {
    image: '/cdn/animations/family.json',
    title: localized('We stay with you', 'เราดูแลคุณต่อเนื่อง', '一直陪伴你'),
    text: localized(
      'Your doctor checks in as you go. Questions in between? [Write to us on LINE](https://line.me/R/ti/p/@velmor).',
      'แพทย์จะติดตามผลเป็นระยะ มีคำถามเมื่อไหร่ [ทักเราทาง LINE](https://line.me/R/ti/p/@velmor) ได้เลย',
      '醫生會定期跟進。期間有疑問？[在 LINE 找我們](https://line.me/R/ti/p/@velmor)。',
    ),
  },
]
