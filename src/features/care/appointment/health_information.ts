import { type Account, ageOf } from '../../../api/accounts/account'
import type { CareAnswerModel, CareInformationAnswerData } from '../../../api/care/questionnaire'
import type { Rule, ValidationError } from '../../../ui/inputs/input'
import { parseNumber } from '../../../ui/inputs/person_form'

const questionIds = {
  congenitalDisease: 1,
  regularMedication: 2,
  regularDietary: 3,
  allergy: 4,
  healthProblems: 5,
  gender: 6,
  age: 7,
  weight: 8,
  height: 9,
  waist: 10,
} as const
/** The form does not show the saved picture. It submits the picture again, so that the server keeps the picture. */
const PICTURE_QUESTION_ID = 11

export type HealthQuestion = keyof typeof questionIds
const questions = Object.keys(questionIds) as HealthQuestion[]

export type AppointmentInformationInput = Readonly<Record<HealthQuestion, string>>

export const emptyForm = formOf(() => '')

const rules: Partial<Record<HealthQuestion, Rule>> = {
  gender: (gender) => (gender ? null : 'validation.genderRequired'),
  age: numberBetween(0, 120, 'validation.ageRequired', 'validation.ageInvalid'),
  // Consultations have a lower limit than profiles, which accept up to 240 kg.
  weight: numberBetween(1, 200, 'validation.weightRequired', 'validation.weightInvalid'),
  height: numberBetween(1, 240, 'validation.heightRequired', 'validation.heightInvalid'),
}

export const errorIn = (form: AppointmentInformationInput, question: HealthQuestion): ValidationError | null =>
  rules[question]?.(form[question]) ?? null

export const isComplete = (form: AppointmentInformationInput): boolean =>
  questions.every((question) => errorIn(form, question) === null)

/** The server uses the choice IDs 1, 2 and 3, in this order. */
const genders = ['male', 'female', 'none']

/** Fills the form with the saved answers and with data from the account. */
export function prefilledForm(
  savedAnswers: readonly CareInformationAnswerData[],
  account: Account | null,
  gender: string | null,
): AppointmentInformationInput {
  const number = (question: HealthQuestion) => parseNumber(answerIn(savedAnswers, questionIds[question]))
  return {
    ...formOf((question) => answerIn(savedAnswers, questionIds[question])),
    gender: genders.find((name) => name === gender?.toLowerCase()) ?? 'none',
    age: account?.birthDate ? `${ageOf(account.birthDate)}` : '',
    weight: `${number('weight') || account?.weight || ''}`,
    height: `${number('height') || account?.height || ''}`,
    waist: `${number('waist') || ''}`,
  }
}

export const pictureIn = (savedAnswers: readonly CareInformationAnswerData[]): string =>
  answerIn(savedAnswers, PICTURE_QUESTION_ID)

export function answersOf(form: AppointmentInformationInput, picture: string): CareAnswerModel[] {
  const answers = questions.map((question): CareAnswerModel => {
    const questionId = questionIds[question]
    const text = form[question]
    if (question === 'gender') return { questionId, type: 'single', choiceIds: [genders.indexOf(text) + 1] }
    const isNumber = questionId > questionIds.gender
    // If the waist size is missing, the server expects the text "null".
    return { questionId, text: isNumber ? `${parseNumber(text)}` : text }
  })
  return picture ? [...answers, { questionId: PICTURE_QUESTION_ID, type: 'image', text: picture }] : answers
}

function answerIn(savedAnswers: readonly CareInformationAnswerData[], id: number): string {
  const answer = savedAnswers.find(({ question_id }) => question_id === id)?.answer
  return typeof answer === 'string' || typeof answer === 'number' ? `${answer}` : ''
}

function formOf(answer: (question: HealthQuestion) => string): AppointmentInformationInput {
  return Object.fromEntries(questions.map((question) => [question, answer(question)])) as AppointmentInformationInput
}

function numberBetween(
  minimum: number,
  maximum: number,
  missingError: ValidationError,
  rangeError: ValidationError,
): Rule {
  return (text) => {
    const number = parseNumber(text)
    if (number === null) return missingError
    return number < minimum || number > maximum ? rangeError : null
  }
}
