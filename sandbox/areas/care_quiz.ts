import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import * as v from 'valibot'
import type { Language } from '../../src/core/language'
import { localized, textIn } from '../data/localized'
import { feedbackSteps, goodbyeScreen, healthGoals, quizSteps, quizVersion } from '../data/quiz'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { memberOf, memberWith } from '../world/accounts'
import { change } from '../world/changes'
import { ownProfile } from '../world/profiles'
import { resettableState } from '../world/resettable_state'

const info = v.record(v.string(), v.string())
const answerList = v.array(
  v.object({ id: v.number(), choiceId: v.nullable(v.array(v.number())), answer: v.nullable(v.string()) }),
)
const answeredQuiz = v.object({
  quizLogKey: v.string(),
  healthGoalsVersion: v.literal(quizVersion.healthGoalsVersion),
  profileId: v.nullable(v.number()),
  questions: v.nullable(answerList),
  userAction: v.nullable(v.string()),
  info,
  feedbackQuestion: v.array(v.unknown()),
  version: v.literal(quizVersion.version),
})

type Answers = v.InferOutput<typeof answerList>
type StepName = keyof typeof quizSteps
type FeedbackName = keyof typeof feedbackSteps

const quizzes = resettableState(() => ({
  startedKeys: new Set<string>(),
  steps: Object.keys(quizSteps) as StepName[],
  feedback: 'single' as FeedbackName | null,
}))

export const calls = new Hono()
  .post('/api/care/quiz', (c) => {
    const quizLogKey = randomUUID()
    quizzes.startedKeys.add(quizLogKey)
    const questions = quizzes.steps.map((name) => quizSteps[name])
    const feedbackQuestion = quizzes.feedback ? [feedbackSteps[quizzes.feedback]] : []
    return success(c, { quizLogKey, ...quizVersion, questions, feedbackQuestion, goodbyeScreen })
  })
  .patch('/api/care/quiz', async (c) => {
    const { quizLogKey, profileId, questions, userAction } = await bodyOf(c, answeredQuiz)
    checkQuiz(quizLogKey)
    const answers = questions ?? []
    if (!isDone(answers, userAction)) return success(c, { quizSummary: null })
    if (profileId !== null) ownProfile(memberOf(c), profileId).isQuizDone = true
    return success(c, { quizSummary: summaryOf(answers, requestLanguage(c)) })
  })
  .post('/api/care/quiz/validate-info', async (c) => {
    const quiz = await bodyOf(c, v.object({ quizLogKey: v.string(), info }))
    checkQuiz(quiz.quizLogKey)
    return success(c, { isValidInfo: memberWith(quiz.info.email ?? '') === undefined })
  })

export const changes = {
  careQuizSteps: change(v.array(v.picklist(Object.keys(quizSteps) as StepName[])), (names) => {
    quizzes.steps = names
  }),
  /** Type of the question that users get when they leave the quiz early. Null for no question. */
  careQuizFeedback: change(v.nullable(v.picklist(Object.keys(feedbackSteps) as FeedbackName[])), (name) => {
    quizzes.feedback = name
  }),
}

export function checkQuiz(quizLogKey: string): void {
  if (!quizzes.startedKeys.has(quizLogKey)) throw new RefusedCall('QUIZ_NOT_FOUND', 'Please start the quiz again.')
}

function isDone(answers: Answers, userAction: string | null): boolean {
  const last = quizzes.steps.at(-1)
  const hasRequestedResult = userAction === 'get-summarize'
  if (last === 'result' || !last) return hasRequestedResult
  const hasAnsweredLastQuestion = answers.some(({ id }) => id === quizSteps[last].id)
  return hasAnsweredLastQuestion
}

function summaryOf(answers: Answers, language: Language) {
  const answerTo = (step: StepName) => answers.find(({ id }) => id === quizSteps[step].id)?.choiceId
  const chosenGoalIds = answerTo('order') ?? answerTo('goals') ?? []
  const goals = chosenGoalIds.flatMap((id) => healthGoals.find((goal) => goal.id === id) ?? [])
  return {
    title: textIn(language, localized('Your personal blend', 'สูตรเฉพาะของคุณ', '你的專屬配方')),
    personalizedTextTemplate: localized(
      'Going by your answers, this suits you best:',
      'จากคำตอบของคุณ สูตรที่เหมาะที่สุดคือ',
      '根據你的答案，最適合你的是：',
    ),
    personalizedPackage: `GOAL_${goals[0]?.id ?? 0}`,
    personalizedPackageCode: `BLEND-${goals[0]?.id ?? 0}`,
    packageImageUrl: '/cdn/care/dist/packages/care-all-packages.webp',
    recommendedPackageName: 'silver',
    recommendedPackageId: 2,
    personalizedPackageName: goals[0]?.blend ?? 'Daily Basics',
    packageDescription: localized(
      'Packed by day, so that you never have to think about it.',
      'แยกซองให้ทุกวัน หยิบทานได้เลยไม่ต้องคิด',
      '每日獨立包裝，無須費心。',
    ),
    packageDescriptionEnd: localized('is ready when you are.', 'พร้อมเมื่อคุณพร้อม', '隨時為你準備好。'),
    healthGoalRank: goals.map(({ name }, index) => ({ name, rank: 5 - index })),
  }
}
