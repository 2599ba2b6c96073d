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
/** Something that the app or the server must do at this step, such as checking the email address. */
export type QuestionUserAction = keyof typeof questionUserActions

export const careQuizQuestionData = model({
  id: int,
  /** "FLASH" is an information screen without an answer. */
  screenType: enumByName(['FLASH', 'QUESTION']),
  userAction: enumByKnownText(questionUserActions),
  /**
   * Name of the personal data that the question asks for, such as "email". The app sends the answer under this name in
   * `QuizInfo`.
   */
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
  /** Identifies this run of the quiz in later requests. */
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

/** Reply to the answers. `quizSummary` is the personal result and only present after the last step. */
export const careQuizSubmitData = model({
  quizSummary: model({
    title: text,
    personalizedTextTemplate: localized,
    packageDescription: localized,
    packageDescriptionEnd: localized,
    personalizedPackageName: text,
    /**
     * The app doesn't use this code and only checks its type. If the code is not a string, the whole reply is invalid.
     */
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

/**
 * Depending on the question, only one of `answer`, `choiceId` and `choiceIds` is set. If the user has to sort the
 * choices, `choiceIds` contains them in the chosen order.
 */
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
