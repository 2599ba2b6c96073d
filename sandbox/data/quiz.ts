/*
 * Builds the texts and settings of a health quiz in three languages, together with the screens for
 * people who leave it early. The steps are written as plain objects under a name, and withIds
 * turns that name and the position into an id, an order and a picture path, so the sequence of
 * keys is the sequence of the quiz. The goals list feeds the choices of one step. All of it is
 * computed once, when the module loads, so constants must stand above the code that reads them,
 * while the helper functions may stay at the bottom because function declarations are hoisted.
 */
import { type Localized, localized } from './localized'

/**
 * The id of a goal becomes the choiceId in the goals step below, so renumbering here also
 * renumbers the answers there. The blend stays in this list and isn't copied into the choices.
 */
export const healthGoals = [
  goal(1, 'Sleep well', 'หลับสบายขึ้น', '睡得更好', 'Deep Rest'),
  goal(2, 'More energy', 'มีพลังมากขึ้น', '更有精力', 'Bright Day'),
  goal(3, 'Strong immunity', 'ภูมิคุ้มกันแข็งแรง', '增強免疫力', 'Daily Shield'),
  goal(4, 'Healthy skin', 'ผิวสุขภาพดี', '健康皮膚', 'Inner Glow'),
  goal(5, 'Calm and focus', 'ใจสงบ มีสมาธิ', '平靜專注', 'Clear Mind'),
  goal(6, 'Good digestion', 'ระบบย่อยดี', '消化良好', 'Happy Gut'),
  goal(7, 'Weight in balance', 'น้ำหนักสมดุล', '體重均衡', 'Steady Balance'),
  goal(8, 'Strong bones', 'กระดูกแข็งแรง', '強健骨骼', 'Solid Frame'),
]

/**
 * These numbers are plain literals: editing the steps or the goals doesn't change them.
 */
export const quizVersion = { quizId: 1, version: 4, healthGoalsVersion: 2 }

/** Members skip these questions, because the server already knows the answers. */
const newcomersOnly = { canExistingMemberSkip: true }
/**
 * Besides the flash screens, this marks the questions about goals, their order, sleep and
 * exercise, which members are asked too.
 */
const everyone = { canExistingMemberSkip: false }

/**
 * Key order matters here. The greeting contains $name, so it follows the step that sets that
 * variable, and the sorting step follows the one where the goals are picked. Keys must not look
 * like whole numbers, because JavaScript lists such keys first, whatever their place in the
 * literal. The $name sits in ordinary quotes, so it stays in the text as it is and needs to be
 * kept in all three languages.
 */
