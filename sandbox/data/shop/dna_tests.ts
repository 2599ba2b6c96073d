/*
 * Defines the DNA tests of the sandbox shop, the first part of the product list. `productsOf` is
 * called once with what the tests share and returns a function, which then turns each entry into a
 * complete product. Names, labels and descriptions are given as triples in the order English,
 * Thai, Chinese, and are localized on import. Coupons and past orders refer to these products by
 * key or category, so those strings are links and not just labels.
 */
import { productsOf } from './product'

/**
 * These values are defaults: the details of an entry are spread after them and win. The category
 * has to match the `onlyFor` of the referral coupon letter by letter, otherwise its 500 baht would
 * no longer point to these tests.
 */
const dnaTest = productsOf({
  category: 'Velmor DNA',
  coinbackPercent: 1,
  accreditation: [
    'Read in our own laboratory in Bangkok, certified to ISO 15189 and ISO 27001.',
    'วิเคราะห์ในห้องปฏิบัติการของเราที่กรุงเทพฯ ได้รับการรับรองมาตรฐาน ISO 15189 และ ISO 27001',
    '由我們位於曼谷的化驗所檢測，獲 ISO 15189 及 ISO 27001 認證。',
  ],
})

/**
 * The ids run from 1 to 7 and continue in the supplements with 8, an order on which `catalogOf`
 * relies for the ids of its copies. The premium test overrides `coinbackPercent`, so 2 percent of
 * 12,900 baht gives 258 instead of 129. The prices of the family set hang on the standard test: 4
 * * 5,900 = 23,600 is the original price, and 19,600 / 4 = 4,900 is the 1,000 less for each kit
 * that the label promises. Change them together. `premium` and `family-set` are also used by a
 * coupon and a past order.
 */
