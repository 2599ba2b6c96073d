import * as v from 'valibot'
import { flag, JsonStore, number, text } from './json_store'

/** What the Care screens say until the server sends its own words. */
const careTexts = {
  title: { en: 'Personalized vitamins by CARE', th: 'วิตามินเฉพาะบุคคลจาก CARE', hk: 'CARE 個人化維他命' },
  description: {
    en: 'Every individual is unique, and so are their nutritional needs. At CARE, we understand that the right supplement choice isn’t a one-size-fits-all solution. With insights from your DNA and personal health goals, our CARE experts custom-design your daily vitamin formula to be as unique as you are ensuring effectiveness and personalization at its best. Our doctors will prescribe vitamins for either 30 day or 90 day, depending on the package you choose.',
    th: 'เนื่องจาก DNA ส่งผลต่อการย่อย ดูดซึมวิตามินแต่ละชนิด ทำให้แต่ละคนมีความต้องการเฉพาะตัวที่แตกต่างกัน ซึ่งเราเรียกว่า Nutrigenetics ทีมแพทย์ของ CARE จึงได้ออกแบบวิตามินเฉพาะบุคคล โดยใช้ผลตรวจ DNA และความเสี่ยงสุขภาพ เพื่อการป้องกันและแก้ไขปัญหาได้อย่างตรงจุด โดยคุณหมอจะดูแลและจัดวิตามินให้รับประทานเป็นเวลา 30 วันหรือ 90 วัน ขึ้นอยู่กับแพ็กเกจที่คุณเลือก',
    hk: '每個人都獨一無二，營養需要也各有不同，沒有一款補充品適合所有人。CARE 的專家會根據你的 DNA 和健康目標，為你度身設計每日的維他命配方，讓你真正得益。醫生會按你所選的計劃，處方 30 日或 90 日的維他命。',
  },
  /** In two parts, as the server sends it. */
  payment: {
    en: [
      'Once you have reached your health goals, your personalized vitamins stay flexible,',
      'and change with your needs.',
    ],
    th: ['เพื่อให้การดูแลสุขภาพของคุณเป็นไปอย่างต่อเนื่อง', 'เราจะจัดวิตามินเฉพาะบุคคลให้คุณทุกเดือน'],
    hk: ['你的個人化維他命計劃十分靈活。', '達到健康目標後，可以隨你的需要調整。'],
  },
} as const

/** The login as older versions kept it; see `moveLegacyLogin`. */
const legacyLogin = {
  memberId: number,
  username: text,
  token: text,
  fullname: text,
  kitId: number,
  kitCode: text,
  isAdmin: flag,
}

const legacyLocales: Readonly<Record<string, string>> = { en_US: 'en', th_TH: 'th', zh_HK: 'zh-HK' }

const preferences = v.object({
  /** "en", "th" or "zh-HK". */
  locale: v.pipe(
    text,
    v.transform((locale) => locale && (legacyLocales[locale] ?? locale)),
  ),

  /** Key of the user's region: a country code, such as "TH", or "INTER". */
  country: text,
  currency: text,
  countryCodes: v.fallback(v.array(v.string()), []),

  isAcceptPrivacyVelmorScan: flag,
  isAcceptTutorialVelmorScan: flag,

  /** Most recently used first. */
  recentEmoji: v.fallback(v.array(v.string()), []),

  /** Length of a Care cycle in days. */
  cycle: v.fallback(v.number(), 30),
  titleEN: v.fallback(v.string(), careTexts.title.en),
  titleTH: v.fallback(v.string(), careTexts.title.th),
  titleHK: v.fallback(v.string(), careTexts.title.hk),
  descriptionEN: v.fallback(v.string(), careTexts.description.en),
  descriptionTH: v.fallback(v.string(), careTexts.description.th),
  descriptionHK: v.fallback(v.string(), careTexts.description.hk),
  paymentDetailENFirst: v.fallback(v.string(), careTexts.payment.en[0]),
  paymentDetailENSecond: v.fallback(v.string(), careTexts.payment.en[1]),
  paymentDetailTHFirst: v.fallback(v.string(), careTexts.payment.th[0]),
  paymentDetailTHSecond: v.fallback(v.string(), careTexts.payment.th[1]),
  paymentDetailHKFirst: v.fallback(v.string(), careTexts.payment.hk[0]),
  paymentDetailHKSecond: v.fallback(v.string(), careTexts.payment.hk[1]),

  ...legacyLogin,
  /** Was part of the legacy login, but `removeLegacyLogin` keeps it. */
  showUpdate: flag,
})

/** Settings on this device. They remain after signing out, except the region and the consent for the menu scan. */
export const sharedPrefs = new JsonStore('preferences', preferences)

export async function removeLegacyLogin(): Promise<void> {
  await sharedPrefs.update(Object.fromEntries(Object.keys(legacyLogin).map((key) => [key, null])))
}
