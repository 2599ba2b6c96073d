import * as v from 'valibot'
import { flag, JsonStore, number, text } from './json_store'

/** What the Care screens say until the server sends its own words. Chinese readers get the English ones. */
const careTexts = {
  title: { en: 'Personalized vitamins by CARE', th: 'วิตามินเฉพาะบุคคลจาก CARE' },
  description: {
    en: 'Every individual is unique, and so are their nutritional needs. At CARE, we understand that the right supplement choice isn’t a one-size-fits-all solution. With insights from your DNA and personal health goals, our CARE experts custom-design your daily vitamin formula to be as unique as you are ensuring effectiveness and personalization at its best. Our doctors will prescribe vitamins for either 30 day or 90 day, depending on the package you choose.',
    th: 'เนื่องจาก DNA ส่งผลต่อการย่อย ดูดซึมวิตามินแต่ละชนิด ทำให้แต่ละคนมีความต้องการเฉพาะตัวที่แตกต่างกัน ซึ่งเราเรียกว่า Nutrigenetics ทีมแพทย์ของ CARE จึงได้ออกแบบวิตามินเฉพาะบุคคล โดยใช้ผลตรวจ DNA และความเสี่ยงสุขภาพ เพื่อการป้องกันและแก้ไขปัญหาได้อย่างตรงจุด โดยคุณหมอจะดูแลและจัดวิตามินให้รับประทานเป็นเวลา 30 วันหรือ 90 วัน ขึ้นอยู่กับแพ็กเกจที่คุณเลือก',
  },
  payment: {
    en: 'Once you have reached your health goals, your personalized vitamins stay flexible,',
    th: 'เพื่อให้การดูแลสุขภาพของคุณเป็นไปอย่างต่อเนื่อง เราจะจัดวิตามินเฉพาะบุคคลให้คุณทุกเดือน',
  },
}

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

/** How older versions wrote the languages. */
const formerLocales: Readonly<Record<string, string>> = { en_US: 'en', th_TH: 'th', zh_HK: 'zh-HK' }

const preferences = v.object({
  /** Language of the app: "en", "th" or "zh-HK". */
  locale: v.pipe(
    text,
    v.transform((locale) => locale && (formerLocales[locale] ?? locale)),
  ),

  /** Where the user is served from: a country such as "TH", or "INTER"; with its currency and country codes. */
  country: text,
  currency: text,
  countryCodes: v.fallback(v.array(v.string()), []),

  isAcceptPrivacyVelmorScan: flag,
  isAcceptTutorialVelmorScan: flag,

  /** Emoji for comments, the last one used first. */
  recentEmoji: v.fallback(v.array(v.string()), []),

  /** Days that a cycle of Care supplements lasts. */
  cycle: v.fallback(v.number(), 30),
  titleEN: v.fallback(v.string(), careTexts.title.en),
  titleTH: v.fallback(v.string(), careTexts.title.th),
  titleHK: v.fallback(v.string(), careTexts.title.en),
  descriptionEN: v.fallback(v.string(), careTexts.description.en),
  descriptionTH: v.fallback(v.string(), careTexts.description.th),
  descriptionHK: v.fallback(v.string(), careTexts.description.en),
  paymentDetailENFirst: v.fallback(v.string(), careTexts.payment.en),
  paymentDetailENSecond: v.fallback(v.string(), careTexts.payment.en),
  paymentDetailTHFirst: v.fallback(v.string(), careTexts.payment.th),
  paymentDetailTHSecond: v.fallback(v.string(), careTexts.payment.th),
  paymentDetailHKFirst: v.fallback(v.string(), careTexts.payment.en),
  paymentDetailHKSecond: v.fallback(v.string(), careTexts.payment.en),

  ...legacyLogin,
})

/** What the user chose on this phone. It outlives a log-out. */
export const sharedPrefs = new JsonStore('preferences', preferences)

export async function removeLegacyLogin(): Promise<void> {
  await sharedPrefs.update(Object.fromEntries(Object.keys(legacyLogin).map((key) => [key, null])))
}
