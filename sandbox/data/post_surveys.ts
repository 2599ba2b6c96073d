/*
 * Describes the questionnaires behind the survey posts as data: lists of pages that a form can
 * walk through in order. A survey is found by the number of its post, its pages may send the
 * reader ahead depending on the answer, and its last page is a shared one that says thank you. The
 * helper for answer choices and the shared page are used while the module loads, which limits how
 * they can be moved or rewritten.
 */
import { type Localized, localized } from './localized'

interface Question {
  readonly key: string
  /**
   * A plain string, so a misspelt name compiles, and the type does not tie it to the other fields.
   * In the data below, "RadioButton", "Checkbox" and "Select" come with items and the other types
   * do without.
   */
  readonly type: string
  /** Text of the question. The last page has a `title` instead. */
  readonly label?: Localized
  readonly title?: Localized
  readonly required?: boolean
  readonly description?: Localized
  readonly placeholder?: Localized
  readonly errorMessage?: Localized
  readonly items?: readonly { readonly key: string; readonly label: Localized }[]
  /**
   * A rule compares the answer with the key of an item of the same question, not with the key of
   * another question. In survey 137 the answer "yes" on page 1 leads to page 3, which is "hours"
   * at index 2, so "reasons" at index 1 is left out. Adding or removing a page before the target
   * shifts the count, and the goto number must move with it.
   */
  readonly condition?: readonly {
    readonly op: '=' | '!='
    readonly key: string
    readonly action: 'goto' | 'submit'
    /** Number of the next question, from 1. */
    readonly goto?: number
  }[]
}

const thanks = localized(
  'Thank you! Every answer helps us to write what you like to read.',
  'ขอบคุณค่ะ ทุกคำตอบช่วยให้เราเขียนเรื่องที่คุณอยากอ่าน',
  '多謝你！每個答案都能幫我們寫出你想看的內容。',
)
/**
 * One object shared by the four surveys, so a change to it reaches them all. It has to stay above
 * them, because a const cannot be read before its line has run.
 */
const closing: Question = { key: 'submit', type: 'Submit', title: thanks }

/**
 * The keys are the ids of the posts of kind "survey": 137, 129, 119 and 109. The type promises a
 * list for any number, but post 140, for example, gives undefined, so check the result of a
 * lookup.
 */
export const surveys: Readonly<Record<number, readonly Question[]>> = {
  137: [
    {
      key: 'rested',
      type: 'RadioButton',
      required: true,
      label: localized('Do you wake up rested?', 'ตื่นมาแล้วสดชื่นไหม', '睡醒後精神飽滿嗎？'),
      items: [
        choice('yes', 'Yes, mostly', 'ส่วนใหญ่สดชื่น', '大多數日子都會'),
        choice('no', 'Not really', 'ไม่ค่อย', '不太會'),
      ],
      // Users who wake up rested skip the question about reasons for bad sleep.
      condition: [{ op: '=', key: 'yes', action: 'goto', goto: 3 }],
    },
    {
      key: 'reasons',
      type: 'Checkbox',
      label: localized('What keeps you awake?', 'อะไรทำให้คุณนอนไม่หลับ', '甚麼令你難以入睡？'),
      description: localized('Choose all that fit.', 'เลือกได้หลายข้อ', '可選多項。'),
      items: [
        choice('thoughts', 'Thoughts', 'คิดเรื่อยเปื่อย', '思前想後'),
        choice('noise', 'Noise or light', 'เสียงหรือแสง', '噪音或光線'),
        choice('phone', 'My phone', 'มือถือ', '手機'),
        choice('children', 'My children', 'ลูก ๆ', '孩子'),
      ],
    },
    {
      key: 'hours',
      type: 'Select',
      label: localized('How long do you sleep?', 'คุณนอนกี่ชั่วโมง', '你通常睡多久？'),
      items: [
        choice('less', 'Less than 6 hours', 'น้อยกว่า 6 ชั่วโมง', '少於 6 小時'),
        choice('normal', '6 to 8 hours', '6–8 ชั่วโมง', '6 至 8 小時'),
        choice('more', 'More than 8 hours', 'มากกว่า 8 ชั่วโมง', '多於 8 小時'),
      ],
    },
    {
      key: 'nap',
      type: 'Switch',
      label: localized('Do you take naps?', 'คุณงีบกลางวันไหม', '你會午睡嗎？'),
    },
    {
      key: 'wish',
      type: 'TextArea',
      label: localized(
        'What would you like to read about sleep?',
        'อยากอ่านเรื่องอะไรเกี่ยวกับการนอน',
        '你想看甚麼關於睡眠的內容？',
      ),
      placeholder: localized('A few words are enough', 'สั้น ๆ ก็พอ', '寫幾個字就可以'),
    },
    closing,
  ],
  129: [
    {
      key: 'dishes',
      type: 'Checkbox',
      label: localized('Which of these do you love?', 'ชอบเมนูไหนบ้าง', '以下哪些是你的最愛？'),
      items: [
        choice('noodles', 'Noodle soup', 'ก๋วยเตี๋ยว', '湯麵'),
        choice('rice', 'Rice dishes', 'ข้าวราดแกง', '飯類'),
        choice('salad', 'Salads', 'ยำและสลัด', '沙律'),
        choice('sweets', 'Sweets', 'ของหวาน', '甜品'),
      ],
    },
    {
      key: 'cook',
      type: 'Input',
      required: true,
      label: localized('Who cooks at your place?', 'ที่บ้านใครทำกับข้าว', '家中誰負責下廚？'),
      errorMessage: localized('A name will do', 'ใส่แค่ชื่อก็พอ', '寫個名字便可'),
    },
    closing,
  ],
  119: [
    {
      key: 'stars',
      type: 'RadioButton',
      required: true,
      label: localized('All in all, the new app is …', 'โดยรวมแล้ว แอปใหม่…', '整體而言，新版應用程式…'),
      items: [
        choice('great', 'great', 'ดีมาก', '很好'),
        choice('fine', 'fine', 'พอใช้', '還可以'),
        choice('bad', 'not for me', 'ยังไม่ใช่', '不適合我'),
      ],
    },
    {
      key: 'email',
      type: 'Email',
      label: localized('May we write back?', 'ให้เราตอบกลับได้ไหม', '可以回覆你嗎？'),
      placeholder: localized('Your email address', 'อีเมลของคุณ', '你的電郵地址'),
    },
    closing,
  ],
  109: [
    {
      key: 'reason',
      type: 'RadioButton',
      required: true,
      label: localized('What is it, mostly?', 'ส่วนใหญ่เป็นเพราะอะไร', '主要是甚麼原因？'),
      items: [
        choice('time', 'No time', 'ไม่มีเวลา', '沒有時間'),
        choice('wish', 'No wish', 'ไม่มีใจ', '沒有動力'),
        choice('company', 'No company', 'ไม่มีเพื่อน', '沒有伴'),
      ],
    },
    {
      key: 'last',
      type: 'Date',
      label: localized('When were you last out of breath?', 'ครั้งล่าสุดที่หอบคือเมื่อไร', '上次氣喘是何時？'),
    },
    closing,
  ],
}

/**
 * Must remain a function declaration: the surveys above call it while the module loads, which
 * works only because declarations are hoisted. As a const arrow function it would throw there.
 */
function choice(key: string, en: string, th: string, hk: string) {
  return { key, label: localized(en, th, hk) }
}
