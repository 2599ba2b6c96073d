import * as v from 'valibot'
import { anything, enumByName, type Infer, int, listOf, model, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

const careQuestionTypes = ['single', 'multiple', 'image'] as const
export type CareQuestionType = (typeof careQuestionTypes)[number]

/** Questions that the customer answers before a consultation. */
export const careQuestionnaireData = model({
  questions: listOf(
    model({
      question_id: int,
      question: text,
      type: enumByName(careQuestionTypes),
      /** The choice with the `key` "NONE_OF_THESE" excludes all other choices. */
      choices: listOf(model({ choice_id: int, text, img_src: text, key: text, ...eachIfReadable({ score: int }) })),
    }),
  ),
  ...eachIfReadable({ surveyId: int, surveyKey: text }),
})
export type CareQuestionnaireData = Infer<typeof careQuestionnaireData>
export type CareQuestionData = CareQuestionnaireData['questions'][number]
export type CareQuestionChoiceData = CareQuestionData['choices'][number]

export const careInformationAnswerData = v.pipe(
  model({ question_id: int, type: text, answer: anything, ...eachIfReadable({ question: localized }) }),
  v.transform((saved) => {
    // The form can only show one image.
    const hasImages = saved?.type === 'images' && Array.isArray(saved.answer) && saved.answer.length > 0
    return hasImages ? { ...saved, answer: saved.answer[0] as unknown } : saved
  }),
)
export type CareInformationAnswerData = Infer<typeof careInformationAnswerData>

export interface CareAnswerModel {
  readonly questionId: number
  readonly type?: CareQuestionType | null
  readonly choiceIds?: readonly number[] | null
  /** Image URL if `type` is "image". */
  readonly text?: string | null
}

export function careAnswerBody({ questionId, type = null, choiceIds = null, text = null }: CareAnswerModel) {
  const answer = { question_id: questionId, type, choice_id: choiceIds }
  return type === 'image' ? { ...answer, text: null, image_urls: [text] } : { ...answer, text }
}
