/*
 * Defines the food products of the sandbox shop. A builder from `productsOf` holds the shared
 * category, coinback and accreditation, and each call adds the texts, price and stock of one
 * product. The finished list is joined with the other ranges in `products.ts`, where its position
 * matters for the ids.
 */
import { productsOf } from './product'

/**
 * The coinback is an explicit 0 because `productsOf` requires the field. No entry below overrides
 * it, so food earns no coins.
 */
const food = productsOf({
  category: 'Velmor Kitchen',
  coinbackPercent: 0,
  accreditation: [
    'Registered with the Thai FDA. Allergens are in bold on the pack.',
    'ขึ้นทะเบียน อย. แล้ว สารก่อภูมิแพ้พิมพ์ตัวหนาบนซอง',
    '已於泰國食藥局註冊。致敏原以粗體印於包裝上。',
  ],
})

/**
 * Ids 20 to 24 follow the skin care range and end right before the sports range at 25. A new
 * product in between needs the later ids to move, too. `originalBaht` is left out where there is
 * no earlier price; only the protein has one, 1,500 against 1,350.
 */
export const foods = [
  food(
    20,
    'morning-granola',
    ['Granola without added sugar', 'กราโนล่าไม่เติมน้ำตาล', '無添加糖格蘭諾拉麥片'],
    ['High in fibre', 'ไฟเบอร์สูง', '高纖'],
    [
      'Oats, pumpkin seeds and coconut, baked slowly with dates. 350 g.',
      'ข้าวโอ๊ต เมล็ดฟักทอง และมะพร้าว อบช้า ๆ กับอินทผลัม 350 กรัม',
      '燕麥、南瓜籽及椰子，配椰棗慢火烘焙。350 克。',
    ],
    { baht: 245, stock: 330, sold: 4_870 },
  ),
  food(
    21,
    'plant-protein',
    ['Plant protein, cacao', 'โปรตีนพืช รสโกโก้', '可可植物蛋白'],
    ['24 g of protein a glass', 'โปรตีน 24 กรัมต่อแก้ว', '每杯 24 克蛋白質'],
    [
      'Pea and rice protein that really dissolves. No milk, no soy, no aftertaste. 900 g.',
      'โปรตีนถั่วลันเตาและข้าวที่ละลายง่ายจริง ไม่มีนม ไม่มีถั่วเหลือง ไม่ขมติดลิ้น 900 กรัม',
      '豌豆及大米蛋白，真正易溶。不含奶、不含大豆、無餘味。900 克。',
    ],
    { baht: 1_350, originalBaht: 1_500, stock: 140, sold: 3_290 },
  ),
  food(
    22,
    'night-tea',
    ['Evening tea', 'ชายามค่ำ', '晚間花草茶'],
    ['No caffeine', 'ไม่มีคาเฟอีน', '無咖啡因'],
    [
      'Chamomile, lemongrass and butterfly pea. 20 bags that turn the cup blue.',
      'คาโมมายล์ ตะไคร้ และอัญชัน 20 ซองที่ทำให้ชาเป็นสีฟ้า',
      '洋甘菊、香茅與蝶豆花。20 個茶包，為你沖出一杯藍。',
    ],
    { baht: 180, stock: 500, sold: 6_020 },
  ),
  food(
    23,
    'slow-coffee',
    ['Coffee for slow metabolizers', 'กาแฟสำหรับคนไวคาเฟอีน', '低咖啡因慢活咖啡'],
    ['A third of the caffeine', 'คาเฟอีนเพียงหนึ่งในสาม', '咖啡因僅三分之一'],
    [
      'From Doi Chang, roasted on Mondays, sent on Tuesdays. For people whose genes keep them awake. 200 g, whole beans.',
      'จากดอยช้าง คั่ววันจันทร์ ส่งวันอังคาร สำหรับคนที่ยีนทำให้ตาค้าง 200 กรัม เมล็ดเต็ม',
      '來自象山，星期一烘焙，星期二寄出。為基因容易失眠的你而設。200 克原豆。',
    ],
    { baht: 320, stock: 90, sold: 1_760 },
  ),
  food(
    24,
    'snack-box',
    ['Snack box for the office', 'กล่องของว่างออฟฟิศ', '辦公室小食盒'],
    ['12 snacks under 150 kcal', '12 ชิ้น ไม่เกิน 150 แคล', '12 款，每款低於 150 卡路里'],
    [
      'Nuts, crisp seaweed, dried mango without sugar. Something else in each month’s box.',
      'ถั่ว สาหร่ายกรอบ มะม่วงอบแห้งไม่ใส่น้ำตาล แต่ละเดือนไม่ซ้ำกัน',
      '果仁、脆紫菜、無糖芒果乾。每月款式不同。',
    ],
    { baht: 490, stock: 70, sold: 2_140 },
  ),
]
