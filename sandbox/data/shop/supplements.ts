/*
 * Defines the vitamins and supplements of the sandbox shop. `productsOf` binds the category,
 * coinback and accreditation that they share, and the resulting function adds the texts, price and
 * stock of each one. The list follows the DNA tests in the joined catalogue. Its category and some
 * of its keys also serve as references for a coupon and a past order.
 */
import { productsOf } from './product'

/**
 * The category is the link to the coupon FRIENDS15, which takes 15 percent off `Velmor Care`. The
 * compiler sees two unrelated strings, so renaming one without the other goes unnoticed.
 */
const supplement = productsOf({
  category: 'Velmor Care',
  coinbackPercent: 1,
  accreditation: [
    'Made in Thailand under GMP and HACCP, registered with the Thai FDA. Not a medicine.',
    'ผลิตในประเทศไทยตามมาตรฐาน GMP และ HACCP ขึ้นทะเบียน อย. แล้ว ไม่มีผลในการป้องกันหรือรักษาโรค',
    '於泰國按 GMP 及 HACCP 標準生產，並已於泰國食藥局註冊。本產品並非藥物。',
  ],
})

/**
 * Ids 8 to 14 fill the space between the DNA tests and the skin care range, without gaps. The
 * personal sachets override the shared coinback: 2 percent of 2,490 baht is 49.8 instead of 24.9.
 * The past order VS8917 holds two `vitamin-d3` and one `magnesium-night`, at these prices 2 * 390
 * + 650 = 1,430 baht. That is just below the 1,500 from which shipping is free in Thailand, so a
 * small price change can move the order across that limit.
 */
export const supplements = [
  supplement(
    8,
    'vitamin-d3',
    ['Vitamin D3 1,000 IU', 'วิตามิน D3 1,000 IU', '維他命 D3 1,000 IU'],
    ['60 capsules, two months', '60 แคปซูล ทานได้ 2 เดือน', '60 粒，兩個月份量'],
    [
      'For those who see little sun. One small capsule a day, after a meal.',
      'สำหรับคนที่ไม่ค่อยโดนแดด วันละหนึ่งแคปซูลเล็กหลังอาหาร',
      '適合少曬太陽的你。每日餐後一粒。',
    ],
    { baht: 390, stock: 800, sold: 9_650 },
  ),
  supplement(
    9,
    'omega-3',
    ['Omega-3 from algae', 'โอเมก้า 3 จากสาหร่าย', '海藻奧米加 3'],
    ['No fish, no aftertaste', 'ไม่มีปลา ไม่คาว', '不含魚，無腥味'],
    [
      '500 mg of DHA and EPA in each capsule, grown from algae in clean tanks.',
      'DHA และ EPA 500 มก. ต่อแคปซูล จากสาหร่ายที่เลี้ยงในถังสะอาด',
      '每粒含 500 毫克 DHA 及 EPA，來自潔淨培植的海藻。',
    ],
    { baht: 890, originalBaht: 990, stock: 350, sold: 6_180 },
  ),
  supplement(
    10,
    'magnesium-night',
    ['Magnesium for the night', 'แมกนีเซียมก่อนนอน', '晚安鎂'],
    ['Falls asleep with you', 'หลับสบายไปด้วยกัน', '伴你安睡'],
    [
      'Magnesium glycinate with a little chamomile. Take two tablets an hour before bed.',
      'แมกนีเซียมไกลซิเนตผสมคาโมมายล์เล็กน้อย ทานสองเม็ดก่อนนอนหนึ่งชั่วโมง',
      '甘氨酸鎂配少許洋甘菊。睡前一小時服兩片。',
    ],
    { baht: 650, stock: 280, sold: 4_420 },
  ),
  supplement(
    11,
    'probiotic-10',
    ['Probiotics, 10 strains', 'โพรไบโอติก 10 สายพันธุ์', '益生菌 10 種菌株'],
    ['30 sachets', '30 ซอง', '30 包'],
    [
      'Ten friendly bacteria in a powder that melts on the tongue. Goes well with the results of your gut test.',
      'จุลินทรีย์ดีสิบสายพันธุ์ในผงที่ละลายบนลิ้น เข้ากันดีกับผลตรวจลำไส้ของคุณ',
      '十種好菌製成入口即溶的粉末，配合你的腸道檢測結果更理想。',
    ],
    { baht: 1_290, originalBaht: 1_590, stock: 190, sold: 7_730 },
  ),
  supplement(
    12,
    'iron-gentle',
    ['Gentle iron with vitamin C', 'ธาตุเหล็กอ่อนโยนผสมวิตามิน C', '溫和鐵質配維他命 C'],
    ['Easy on the stomach', 'ไม่ระคายท้อง', '不傷胃'],
    [
      'Iron bisglycinate that the body takes up well, for women and for people who eat little meat.',
      'ธาตุเหล็กบิสไกลซิเนตที่ร่างกายดูดซึมได้ดี สำหรับผู้หญิงและคนที่ทานเนื้อน้อย',
      '易於吸收的甘氨酸亞鐵，適合女士及少吃肉的人。',
    ],
    { baht: 420, stock: 310, sold: 2_260 },
  ),
  supplement(
    13,
    'personal-sachets',
    ['Personal vitamins for 30 days', 'วิตามินเฉพาะคุณ 30 วัน', '個人化維他命 30 日裝'],
    ['Mixed for your DNA', 'ผสมตาม DNA ของคุณ', '按你的 DNA 調配'],
    [
      'Our pharmacists read your report and put into each sachet what you need, and nothing else. Your name is on the box.',
      'เภสัชกรอ่านรายงานของคุณ แล้วจัดเฉพาะสิ่งที่คุณต้องการลงในแต่ละซอง บนกล่องมีชื่อของคุณ',
      '藥劑師細閱你的報告，每包只放你需要的成分，盒上印有你的名字。',
    ],
    { baht: 2_490, stock: 120, sold: 3_380, coinbackPercent: 2 },
  ),
  supplement(
    14,
    'eye-lutein',
    ['Lutein for screen days', 'ลูทีนสำหรับวันที่จ้องจอ', '護眼葉黃素'],
    ['With bilberry', 'ผสมบิลเบอร์รี', '含山桑子'],
    [
      'Lutein and zeaxanthin for eyes that look at screens all day.',
      'ลูทีนและซีแซนทีนสำหรับดวงตาที่มองจอทั้งวัน',
      '葉黃素及玉米黃質，為整日對着螢幕的眼睛而設。',
    ],
    { baht: 590, stock: 260, sold: 1_940 },
  ),
]
