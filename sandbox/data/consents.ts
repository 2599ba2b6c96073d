/*
 * Holds the consent texts for kits and for signing up, and the texts around the summary of
 * reports. The consents are kept in three languages, and `consentsIn` turns a list of them into
 * the two description fields for one language. The texts carry light markup, with links in
 * brackets and stressed words between double asterisks, which has to survive translation.
 */
import type { Language } from '../../src/core/language'
import { englishOrChinese, type Localized, localized } from './localized'

export const reportsWithConsent = ['nutrition', 'fitness', 'heart']

/**
 * `::enter::` divides the text into two parts. Keep it exactly once in each language, with no
 * spaces around it, as in `summaryRequestedText`.
 */
export const consentDetails = localized(
  'Your summary brings all of these reports together.::enter::Open those without a tick once, and agree to see them. **What you decide stays with you.**',
  'ไฟล์สรุปจะรวมรายงานทั้งหมดนี้ไว้ด้วยกัน::enter::เปิดรายงานที่ยังไม่มีเครื่องหมายถูก แล้วกดยินยอมก่อนดูผล **คุณเป็นคนตัดสินใจเองเสมอ**',
  '摘要會集合以下所有報告。::enter::請先打開未有剔號的報告，並同意查看結果。**一切由你決定。**',
)

export const summaryRequestedText = localized(
  'We are putting your summary together.::enter::You will have it in your **mailbox** within a few minutes.',
  'เรากำลังจัดทำไฟล์สรุปให้คุณ::enter::รอรับได้ทาง**อีเมล**ภายในไม่กี่นาที',
  '我們正為你整理摘要。::enter::幾分鐘內會送到你的**電郵信箱**。',
)

/**
 * The key `privacy-consent` also occurs in `signUpConsents`, with another id and another text. Use
 * the id to tell the two apart.
 */
export const kitConsents: readonly Consent[] = [
  {
    id: 11,
    key: 'privacy-consent',
    text: localized(
      'I accept the [terms of service](#terms-of-service) and the [privacy policy](#privacy), also for the person who gives the sample.',
      'ฉันยอมรับ[ข้อกำหนดการใช้บริการ](#terms-of-service)และ[นโยบายความเป็นส่วนตัว](#privacy) รวมถึงในนามของเจ้าของตัวอย่าง',
      '我接受[服務條款](#terms-of-service)及[私隱政策](#privacy)，並代表樣本提供者同意。',
    ),
  },
  {
    id: 12,
    key: 'analysis-consent',
    text: localized(
      'The laboratory may read the DNA in the sample and **destroys the sample** afterwards.',
      'ยินยอมให้ห้องปฏิบัติการอ่าน DNA จากตัวอย่าง และ**ทำลายตัวอย่าง**เมื่อตรวจเสร็จ',
      '化驗所可分析樣本中的 DNA，並會在完成後**銷毀樣本**。',
    ),
  },
]

/**
 * Both link targets, `#terms-of-service` and `#privacy`, are the same in every language; only the
 * words in brackets are translated.
 */
export const signUpConsents: readonly Consent[] = [
  {
    id: 1,
    key: 'privacy-consent',
    text: localized(
      'I accept the [terms of service](#terms-of-service) and have read the [privacy policy](#privacy).',
      'ฉันยอมรับ[ข้อกำหนดการใช้บริการ](#terms-of-service) และได้อ่าน[นโยบายความเป็นส่วนตัว](#privacy)แล้ว',
      '我接受[服務條款](#terms-of-service)，並已閱讀[私隱政策](#privacy)。',
    ),
  },
  {
    id: 2,
    key: 'research-consent',
    text: localized(
      'My results may be used for research, **without my name**.',
      'อนุญาตให้นำผลตรวจของฉันไปใช้ในงานวิจัย **โดยไม่ระบุชื่อ**',
      '我的結果可**以不記名方式**用於研究。',
    ),
  },
  {
    id: 3,
    key: 'marketing-consent',
    text: localized(
      'Velmor may send me news and offers.',
      'รับข่าวสารและโปรโมชันจาก Velmor',
      'Velmor 可向我發送消息和優惠。',
    ),
  },
]

interface Consent {
  readonly id: number
  readonly key: string
  readonly text: Localized
}

/**
 * Takes `text` out, so the result has only the id, the key and the two descriptions. For Chinese,
 * the text goes into `register_description_en`, since there is no third field. The Thai text is
 * included whatever the language.
 */
export const consentsIn = (language: Language, consents: readonly Consent[]) =>
  consents.map(({ text, ...consent }) => ({
    ...consent,
    register_description_en: englishOrChinese(language, text),
    register_description_th: text.TH,
  }))
