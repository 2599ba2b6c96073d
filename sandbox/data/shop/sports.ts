/*
 * Defines the sports and lifestyle products of the sandbox shop. One call to `productsOf` fixes
 * what they share, and the function it returns builds a product from each set of texts and
 * numbers. The list is the last range in the joined catalogue, so its end decides where the
 * numbering of generated copies begins.
 */
import { productsOf } from './product'

/**
 * The details of an entry are spread after these defaults, so a product can depart from the
 * coinback of 1 percent without a builder of its own.
 */
const gear = productsOf({
  category: 'Velmor Move',
  coinbackPercent: 1,
  accreditation: ['Two years of guarantee.', 'รับประกันสองปี', '兩年保養。'],
})

/**
 * Ids 25 to 30 close the catalogue, and `catalogOf` gives its first copy the id 31. A product
 * appended here with id 31 keeps the rule, as the copies then start at 32. The gift card sets
 * `coinbackPercent` to 0; the spread keeps that zero, whereas the default would return 10 baht in
 * coins on its 1,000. The key `sleep-ring` is also used by the past order VS8804.
 */
export const sportsProducts = [
  gear(
    25,
    'body-scale',
    ['Body scale', 'เครื่องชั่งวัดองค์ประกอบร่างกาย', '身體成分磅'],
    ['Weight, fat, muscle, water', 'น้ำหนัก ไขมัน กล้ามเนื้อ น้ำ', '體重、脂肪、肌肉、水分'],
    [
      'Step on it, and your profile knows. For up to eight people, whom it tells apart by itself.',
      'แค่ขึ้นเหยียบ ข้อมูลก็เข้าโปรไฟล์ จำได้ถึงแปดคนโดยไม่ต้องเลือก',
      '踏上去，資料便同步到你的檔案。可自動分辨最多八人。',
    ],
    { baht: 1_890, originalBaht: 2_290, stock: 55, sold: 1_980 },
  ),
  gear(
    26,
    'yoga-mat',
    ['Yoga mat made of cork', 'เสื่อโยคะไม้ก๊อก', '水松木瑜伽墊'],
    ['Never slips', 'ไม่ลื่น', '不滑'],
    [
      'Cork above, natural rubber below. The wetter your hands, the better it holds.',
      'ด้านบนไม้ก๊อก ด้านล่างยางธรรมชาติ ยิ่งมือเปียกยิ่งเกาะ',
      '上層水松木，下層天然橡膠。雙手愈濕，抓地愈穩。',
    ],
    { baht: 1_650, stock: 38, sold: 940 },
  ),
  gear(
    27,
    'resistance-bands',
    ['Set of 5 resistance bands', 'ยางยืดออกกำลัง 5 เส้น', '阻力帶五件裝'],
    ['From 5 to 25 kg', 'แรงต้าน 5 ถึง 25 กก.', '5 至 25 公斤'],
    [
      'With a plan for each sport type that your DNA report knows.',
      'พร้อมตารางฝึกสำหรับทุกประเภทกีฬาในรายงาน DNA ของคุณ',
      '附訓練計劃，配合你 DNA 報告中的運動類型。',
    ],
    { baht: 450, stock: 180, sold: 3_410 },
  ),
  gear(
    28,
    'steel-bottle',
    ['Steel bottle, 750 ml', 'กระบอกน้ำสเตนเลส 750 มล.', '不鏽鋼水樽 750 毫升'],
    ['Cold for a whole day', 'เย็นได้ทั้งวัน', '保冷一整天'],
    [
      'Double walls, a lid that does not drip, and a mark for each glass you should drink.',
      'ผนังสองชั้น ฝาไม่หยด และมีขีดบอกว่าควรดื่มเท่าไร',
      '雙層瓶身、防漏樽蓋，並有飲水刻度提示。',
    ],
    { baht: 590, stock: 240, sold: 5_170 },
  ),
  gear(
    29,
    'sleep-ring',
    ['Sleep ring', 'แหวนติดตามการนอน', '睡眠指環'],
    ['Seven nights on one charge', 'ชาร์จครั้งเดียวใช้ได้ 7 คืน', '充電一次可用七晚'],
    [
      'Measures pulse, temperature and rest, and is so light that you forget it. In sizes 6 to 12; a set to try them on comes first.',
      'วัดชีพจร อุณหภูมิ และการพักผ่อน เบาจนลืมว่าใส่อยู่ มีไซซ์ 6 ถึง 12 เราจะส่งชุดลองขนาดให้ก่อน',
      '量度脈搏、體溫及休息質素，輕巧得令你忘記它的存在。備有 6 至 12 號，先寄試戴套裝。',
    ],
    { baht: 9_990, originalBaht: 11_900, stock: 24, sold: 410 },
  ),
  gear(
    30,
    'gift-card',
    ['Gift card with a handwritten note', 'บัตรของขวัญพร้อมการ์ดเขียนมือ', '禮品卡連手寫心意卡'],
    ['Good for everything in the shop', 'ใช้ซื้อได้ทุกอย่างในร้าน', '適用於店內所有產品'],
    [
      'Tell us what to write, and we send it in a teal envelope. Worth 1,000 THB.',
      'บอกข้อความที่อยากเขียน แล้วเราจะส่งไปในซองสีเขียวอมฟ้า มูลค่า 1,000 บาท',
      '告訴我們想寫甚麼，我們會以湖水綠信封寄出。價值 1,000 THB。',
    ],
    { baht: 1_000, stock: 999, sold: 2_050, coinbackPercent: 0 },
  ),
]
