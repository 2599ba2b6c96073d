import { Hono } from 'hono'
import { html } from 'hono/html'
import type { Language } from '../../src/core/language'
import { carePackages } from '../data/care_packages'
import { bahtText, textIn } from '../data/localized'
import { policies } from '../data/policies'
import { dnaTests } from '../data/shop/dna_tests'
import { type Sections, textPage, webPage } from '../pages/web_page'
import { webViewDemo } from '../pages/web_view_demo'
import { requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { care } from '../world/care_members'
import { familyOf, fullNameOf } from '../world/profiles'
import { productWithKey } from '../world/shop_catalog'

export const calls = new Hono()
  .route('/', webViewDemo)
  .get('/privacy', (c) => textPage(c, requestLanguage(c), policies.privacy[requestLanguage(c)]))
  .get('/terms-of-service', (c) => textPage(c, requestLanguage(c), policies.terms[requestLanguage(c)]))
  .get('/intro-mobile', (c) => textPage(c, requestLanguage(c), policies.dna[requestLanguage(c)]))
  .get('/api/referral/terms-and-usage', (c) => textPage(c, requestLanguage(c), policies.referral[requestLanguage(c)]))
  .get('/api/care/payment-policy/:language', (c) =>
    textPage(c, requestLanguage(c), policies.payment[requestLanguage(c)]),
  )
  .get('/api/care/select-package', (c) => {
    const language = requestLanguage(c)
    const sections = carePackages.map(({ name, detail: { shortDescription } }) => {
      return [`CARE ${name.charAt(0).toUpperCase()}${name.slice(1)}`, textIn(language, shortDescription)] as const
    })
    return textPage(c, language, { ...packageChoice[language], sections })
  })
  .get('/marketplace/payment/policy/:language', (c) => {
    const { lead, sections } = policies.payment[requestLanguage(c)]
    return success(c, [lead, ...sections.map(([heading, text]) => `${heading}\n${text}`)])
  })
  .get('/api/care/prescription/:language/:careMemberId', (c) => {
    const family = familyOf(memberOf(c))
    const careMember = care.members.find((candidate) => candidate.careMemberId === Number(c.req.param('careMemberId')))
    const patient = family.find(({ profileId }) => profileId === careMember?.profileId)
    const { title, none, dose, supplements } = prescription[requestLanguage(c)]
    const rows = supplements.map(([name, amount]) => html`<tr><td>${name}</td><td>${amount}</td></tr>`)
    const body = patient
      ? html`<p class="lead">${fullNameOf(patient)}</p><table>${rows}</table><p><small>${dose}</small></p>`
      : html`<p class="lead">${none}</p>`
    return webPage(c, { language: requestLanguage(c), title, body })
  })
  .get('/shop', (c) => {
    const language = requestLanguage(c)
    const { title, lead } = shop[language]
    const cards = soldOnSite.map(
      ({ key, name, baht }) =>
        html`<a class="card" href="/shop/product/${key}-dna-test/"><img src="/cdn/products/${key}.svg" alt=""><div><b>${textIn(language, name)}</b><br>${textIn(language, bahtText(baht))}</div></a>`,
    )
    return webPage(c, { language, title, body: html`<p class="lead">${lead}</p>${cards}` })
  })
  .get('/shop/shop/', (c) => c.redirect('/shop'))
  .get('/shop/product/:key/', (c) => {
    const language = requestLanguage(c)
    const { about, order } = shop[language]
    const { key, name, baht } = productWithKey(c.req.param('key').replace('-dna-test', ''))
    const body = html`<div class="card"><img src="/cdn/products/${key}.svg" alt=""></div>
<p><b>${textIn(language, bahtText(baht))}</b></p><p>${about}</p><a class="button" href="velmordna://app/marketplace/product/${key}">${order}</a>`
    return webPage(c, { language, title: textIn(language, name), body })
  })

const soldOnSite = dnaTests.slice(0, 2)

const packageChoice: Readonly<Record<Language, Pick<Sections, 'title' | 'lead'>>> = {
  en: { title: 'Care packages', lead: 'All of them begin with a few questions.' },
  th: { title: 'แพ็กเกจของ Care', lead: 'ทุกแพ็กเกจเริ่มจากคำถามสั้น ๆ ไม่กี่ข้อ' },
  'zh-HK': { title: 'Care 計劃', lead: '所有計劃都由幾條簡單問題開始。' },
}

interface Prescription {
  readonly title: string
  readonly none: string
  readonly dose: string
  readonly supplements: readonly (readonly [name: string, amount: string])[]
}

const prescription: Readonly<Record<Language, Prescription>> = {
  en: {
    title: 'My prescription',
    none: 'There is no prescription yet. Your doctor writes one after the consultation.',
    dose: 'One sachet a day, after breakfast.',
    supplements: [
      ['Vitamin D3', '1,000 IU'],
      ['Magnesium', '200 mg'],
      ['Omega-3', '500 mg'],
    ],
  },
  th: {
    title: 'ใบสั่งยาของฉัน',
    none: 'ยังไม่มีใบสั่งยา แพทย์จะออกให้หลังจากปรึกษาแล้ว',
    dose: 'วันละหนึ่งซอง หลังอาหารเช้า',
    supplements: [
      ['วิตามิน D3', '1,000 IU'],
      ['แมกนีเซียม', '200 มก.'],
      ['โอเมก้า 3', '500 มก.'],
    ],
  },
  'zh-HK': {
    title: '我的處方',
    none: '暫時未有處方。醫生會在諮詢後開出。',
    dose: '每日一包，早餐後服用。',
    supplements: [
      ['維他命 D3', '1,000 IU'],
      ['鎂', '200 毫克'],
      ['奧米加 3', '500 毫克'],
    ],
  },
}

const shop: Readonly<Record<Language, Readonly<Record<'title' | 'lead' | 'about' | 'order', string>>>> = {
  en: {
    title: 'Velmor shop',
    lead: 'Get to know yourself a little better.',
    about: 'A tube, a prepaid parcel, and more than 500 results in your app three weeks later.',
    order: 'Order in the app',
  },
  th: {
    title: 'ร้านค้า Velmor',
    lead: 'รู้จักตัวเองให้มากขึ้นอีกนิด',
    about: 'หลอดเก็บน้ำลายพร้อมกล่องส่งคืนฟรี แล้วรอผลตรวจกว่า 500 รายการในแอปภายในสามสัปดาห์',
    order: 'สั่งซื้อในแอป',
  },
  'zh-HK': {
    title: 'Velmor 商店',
    lead: '多一點了解自己。',
    about: '一支試管、免費回郵，三星期後即可在應用程式內查看超過 500 項結果。',
    order: '在應用程式內訂購',
  },
}