export const dnaTests = [
  dnaTest(
    1,
    'premium',
    ['Premium DNA Test', 'ชุดตรวจ DNA พรีเมียม', 'Premium DNA 檢測'],
    ['More than 500 results in 3 weeks', 'รู้ผลกว่า 500 รายการใน 3 สัปดาห์', '3 星期內取得逾 500 項結果'],
    [
      'Everything your genes can tell: health risks, nutrition, sport, skin, sleep and ancestry.\n\nIn the box: a tube, a guide and a parcel that brings the sample back to us, free of charge.',
      'ทุกเรื่องที่ยีนบอกได้ ทั้งความเสี่ยงสุขภาพ โภชนาการ กีฬา ผิว การนอน และบรรพบุรุษ\n\nในกล่องมีหลอดเก็บน้ำลาย คู่มือ และกล่องส่งตัวอย่างกลับฟรี',
      '基因能告訴你的一切：健康風險、營養、運動、皮膚、睡眠及祖源。\n\n盒內附有採樣管、使用指南及免費回郵包裹。',
    ],
    { baht: 12_900, originalBaht: 14_900, stock: 240, sold: 18_420, coinbackPercent: 2 },
  ),
  dnaTest(
    2,
    'standard',
    ['Standard DNA Test', 'ชุดตรวจ DNA สแตนดาร์ด', '標準 DNA 檢測'],
    ['300 results to begin with', 'เริ่มต้นด้วยผลตรวจ 300 รายการ', '由 300 項結果開始了解自己'],
    [
      'A first look at your DNA: what to eat, how to move and what runs in the family. You can upgrade at any time, without a new sample.',
      'เริ่มรู้จัก DNA ของคุณ ว่าควรกินอะไร ออกกำลังแบบไหน และอะไรส่งต่อกันในครอบครัว อัปเกรดได้ทุกเมื่อโดยไม่ต้องเก็บตัวอย่างใหม่',
      '初次認識你的 DNA：該吃甚麼、怎樣運動、家族有何遺傳。可隨時升級，無須重新採樣。',
    ],
    { baht: 5_900, originalBaht: 6_900, stock: 400, sold: 42_180 },
  ),
  dnaTest(
    3,
    'family-set',
    ['Family set with 4 DNA tests', 'ชุดตรวจ DNA ครอบครัว 4 ชุด', '家庭裝 DNA 檢測（4 套）'],
    ['1,000 THB less for each kit', 'ประหยัดชุดละ 1,000 บาท', '每套節省 1,000 THB'],
    [
      'Four standard kits, for parents, children or grandparents. Each gets a report of its own, side by side in one app.',
      'ชุดตรวจสแตนดาร์ดสี่ชุด สำหรับพ่อแม่ ลูก หรือปู่ย่าตายาย แต่ละคนมีรายงานของตัวเอง ดูเทียบกันได้ในแอปเดียว',
      '四套標準檢測，父母、子女或祖父母各有報告，在同一個應用程式內並排查看。',
    ],
    { baht: 19_600, originalBaht: 23_600, stock: 60, sold: 2_310 },
  ),
  dnaTest(
    4,
    'gut-test',
    ['Gut Microbiome Test', 'ชุดตรวจจุลินทรีย์ในลำไส้', '腸道微生物檢測'],
    ['Know who lives in you', 'รู้จักเพื่อนตัวจิ๋วในท้องคุณ', '認識住在你體內的小伙伴'],
    [
      'Which bacteria live in your gut, what they like and which food does them good. With advice from a dietitian.',
      'ดูว่าในลำไส้มีจุลินทรีย์อะไร ชอบอะไร และอาหารไหนดีต่อมัน พร้อมคำแนะนำจากนักกำหนดอาหาร',
      '了解腸道內有哪些細菌、牠們喜歡甚麼，以及哪些食物對牠們有益。附營養師建議。',
    ],
    { baht: 7_500, stock: 85, sold: 3_905 },
  ),
  dnaTest(
    5,
    'skin-dna-test',
    ['Skin DNA Test', 'ชุดตรวจ DNA ผิว', '皮膚 DNA 檢測'],
    ['12 traits of your skin', 'รู้ 12 ลักษณะเฉพาะของผิวคุณ', '解讀 12 項皮膚特質'],
    [
      'Wrinkles, sun spots, collagen and sensitivity: what is in your genes, and which care really helps.',
      'ริ้วรอย จุดด่างดำ คอลลาเจน และความไวของผิว ดูว่ายีนบอกอะไร และควรดูแลแบบไหนจึงได้ผลจริง',
      '皺紋、曬斑、膠原蛋白與敏感度：基因裡寫了甚麼，哪種護理真正有效。',
    ],
    { baht: 3_900, originalBaht: 4_900, stock: 130, sold: 5_240 },
  ),
  dnaTest(
    6,
    'baby-dna-test',
    ['Baby DNA Test', 'ชุดตรวจ DNA ลูกน้อย', '寶寶 DNA 檢測'],
    ['With a soft swab for the cheek', 'ใช้ก้านสำลีนุ่ม ๆ เก็บจากกระพุ้งแก้ม', '以柔軟棉棒在面頰採樣'],
    [
      'Talents, allergies and nutrition of your child from birth on. The doctor’s call that explains the results is included.',
      'พรสวรรค์ ภูมิแพ้ และโภชนาการของลูกตั้งแต่แรกเกิด พร้อมแพทย์โทรอธิบายผลให้ฟัง',
      '由出生起了解孩子的天賦、敏感及營養需要，並包括醫生致電講解結果。',
    ],
    { baht: 8_900, stock: 42, sold: 1_120 },
  ),
  dnaTest(
    7,
    'dog-dna-test',
    ['Dog DNA Test', 'ชุดตรวจ DNA น้องหมา', '狗狗 DNA 檢測'],
    ['Over 350 breeds', 'รู้จักกว่า 350 สายพันธุ์', '涵蓋逾 350 個品種'],
    [
      'Which breeds are in your dog, how large it will grow and what the vet should keep an eye on.',
      'ในตัวน้องหมามีสายพันธุ์อะไรบ้าง จะโตแค่ไหน และสัตวแพทย์ควรดูแลเรื่องใดเป็นพิเศษ',
      '牠有哪些品種的血統、會長多大，以及獸醫應留意甚麼。',
    ],
    { baht: 4_500, stock: 18, sold: 860 },
  ),
]
