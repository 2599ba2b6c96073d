import { localized } from './localized'

/** The reports of the DNA app, under the headings of its report tab. */
export const reportGroups = [
  {
    groupName: localized('Eat well', 'กินให้ดี', '食得好'),
    products: [
      product(501, 'nutrition', localized('Nutrition', 'โภชนาการ', '營養')),
      product(502, 'food-sensitivity', localized('Food sensitivity', 'ความไวต่ออาหาร', '食物敏感')),
    ],
  },
  {
    groupName: localized('Feel well', 'รู้สึกดี', '感覺好'),
    products: [
      product(503, 'sleep', localized('Sleep', 'การนอนหลับ', '睡眠')),
      product(504, 'fitness', localized('Fitness', 'การออกกำลังกาย', '運動')),
      { ...product(505, 'skin', localized('Skin', 'ผิวพรรณ', '皮膚')), isPremium: true, hasSample: false },
    ],
  },
]

function product(id: number, key: string, name: ReturnType<typeof localized>) {
  return { id, key, name, isPremium: false, hasSample: true }
}
