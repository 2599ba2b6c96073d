/*
 * Lists what members can get for their coins, along with sample invitations and the coins that a
 * friend brings. Rewards reuse the condition texts defined first, which must stay above the list
 * because it reads them while the module loads.
 */
import { type Localized, localized } from './localized'

export interface Reward {
  readonly id: number
  readonly type: 'GOODS' | 'COUPON'
  readonly picture: string
  /**
   * Set on the COUPON entries and absent on the GOODS ones. The type doesn't tie the two fields
   * together, so the compiler won't report a coupon without it.
   */
  readonly couponId?: number
  readonly title: Localized
  /**
   * The text may contain the marker ::nl:: between sentences; keep it in all three languages.
   */
  readonly description: Localized
  readonly conditions: readonly Localized[]
  readonly coin: number
  /**
   * Equal to coin when nothing is taken off, as with 500 and 500; the coffee costs 300 instead of
   * 400.
   */
  readonly originalCoin: number
}

const onePerMember = localized('One for each member.', 'จำกัด 1 สิทธิ์ต่อสมาชิก', '每位會員限換一次。')
const within90Days = localized('Use it within 90 days.', 'ใช้ได้ภายใน 90 วัน', '請於 90 日內使用。')
const sentInThailand = localized(
  'We send it to addresses in Thailand, free of charge.',
  'จัดส่งฟรีทั่วประเทศไทย',
  '免費送遞至泰國地址。',
)

export const rewards: readonly Reward[] = [
  {
    id: 801,
    type: 'COUPON',
    picture: 'coffee',
    couponId: 513,
    title: localized('A coffee at Korva', 'กาแฟ 1 แก้วที่ Korva', 'Korva 咖啡一杯'),
    description: localized(
      'Any hot or iced drink, the way your DNA likes it.::nl::Show the code at the counter.',
      'เลือกเมนูร้อนหรือเย็นได้ตามใจ ในแบบที่เหมาะกับ DNA ของคุณ::nl::แสดงโค้ดที่เคาน์เตอร์',
      '冷熱飲品任選，按你的基因調校。::nl::於櫃位出示優惠碼即可。',
    ),
    conditions: [within90Days, onePerMember],
    coin: 300,
    originalCoin: 400,
  },
  {
    id: 802,
    type: 'COUPON',
    picture: 'shop-voucher',
    couponId: 514,
    title: localized('200 THB off in the shop', 'ส่วนลดร้านค้า 200 บาท', '商店 200 THB 折扣'),
    description: localized(
      'For any order above 1,000 THB.',
      'เมื่อซื้อสินค้าครบ 1,000 บาทขึ้นไป',
      '購物滿 1,000 THB 即可使用。',
    ),
    conditions: [within90Days],
    coin: 500,
    originalCoin: 500,
  },
  {
    id: 803,
    type: 'GOODS',
    picture: 'tote-bag',
    title: localized('Velmor tote bag', 'กระเป๋าผ้า Velmor', 'Velmor 帆布袋'),
    description: localized(
      'Strong cotton, large enough for the market.',
      'ผ้าคอตตอนเนื้อหนา ใบใหญ่พอสำหรับไปตลาด',
      '厚身純棉，買餸夠用。',
    ),
    conditions: [sentInThailand, onePerMember],
    coin: 800,
    originalCoin: 1000,
  },
  {
    id: 804,
    type: 'GOODS',
    picture: 'bottle',
    title: localized('Insulated bottle that keeps cold for a whole day', 'กระบอกน้ำเก็บความเย็นได้ตลอดวัน', '全日保冷水樽'),
    description: localized('500 ml, stainless steel.', 'ขนาด 500 มล. สเตนเลส', '500 毫升不鏽鋼水樽。'),
    conditions: [sentInThailand],
    coin: 3200,
    originalCoin: 3200,
  },
]

/**
 * Dates are in UTC, so the calendar day depends on the time zone: the last one is 23:30 on 1
 * February in Bangkok, but already 00:30 on 2 February in Hong Kong.
 */
export const invitedFriends = [
  { id: 61, memberId: 1001, name: 'Kanya W.', date: '2024-11-18T03:12:00.000Z' },
  { id: 62, memberId: 1001, name: 'ธนวัฒน์ จ.', date: '2025-01-07T09:45:00.000Z' },
  { id: 63, memberId: 1001, name: 'Mali C.', date: '2025-02-01T16:30:00.000Z' },
]

export const coinsPerFriend = 500
