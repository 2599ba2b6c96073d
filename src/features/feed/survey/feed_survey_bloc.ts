import type { FeedSurveyFormConditionData, FeedSurveyFormData, FeedSurveyFormItemData } from '../../../api/news/post'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { Email } from '../../../ui/inputs/inputs'
import { type FeedItemBloc, FeedItemSurveyAnswerChanged } from '../feed_item/feed_item_bloc'

/** `question` includes the user's answer. */
export class FeedSurveyQuestionEdited extends EventOf<FeedSurveyBloc, { question: FeedSurveyFormData }> {}
export class FeedSurveyNextPressed extends EventOf<FeedSurveyBloc> {}
export class FeedSurveyBackPressed extends EventOf<FeedSurveyBloc> {}

export interface SurveyFormSettings {
  readonly title?: string | null
  readonly description?: string | null
  /** If true, answers are validated while the user types. */
  readonly autoValidated?: boolean
}

export type FeedSurveyState = {
  /** The questions with the user's answers. */
  readonly questions: readonly FeedSurveyFormData[]
  /** Index of the visible question, or `questions.length` on the closing page. */
  readonly index: number
  /** Indexes of the questions that the user has already answered. */
  readonly history: readonly number[]
  readonly answerError: 'empty' | 'email' | null
}

/** Shows one question at a time. `FeedItemBloc` sends the answers. */
export class FeedSurveyBloc extends Bloc<FeedSurveyState> {
  constructor(
    surveyForm: readonly FeedSurveyFormData[],
    private readonly post: FeedItemBloc,
    readonly form: SurveyFormSettings = {},
  ) {
    super({ questions: questionsIn(surveyForm), index: 0, history: [], answerError: null })
    this.on(FeedSurveyQuestionEdited, ({ question }, emit) => {
      const { questions, index } = this.state
      emit({
        questions: questions.map((other, position) => (position === index ? question : other)),
        answerError: form.autoValidated ? errorIn(question, index === 0) : null,
      })
    })
    this.on(FeedSurveyNextPressed, this.onNext)
    this.on(FeedSurveyBackPressed, (_, emit) => {
      const { history, index } = this.state
      emit({ index: history.at(-1) ?? index, history: history.slice(0, -1), answerError: null })
    })
  }

  private onNext(_: FeedSurveyNextPressed, emit: Emit<FeedSurveyState>) {
    const { questions, index, history } = this.state
    const question = questions[index]
    if (!question || !canContinue(question)) return
    const answerError = errorIn(question, index === 0)
    if (answerError) return emit({ answerError })
    this.post.add(new FeedItemSurveyAnswerChanged({ question }))
    emit({ index: indexAfter(question, index, questions.length), history: [...history, index] })
  }
}

export const canContinue = ({ type, value, items }: FeedSurveyFormData): boolean =>
  type !== 'RadioButton' || value !== null || items.length === 0

/** Checks or unchecks an item, and sets `value` to the indexes of all checked items. */
export function withToggledItem(question: FeedSurveyFormData, toggled: FeedSurveyFormItemData): FeedSurveyFormData {
  const { items, value } = question
  const index = items.indexOf(toggled)
  const isChecked = toggled.value !== true
  const checked: unknown[] = Array.isArray(value)
    ? value
    : items.flatMap((item, position) => (item.value === true ? [position] : []))
  return {
    ...question,
    items: items.with(index, { ...toggled, value: isChecked }),
    value: isChecked ? [...checked, index] : checked.filter((other) => other !== index),
  }
}

/** Returns the last item of the form if it is a closing page and not a question. */
export const closingPageOf = (surveyForm: readonly FeedSurveyFormData[]): FeedSurveyFormData | undefined =>
  surveyForm.at(-1)?.type === 'Submit' ? surveyForm.at(-1) : undefined

const questionsIn = (surveyForm: readonly FeedSurveyFormData[]): readonly FeedSurveyFormData[] =>
  closingPageOf(surveyForm) ? surveyForm.slice(0, -1) : surveyForm

const textTypes: readonly unknown[] = ['Input', 'TextInput', 'Email', 'Password', 'TextArea']

export const isText = ({ type }: FeedSurveyFormData): boolean => textTypes.includes(type)

/** Unlike other forms, surveys reject domains without a dot, such as "mali@velmor". */
const isEmail = (text: string): boolean => Email.dirty(text).error === null && /@.+\./.test(text)

/**
 * Returns null if the answer is valid. A question needs an answer if it is `required`, or if it is the first question
 * and the server has sent an `errorMessage` for it.
 */
function errorIn(question: FeedSurveyFormData, isFirst: boolean): FeedSurveyState['answerError'] {
  if (!isText(question)) return null
  const { type, value, required, errorMessage } = question
  if (!value) return required || (isFirst && errorMessage) ? 'empty' : null
  return type === 'Email' && !isEmail(String(value)) ? 'email' : null
}

/** Returns the index of the next question. Some answers skip questions. */
function indexAfter(question: FeedSurveyFormData, index: number, closingIndex: number): number {
  for (const condition of question.condition) {
    if (!isMatch(condition, question)) continue
    if (condition.action === 'submit') return closingIndex
    const next = condition.action === 'goto' && condition.goto !== null ? condition.goto - 1 : -1
    if (next >= 0 && next <= closingIndex) return next
  }
  return index + 1
}

function isMatch({ op, key }: FeedSurveyFormConditionData, { type, value, items }: FeedSurveyFormData): boolean {
  const choice =
    type === 'Checkbox' ? items.find((item) => item.key === key) : items.find((item) => `${item.value}` === `${value}`)
  if (type === 'Checkbox' && !choice) return false
  const isChosen = type === 'Checkbox' ? choice?.value === true : choice?.key === key
  return op === '=' ? isChosen : op === '!=' && !isChosen
}
