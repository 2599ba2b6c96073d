import { localized } from './localized'

/** How many notifications wait for somebody, by profile. */
export const unreadNotifications: Readonly<Record<number, number>> = { 2001: 2, 2002: 1, 2007: 4 }

/** What every phone gets to see once. */
export const announcements = [
  {
    id: 61,
    key: 'navigation_bar_velmor_scan',
    type: 'tooltip',
    action: {
      title: localized('Point at any menu', 'ส่องเมนูไหนก็ได้', '對準任何餐牌'),
      description: localized(
        'See which dishes suit your DNA.',
        'ดูว่าจานไหนเหมาะกับ DNA ของคุณ',
        '看看哪些菜式適合你的 DNA。',
      ),
    },
  },
  {
    id: 62,
    key: 'sleep_report',
    type: 'dialog',
    action: {
      type: 'image',
      imageUrl: localized(
        '/cdn/announcements/sleep-report.svg',
        '/cdn/announcements/sleep-report-th.svg',
        '/cdn/announcements/sleep-report-hk.svg',
      ),
      button: {
        type: 'navigate',
        route: localized('/report/sleep', '/report/sleep', '/report/sleep'),
        text: localized('Read it now', 'อ่านเลย', '立即閱讀'),
        style: { textColor: '4294967295', fontSize: 16, buttonColors: ['4278939241', '4279992711'] },
      },
    },
  },
]
