import * as v from 'valibot'
import { carePackages } from '../../session/care_package'
import { bool, enumByKnownText, enumByName, type Infer, int, listOf, model, orNull, text, withDefault } from '../fields'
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
/** What a step does in addition to being shown. */
export type QuestionUserAction = keyof typeof questionUserActions

/** One step of the quiz: a screen to read, or a question. */
export const careQuizQuestionData = model({
  id: int,
  /** Only the answers of a QUESTION are sent. */
  screenType: enumByName(['FLASH', 'QUESTION']),
  userAction: enumByKnownText(questionUserActions),
  /** The entry of the quiz information that the answer fills. */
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
  /** Names this run of the quiz in all later calls. */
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

/** The personal result, which comes with the answer to the last step. */
export const careQuizSubmitData = model({
  quizSummary: model({
    title: text,
    personalizedTextTemplate: localized,
    packageDescription: localized,
    packageDescriptionEnd: localized,
    personalizedPackageName: text,
    /** Only its type counts: a reply with anything but a text is refused. */
    personalizedPackageCode: v.pipe(
      text,
      v.transform(() => null),
    ),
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

/** What somebody answered to one step: a text, one choice or several in their order. */
export interface CareQuizAnswer {
  readonly id: number
  readonly choiceIds?: readonly number[] | null
  readonly choiceId?: number | null
  readonly answer?: string | null
}

/** One choice travels as a list too. */
export function answerBody({ id, choiceIds, choiceId, answer }: CareQuizAnswer) {
  return { id, choiceId: choiceId == null ? (choiceIds ?? null) : [choiceId], answer: answer ?? null }
}
