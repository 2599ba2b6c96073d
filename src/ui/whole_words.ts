/*
 * Thai has no spaces between words. Systems break its lines by a dictionary that lacks loanwords and misreads some
 * neighbors: "ดู/ราคา" becomes "ดูรา/คา". Some pairs read as one word, such as "ไม่ได้" (can't) and "ชำระเงิน" (pay).
 */

const words =
  'แพ็กเกจ อัปเกรด เช็ก อินเทอร์เน็ต อีเมล สินค้า ทุกรอบ บิล ช้อป แชท วิดีโอคอล ตัวอย่าง ผลออก ผลตรวจ ชุดตรวจ ลงทะเบียน ใช้งาน การนอน จัดเตรียม โอเมกา ราคา อีโมจิ แฟลชเซล ไม่ได้ ชำระเงิน จัดซอง ตรวจสอบ ครั้งเดียว'
const inText = new RegExp(words.replaceAll(' ', '|'), 'g')
const ZERO_WIDTH_SPACE = '\u200b'
const WORD_JOINER = '\u2060'

/** Lets lines break around the words above, not inside them, and keeps the sign of repetition with its word. */
export function keepWordsWhole(text: string): string {
  const breakAt = (letter: string | undefined) => (letter && /[ก-๎]/.test(letter) ? ZERO_WIDTH_SPACE : '')
  return text
    .replace(inText, (word, at) => breakAt(text[at - 1]) + unbroken(word) + breakAt(text[at + word.length]))
    .replaceAll(' ๆ', '\u00a0ๆ')
}

/** For names and dates, whose lines break at spaces only. */
export function unbroken(text: string): string {
  return text.replace(/[ก-ฺ็-๎](?=[ก-ฮเ-ไ])|\d(?=[年月日])|[年月](?=\d)/g, `$&${WORD_JOINER}`)
}

/** What a screen reader says, and what is copied: the text without invisible characters. */
export const withoutJoiners = (text: string): string => text.replace(/[\u200b\u2060]/g, '')
