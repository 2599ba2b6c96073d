import { careQuizQuestionData } from '../../src/api/care/quiz'
import { readBody } from '../../src/api/reply'
import { CareQuizQuestion } from '../../src/features/care/quiz/care_quiz_question'
import { showConfirmEndingQuizModal } from '../../src/features/care/quiz/confirm_ending_quiz'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

const texts = (en: string, th: string, hk: string) => ({ EN: en, TH: th, zh_HK: hk })
const choices = [
  texts('Sleep well', 'หลับสบายขึ้น', '睡得更好'),
  texts('A stronger immune system, all year round', 'ภูมิคุ้มกันที่แข็งแรงขึ้นตลอดทั้งปี', '全年都有更強的免疫力'),
  texts('Calm and focus', 'ใจสงบ มีสมาธิ', '平靜專注'),
].map((choiceBody, index) => ({ choiceId: index + 1, choiceBody }))
const question = {
  id: 1,
  screenType: 'QUESTION',
  quizTitle: texts('What would you like to feel better about?', 'อยากดูแลเรื่องไหนเป็นพิเศษ', '你想改善哪方面？'),
  quizHelperText: texts('Choose what suits you.', 'เลือกที่ตรงกับคุณ', '選擇適合你的。'),
  quizChoices: choices,
}

function Step({
  choiceIds,
  ...changes
}: {
  readonly choiceIds?: readonly number[]
  readonly [field: string]: unknown
}) {
  return (
    <CareQuizQuestion
      question={readBody(careQuizQuestionData)({ ...question, ...changes })}
      answer={{ id: 1, choiceId: 2, choiceIds }}
      info={{ name: 'Phornthip Alexandra' }}
      onChanged={() => {}}
      onSubmitted={() => {}}
    />
  )
}

export const Quiz = () => <Opened by={() => push('/care/quiz')} />
export const Greeting = () => (
  <Step
    screenType="FLASH"
    greetingTitle={texts('Nice to meet you, $name!', 'ยินดีที่ได้รู้จัก คุณ$name', '很高興認識你，$name！')}
  />
)
export const SingleChoice = () => <Step quizType="single-select-answer" />
export const MultipleChoice = () => <Step quizType="multiple-select-answer" maxChoice={2} choiceIds={[1, 2]} />
export const Sorting = () => <Step quizType="sorting-answer" />
export const TypedAnswer = () => <Step quizType="single-text-answer" inputType="email" />
export const BirthDate = () => <Step quizType="single-text-answer" inputType="date" />
export const EndWithoutSaving = () => <Opened by={showConfirmEndingQuizModal} />