const steps = {
  welcome: {
    ...everyone,
    screenType: 'FLASH',
    quizTitle: localized(
      'Let’s find out what your body is asking for',
      'มาดูกันว่าร่างกายคุณกำลังต้องการอะไร',
      '一起看看你的身體需要甚麼',
    ),
    quizHelperText: localized('It takes about two minutes.', 'ใช้เวลาประมาณ 2 นาที', '大約需時兩分鐘。'),
    quizBtnText: localized('Let’s go', 'เริ่มเลย', '開始'),
  },
  name: {
    ...newcomersOnly,
    screenType: 'QUESTION',
    userAction: 'set-variable',
    variable: 'name',
    quizType: 'single-text-answer',
    inputType: 'text',
    quizTitle: localized('What may we call you?', 'ให้เราเรียกคุณว่าอะไรดี', '我們可以怎樣稱呼你？'),
  },
  greeting: {
    ...everyone,
    screenType: 'FLASH',
    greetingTitle: localized('Nice to meet you, $name!', 'ยินดีที่ได้รู้จัก คุณ$name', '很高興認識你，$name！'),
    quizTitle2: localized(
      'A few questions about you come first.',
      'ขอถามเรื่องของคุณสักเล็กน้อยก่อนนะ',
      '先來幾條關於你的問題。',
    ),
    quizBtnText: localized('Continue', 'ต่อไป', '繼續'),
  },
  gender: {
    ...newcomersOnly,
    screenType: 'QUESTION',
    userAction: 'set-variable',
    variable: 'gender',
    quizType: 'single-select-answer',
    quizTitle: localized('What is your sex at birth?', 'เพศกำเนิดของคุณคืออะไร', '你出生時的性別是？'),
    quizChoices: [
      choice(1, localized('Male', 'ชาย', '男'), 'male'),
      choice(2, localized('Female', 'หญิง', '女'), 'female'),
      choice(3, localized('I’d rather not say', 'ไม่ระบุ', '不願透露'), 'none'),
    ],
  },
  birthday: {
    ...newcomersOnly,
    screenType: 'QUESTION',
    userAction: 'set-variable',
    variable: 'birthDate',
    quizType: 'single-text-answer',
    inputType: 'date',
    quizTitle: localized('When were you born?', 'คุณเกิดวันไหน', '你的出生日期是？'),
  },
  goals: {
    ...everyone,
    screenType: 'QUESTION',
    userAction: 'select-health-goals',
    quizType: 'multiple-select-answer',
    quizTitle: localized('What would you like to feel better about?', 'อยากดูแลเรื่องไหนเป็นพิเศษ', '你想改善哪方面？'),
    quizHelperText: localized('Choose up to three.', 'เลือกได้สูงสุด 3 ข้อ', '最多選三項。'),
    quizBtnText: localized('Continue', 'ต่อไป', '繼續'),
    maxChoice: 3,
    quizChoices: healthGoals.map(({ id, name }) => choice(id, name)),
  },
  order: {
    ...everyone,
    screenType: 'QUESTION',
    userAction: 'order-selected-answer',
    quizType: 'sorting-answer',
    quizTitle: localized('Which matters most to you?', 'เรื่องไหนสำคัญกับคุณที่สุด', '哪一項對你最重要？'),
    quizHelperText: localized(
      'Drag the most important one to the top.',
      'ลากข้อที่สำคัญที่สุดไว้บนสุด',
      '把最重要的拖到最上面。',
    ),
    quizBtnText: localized('Continue', 'ต่อไป', '繼續'),
  },
  sleep: {
    ...everyone,
    screenType: 'QUESTION',
    quizType: 'single-select-answer',
    quizTitle: localized('How many hours do you sleep?', 'ปกติคุณนอนกี่ชั่วโมง', '你通常睡多少小時？'),
    quizChoices: [
      choice(1, localized('Less than 6', 'น้อยกว่า 6', '少於 6 小時')),
      choice(2, localized('6 to 8', '6 ถึง 8', '6 至 8 小時')),
      choice(3, localized('More than 8', 'มากกว่า 8', '多於 8 小時')),
    ],
  },
  exercise: {
    ...everyone,
    screenType: 'QUESTION',
    quizType: 'single-select-answer',
    quizTitle: localized('How often do you exercise?', 'คุณออกกำลังกายบ่อยแค่ไหน', '你多久運動一次？'),
    quizChoices: [
      choice(1, localized('Hardly ever', 'แทบไม่ได้ออกเลย', '很少')),
      choice(2, localized('Once or twice a week', 'สัปดาห์ละ 1–2 ครั้ง', '每星期一至兩次')),
      choice(3, localized('Three times or more', 'สัปดาห์ละ 3 ครั้งขึ้นไป', '每星期三次或以上')),
    ],
  },
  email: {
    ...newcomersOnly,
    screenType: 'QUESTION',
    userAction: 'validate-email',
    variable: 'email',
    quizType: 'single-text-answer',
    inputType: 'email',
    quizTitle: localized('Where may we send your result?', 'ให้เราส่งผลไปที่อีเมลไหน', '你想用哪個電郵收取結果？'),
    PDPAText: localized(
      'We use your email for your result only, and never pass it on.',
      'เราใช้อีเมลของคุณเพื่อส่งผลเท่านั้น และไม่ส่งต่อให้ใคร',
      '你的電郵只會用來發送結果，絕不轉交他人。',
    ),
  },
  result: {
    ...everyone,
    screenType: 'FLASH',
    userAction: 'get-summarize',
    quizImageUrl: '/cdn/animations/habits.json',
    quizTitle: localized('That’s all, thank you!', 'เรียบร้อย ขอบคุณมาก', '完成了，謝謝你！'),
    quizBtnText: localized('See my result', 'ดูผลของฉัน', '查看我的結果'),
  },
}

