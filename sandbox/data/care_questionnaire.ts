/*
 * Provides the questionnaire before a consultation, and the questions and answers about a member's
 * health. `question` and `choice` only shape the entries; the ids are added afterwards from the
 * position in each list. Reordering or inserting entries therefore changes ids that stored answers
 * may refer to.
 */
import { type Localized, localized } from './localized'

/**
 * Shared by two questions. The mapping below copies it before adding the id, so it gets
 * `choice_id` 6 in one and 4 in the other. It must be defined before `careQuestionnaire`, which
 * reads it at load.
 */
const none = {
  text: localized('None of these', 'ไม่มีข้อไหนเลย', '以上皆非'),
  picture: 'none',
  key: 'NONE_OF_THESE',
}

/**
 * Questions count from 301, choices from 1 and scores from 0. The third choice, `awake`, thus has
 * `choice_id` 3 and score 2.
 */
export const careQuestionnaire = {
  surveyId: 12,
  surveyKey: 'PRE_CONSULTATION',
  questions: [
    question('single', localized('How well do you sleep?', 'ช่วงนี้หลับดีไหม', '你最近睡得好嗎？'), [
      choice('sound-sleep', localized('Right through the night', 'หลับยาวถึงเช้า', '一覺到天亮')),
      choice('waking-up', localized('I wake up at night', 'ตื่นกลางดึก', '半夜會醒')),
      choice('awake', localized('I can’t fall asleep', 'หลับยาก', '難以入睡')),
    ]),
    question('multiple', localized('What bothers you often?', 'มีอาการไหนบ่อยๆ บ้าง', '你經常有哪些不適？'), [
      choice('tired', localized('Tiredness', 'เหนื่อยล้า', '疲倦')),
      choice('headache', localized('Headaches', 'ปวดหัว', '頭痛')),
      choice('bloated', localized('A bloated stomach', 'ท้องอืด', '胃脹')),
      choice('stress', localized('Stress', 'เครียด', '壓力')),
      choice('sore', localized('Sore muscles', 'ปวดเมื่อยกล้ามเนื้อ', '肌肉痠痛')),
      none,
    ]),
    question('single', localized('How much water do you drink a day?', 'ดื่มน้ำวันละเท่าไหร่', '你每天喝多少水？'), [
      choice('few-glasses', localized('Up to 4 glasses', 'ไม่เกิน 4 แก้ว', '4 杯或以下')),
      choice('some-glasses', localized('5 to 8 glasses', '5–8 แก้ว', '5 至 8 杯')),
      choice('many-glasses', localized('More than 8 glasses', 'มากกว่า 8 แก้ว', '多於 8 杯')),
    ]),
    question('multiple', localized('What runs in your family?', 'คนในครอบครัวเป็นโรคไหนบ้าง', '你的家人有哪些疾病？'), [
      choice('sugar', localized('Diabetes', 'เบาหวาน', '糖尿病')),
      choice('pressure', localized('High blood pressure', 'ความดันโลหิตสูง', '高血壓')),
      choice('heart', localized('Heart disease', 'โรคหัวใจ', '心臟病')),
      none,
    ]),
  ].map(({ choices, ...about }, index) => ({
    ...about,
    question_id: 301 + index,
    choices: choices.map((item, position) => ({ ...item, choice_id: position + 1, score: position })),
  })),
}

/**
 * Keys start at 1, in the order of the list: `Sex` is 6 and `Height` is 9.
 */
export const informationQuestions = new Map(
  [
    localized('Chronic illnesses', 'โรคประจำตัว', '長期病患'),
    localized('Regular medication', 'ยาที่ทานประจำ', '定期服用的藥物'),
    localized('Regular supplements', 'อาหารเสริมที่ทานประจำ', '定期服用的營養補充品'),
    localized('Allergies', 'ประวัติการแพ้', '過敏'),
    localized('Health concerns', 'ปัญหาสุขภาพที่กังวล', '健康問題'),
    localized('Sex', 'เพศ', '性別'),
    localized('Age', 'อายุ', '年齡'),
    localized('Weight', 'น้ำหนัก', '體重'),
    localized('Height', 'ส่วนสูง', '身高'),
    localized('Waist', 'รอบเอว', '腰圍'),
    localized('Health report', 'ผลตรวจสุขภาพ', '體檢報告'),
  ].map((text, index) => [index + 1, text]),
)

interface InformationAnswer {
  readonly question_id: number
  /**
   * Undefined if no question has the id, because it comes from a lookup in the map.
   */
  readonly question: Localized | undefined
  readonly type: string
  /**
   * A string for a text answer, a list of numbers for a chosen one.
   */
  readonly answer: unknown
}

/**
 * Answers match the questions by position, so a gap would shift all later ones. There are ten
 * answers to eleven questions: the last, the health report, has none. Only `[2]`, for `Sex`, is
 * not a string and becomes `single`; even the age is text. Profile 2007 is the subscriber in
 * `care_members`.
 */
export const healthInformation: readonly (readonly [profileId: number, answers: readonly InformationAnswer[]])[] = [
  [
    2007,
    ['Migraine', 'None', 'Vitamin C', 'Shrimp', 'I wake up tired', [2], '46', '55', '158', '72'].map(
      (answer, index) => ({
        question_id: index + 1,
        question: informationQuestions.get(index + 1),
        type: typeof answer === 'string' ? 'text' : 'single',
        answer,
      }),
    ),
  ],
]

function question(
  type: 'single' | 'multiple',
  text: Localized,
  choices: { text: Localized; picture: string; key: string | null }[],
) {
  return { type, text, choices }
}

/**
 * The key is null here; only `none` has one, which tells it apart from ordinary choices.
 */
function choice(picture: string, text: Localized) {
  return { text, picture, key: null }
}
