/*
 * Supplies the wording of the care cards in English, Thai and Chinese, always passed to
 * `localized` in that order. `cardTexts` covers the daily intake, the delivery, the plan and its
 * bills, the address, the consultation with the doctor and a health tip. `supplements` lists what
 * is taken in the morning and in the evening. Everything is built once, when the module loads, and
 * holds no data of a member: dates, amounts and box numbers are not part of the texts.
 */
import { localized } from './localized'

/**
 * Double asterisks mark the words to stress, as in `ended` and `tip`. Keep them in pairs in each
 * language, around the words that carry the same meaning, even where the word order differs.
 * `steps` runs from planned to delivered, so its order matters. It has five entries, while
 * `trackingStatus` in `care_members` has seven values, so a status needs a mapping and its
 * position cannot serve as an index. The English `thaiTime` begins with a space, which lets it
 * follow a time directly. In `tipSections`, each heading belongs to the text beside it.
 */
export const cardTexts = {
  today: localized('Today’s supplements', 'วิตามินของวันนี้', '今日的營養補充品'),
  calendar: localized('Calendar', 'ปฏิทิน', '日曆'),
  cycle: localized('This box', 'กล่องนี้', '這一盒'),
  cycleNo: localized('Box', 'กล่องที่', '盒數'),
  morning: localized('Morning', 'เช้า', '早上'),
  evening: localized('Evening', 'เย็น', '晚上'),
  noIntake: localized('Nothing to take', 'ไม่มีวิตามินที่ต้องทาน', '無須服用'),

  nextBox: localized('Your next box', 'กล่องถัดไปของคุณ', '你的下一盒'),
  track: localized('Track', 'ติดตาม', '追蹤'),
  arrival: localized('With you by', 'ถึงมือคุณภายใน', '預計送達'),
  steps: [
    localized('Planned', 'รอจัด', '已安排'),
    localized('Prescribed', 'แพทย์จัดสูตร', '已開方'),
    localized('Packed', 'แพ็กแล้ว', '已包裝'),
    localized('On its way', 'กำลังจัดส่ง', '運送中'),
    localized('Delivered', 'จัดส่งสำเร็จ', '已送達'),
  ],

  subscription: localized('Your plan', 'แพ็กเกจของคุณ', '你的計劃'),
  paidUntil: localized('Paid until', 'ชำระแล้วถึง', '已付款至'),
  nextBilling: localized('Next billing date', 'ชำระครั้งถัดไป', '下次付款日期'),

  start: localized('Your new box is here', 'กล่องใหม่มาถึงแล้ว', '新一盒到了'),
  startDetail: localized('Choose the day on which you begin.', 'เลือกวันที่อยากเริ่มทานได้เลย', '選擇開始服用的日子。'),
  chooseDay: localized('Choose a day', 'เลือกวัน', '選擇日子'),

  bill: localized('Your bill is ready', 'บิลของคุณมาแล้ว', '你的帳單已備妥'),
  billFailed: localized('Your payment didn’t go through', 'ชำระเงินไม่สำเร็จ', '付款未能完成'),
  billDetail: localized(
    'Pay it, and your next box comes on time.',
    'ชำระแล้วรับกล่องถัดไปได้ตรงเวลา',
    '付款後，下一盒便會準時送到。',
  ),
  pay: localized('Pay now', 'ชำระเงิน', '立即付款'),
  due: localized('Due now', 'ถึงกำหนดแล้ว', '現已到期'),

  ended: localized('Missing your **daily blend**?', 'คิดถึง**วิตามินของคุณ**ไหม', '想念你的**每日配方**嗎？'),
  endedDetail: localized(
    'Your plan has ended. Renew to pick up where you left off.',
    'แพ็กเกจของคุณสิ้นสุดแล้ว กลับมาทานต่อได้เลย',
    '你的計劃已結束，隨時可以繼續。',
  ),
  canceled: localized('Your plan is canceled', 'ยกเลิกแพ็กเกจแล้ว', '你已取消訂閱'),
  canceledDetail: localized(
    'What you’ve paid for still comes. Renew any time, and more will follow.',
    'กล่องที่ชำระแล้วยังส่งให้ตามปกติ ต่ออายุได้ทุกเมื่อ',
    '已付款的營養補充品仍會送到，隨時可以續訂。',
  ),
  renew: localized('Renew', 'ต่ออายุ', '續訂'),

  address: localized('Where shall we send it?', 'ให้ส่งกล่องไปที่ไหนดี', '要送到哪裡？'),
  addressDetail: localized(
    'We need your address before we can pack your box.',
    'เพิ่มที่อยู่ก่อน แล้วเราจะเริ่มจัดกล่องให้',
    '填寫地址後，我們便會為你包裝。',
  ),
  addAddress: localized('Add your address', 'เพิ่มที่อยู่', '新增地址'),

  consult: localized('Meet your doctor', 'มาคุยกับแพทย์ของคุณ', '與你的醫生見面'),
  consultDetail: localized(
    'In a video call, your doctor makes sure that the blend fits you.',
    'แพทย์จะปรับสูตรให้เหมาะกับคุณผ่านวิดีโอคอล',
    '醫生會透過視像通話，確保配方適合你。',
  ),
  book: localized('Book a call', 'นัดหมาย', '預約通話'),
  chooseTime: localized('Choose another time', 'เลือกเวลาใหม่', '另選時間'),
  changeTime: localized('Change the time', 'เปลี่ยนเวลานัด', '更改時間'),
  requested: localized('We’re asking your doctor', 'กำลังยืนยันนัดกับแพทย์', '正與醫生確認時間'),
  waiting: localized('Waiting', 'รอยืนยัน', '等待確認'),
  declined: localized('Your doctor can’t make it', 'แพทย์ไม่ว่างตามเวลานัด', '醫生該時段未能出席'),
  confirmed: localized('Confirmed', 'ยืนยันแล้ว', '已確認'),
  thaiTime: localized(' (Thailand time)', '', '（泰國時間）'),
  call: localized('Your call with the doctor', 'นัดคุยกับแพทย์', '與醫生通話'),
  join: localized('Join the call', 'เข้าร่วมวิดีโอคอล', '加入通話'),
  callDetail: localized(
    'Find a quiet place, and have your medicines at hand.',
    'หาที่เงียบ ๆ และเตรียมยาที่ทานประจำไว้ใกล้ตัว',
    '找個安靜的地方，並準備好你正在服用的藥物。',
  ),
  preparing: localized('Before the call', 'เตรียมตัวก่อนถึงเวลานัด', '通話前的準備'),
  checkInstallation: localized('Make sure that you have Zoom.', 'ตรวจสอบว่ามีแอป Zoom แล้ว', '請確保已安裝 Zoom。'),
  downloadZoom: localized('Get Zoom', 'ดาวน์โหลด Zoom', '下載 Zoom'),
  followUp: localized('How is your new blend?', 'สูตรใหม่เป็นอย่างไรบ้าง', '新配方感覺如何？'),
  followUpDetail: localized(
    'Your doctor would like to hear from you.',
    'แพทย์อยากฟังจากคุณ ใช้เวลาไม่นาน',
    '醫生想了解你的情況。',
  ),
  skip: localized('I don’t need a call', 'ไม่ต้องการนัดคุย', '不需要通話'),
  consulted: localized('Your doctor has chosen your blend', 'แพทย์จัดสูตรของคุณแล้ว', '醫生已為你選好配方'),
  consultedDetail: localized('We’re packing your box.', 'เรากำลังจัดกล่องให้คุณ', '我們正為你包裝。'),

  tip: localized('Walk **20 minutes** today', 'วันนี้เดินสัก **20 นาที** ไหม', '今天步行 **20 分鐘**'),
  tipDetail: localized(
    'Vitamin D likes the morning sun, and so will you.',
    'วิตามินดีชอบแดดยามเช้า แล้วคุณก็จะชอบเหมือนกัน',
    '維他命 D 愛晨光，你也會愛上。',
  ),
  tipSections: [
    {
      heading: localized('Before ten', 'ก่อนสิบโมง', '十時前'),
      text: localized(
        'The sun is mild, and your skin makes the vitamin D that food lacks.',
        'แดดยังอ่อน ผิวได้สร้างวิตามินดีที่อาหารให้ไม่พอ',
        '陽光溫和，皮膚能製造食物中不足的維他命 D。',
      ),
    },
    {
      heading: localized('With your first sachet', 'พร้อมซองแรกของวัน', '配合每日第一包'),
      text: localized(
        'Take it with breakfast, then walk. You’ll forget neither.',
        'ทานพร้อมมื้อเช้าแล้วออกไปเดิน จะได้ไม่ลืมทั้งสองอย่าง',
        '早餐時服用，然後去散步，兩樣都不會忘記。',
      ),
    },
  ],
  tipLabel: localized('Tip', 'เคล็ดลับ', '小貼士'),
  read: localized('Read more', 'อ่านต่อ', '閱讀更多'),
}

/**
 * The keys are the same as those of the labels `morning` and `evening` in `cardTexts`. A dose is
 * part of the text and not a number of its own, so a change has to be made in all three languages:
 * 15 mg of zinc is also written as 15 มก. and 15 毫克. Fish oil and probiotics have no dose, so code
 * must not expect to find one in each entry. The lists differ in length, with three entries for
 * the morning and two for the evening.
 */
export const supplements = {
  morning: [
    localized('Vitamin D3 1,000 IU', 'วิตามินดี 3 1,000 IU', '維他命 D3 1,000 IU'),
    localized('Omega-3 fish oil', 'น้ำมันปลาโอเมกา 3', 'Omega-3 魚油'),
    localized('Zinc 15 mg', 'ซิงก์ 15 มก.', '鋅 15 毫克'),
  ],
  evening: [
    localized('Magnesium 200 mg', 'แมกนีเซียม 200 มก.', '鎂 200 毫克'),
    localized('Probiotics', 'โพรไบโอติกส์', '益生菌'),
  ],
}
