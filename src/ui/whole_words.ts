/**
 * Thai has no spaces between words. Phones and browsers find the words with a dictionary, but it lacks these words, or
 * splits them into parts. If another word breaks across two lines, add it here.
 */
const unbreakableWords = `
  กราโนล่า กรุ๊ปเลือด กลางวัน กลูเตน กล้ามเนื้อ กันแดด ก่อนหน้า ของขวัญ ของรางวัล ขั้นตอน ขั้นต่ำ ข้อกำหนด ข้างเคียง
  ข้าวเหนียว คงเหลือ ครั้งนี้ ครั้งเดียว ครึ่งหนึ่ง คอลลาเจน คัดลอก คาเฟอีน คาโมมายล์ คำตอบ คำสั่งซื้อ คำแนะนำ คิดเห็น
  คืนเงิน คุณหมอ ค่อนข้าง งานวิจัย จัดซอง จัดส่ง จัดเตรียม ชำระเงิน ชุดตรวจ ช่วยเหลือ ช้อป ซิงก์ ซีฟู้ด ดำเนินการ
  ดูดซึม ด้านบน ด้านล่าง ตรวจสอบ ตอนนี้ ตอบกลับ ตอบสนอง ตัดสินใจ ตัวอย่าง ตัวอักษร ตัวเลือก ตัวเอง ตั้งค่า ต่ออายุ
  ต่อเนื่อง ถัดไป ถูกต้อง ถ่ายรูป ทีมงาน ที่นี่ ที่อยู่ ทุกรอบ ทุกวัน ทุกเมื่อ ธาตุเหล็ก นัดหมาย นิดหน่อย นิดเดียว
  น้องชาย น้องสาว น้ำจิ้ม น้ำหนัก บัตรประชาชน บัตรเครดิต บาดเจ็บ บาร์โค้ด บิล ปกครอง ประจำวัน ประจำเดือน ประวัติ
  ปลดล็อก ปลอบประโลม ปลากะพง ปวดหัว ผลตรวจ ผลออก ผลไม้ ผักบุ้ง ผิดพลาด ผิวพรรณ ผ่อนคลาย ผ่อนชำระ พริกไทย พักผ่อน
  พี่น้อง ฟีด ฟื้นตัว ภายหลัง มือถือ มือใหม่ ยอดนิยม ยิ่งขึ้น ย้อนกลับ รหัสผ่าน ระยะเวลา รับประกัน รับประทาน ราคา
  รายละเอียด ริ้วรอย ร้านค้า ลงทะเบียน ลาเต้ ลูทีน ล็อกเกอร์ ล่วงหน้า วันที่ วันนี้ วันเกิด วิดีโอคอล วิตามินซี
  วิตามินบี วิธีการ สถานที่ สนามบิน สปรินต์ สมูทตี้ สะระแหน่ สักครู่ สั่งซื้อ สายพันธุ์ สารอาหาร สินค้า สิ้นสุด
  สุดสัปดาห์ สูญเสีย สเตนเลส สแตติน ส่วนตัว ส่วนสูง ส่วนใหญ่ หมดอายุ หมวดหมู่ หย่อนคล้อย หลากหลาย ห้องปฏิบัติการ
  ห้องแล็บ องค์ประกอบ ออกกำลัง ออกกำลังกาย อัปเกรด อาหารเช้า อาหารเสริม อินเทอร์เน็ต อิ่มตัว อีกครั้ง อีเมล อีโมจิ
  อ่อนโยน เกี่ยวกับ เขียวหวาน เข้มข้น เข้าร่วม เครื่องดื่ม เคล็ดลับ เฉพาะบุคคล เชื่อมต่อ เชื้อชาติ เช็ก เซรั่ม เดินทาง
  เที่ยงคืน เบอร์รี เบาหวาน เปรียบเทียบ เปลี่ยนแปลง เปลี่ยนใจ เปิดเผย เป้าหมาย เพศกำเนิด เพิ่มเติม เพียงพอ เพื่อนบ้าน
  เมื่อไหร่ เยี่ยมชม เริ่มต้น เลขที่ เล็กน้อย เสร็จสิ้น เส้นเอ็น เห็นด้วย เอสเพรสโซ แข็งแรง แค่ไหน แจ้งเตือน แชท
  แซนทีน แตกต่าง แนวโน้ม แบบทดสอบ แบบสำรวจ แบ่งปัน แพ็กเกจ แฟลชเซล แอฟริกัน โพรไบโอติก โพรไบโอติกส์ โฟเลต โยเกิร์ต
  โรงพยาบาล โอเมกา โอเมก้า ใช่ไหม ใช้งาน ใบสั่งยา ใบเสร็จ ใยอาหาร ไกลซิเนต ไขมัน ได้ดี ไม่ได้ ไอเดีย ไฮยาลูรอน
`
  .trim()
  .split(/\s+/)
