import type { QuizInfo } from '../../../api/care/care_repository'
import type { CareQuizAnswer, CareQuizQuestionData } from '../../../api/care/quiz'

type Steps = readonly CareQuizQuestionData[]
type Answers = readonly CareQuizAnswer[]

/** Removes steps that the user does not need, for example because the answers are already in the account. */
export function stepsFor(steps: Steps, isMember: boolean): Steps {
  return steps.filter(
    ({ shouldSkip, canExistingMemberSkip }) => !shouldSkip && (!isMember || canExistingMemberSkip === false),
  )
}

export const answerTo = (step: CareQuizQuestionData | undefined, answers: Answers): CareQuizAnswer | undefined =>
  step && answers.find(({ id }) => id === step.id)

export function withAnswer(answers: Answers, answer: CareQuizAnswer): Answers {
  const isSameStep = ({ id }: CareQuizAnswer) => id === answer.id
  return answers.some(isSameStep) ? answers.map((other) => (isSameStep(other) ? answer : other)) : [...answers, answer]
}

/** Returns the personal data in the answer, such as `{ name: 'Mali' }`. */
export function infoFrom({ variable, quizChoices }: CareQuizQuestionData, answer?: CareQuizAnswer): QuizInfo {
  if (!variable || !answer) return {}
  const chosen = quizChoices?.find(({ choiceId }) => choiceId !== null && choiceId === answer.choiceId)
  const text = answer.answer || chosen?.choiceKey
  return text ? { [variable]: text } : {}
}

/**
 * Returns the step in which the user sorts health goals. It only contains the goals that the user has selected in an
 * earlier step.
 */
export function withChosenGoals(step: CareQuizQuestionData, allSteps: Steps, answers: Answers): CareQuizQuestionData {
  const goals = allSteps.find(({ userAction }) => userAction === 'selectHealthGoals')
  if (!goals) return step
  const chosen = answerTo(goals, answers)?.choiceIds ?? []
  const quizChoices = chosen.flatMap((id) => goals.quizChoices?.find(({ choiceId }) => choiceId === id) ?? [])
  return { ...step, quizChoices }
}