/**
 * Ids run from 100 for welcome to 110 for result. Inserting a step in the middle shifts the id and
 * the order of those after it. More than 100 steps would run into the feedback ids, which start at
 * 200.
 */
export const quizSteps = withIds(100, steps)

/**
 * The spreads below are shallow, so the three feedback steps share this one quizChoices array, and
 * changing it in place through one step would change the others.
 */
const obstacleQuestion = {
  quizTitle: localized('What keeps you from going on?', 'อะไรทำให้คุณยังไม่ไปต่อ', '是甚麼令你暫時停下？'),
  quizBtnText: localized('Send', 'ส่ง', '送出'),
  quizChoices: [
    choice(1, localized('I am just looking around', 'แค่แวะมาดู', '只是看看')),
    choice(2, localized('It costs too much', 'ราคาสูงไป', '價錢太貴')),
    choice(3, localized('I want to ask my doctor first', 'อยากถามหมอก่อน', '想先問醫生')),
  ],
}

/** Users get one of these questions when they leave the quiz early. */
export const feedbackSteps = withIds(200, {
  single: { ...obstacleQuestion, screenType: 'QUESTION', quizType: 'single-select-answer' },
  multiple: { ...obstacleQuestion, screenType: 'QUESTION', quizType: 'multiple-select-answer' },
  sorting: { ...obstacleQuestion, screenType: 'QUESTION', quizType: 'sorting-answer' },
})

/**
 * This doesn't go through withIds, so it has no id or order and has to spell out its own picture
 * path.
 */
export const goodbyeScreen = {
  imageUrl: '/cdn/quiz/goodbye.svg',
  message: localized(
    'Thank you, $name. We are here whenever you are ready.',
    'ขอบคุณนะ คุณ$name พร้อมเมื่อไหร่ก็กลับมาได้เสมอ',
    '謝謝你，$name。準備好的時候隨時回來。',
  ),
  quizBtnText: localized('Back to the start', 'กลับไปหน้าแรก', '返回開始'),
  signatureText: 'Velmor Care',
}

/**
 * The texts go in the order English, Thai, Chinese. They are all strings, so the compiler won't
 * notice if two are swapped.
 */
function goal(id: number, en: string, th: string, hk: string, blend: string) {
  return { id, name: localized(en, th, hk), blend }
}

/**
 * Ids count from firstId, while order counts from 1: with firstId 100, the third key gets id 102
 * and order 3.
 */
function withIds<Name extends string, Step extends object>(firstId: number, stepsByName: Readonly<Record<Name, Step>>) {
  // The step is spread last, so its own fields win over the defaults above it. That is how result
  // keeps its animation instead of getting /cdn/quiz/result.svg. minChoice depends on whether the
  // key quizChoices is present, not on how many choices it holds: gender gets 1, but the sorting
  // step has no such key and gets null.
  const entries = Object.entries<Step>(stepsByName).map(([name, step], index) => [
    name,
    {
      id: firstId + index,
      order: index + 1,
      minChoice: 'quizChoices' in step ? 1 : null,
      shouldSkip: false,
      quizImageUrl: `/cdn/quiz/${name}.svg`,
      ...step,
    },
  ])
  // Object.fromEntries forgets which names went in, so the cast restores them. It promises only
  // the id on top of the step's own type: order, minChoice, shouldSkip and a default quizImageUrl
  // exist at run time without the cast declaring them.
  return Object.fromEntries(entries) as Readonly<Record<Name, { readonly id: number } & Step>>
}

/**
 * Title and body are the same object, not two copies. The key is null unless given, as it is for
 * the gender choices.
 */
function choice(choiceId: number, name: Localized, choiceKey: string | null = null) {
  return { choiceId, choiceTitle: name, choiceBody: name, choiceKey }
}
