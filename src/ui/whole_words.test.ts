import { readdirSync, readFileSync } from 'node:fs'
import { breakOnlyAtSpaces, keepWordsWhole, withoutJoiners } from './whole_words'

test.each([
  ['เพื่อดูราคาของประเทศนั้น', 'เพื่อ/ดู/ราคา/ของ/ประเทศ/นั้น'],
  ['ดูแพ็กเกจทั้งหมด', 'ดู/แพ็กเกจ/ทั้งหมด'],
  ['ลองเช็กอินเทอร์เน็ตดู', 'ลอง/เช็ก/อินเทอร์เน็ต/ดู'],
  ['ผลตรวจของคุณ', 'ผลตรวจ/ของคุณ'],
  ['บัตรนี้ทุกรอบบิล', 'บัตร/นี้/ทุกรอบ/บิล'],
  ['ส่งตัวอย่าง', 'ส่ง/ตัวอย่าง'],
  ['ช้อปกับเรา', 'ช้อป/กับ/เรา'],
  ['เพื่อนลงทะเบียนชุดตรวจ', 'เพื่อน/ลงทะเบียน/ชุดตรวจ'],
  ['บัตรนี้ชำระเงินไม่ได้', 'บัตร/นี้/ชำระเงิน/ไม่ได้'],
  ['น้ำมันปลาโอเมกา', 'น้ำมัน/ปลา/โอเมกา'],
  ['ผิดพลาดในการเชื่อมต่อ', 'ผิดพลาด/ใน/การเชื่อมต่อ'],
  ['ต้องการความช่วยเหลือ', 'ต้องการ/ความช่วยเหลือ'],
  ['有效至2027年1月5日', '有效/至/2027年1月5日'],
  ['ออกกำลังกายและออกกำลัง', 'ออกกำลังกาย/และ/ออกกำลัง'],
])('"%s" wraps only between words', (text, parts) => {
  expect(partsOf(text)).not.toBe(parts)
  expect(partsOf(keepWordsWhole(text))).toBe(parts)
  expect(withoutJoiners(keepWordsWhole(text))).toBe(text)
})

test.each([
  ['2 Jan 2027 - 1 Apr 2027', '2_Jan_2027 - 1_Apr_2027'],
  ['2 ม.ค. 2570 - 1 เม.ย. 2570', '2_ม.ค._2570 - 1_เม.ย._2570'],
  ['Vitamin D3 1,000 IU', 'Vitamin D3 1,000_IU'],
  ['แมกนีเซียม 200 มก.', 'แมกนีเซียม 200_มก.'],
  ['20 分鐘', '20 分_鐘'],
  ['泰國時間（GMT+7）', '泰_國_時_間（GMT+7）'],
  ['請在這部手機上開啟，然後設定新密碼。', '請在這部手機上開啟，然後設定新密_碼。'],
])('"%s" does not wrap inside a date, dose or name, or before the last character', (text, expected) => {
  expect(keepWordsWhole(text).replace(/[\u00a0\u2060]/g, '_')).toBe(expected)
})

test('no text of the app wraps inside a word that the dictionary of browsers and phones does not know', () => {
  const folder = 'assets/translations/th'
  const texts = readdirSync(folder).map((file) => readFileSync(`${folder}/${file}`, 'utf8'))
  const phrases = texts.join().match(/[ก-๎]{2,}/g) ?? []
  // Such words fall into parts, some of which are single letters: "แพ็กเกจ" becomes "แพ็ก/เก/จ".
  const faulty = phrases.map((phrase) => partsOf(keepWordsWhole(phrase))).filter((parts) => /(^|\/).(\/|$)/.test(parts))
  expect(faulty).toEqual([])
})

test('names wrap only at spaces', () => {
  expect(partsOf(breakOnlyAtSpaces('พลอยไพลิน ศรีสุวรรณ'))).toBe('พลอยไพลิน/ /ศรีสุวรรณ')
})

/** Inserts "/" at each possible line break. */
function partsOf(text: string): string {
  const parts = [...new Intl.Segmenter('th', { granularity: 'word' }).segment(text)].map(({ segment }) => segment)
  const breaks = parts.join('/').replace(/(\u2060)\/|\/(?=\u2060)/g, '$1')
  return withoutJoiners(breaks).replace(/\/+/g, '/')
}
