import { carePackages } from '../../session/care_package'
import {
  bool,
  enumByKnownText,
  enumByName,
  type Infer,
  int,
  listOf,
  model,
  orNull,
  text,
  unused,
  withDefault,
} from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

export const questionUserActions = {
  setVariable: 'set-variable',
  validateEmail: 'validate-email',
  selectHealthGoals: 'select-health-goals',
  selectTheGoal: 'select-the-goal',
  orderSelectedAnswer: 'order-selected-answer',
  getSummarize: 'get-summarize',
} as const
/** Additional task at this step of the quiz, such as checking the email address. */
export type QuestionUserAction = keyof typeof questionUserActions

export const careQuizQuestionData = model({
  id: int,
  /** "FLASH" is a screen without a question. */
  screenType: enumByName(['FLASH', 'QUESTION']),
  userAction: enumByKnownText(questionUserActions),
  /** Name of the personal data that the question asks for, such as "email". */
  variable: text,
  quizType: enumByKnownText({
    singleTextAnswer: 'single-text-answer',
    singleSelectAnswer: 'single-select-answer',
    multipleSelectAnswer: 'multiple-select-answer',
    sortingAnswer: 'sorting-answer',
  }),
  inputType: enumByName(['text', 'email', 'date']),
  canExistingMemberSkip: bool,
  shouldSkip: withDefault(bool, false),
  greetingTitle: localized,
  quizTitle: localized,
  quizTitle2: localized,
  quizHelperText: localized,
  PDPAText: localized,
  quizImageUrl: text,
  quizBtnText: localized,
  quizChoices: orNull(
    listOf(
      model({ choiceId: int, choiceBody: localized, choiceKey: text, ...eachIfReadable({ choiceTitle: localized }) }),
    ),
  ),
  maxChoice: int,
  ...eachIfReadable({ order: int, minChoice: int }),
})
export type CareQuizQuestionData = Infer<typeof careQuizQuestionData>
export type CareQuizQuestionChoiceData = NonNullable<CareQuizQuestionData['quizChoices']>[number]

export const careQuizData = model({
  quizLogKey: text,
  healthGoalsVersion: int,
  version: int,
  questions: listOf(careQuizQuestionData),
  feedbackQuestion: listOf(careQuizQuestionData),
  goodbyeScreen: model({
    message: localized,
    quizBtnText: localized,
    signatureText: text,
    ...eachIfReadable({ imageUrl: text }),
  }),
  ...eachIfReadable({ quizId: int }),
})
export type CareQuizData = Infer<typeof careQuizData>

/** `quizSummary` is the personal result. It is null before the last step. */
export const careQuizSubmitData = model({
  quizSummary: model({
    title: text,
    personalizedTextTemplate: localized,
    packageDescription: localized,
    packageDescriptionEnd: localized,
    personalizedPackageName: text,
    personalizedPackageCode: unused(text),
    healthGoalRank: orNull(listOf(model({ name: localized, rank: int }))),
    ...eachIfReadable({
      personalizedPackage: text,
      packageImageUrl: text,
      recommendedPackageName: enumByName(carePackages),
      recommendedPackageId: int,
    }),
  }),
})
export type CareQuizSubmitData = Infer<typeof careQuizSubmitData>
export type CareQuizSubmitSummaryData = NonNullable<CareQuizSubmitData['quizSummary']>

export const careQuizValidateData = model({ isValidInfo: withDefault(bool, false) })
export type CareQuizValidateData = Infer<typeof careQuizValidateData>

/** Set only one of `choiceIds`, `choiceId` and `answer`, depending on the question. */
export interface CareQuizAnswer {
  readonly id: number
  readonly choiceIds?: readonly number[] | null
  readonly choiceId?: number | null
  readonly answer?: string | null
}

/** The server expects a list in `choiceId`, even for a single choice. */
export function answerBody({ id, choiceIds, choiceId, answer }: CareQuizAnswer) {
  return { id, choiceId: choiceId == null ? (choiceIds ?? null) : [choiceId], answer: answer ?? null }
}
