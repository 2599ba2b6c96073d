/*
 * Defines the care packages, their prices and the ids of their plans. `carePackages` is built once
 * at load, with `feature` making the selling points and `plans` working out the prices from one
 * monthly price. `packagesIn` then turns this into the form for one language, and adds the period
 * that each plan would cover from today. The order of `careTiers` matters, since
 * `packageCycleIdOf` derives ids from it.
 */
import type { Language } from '../../src/core/language'
import { thaiDay, thaiMidnight } from '../thai_midnight'
import { englishOrChinese, formatDate, type Localized, localized, textIn } from './localized'

/** Sorted from the lowest to the highest package. */
export const careTiers = ['standard', 'silver', 'gold', 'healthProblems'] as const
/**
 * Follows the list above, so a new tier needs no second entry here. `healthProblems` is a valid
 * tier although `carePackages` does not offer it.
 */
export type CareTier = (typeof careTiers)[number]

/** Prices are in baht. */
export const carePackages = [
  {
    id: 1,
    name: 'standard',
    detail: {
      shortDescription: localized(
        'A personal daily blend, made for your goals',
        'วิตามินเฉพาะคุณ จัดตามเป้าหมายสุขภาพ',
        '按你的目標調配的每日配方',
      ),
      description: [
        feature(
          'blend',
          'Up to 5 nutrients, packed by day',
          'สารอาหารสูงสุด 5 ชนิด แยกซองตามวัน',
          '最多 5 種營養素，每日獨立包裝',
        ),
        feature('delivery', 'Free delivery every month', 'จัดส่งฟรีทุกเดือน', '每月免費送貨'),
      ],
      color: ['#5BC2B5', '#2F9E94'],
      isMostPopular: false,
      isRecommended: false,
    },
    cycle: plans(1490),
  },
  {
    id: 2,
    name: 'silver',
    detail: {
      shortDescription: localized(
        'Your blend, checked by a doctor',
        'วิตามินเฉพาะคุณ พร้อมแพทย์ช่วยดูแล',
        '專屬配方，由醫生審核',
      ),
      description: [
        feature(
          'blend',
          'Up to 8 nutrients, packed by day',
          'สารอาหารสูงสุด 8 ชนิด แยกซองตามวัน',
          '最多 8 種營養素，每日獨立包裝',
        ),
        feature(
          'doctor',
          'Video consultation before the first box',
          'ปรึกษาแพทย์ผ่านวิดีโอก่อนเริ่มกล่องแรก',
          '首盒寄出前與醫生視像諮詢',
        ),
        feature('delivery', 'Free delivery every month', 'จัดส่งฟรีทุกเดือน', '每月免費送貨'),
      ],
      color: ['#B9C4CF', '#7D8C9C'],
      isMostPopular: true,
      isRecommended: false,
    },
    cycle: plans(2290),
  },
  {
    id: 3,
    name: 'gold',
    detail: {
      shortDescription: localized(
        'DNA test, doctor and blend in one',
        'ครบทั้งตรวจ DNA แพทย์ และวิตามินเฉพาะคุณ',
        'DNA 檢測、醫生、配方一應俱全',
      ),
      description: [
        feature('dna', 'Premium DNA test included', 'รวมชุดตรวจ DNA พรีเมียม', '包括 Premium DNA 檢測'),
        feature(
          'blend',
          'Up to 12 nutrients, packed by day',
          'สารอาหารสูงสุด 12 ชนิด แยกซองตามวัน',
          '最多 12 種營養素，每日獨立包裝',
        ),
        feature('doctor', 'A doctor follows up every three months', 'แพทย์ติดตามผลทุก 3 เดือน', '醫生每三個月跟進一次'),
        feature('delivery', 'Free delivery every month', 'จัดส่งฟรีทุกเดือน', '每月免費送貨'),
      ],
      color: ['#F2D27A', '#C99A2E'],
      isMostPopular: false,
      isRecommended: true,
    },
    cycle: plans(3990),
  },
] as const satisfies readonly { name: CareTier; [key: string]: unknown }[]

/**
 * Call it afresh for each answer: the periods depend on the current day and would grow stale if
 * kept. Inside, `plans` is the list of one package and hides the function of that name.
 */
export const packagesIn = (language: Language) =>
  carePackages.map(({ detail, cycle: plans, ...carePackage }) => {
    // `text_en` has to carry the Chinese text too, as there are only two fields; the language
    // decides which one goes in.
    const textsOf = (text: Localized) => ({ text_en: englishOrChinese(language, text), text_th: text.TH })
    return {
      ...carePackage,
      cycle: plans.map((plan) => ({ ...plan, subscriptionPeriod: periodFromToday(plan.cycle, language) })),
      detail: {
        ...detail,
        shortDescription: textsOf(detail.shortDescription),
        description: detail.description.map(({ icon, text }) => ({ icon, ...textsOf(text) })),
      },
    }
  })

/**
 * Has to stay a function declaration, like `plans`: `carePackages` calls both further up, while
 * the module loads.
 */
function feature(icon: string, ...texts: Parameters<typeof localized>) {
  return { icon: `/cdn/care/icons/${icon}.svg`, text: localized(...texts) }
}

/**
 * Silver for 3 months gives 100 * 2 + 3 = 203. Inserting a tier before others shifts their ids, so
 * add new ones at the end. Months must stay below 100 to keep ids distinct.
 */
export function packageCycleIdOf(tier: CareTier, months: number): number {
  return 100 * (careTiers.indexOf(tier) + 1) + months
}

function plans(monthly: number) {
  return [
    { months: 1, discount: 0 },
    { months: 3, discount: 10 },
    { months: 6, discount: 15 },
    { months: 12, discount: 20 },
  ].map(({ months, discount }) => {
    // Rounds the monthly price to ten baht before multiplying, so that the total is an exact
    // multiple of it. For 2290 with 10% off: 206.1 becomes 206, then 2060 a month and 6180 for
    // three.
    const perMonth = Math.round((monthly * (100 - discount)) / 1000) * 10
    return {
      cycle: months,
      price: perMonth * months,
      detail: {
        recommendedFlag: months === 6,
        isMostPopular: months === 3,
        discountAds: discount > 0 ? `-${discount}%` : null,
        listed_price: monthly * months,
        listed_price_per_cycle: monthly,
        price_per_cycle: perMonth,
      },
    }
  })
}

/** Returns, for example, "2 Jan 2027 - 31 Jan 2027". */
function periodFromToday(months: number, language: Language): string {
  // Counts 30 days to a month and includes today, hence the -1: one month runs from day 0 to day
  // 29, twelve months to day 359.
  const dayText = (days: number) => formatDate(thaiDay(thaiMidnight(days)), (text) => textIn(language, text))
  return `${dayText(0)} - ${dayText(months * 30 - 1)}`
}
