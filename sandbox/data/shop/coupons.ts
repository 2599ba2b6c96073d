/*
 * Builds the sandbox's coupon catalogue and the claims that buyers hold after a reset. Both are
 * evaluated on import. Each entry goes through `atCounter` or `inCart`, which take the shared base
 * from `coupon` and lay the type, the label and the entry's own details over it, so later spreads
 * win. Texts travel as plain triples until `coupon` localizes them, and their position decides
 * their role. The claims at the end point back to the catalogue by `couponId`, so an id must not
 * change on one side alone.
 */
import { type Localized, localized } from '../localized'
import type { Translations } from './product'

/** Amounts are in baht. */
interface Discount {
  /**
   * An entry sets either `percent` or `baht`, not both. The type does not enforce this, because
   * both fields are optional.
   */
  readonly percent?: number
  readonly baht?: number
  /**
   * Smallest order total in baht, independent of the kind of discount: TEAMVELMOR combines 25
   * percent with a minimum of 300.
   */
  readonly minTotal?: number
  /** Limits the discount to a category, or to a product with this key. */
  readonly onlyFor?: { readonly category?: string; readonly key?: string; readonly name: Localized }
}

export interface ShopCoupon {
  /**
   * Must stay unique, since `initialCouponCopies` refers to coupons by this number alone.
   */
  readonly couponId: number
  readonly couponCode: string
  /**
   * `atCounter` sets DEFAULT and `inCart` sets DISCOUNT_CODE. REFERRAL has no builder of its own:
   * coupon 512 overwrites the type after `inCart` has returned.
   */
  readonly couponType: 'DEFAULT' | 'DISCOUNT_CODE' | 'REFERRAL'
  /** Name of a drawing in `drawings/coupons.ts`. */
  readonly picture: string
  readonly name: Localized
  readonly shortDescription: Localized
  readonly description: Localized
  readonly conditions: readonly Localized[]
  readonly partner: string
  readonly branch: Localized
  /**
   * The color is written as hex digits without a leading `#`.
   */
  readonly label: { readonly color: string; readonly text: Localized }
  /**
   * Absent on the counter coupons, even on MASSAGE200, whose 200 THB appear only in its texts. The
   * `category` and `key` in `onlyFor` are plain strings that must equal those of the products,
   * such as `premium`; the compiler does not notice a typo.
   */
  readonly discount?: Discount
  /** True if the first page of the shop shows the coupon. */
  readonly isHighlight?: boolean
  /** The app does not list the coupon, so users need the code to claim it. */
  readonly isUnlisted?: boolean
  readonly isLocked?: boolean
  readonly unavailableReason?: Localized
  /** When the coupon becomes valid and when it expires, in days after the last reset of the sandbox. */
  readonly validDays: readonly [from: number, to: number]
  /** Maximum number of claims by all users together. */
  readonly claimLimit: number
  /**
   * Number of claims so far, to be read against `claimLimit`: MASSAGE200 has 100 of 100 and is
   * used up. In `initialCouponCopies` the same name means hours instead.
   */
  readonly claimed: number
  /**
   * Counted from the moment of the claim, apart from `validDays`. KORVALATTE gives 72 hours, so
   * the copy claimed 52 hours before the reset has 20 hours left at the reset.
   */
  readonly validHoursAfterClaim?: number
  readonly validMinutesAfterRedeem?: number
}

const teal = '29BCB2'
const orange = 'F6851F'

/**
 * What an entry may add or override. `validDays` and `claimed` are required because neither
 * `common` nor the builders have a default for them, so leaving one out fails to compile.
 */
type Details = Partial<ShopCoupon> & Pick<ShopCoupon, 'validDays' | 'claimed'>

/**
 * Defaults that `coupon` spreads first, so that an entry can replace them through `more`. The
 * referral coupon has to raise `claimLimit` to 100,000, because its 1,204 claims already exceed
 * the 500 given here.
 */
