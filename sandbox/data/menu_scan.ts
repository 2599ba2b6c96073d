/*
 * Supplies the privacy notice and the welcome text for menu scans in each language. Besides line
 * breaks, the texts carry inline marks: `**` around bold words, and a label in square brackets
 * followed by its link target. Translations have to keep these marks intact.
 */
import type { Language } from '../../src/core/language'

/** Texts that the app shows before the first menu scan. "::enter::" is a line break. */
interface Introduction {
  readonly privacyTitle: string
  readonly privacyContent: string
  readonly welcomeTitle: string
  readonly welcomeContent: string
}

const en: Introduction = {
  privacyTitle: 'Before you scan a menu',
  privacyContent:
    'We read the dishes in your photo and compare them with your DNA results.::enter::Photos are deleted after 30 days and are never shared. [How we protect your data](https://member.velmor.example/privacy)',
  welcomeTitle: 'Order what suits you',
  welcomeContent: 'Take a photo of any menu.::enter::We show you which dishes **fit your genes**, and why.',
}

/**
 * Keyed by `Language`, so a language added to that type fails to compile until its texts are added
 * here.
 */
export const scanIntroductions: Readonly<Record<Language, Introduction>> = {
  en,
  th: {
    privacyTitle: 'ก่อนเริ่มสแกนเมนู',
    privacyContent:
      'เราจะอ่านชื่ออาหารจากรูปของคุณ::enter::แล้วเทียบกับผลตรวจ DNA::enter::รูปจะถูกลบภายใน 30 วัน และไม่ส่งต่อให้ใคร [เราดูแลข้อมูลของคุณอย่างไร](https://member.velmor.example/privacy)',
    welcomeTitle: 'สั่งอาหารให้เข้ากับตัวคุณ',
    welcomeContent: 'แค่ถ่ายรูปเมนู::enter::เราจะบอกว่าจานไหน**เหมาะกับยีนของคุณ** พร้อมเหตุผล',
  },
  'zh-HK': {
    privacyTitle: '掃描餐牌之前',
    privacyContent:
      '我們會讀取相片中的菜式，並與你的 DNA 結果比對。::enter::相片會在 30 天後刪除，絕不外傳。[我們如何保護你的資料](https://member.velmor.example/privacy)',
    welcomeTitle: '點一道適合你的菜',
    welcomeContent: '拍下任何餐牌。::enter::我們會告訴你哪些菜式**適合你的基因**，以及原因。',
  },
}
