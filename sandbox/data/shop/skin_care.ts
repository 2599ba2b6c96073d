/*
 * Defines the skin care range of the sandbox shop. The shared category, coinback and accreditation
 * are fixed once through `productsOf`, and the returned function completes them with the details
 * of each product. The list is built on import and takes its place between supplements and food in
 * the joined catalogue.
 */
import { productsOf } from './product'

/**
 * None of the entries overrides the 2 percent, so a sunscreen for 690 baht gives back 13.8 baht in
 * coins before any rounding.
 */
const skinCare = productsOf({
  category: 'Velmor Skin',
  coinbackPercent: 2,
  accreditation: [
    'Tested by dermatologists, free of perfume and parabens, never tested on animals.',
    'ทดสอบโดยแพทย์ผิวหนัง ปราศจากน้ำหอมและพาราเบน ไม่ทดลองกับสัตว์',
    '經皮膚科醫生測試，不含香料及防腐劑 paraben，從不進行動物測試。',
  ],
})

/**
 * Ids 15 to 19 have to stay in this order, without gaps, to fit the numbering of the whole
 * catalogue. The past order VS8342 names three of these keys; at the present prices its items come
 * to 690 + 850 + 2 * 560 = 2,660 baht. Renaming a key here means changing it there.
 */
export const skinProducts = [
  skinCare(
    15,
    'daily-sunscreen',
    ['Daily sunscreen SPF 50+', 'กันแดดทุกวัน SPF 50+', '日用防曬 SPF 50+'],
    ['Light as water', 'เบาเหมือนน้ำ', '輕盈如水'],
    [
      'Made for hot days: no white film, no shine, and it stays where it is when you sweat. 50 ml.',
      'เกิดมาเพื่อวันร้อน ไม่ทิ้งคราบขาว ไม่มัน เหงื่อออกก็ไม่ไหล ขนาด 50 มล.',
      '專為炎熱天氣而設：不泛白、不油光，流汗也不走樣。50 毫升。',
    ],
    { baht: 690, stock: 420, sold: 11_870 },
  ),
  skinCare(
    16,
    'vitamin-c-serum',
    ['Vitamin C serum', 'เซรั่มวิตามิน C', '維他命 C 精華'],
    ['For an even tone', 'เพื่อผิวสม่ำเสมอ', '均勻膚色'],
    [
      '15% vitamin C in a bottle that keeps the light out. Three drops in the morning, before the sunscreen.',
      'วิตามิน C 15% ในขวดกันแสง หยดสามหยดตอนเช้าก่อนทากันแดด',
      '15% 維他命 C，以避光瓶保存。早上塗防曬前使用三滴。',
    ],
    { baht: 1_190, originalBaht: 1_490, stock: 95, sold: 5_610 },
  ),
  skinCare(
    17,
    'calm-cream',
    ['Calm cream for sensitive skin', 'ครีมปลอบประโลมผิวแพ้ง่าย', '敏感肌舒緩面霜'],
    ['With centella from Chiang Rai', 'มีใบบัวบกจากเชียงราย', '含清萊積雪草'],
    [
      'A rich cream for skin that turns red easily, also for children from three years on.',
      'ครีมเนื้อเข้มข้นสำหรับผิวที่แดงง่าย ใช้ได้กับเด็กอายุสามขวบขึ้นไป',
      '滋潤面霜，適合容易泛紅的皮膚，三歲以上兒童亦可使用。',
    ],
    { baht: 850, stock: 160, sold: 3_040 },
  ),
  skinCare(
    18,
    'scalp-tonic',
    ['Scalp tonic', 'โทนิคหนังศีรษะ', '頭皮調理水'],
    ['For fine hair', 'สำหรับผมเส้นเล็ก', '適合幼細髮質'],
    [
      'Caffeine and ginger wake up the roots. Spray on in the evening, leave in.',
      'คาเฟอีนและขิงช่วยปลุกรากผม ฉีดตอนเย็นแล้วไม่ต้องล้างออก',
      '咖啡因與薑喚醒髮根。晚上噴上，毋須沖洗。',
    ],
    { baht: 790, stock: 75, sold: 1_450 },
  ),
  skinCare(
    19,
    'sleep-mask',
    ['Overnight mask', 'มาสก์ข้ามคืน', '晚安面膜'],
    ['Wake up rested', 'ตื่นมาผิวอิ่มฟู', '醒來容光煥發'],
    [
      'Hyaluronic acid and rice from the north. Put it on last, and sleep.',
      'ไฮยาลูรอนและข้าวจากภาคเหนือ ทาเป็นขั้นตอนสุดท้ายแล้วเข้านอน',
      '透明質酸配泰北大米。最後一步塗上，安心入睡。',
    ],
    { baht: 560, stock: 210, sold: 2_730 },
  ),
]