const common = { claimLimit: 500, partner: 'Velmor', branch: localized('In the app', 'ในแอป', '應用程式內') }

/**
 * Makes a coupon that is used at a partner's counter. `more` comes last and therefore beats the
 * defaults: SUNDAYYOGA replaces `branch` but keeps the partner from `common`.
 */
function atCounter(
  couponId: number,
  couponCode: string,
  picture: string,
  texts: Translations[],
  more: Details,
): ShopCoupon {
  const text = localized('At the counter', 'ใช้ที่ร้าน', '門市使用')
  return {
    ...coupon(couponId, couponCode, picture, texts),
    couponType: 'DEFAULT',
    label: { color: teal, text },
    ...more,
  }
}

/**
 * Makes a coupon for the shop's own cart. It merges in the same order as `atCounter`, but a
 * `discount` must come from `more`, as nothing here derives it from the texts.
 */
function inCart(
  couponId: number,
  couponCode: string,
  picture: string,
  texts: Translations[],
  more: Details,
): ShopCoupon {
  const text = localized('Discount', 'ส่วนลด', '折扣')
  const label = { color: orange, text }
  return { ...coupon(couponId, couponCode, picture, texts), couponType: 'DISCOUNT_CODE', label, ...more }
}

/**
 * Turns the texts into fields by position: the first three become name, short description and
 * description, and whatever follows becomes `conditions`. WELCOME100 passes five texts and so gets
 * two conditions; NEWYEAR passes three and gets an empty list. The result is not a full
 * `ShopCoupon` until a builder adds the rest.
 */
function coupon(couponId: number, couponCode: string, picture: string, texts: Translations[]) {
  const [name, shortDescription, description, ...conditions] = texts.map((text) => localized(...text))
  // Fewer than three texts leave a variable undefined. As the catalogue is built on import, the
  // error appears when the module loads and names the code of the faulty entry.
  if (!name || !shortDescription || !description) throw new Error(`${couponCode} needs a name and two descriptions`)
  return { ...common, couponId, couponCode, picture, name, shortDescription, description, conditions }
}

/**
 * The shared conditions stay unlocalized triples because `coupon` localizes whatever it receives.
 * The annotation matters: without it the literal would be a `string[]`, which does not fit the
 * `Translations[]` of the builders.
 */
const oncePerPerson: Translations = ['Once for each person.', 'จำกัดหนึ่งสิทธิ์ต่อคน', '每人限用一次。']
const showAtCounter: Translations = [
  'Press “Use” only when you stand at the counter.',
  'กด “ใช้คูปอง” เมื่ออยู่ที่เคาน์เตอร์เท่านั้น',
  '請到櫃位前才按「使用」。',
]
const oneForEachOrder: Translations = [
  'One coupon for each order.',
  'ใช้ได้หนึ่งคูปองต่อหนึ่งคำสั่งซื้อ',
  '每張訂單限用一張優惠券。',
]

/**
 * Localized here already, unlike the conditions above, because `branch` goes into the coupon
 * through `more` and does not pass through the mapping in `coupon`.
 */
const korvaBranches = localized(
  'Korva Ari, Thonglor and Sathorn',
  'Korva อารีย์ ทองหล่อ และสาทร',
  'Korva 阿黎、通羅及沙吞店',
)

/**
 * Shared by the two coupons that are paid for with coins. The window of 400 days on both sides of
 * the reset keeps them valid in the sandbox, while each claim lasts 24 * 90 = 2,160 hours. `as
 * const` keeps `validDays` a pair; as a `number[]` it would not fit the type.
 */
const forCoins = { validDays: [-400, 400], claimed: 0, isUnlisted: true, validHoursAfterClaim: 24 * 90 } as const

/**
 * The entries cover different states on purpose of their data: NEWYEAR ended 30 days before the
 * reset, MASSAGE200 has no claims left, BIRTHDAY is locked and SUNDAYYOGA carries a reason why it
 * is unavailable. Changing their dates or counts changes which state they show.
 */
