import { thaiDay, thaiMidnight } from '../thai_midnight'

/** The lowest first. */
export const careTiers = ['standard', 'silver', 'gold', 'healthProblems'] as const
export type CareTier = (typeof careTiers)[number]

/** What the Care shop offers; prices in baht. */
export const carePackages = [
  {
    id: 1,
    name: 'standard',
    detail: {
      shortDescription: {
        text_en: 'A personal daily blend, made for your goals',
        text_th: 'วิตามินเฉพาะคุณ จัดตามเป้าหมายสุขภาพ',
      },
      description: [
        feature('blend', 'Up to 5 nutrients, packed by day', 'สารอาหารสูงสุด 5 ชนิด แยกซองตามวัน'),
        feature('delivery', 'Free delivery every month', 'จัดส่งฟรีทุกเดือน'),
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
      shortDescription: {
        text_en: 'Your blend, checked by a doctor',
        text_th: 'วิตามินเฉพาะคุณ พร้อมแพทย์ช่วยดูแล',
      },
      description: [
        feature('blend', 'Up to 8 nutrients, packed by day', 'สารอาหารสูงสุด 8 ชนิด แยกซองตามวัน'),
        feature('doctor', 'Video consultation before the first box', 'ปรึกษาแพทย์ผ่านวิดีโอก่อนเริ่มกล่องแรก'),
        feature('delivery', 'Free delivery every month', 'จัดส่งฟรีทุกเดือน'),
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
      shortDescription: {
        text_en: 'DNA test, doctor and blend in one',
        text_th: 'ครบทั้งตรวจ DNA แพทย์ และวิตามินเฉพาะคุณ',
      },
      description: [
        feature('dna', 'Premium DNA test included', 'รวมชุดตรวจ DNA พรีเมียม'),
        feature('blend', 'Up to 12 nutrients, packed by day', 'สารอาหารสูงสุด 12 ชนิด แยกซองตามวัน'),
        feature('doctor', 'A doctor follows up every three months', 'แพทย์ติดตามผลทุก 3 เดือน'),
        feature('delivery', 'Free delivery every month', 'จัดส่งฟรีทุกเดือน'),
      ],
      color: ['#F2D27A', '#C99A2E'],
      isMostPopular: false,
      isRecommended: true,
    },
    cycle: plans(3990),
  },
] as const satisfies readonly { name: CareTier; [key: string]: unknown }[]

function feature(icon: string, text_en: string, text_th: string) {
  return { icon: `/cdn/care/icons/${icon}.svg`, text_en, text_th }
}

/** The longer the plan, the cheaper each month. */
function plans(monthly: number) {
  return [
    { months: 1, discount: 0 },
    { months: 3, discount: 10 },
    { months: 6, discount: 15 },
    { months: 12, discount: 20 },
  ].map(({ months, discount }) => {
    const perMonth = Math.round((monthly * (100 - discount)) / 1000) * 10
    return {
      cycle: months,
      price: perMonth * months,
      subscriptionPeriod: `${dayIn(0)} - ${dayIn(months * 30 - 1)}`,
      detail: {
        recommendedFlag: months === 6,
        isMostPopular: months === 3,
        discountAds: discount === 0 ? null : `-${discount}%`,
        listed_price: monthly * months,
        listed_price_per_cycle: monthly,
        price_per_cycle: perMonth,
      },
    }
  })
}

/** 31/12/2026 */
function dayIn(days: number): string {
  return thaiDay(thaiMidnight(days)).split('-').reverse().join('/')
}
