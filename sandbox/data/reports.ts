/*
 * Holds the catalogue of reports, grouped under headings for display, and a lookup that searches
 * across the groups by key.
 */
import { type Localized, localized } from './localized'

interface Product {
  readonly key: string
  readonly name: Localized
  /**
   * The flags are left out rather than set to false, so test them for truthiness; comparing with
   * false would miss the missing ones. They are independent: heart is premium and has a sample
   * too.
   */
  readonly isPremium?: boolean
  readonly hasSample?: boolean
  readonly isNew?: boolean
  readonly label?: Localized
}

export const reportGroups: readonly { readonly groupName: Localized; readonly products: readonly Product[] }[] = [
  {
    groupName: localized('Eat well', 'กินให้ดี', '食得好'),
    products: [
      { key: 'nutrition', name: localized('Nutrition', 'โภชนาการ', '營養'), hasSample: true },
      {
        key: 'food-sensitivity',
        name: localized('Food sensitivity', 'ความไวต่ออาหาร', '食物敏感'),
        hasSample: true,
      },
    ],
  },
  {
    groupName: localized('Feel well', 'รู้สึกดี', '感覺好'),
    products: [
      { key: 'sleep', name: localized('Sleep', 'การนอนหลับ', '睡眠'), hasSample: true, isNew: true },
      { key: 'fitness', name: localized('Fitness', 'การออกกำลังกาย', '運動'), hasSample: true },
      { key: 'weight', name: localized('Weight', 'น้ำหนัก', '體重'), hasSample: true },
      { key: 'skin', name: localized('Skin', 'ผิวพรรณ', '皮膚'), isPremium: true },
    ],
  },
  {
    groupName: localized('Stay well', 'ดูแลสุขภาพ', '保持健康'),
    products: [
      {
        key: 'heart',
        name: localized('Heart', 'หัวใจ', '心臟'),
        isPremium: true,
        hasSample: true,
        label: localized('Updated', 'อัปเดตแล้ว', '已更新'),
      },
      { key: 'medicines', name: localized('Medicines', 'การตอบสนองต่อยา', '藥物反應'), isPremium: true },
    ],
  },
]

/**
 * Flattens the groups in order and returns the first match, so a key must be unique across all
 * groups, not just within its own. The match is exact, and an undefined or unknown key gives
 * undefined.
 */
export const productWith = (key: string | undefined): Product | undefined =>
  reportGroups.flatMap(({ products }) => products).find((product) => product.key === key)