export const shopCoupons: readonly ShopCoupon[] = [
  inCart(
    501,
    'WELCOME100',
    'welcome',
    [
      ['100 THB off your order', 'ลด 100 บาท', '訂單減 100 THB'],
      ['Our welcome gift', 'ของขวัญต้อนรับจากเรา', '迎新禮物'],
      [
        'Take 100 THB off anything in the shop, from 500 THB on.',
        'ลด 100 บาทสำหรับสินค้าทุกชิ้น เมื่อซื้อครบ 500 บาท',
        '全店通用，購物滿 500 THB 即減 100 THB。',
      ],
      oneForEachOrder,
      oncePerPerson,
    ],
    { validDays: [-60, 90], claimed: 214, isHighlight: true, discount: { baht: 100, minTotal: 500 } },
  ),
  inCart(
    502,
    'FRIENDS15',
    'vitamins',
    [
      ['15% off vitamins', 'วิตามินลด 15%', '維他命八五折'],
      ['All of Velmor Care', 'สินค้า Velmor Care ทุกชิ้น', 'Velmor Care 全線'],
      [
        'For every vitamin and supplement of Velmor Care.',
        'สำหรับวิตามินและอาหารเสริม Velmor Care ทุกชิ้น',
        '適用於 Velmor Care 所有維他命及營養補充品。',
      ],
      oneForEachOrder,
    ],
    {
      validDays: [-10, 20],
      claimed: 96,
      isHighlight: true,
      validHoursAfterClaim: 24 * 14,
      discount: {
        percent: 15,
        onlyFor: { category: 'Velmor Care', name: localized('Velmor Care', 'Velmor Care', 'Velmor Care') },
      },
    },
  ),
  inCart(
    503,
    'PREMIUM1000',
    'premium',
    [
      ['1,000 THB off the Premium DNA Test', 'ชุดตรวจ DNA พรีเมียมลด 1,000 บาท', 'Premium DNA 檢測減 1,000 THB'],
      ['For the whole picture', 'รู้จักตัวเองให้ครบทุกมุม', '看清全貌'],
      [
        'Takes 1,000 THB off one Premium DNA Test.',
        'ลด 1,000 บาทสำหรับชุดตรวจ DNA พรีเมียมหนึ่งชุด',
        '購買一套 Premium DNA 檢測可減 1,000 THB。',
      ],
      oneForEachOrder,
    ],
    {
      validDays: [-3, 12],
      claimed: 41,
      isHighlight: true,
      validHoursAfterClaim: 48,
      discount: {
        baht: 1_000,
        onlyFor: { key: 'premium', name: localized('the Premium DNA Test', 'ชุดตรวจ DNA พรีเมียม', 'Premium DNA 檢測') },
      },
    },
  ),
  atCounter(
    504,
    'KORVALATTE',
    'coffee',
    [
      ['A free latte at Korva', 'ลาเต้ฟรีที่ Korva', 'Korva 免費鮮奶咖啡'],
      ['Hot or iced, your choice', 'ร้อนหรือเย็นเลือกได้', '冷熱任選'],
      [
        'Any latte on the menu, the way your DNA likes it.',
        'ลาเต้เมนูใดก็ได้ ในแบบที่ DNA ของคุณชอบ',
        '餐牌上任何一款鮮奶咖啡，按你的 DNA 調配。',
      ],
      showAtCounter,
      oncePerPerson,
    ],
    {
      validDays: [-20, 40],
      claimed: 388,
      isHighlight: true,
      partner: 'Korva',
      branch: korvaBranches,
      validHoursAfterClaim: 72,
      validMinutesAfterRedeem: 15,
    },
  ),
  atCounter(
    505,
    'FITDAY',
    'gym',
    [
      ['A day at Ground Floor Gym', 'เข้ายิมฟรีหนึ่งวันที่ Ground Floor Gym', 'Ground Floor Gym 一日體驗'],
      ['With a locker and a towel', 'พร้อมล็อกเกอร์และผ้าเช็ดตัว', '包括儲物櫃及毛巾'],
      ['Train for a whole day, classes included.', 'ออกกำลังได้ทั้งวัน รวมทุกคลาส', '全日任用設施，並可參加所有課堂。'],
      showAtCounter,
      oncePerPerson,
    ],
    {
      validDays: [-5, 55],
      claimed: 72,
      partner: 'Ground Floor Gym',
      branch: localized('Silom, 5th floor', 'สีลม ชั้น 5', '是隆店 5 樓'),
    },
  ),
  atCounter(
    506,
    'SMOOTHIE2',
    'smoothie',
    [
      ['Two smoothies for one', 'สมูทตี้ 1 แถม 1', '果昔買一送一'],
      ['Bring somebody along', 'พาเพื่อนมาด้วยกัน', '約朋友一起來'],
      [
        'Buy a smoothie at Green Counter, get a second one.',
        'ซื้อสมูทตี้ที่ Green Counter หนึ่งแก้ว รับอีกหนึ่งแก้ว',
        '於 Green Counter 購買一杯果昔，即送一杯。',
      ],
      showAtCounter,
    ],
    {
      validDays: [-8, 30],
      claimed: 167,
      partner: 'Green Counter',
      branch: localized('All branches in Bangkok', 'ทุกสาขาในกรุงเทพฯ', '曼谷全線分店'),
      validHoursAfterClaim: 24 * 10,
      validMinutesAfterRedeem: 15,
    },
  ),
  atCounter(
    507,
    'MASSAGE200',
    'massage',
    [
      ['200 THB off a Thai massage', 'นวดไทยลด 200 บาท', '泰式按摩減 200 THB'],
      ['One hour or longer', 'สำหรับหนึ่งชั่วโมงขึ้นไป', '適用於一小時或以上'],
      ['For each massage at Baan Sabai.', 'สำหรับการนวดทุกแบบที่บ้านสบาย', '適用於 Baan Sabai 所有按摩。'],
      showAtCounter,
    ],
    {
      validDays: [-30, 15],
      claimLimit: 100,
      claimed: 100,
      partner: 'Baan Sabai',
      branch: localized('Phrom Phong', 'พร้อมพงษ์', '鵬蓬'),
    },
  ),
  atCounter(
    508,
    'SUNDAYYOGA',
    'yoga',
    [
      ['Sunday yoga in the park', 'โยคะวันอาทิตย์ในสวน', '星期日公園瑜伽'],
      ['For beginners, too', 'มือใหม่ก็มาได้', '新手亦可'],
      ['A place in our class in Lumphini Park.', 'หนึ่งที่ในคลาสของเราที่สวนลุมพินี', '倫披尼公園瑜伽班名額一個。'],
      oncePerPerson,
    ],
    {
      validDays: [-15, 25],
      claimed: 58,
      branch: localized('Lumphini Park, gate 3', 'สวนลุมพินี ประตู 3', '倫披尼公園 3 號閘'),
      unavailableReason: localized('Back after the rainy season', 'กลับมาหลังหน้าฝน', '雨季後恢復'),
    },
  ),
  inCart(
    509,
    'BIRTHDAY',
    'birthday',
    [
      ['20% off on your birthday', 'วันเกิดลด 20%', '生日八折'],
      ['Opens in your month', 'ใช้ได้ในเดือนเกิด', '生日月份解鎖'],
      ['A present for the month in which you were born.', 'ของขวัญสำหรับเดือนเกิดของคุณ', '為你的生日月份送上禮物。'],
      oneForEachOrder,
    ],
    { validDays: [-200, 160], claimed: 0, isLocked: true, discount: { percent: 20 } },
  ),
  inCart(
    510,
    'NEWYEAR',
    'new-year',
    [
      ['10% off for the new year', 'ต้อนรับปีใหม่ ลด 10%', '新年九折'],
      ['A good start', 'เริ่มต้นปีดี ๆ', '好的開始'],
      ['For everything in the shop.', 'สำหรับสินค้าทุกชิ้นในร้าน', '全店通用。'],
    ],
    { validDays: [-90, -30], claimed: 480, discount: { percent: 10 } },
  ),
  inCart(
    511,
    'TEAMVELMOR',
    'team',
    [
      ['25% off for friends of the house', 'เพื่อนของบ้านเรา ลด 25%', '好友專享七五折'],
      ['Psst', 'อย่าบอกใคร', '保密'],
      ['For everything in the shop.', 'สำหรับสินค้าทุกชิ้นในร้าน', '全店通用。'],
      oneForEachOrder,
    ],
    { validDays: [-100, 100], claimed: 12, isUnlisted: true, discount: { percent: 25, minTotal: 300 } },
  ),
  {
    ...inCart(
      512,
      'REFERRAL',
      'friends',
      [
        ['500 THB off from a friend', 'เพื่อนให้ส่วนลด 500 บาท', '朋友送你 500 THB 折扣'],
        ['For a DNA test', 'สำหรับชุดตรวจ DNA', '適用於 DNA 檢測'],
        [
          'A friend has invited you: your DNA test costs 500 THB less.',
          'เพื่อนชวนคุณมา ชุดตรวจ DNA ของคุณจึงลด 500 บาท',
          '朋友邀請了你：DNA 檢測減 500 THB。',
        ],
        oncePerPerson,
      ],
      {
        validDays: [-400, 400],
        claimed: 1_204,
        claimLimit: 100_000,
        isUnlisted: true,
        discount: {
          baht: 500,
          onlyFor: { category: 'Velmor DNA', name: localized('DNA tests', 'ชุดตรวจ DNA', 'DNA 檢測') },
        },
      },
    ),
    couponType: 'REFERRAL',
  },
  atCounter(
    513,
    'COINCOFFEE',
    'coffee',
    [
      ['A coffee at Korva', 'กาแฟ 1 แก้วที่ Korva', 'Korva 咖啡一杯'],
      ['For your coins', 'แลกด้วยเหรียญของคุณ', '以金幣換領'],
      [
        'Any hot or iced drink, the way your DNA likes it.',
        'เลือกเมนูร้อนหรือเย็นได้ตามใจ ในแบบที่เหมาะกับ DNA ของคุณ',
        '冷熱飲品任選，按你的基因調校。',
      ],
      showAtCounter,
    ],
    { ...forCoins, partner: 'Korva', branch: korvaBranches, validMinutesAfterRedeem: 15 },
  ),
  inCart(
    514,
    'COINS200',
    'shop-voucher',
    [
      ['200 THB off your order', 'ลด 200 บาท', '訂單減 200 THB'],
      ['For your coins', 'แลกด้วยเหรียญของคุณ', '以金幣換領'],
      ['For any order above 1,000 THB.', 'เมื่อซื้อสินค้าครบ 1,000 บาทขึ้นไป', '購物滿 1,000 THB 即可使用。'],
      oneForEachOrder,
    ],
    { ...forCoins, discount: { baht: 200, minTotal: 1_000 } },
  ),
]

/** Coupons that buyers have after a reset. `claimed: 52` means "52 hours before the reset". */
export const initialCouponCopies = [
  { mpcId: 7001, buyer: 2001, couponId: 504, claimed: 52 },
  { mpcId: 7002, buyer: 2001, couponId: 506, claimed: 40 },
  { mpcId: 7003, buyer: 2001, couponId: 506, claimed: 30 },
  { mpcId: 7004, buyer: 2001, couponId: 502, claimed: 100 },
  { mpcId: 7005, buyer: 2001, couponId: 507, claimed: 400, redeemed: 340, completed: 339 },
  { mpcId: 7006, buyer: 2001, couponId: 510, claimed: 1_000 },
  { mpcId: 7007, buyer: 2007, couponId: 503, claimed: 5 },
] as const
