/*
 * Rates the dishes of a menu for a profile, with a score and a reason. A dish points to a trait, a
 * trait holds usual and perhaps special advice, and `adviceFor` picks between the two by looking
 * up the profile in `specialTraitsByProfile`. That table is separate from the levels in
 * `findings.ts`, so editing one leaves the other as it is. Traits and dishes are set up while the
 * module loads, and only `adviceFor` depends on the profile.
 */
import { type Localized, localized } from './localized'

/** `special` is for people with certain gene variants, and `usual` is for all others. */
interface Trait {
  readonly usual: Advice
  /**
   * Left out where the profile makes no difference, as in `secret`. `adviceFor` then falls back to
   * `usual`.
   */
  readonly special?: Advice
}

interface Advice {
  /** From 0 (worst) to 5 (best). */
  readonly score: number
  readonly reason: Localized
}

/**
 * `satisfies` checks each entry against `Trait` but keeps the exact keys, from which `TraitName`
 * is made. An annotation with `Record<string, Trait>` would widen that type to `string`, and a
 * misspelt trait in a dish would compile.
 */
const traits = {
  fish: {
    usual: advice(4, [
      'Light and full of protein. A good choice for you.',
      'ย่อยง่ายและโปรตีนสูง เป็นตัวเลือกที่ดีสำหรับคุณ',
      '清淡而高蛋白，是適合你的好選擇。',
    ]),
    special: advice(5, [
      'Your body makes little omega-3 by itself. Fish gives you just what you need.',
      'ร่างกายของคุณสร้างโอเมก้า 3 เองได้น้อย ปลาจานนี้เติมสิ่งที่คุณต้องการได้พอดี',
      '你的身體較難自行製造奧米加 3，吃魚正好補足所需。',
    ]),
  },
  vegetables: {
    usual: advice(4, [
      'Plenty of fibre and little fat. Enjoy it.',
      'ใยอาหารสูง ไขมันต่ำ กินได้อย่างสบายใจ',
      '高纖低脂，可以放心享用。',
    ]),
    special: advice(5, [
      'You need more folate than most. Green vegetables are full of it.',
      'คุณต้องการโฟเลตมากกว่าคนทั่วไป ซึ่งผักใบเขียวมีอยู่เต็มที่',
      '你對葉酸的需求比一般人高，綠葉菜正含豐富葉酸。',
    ]),
  },
  fat: {
    usual: advice(3, [
      'Coconut milk is rich. Fine once in a while, and nicer when shared.',
      'กะทิค่อนข้างมัน กินเป็นครั้งคราวได้ แบ่งกันกินยิ่งดี',
      '椰奶較油膩，偶爾吃無妨，與人分享更好。',
    ]),
    special: advice(0, [
      'Your genes raise your cholesterol faster when you eat saturated fat. This dish has a lot of it.',
      'ยีนของคุณทำให้คอเลสเตอรอลขึ้นเร็วเมื่อกินไขมันอิ่มตัว ซึ่งจานนี้มีอยู่มาก',
      '你的基因令你進食飽和脂肪後膽固醇升得較快，而這道菜含量甚高。',
    ]),
  },
  salt: {
    usual: advice(3, [
      'Quite salty, but fine for you. Drink some water with it.',
      'ค่อนข้างเค็ม แต่คุณกินได้ ดื่มน้ำตามสักหน่อย',
      '味道偏鹹，但你可以吃，記得多喝水。',
    ]),
    special: advice(1, [
      'Salt drives up your blood pressure more than that of others. Ask for less fish sauce.',
      'เกลือทำให้ความดันของคุณขึ้นง่ายกว่าคนอื่น ลองสั่งให้ใส่น้ำปลาน้อยลง',
      '鹽分較易令你血壓上升，不妨請店員減少魚露。',
    ]),
  },
  sugar: {
    usual: advice(3, [
      'Sweet, but your body copes well with it. Half a portion is enough.',
      'หวาน แต่ร่างกายของคุณรับมือได้ดี ครึ่งจานก็พอ',
      '偏甜，但你的身體應付得來，半份就夠。',
    ]),
    special: advice(1, [
      'Your blood sugar rises quickly. Share this one, or have fresh fruit instead.',
      'น้ำตาลในเลือดของคุณขึ้นเร็ว แบ่งกันกิน หรือเปลี่ยนเป็นผลไม้สดจะดีกว่า',
      '你的血糖上升得較快，建議與人分享，或改吃新鮮水果。',
    ]),
  },
  milk: {
    usual: advice(4, [
      'You digest milk well, so there is nothing against it.',
      'คุณย่อยนมได้ดี สั่งได้เลย',
      '你能好好消化牛奶，放心飲用。',
    ]),
    special: advice(0, [
      'Your body hardly digests milk sugar. Ask for it without milk.',
      'ร่างกายของคุณแทบไม่ย่อยน้ำตาลในนม ลองสั่งแบบไม่ใส่นม',
      '你的身體難以消化乳糖，不妨要求走奶。',
    ]),
  },
  secret: {
    usual: advice(2, [
      'The menu does not say what is in it. Better ask the waiter.',
      'เมนูไม่ได้บอกว่าใส่อะไรบ้าง ลองถามพนักงานก่อนสั่ง',
      '餐牌沒有列明材料，最好先問問店員。',
    ]),
  },
} satisfies Record<string, Trait>

