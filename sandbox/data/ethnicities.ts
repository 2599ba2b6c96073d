/*
 * Holds the eleven ethnicities by ID and gives their names in one language. Profiles in
 * `people.ts` store only the IDs, so renumbering an entry would change what they refer to.
 */
import type { Language } from '../../src/core/language'
import { localized, textIn } from './localized'

export const ethnicities = [
  { id: 1, name: localized('Thai', 'ไทย', '泰國人') },
  { id: 2, name: localized('Chinese', 'จีน', '華人') },
  { id: 3, name: localized('Malay', 'มลายู', '馬來人') },
  { id: 4, name: localized('Indian', 'อินเดีย', '印度人') },
  { id: 5, name: localized('Japanese', 'ญี่ปุ่น', '日本人') },
  { id: 6, name: localized('Korean', 'เกาหลี', '韓國人') },
  { id: 7, name: localized('Lao', 'ลาว', '老撾人') },
  { id: 8, name: localized('Vietnamese', 'เวียดนาม', '越南人') },
  { id: 9, name: localized('Caucasian', 'คนผิวขาว', '白人') },
  { id: 10, name: localized('African', 'แอฟริกัน', '非洲人') },
  { id: 11, name: localized('Other', 'อื่น ๆ', '其他') },
]

/**
 * `textIn` picks the name: for `th`, ID 2 becomes `จีน`. A language other than `th` and `zh-HK`
 * gets English.
 */
export const ethnicitiesIn = (language: Language) =>
  ethnicities.map(({ id, name }) => ({ id, name: textIn(language, name) }))
