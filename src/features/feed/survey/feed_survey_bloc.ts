import type { FeedSurveyFormConditionData, FeedSurveyFormData, FeedSurveyFormItemData } from '../../../api/news/post'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { type FeedItemBloc, FeedItemSurveyAnswerChanged } from '../feed_item/feed_item_bloc'

/** The question holds what the reader has entered so far. */
export class FeedSurveyQuestionEdited extends EventOf<FeedSurveyBloc, { question: FeedSurveyFormData }> {}
export class FeedSurveyNextPressed extends EventOf<FeedSurveyBloc> {}
export class FeedSurveyBackPressed extends EventOf<FeedSurveyBloc> {}

/** Settings for all questions of a form. */
export interface SurveyFormSettings {
  /** Title and description are shown above every question. */
  readonly title?: string | null
  readonly description?: string | null
  /** Validates answers while they are typed, not only on "next". */
  readonly autoValidated?: boolean
}

export type FeedSurveyState = {
  /** Each with its answer, also those that the reader has gone back from. */
  readonly questions: readonly FeedSurveyFormData[]
  /** Of the question on screen. The closing page comes after the last one. */
  readonly index: number
  /** The questions that have led here, the first one first. */
  readonly history: readonly number[]
  /** Why the reader can't go on with this answer. */
  readonly fault: 'empty' | 'email' | null
}

/** Leads through a survey, one question at a time. The answers go to its post, which sends them. */
export class FeedSurveyBloc extends Bloc<FeedSurveyState> {
  constructor(
    surveyForm: readonly FeedSurveyFormData[],
    private readonly post: FeedItemBloc,
    readonly form: SurveyFormSettings = {},
  ) {
    super({ questions: questionsIn(surveyForm), index: 0, history: [], fault: null })
    this.on(FeedSurveyQuestionEdited, ({ question }, emit) => {
      const { questions, index } = this.state
      emit({
        questions: questions.map((other, place) => (place === index ? question : other)),
        fault: form.autoValidated ? faultIn(question, index === 0) : null,
      })
    })
    this.on(FeedSurveyNextPressed, this.onNext)
    this.on(FeedSurveyBackPressed, (_, emit) => {
      const { history, index } = this.state
      emit({ index: history.at(-1) ?? index, history: history.slice(0, -1), fault: null })
    })
  }

  private onNext(_: FeedSurveyNextPressed, emit: Emit<FeedSurveyState>) {
    const { questions, index, history } = this.state
    const question = questions[index]
    if (!question || !canGoOn(question)) return
    const fault = faultIn(question, index === 0)
    if (fault) return emit({ fault })
    this.post.add(new FeedItemSurveyAnswerChanged({ question }))
    emit({ index: indexAfter(question, index, questions.length), history: [...history, index] })
  }
}

/** Where one of several holds, it must be chosen. */
export const canGoOn = ({ type, value, items }: FeedSurveyFormData): boolean =>
  type !== 'RadioButton' || value !== null || items.length === 0

/** Toggles a checkbox. The answer lists the positions of the checked items, in the order they were checked. */
export function withTurned(question: FeedSurveyFormData, turned: FeedSurveyFormItemData): FeedSurveyFormData {
  const { items, value } = question
  const place = items.indexOf(turned)
  const isTicked = turned.value !== true
  const ticked: unknown[] = Array.isArray(value)
    ? value
    : items.flatMap((item, at) => (item.value === true ? [at] : []))
  return {
    ...question,
    items: items.with(place, { ...turned, value: isTicked }),
    value: isTicked ? [...ticked, place] : ticked.filter((other) => other !== place),
  }
}

/** The last item closes the survey, and asks nothing. */
export const closingOf = (surveyForm: readonly FeedSurveyFormData[]): FeedSurveyFormData | undefined =>
  surveyForm.at(-1)?.type === 'Submit' ? surveyForm.at(-1) : undefined

const questionsIn = (surveyForm: readonly FeedSurveyFormData[]): readonly FeedSurveyFormData[] =>
  closingOf(surveyForm) ? surveyForm.slice(0, -1) : surveyForm

const textTypes: readonly unknown[] = ['Input', 'TextInput', 'Email', 'Password', 'TextArea']

export const isText = ({ type }: FeedSurveyFormData): boolean => textTypes.includes(type)

const EMAIL = /[\w.%+-]@[a-z\d][a-z\d-]*\.[a-z\d]/i

/** The first question must be answered also where it has words of its own for that. */
function faultIn(question: FeedSurveyFormData, isFirst: boolean): FeedSurveyState['fault'] {
  if (!isText(question)) return null
  const { type, value, required, errorMessage } = question
  if (!value) return required || (isFirst && errorMessage) ? 'empty' : null
  return type === 'Email' && !EMAIL.test(String(value)) ? 'email' : null
}

/** The first condition that holds decides; one that leads nowhere doesn't count. */
function indexAfter(question: FeedSurveyFormData, index: number, closingIndex: number): number {
  for (const condition of question.condition) {
    if (!holds(condition, question)) continue
    if (condition.action === 'submit') return closingIndex
    const next = condition.action === 'goto' && condition.goto !== null ? condition.goto - 1 : -1
    if (next >= 0 && next <= closingIndex) return next
  }
  return index + 1
}

function holds({ op, key }: FeedSurveyFormConditionData, { type, value, items }: FeedSurveyFormData): boolean {
  const choice =
    type === 'Checkbox' ? items.find((item) => item.key === key) : items.find((item) => `${item.value}` === `${value}`)
  if (type === 'Checkbox' && !choice) return false // it is about none of them
  const isChosen = type === 'Checkbox' ? choice?.value === true : choice?.key === key
  return op === '=' ? isChosen : op === '!=' && !isChosen
}