type TraitName = keyof typeof traits

/**
 * The keys are profile IDs from `people.ts`. A profile that is not listed gets the usual advice
 * for each dish.
 */
const specialTraitsByProfile: Readonly<Record<number, readonly TraitName[]>> = {
  2001: ['milk', 'salt', 'fish'],
  2002: ['sugar', 'vegetables'],
  2007: ['fat', 'fish'],
}

interface Dish {
  readonly name: Localized
  /** Missing if this line of the menu is not a dish. */
  readonly trait?: TraitName
}

/** Every menu scan returns these lines, whatever the photo shows. */
export const dishes: readonly Dish[] = [
  dish('fish', 'Steamed sea bass with lime', 'ปลากะพงนึ่งมะนาว', '青檸蒸鱸魚'),
  dish('vegetables', 'Stir-fried morning glory', 'ผัดผักบุ้งไฟแดง', '炒通菜'),
  dish('salt', 'Green papaya salad with dried shrimp', 'ส้มตำไทยกุ้งแห้ง', '蝦乾青木瓜沙律'),
  dish('fat', 'Green curry with chicken and roti', 'แกงเขียวหวานไก่กับโรตี', '青咖喱雞配印度薄餅'),
  dish('secret', 'Grandmother’s secret of the day', 'เมนูลับคุณยายประจำวัน', '婆婆每日私房菜'),
  { name: localized('Sweets and drinks', 'ของหวานและเครื่องดื่ม', '甜品及飲品') },
  dish('sugar', 'Mango with sticky rice', 'ข้าวเหนียวมะม่วง', '芒果糯米飯'),
  dish('milk', 'Iced Thai milk tea', 'ชาไทยเย็น', '泰式凍奶茶'),
]

/**
 * Gives null for a menu line without a trait, such as the heading for sweets and drinks. For
 * `milk`, profile 2001 gets the special advice with score 0, and profile 2002 the usual one with
 * score 4.
 */
export function adviceFor(profileId: number, { trait }: Dish): Advice | null {
  if (!trait) return null
  // The annotation is needed: the exact type of `secret` has no `special`, so taking it from the
  // union of all traits would not compile.
  const { usual, special }: Trait = traits[trait]
  // The operators test the advice object and not its score, so special advice with score 0 is
  // kept. An unlisted profile or a trait without special advice ends up at `usual`.
  return (specialTraitsByProfile[profileId]?.includes(trait) && special) || usual
}

function advice(score: number, reason: readonly [en: string, th: string, zhHK: string]): Advice {
  return { score, reason: localized(...reason) }
}

/**
 * Always sets a trait, so a heading in the menu is written as a plain object instead.
 */
function dish(trait: TraitName, en: string, th: string, zhHK: string): Dish {
  return { trait, name: localized(en, th, zhHK) }
}
