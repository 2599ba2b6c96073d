/*
 * Supplies the inbox messages, the starting unread counts, and the hints and posters. Six messages
 * are written by hand with IDs 41 down to 36. Up to 24 posts follow, numbered from 35 down to 12,
 * so a new message at the top would take 42. Posts keep the order of `posts`, so newest first
 * holds for them only if that list has it. The announcements are a separate list with IDs of their
 * own and one shared period.
 */
import type { LanguageCode } from '../../src/core/language'
import { type Localized, localized } from './localized'
import { posts } from './posts'

/** Number of unread messages. Guests have profile ID 0. */
export const initialUnreadByProfile: Readonly<Record<number, number>> = { 0: 1, 2001: 2, 2002: 1, 2007: 4 }

export interface Message {
  /**
   * Falls by one from each message to the next, so it is unique and also follows the order of the
   * list.
   */
  readonly notificationId: number
  readonly title: Localized
  readonly body: Localized
  /** The page that opens when the user taps the message. */
  readonly data: Readonly<Record<string, string | number>> | null
}

/** Newest first. */
export const messages: readonly Message[] = [
  message(
    41,
    { type: 'REPORT', productKey: 'sleep' },
    ['Your sleep report is ready', 'รายงานการนอนของคุณพร้อมแล้ว', '你的睡眠報告已準備好'],
    ['See what your genes say about your nights.', 'มาดูกันว่ายีนบอกอะไรเกี่ยวกับการนอนของคุณ', '看看基因怎樣影響你的睡眠。'],
  ),
  message(
    40,
    { type: 'NAVIGATE', path: '/refer-friends?from=message' },
    ['Bring a friend, get 500 coins', 'ชวนเพื่อนหนึ่งคน รับ 500 เหรียญ', '邀請朋友，即送 500 金幣'],
    [
      'Your friend saves on the first DNA test, and you get something, too.',
      'เพื่อนได้ส่วนลดชุดตรวจแรก ส่วนคุณก็ได้เหรียญด้วย',
      '朋友首次檢測有優惠，你亦有獎賞。',
    ],
  ),
  message(
    39,
    { type: 'UPGRADE_PACKAGE' },
    ['There is more in your DNA', 'DNA ของคุณยังมีเรื่องเล่าอีกเยอะ', '你的 DNA 還有更多故事'],
    ['Open all reports with Premium.', 'อัปเกรดเป็นพรีเมียมเพื่อเปิดดูทุกรายงาน', '升級 Premium，解鎖全部報告。'],
  ),
  message(
    38,
    { type: 'OPEN_BROWSER', url: 'https://velmor.example/events' },
    ['Meet us at the Health Fair', 'แวะมาเจอกันที่งาน Health Fair', '健康博覽見'],
    ['Hall 4, from Friday to Sunday.', 'ฮอลล์ 4 ตั้งแต่วันศุกร์ถึงวันอาทิตย์', '4 號館，星期五至日。'],
  ),
  message(
    37,
    { type: 'OPEN_WEBVIEW', url: '/terms-of-service', title: 'Velmor' },
    ['We have updated our terms', 'เราอัปเดตข้อกำหนดการใช้งาน', '我們更新了服務條款'],
    ['They are shorter now, and easier to read.', 'สั้นลงและอ่านง่ายขึ้นกว่าเดิม', '內容更精簡易讀。'],
  ),
  message(
    36,
    null,
    ['Our hotline takes a day off', 'สายด่วนของเราขอพักหนึ่งวัน', '熱線休息一天'],
    ['We are back on Monday at 9.', 'กลับมาให้บริการวันจันทร์ 9 โมงเช้า', '星期一上午九時恢復服務。'],
  ),
  ...posts.slice(0, 24).map(({ id, title, teaser }, index) => ({
    notificationId: 35 - index,
    title,
    body: teaser,
    data: { type: 'NEWSFEED', postId: id },
  })),
]

/**
 * Taken from the parameters of `localized`, so each title and body needs exactly three texts, and
 * a language added there would be demanded here too.
 */
type Words = Parameters<typeof localized>

/**
 * Has to remain a function declaration, because `messages` calls it further up while the module
 * loads.
 */
function message(notificationId: number, data: Message['data'], title: Words, body: Words): Message {
  return { notificationId, data, title: localized(...title), body: localized(...body) }
}

/**
 * Must stand above `alwaysShown`, and both above `announcements`, since each is read during
 * loading by what follows.
 */
const longAgo = '2024-06-01T03:00:00.000Z'
/**
 * Spread into each announcement, which gives them all the same period of six years from `longAgo`.
 */
const alwaysShown = { startDate: longAgo, endDate: '2030-06-01T03:00:00.000Z', createdAt: longAgo, updatedAt: longAgo }

/** Hints and posters that the app shows once on each device. */
export const announcements = [
  {
    id: 61,
    location: 'navigation_bar',
    destination: 'velmor_scan',
    ...alwaysShown,
    key: 'navigation_bar_velmor_scan',
    type: 'tooltip',
    action: {
      type: null,
      icon: 59495,
      backgroundColor: '4280925362',
      title: localized('Point at any menu', 'ส่องเมนูไหนก็ได้', '對準任何餐牌'),
      description: localized(
        'See which dishes suit your DNA.',
        'ดูว่าจานไหนเหมาะกับ DNA ของคุณ',
        '看看哪些菜式適合你的 DNA。',
      ),
    },
  },
  poster(62, 'sleep-report', '/report/sleep', localized('Read it now', 'อ่านเลย', '立即閱讀')),
  poster(63, 'first-kit', '/dashboard/3', localized('See the DNA tests', 'ดูชุดตรวจ DNA', '查看 DNA 檢測')),
]

/**
 * Makes a dashboard dialog with a picture and one button. The route does not differ by language,
 * but it is repeated three times because the field has the same shape as a translated text.
 */
function poster(id: number, key: string, route: string, text: Localized) {
  // For the key `sleep-report`, English gives `/cdn/announcements/sleep-report-en.svg`. The
  // Chinese file ends in `zh`, not in `zh-HK` or `zh_HK`, so a new poster needs files with the
  // endings `en`, `th` and `zh`.
  const url = (language: LanguageCode) => `/cdn/announcements/${key}-${language}.svg`
  return {
    id,
    location: 'dashboard',
    destination: null,
    ...alwaysShown,
    key,
    type: 'dialog',
    action: {
      type: 'image',
      icon: null,
      backgroundColor: null,
      imageUrl: localized(url('en'), url('th'), url('zh')),
      button: {
        type: 'navigate',
        route: localized(route, route, route),
        text,
        style: { textColor: '4294967295', fontSize: 16, buttonColors: ['4278939241', '4279992711'] },
      },
    },
  }
}
