/** Thai words in which phones wrongly break lines, because Thai has no spaces between words. */
const unbreakableWords =
  'แพ็กเกจ อัปเกรด เช็ก อินเทอร์เน็ต อีเมล สินค้า ทุกรอบ บิล ช้อป แชท วิดีโอคอล ตัวอย่าง ผลออก ผลตรวจ ชุดตรวจ ลงทะเบียน ใช้งาน การนอน จัดเตรียม โอเมกา ราคา อีโมจิ แฟลชเซล ไม่ได้ ชำระเงิน จัดซอง ตรวจสอบ ครั้งเดียว'
const wordsPattern = new RegExp(unbreakableWords.replaceAll(' ', '|'), 'g')
const ZERO_WIDTH_SPACE = '\u200b'
const WORD_JOINER = '\u2060'

/** Prevents line breaks inside `unbreakableWords` and before the repetition mark "ๆ". */
export function keepWordsWhole(text: string): string {
  const breakAt = (letter: string | undefined) => (letter && /[ก-๎]/.test(letter) ? ZERO_WIDTH_SPACE : '')
  return text
    .replace(
      wordsPattern,
      (word, at) => breakAt(text[at - 1]) + breakOnlyAtSpaces(word) + breakAt(text[at + word.length]),
    )
    .replaceAll(' ๆ', '\u00a0ๆ')
}

/** For names and dates. Prevents line breaks between Thai letters, and inside Chinese dates such as "2024年1月5日". */
export function breakOnlyAtSpaces(text: string): string {
  return text.replace(/[ก-ฺ็-๎](?=[ก-ฮเ-ไ])|\d(?=[年月日])|[年月](?=\d)/g, `$&${WORD_JOINER}`)
}

/** Removes the invisible characters that control line breaks. */
export const withoutJoiners = (text: string): string => text.replace(/[\u200b\u2060]/g, '')
