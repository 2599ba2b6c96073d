import * as v from 'valibot'
import { anything, enumByName, type Infer, int, listOf, model, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

/** The answer is one choice, several, or the address of a picture. */
const careQuestionTypes = ['single', 'multiple', 'image'] as const
export type CareQuestionType = (typeof careQuestionTypes)[number]

/** What the doctor wants to know before a consultation, in the language that was asked for. */
export const careQuestionnaireData = model({
  questions: listOf(
    model({
      question_id: int,
      question: text,
      type: enumByName(careQuestionTypes),
      /** "NONE_OF_THESE" as the key of a choice rules out all others. */
      choices: listOf(model({ choice_id: int, text, img_src: text, key: text, ...eachIfReadable({ score: int }) })),
    }),
  ),
  ...eachIfReadable({ surveyId: int, surveyKey: text }),
})
export type CareQuestionnaireData = Infer<typeof careQuestionnaireData>
export type CareQuestionData = CareQuestionnaireData['questions'][number]
export type CareQuestionChoiceData = CareQuestionData['choices'][number]

/** What somebody last wrote into the health information form. */
export const careInformationAnswerData = v.pipe(
  model({ question_id: int, type: text, answer: anything, ...eachIfReadable({ question: localized }) }),
  v.transform((found) => {
    // The form has room for one picture.
    const isPicture = found?.type === 'images' && Array.isArray(found.answer) && found.answer.length > 0
    return isPicture ? { ...found, answer: found.answer[0] as unknown } : found
  }),
)
export type CareInformationAnswerData = Infer<typeof careInformationAnswerData>

/** An answer in the health information form or the questionnaire. */
export interface CareAnswerModel {
  readonly questionId: number
  readonly type?: CareQuestionType | null
  readonly choiceIds?: readonly number[] | null
  /** Of a picture, its address. */
  readonly text?: string | null
}

export function careAnswerBody({ questionId, type = null, choiceIds = null, text = null }: CareAnswerModel) {
  const answer = { question_id: questionId, type, choice_id: choiceIds }
  return type === 'image' ? { ...answer, text: null, image_urls: [text] } : { ...answer, text }
}