const wordsPattern = new RegExp(alternatives(unbreakableWords), 'g')
const ZERO_WIDTH_SPACE = '\u200b'
const WORD_JOINER = '\u2060'
/** These prefixes form a noun with the next word. The lookbehind excludes other words that end with the same letters. */
const nounPrefix = /(?<!ต้อง|บริ|ราย|อา|จัด|โภชนา|ข้อ|บท)(การ|ความ|ผู้)\u200b?(?=[ก-ฮเ-ไ])/g

const month = 'Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec|[ก-ฮเ][ก-ฮิี]?\\.[คพย]\\.'
const dateWithSpaces = new RegExp(`(\\d) (${month}) (?=\\d)`, 'g')
const thaiTime = '泰國時間'
const lastChineseCharacters = /(?<=.{3})[一-鿿](?=[一-鿿][。？！]?$)/gm
const dose = /(\d) (?=(mg|IU|มก\.|毫克)(?!\w))/g

/**
 * Prevents line breaks inside `unbreakableWords`, after `nounPrefix`, before the repetition mark "ๆ", and inside phrases
 * such as "ของคุณ", "5 Jan 2024", "2024年1月5日", "泰國時間" and "15 mg". The last line of a Chinese text has at least two characters.
 */
export function keepWordsWhole(text: string): string {
  const breakAt = (letter: string | undefined) => (letter && /[ก-๎]/.test(letter) ? ZERO_WIDTH_SPACE : '')
  return text
    .replace(
      wordsPattern,
      (word, at) => breakAt(text[at - 1]) + breakOnlyAtSpaces(word) + breakAt(text[at + word.length]),
    )
    .replace(nounPrefix, `$1${WORD_JOINER}`)
    .replace(/\d(?=[年月日])|[年月](?=\d)/g, `$&${WORD_JOINER}`)
    .replace(/(ของ|เฉพาะ)(?=คุณ)/g, `$1${WORD_JOINER}`)
    .replace(dateWithSpaces, '$1\u00a0$2\u00a0')
    .replace(dose, '$1\u00a0')
    .replaceAll(thaiTime, [...thaiTime].join(WORD_JOINER))
    .replace(lastChineseCharacters, `$&${WORD_JOINER}`)
    .replaceAll(' ๆ', '\u00a0ๆ')
}

/** Groups the words by their first letter, because the JavaScript engine on phones tries all alternatives in turn. */
function alternatives(words: readonly string[]): string {
  const longestFirst = [...words].sort((a, b) => b.length - a.length)
  const endings = (letter: string) => longestFirst.filter((word) => word[0] === letter).map((word) => word.slice(1))
  return [...new Set(words.map((word) => word[0] ?? ''))]
    .map((letter) => `${letter}(?:${endings(letter).join('|')})`)
    .join('|')
}

/** For names. Prevents line breaks between Thai letters. */
export function breakOnlyAtSpaces(text: string): string {
  return text.replace(/[ก-ฺ็-๎](?=[ก-ฮเ-ไ])/g, `$&${WORD_JOINER}`)
}

/** Removes the invisible characters that control line breaks. */
export const withoutJoiners = (text: string): string => text.replace(/[\u200b\u2060]/g, '')
