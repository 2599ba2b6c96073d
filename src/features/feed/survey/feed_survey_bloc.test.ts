import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import type { FeedSurveyFormConditionData, FeedSurveyFormData } from '../../../api/news/post'
import { FeedItemBloc, FeedItemFetched, FeedItemSurveyAnswerSubmitted } from '../feed_item/feed_item_bloc'
import {
  FeedSurveyBackPressed,
  FeedSurveyBloc,
  FeedSurveyNextPressed,
  FeedSurveyQuestionEdited,
  withToggledItem,
} from './feed_survey_bloc'

const sandbox = useSandbox()

function answer(survey: FeedSurveyBloc, changes: Partial<FeedSurveyFormData> = {}): void {
  const question = survey.state.questions[survey.state.index]
  if (!question) throw new Error('The survey has no more questions')
  survey.add(new FeedSurveyQuestionEdited({ question: { ...question, ...changes } }))
  survey.add(new FeedSurveyNextPressed())
}

test('sends the corrected answers of a survey with conditions, after a failed attempt', async () => {
  await signInAs('member@velmor.example')
  const post = new FeedItemBloc({ id: '137' })
  const { feed } = await stateAfter(post, new FeedItemFetched(), ({ pageStatus }) => pageStatus === 'success')
  const survey = new FeedSurveyBloc(feed?.surveyForm ?? [], post)
  const currentKey = () => survey.state.questions[survey.state.index]?.key
  survey.add(new FeedSurveyNextPressed())
  expect(currentKey()).toBe('rested')
  answer(survey, { value: 1 })
  expect(currentKey()).toBe('hours') // a condition skips "reasons"

  survey.add(
    new FeedSurveyQuestionEdited({ question: { ...survey.state.questions[2], value: 'more' } as FeedSurveyFormData }),
  )
  survey.add(new FeedSurveyBackPressed())
  expect(survey.state).toMatchObject({
    index: 0,
    history: [],
    questions: [{ value: 1 }, {}, { value: 'more' }, {}, {}],
  })
  answer(survey, { value: 2 })
  expect(currentKey()).toBe('reasons')
  const items = survey.state.questions[1]?.items.map((item) => ({ ...item, value: item.key === 'noise' }))
  answer(survey, { items })
  for (const value of [undefined, true, 'Dreams']) answer(survey, value === undefined ? {} : { value })
  expect(currentKey()).toBeUndefined()

  const isSettled = ({ status }: { readonly status: string }) => /Success|Failure/.test(status)
  sandbox.addFaults({ path: '/api/newsfeeds/post/137', status: 500 })
  expect((await stateAfter(post, new FeedItemSurveyAnswerSubmitted(), isSettled)).status).toBe('submissionFailure')
  sandbox.clearFaults()
  await stateAfter(post, new FeedItemSurveyAnswerSubmitted(), ({ status }) => status === 'submissionSuccess')
  expect(sandbox.requests('/api/newsfeeds/post/137/send-answer').at(-1)?.body).toMatchObject({
    answer: {
      rested: 2,
      reasons: { thoughts: false, noise: true, phone: false, children: false },
      hours: 'more',
      nap: true,
      wish: 'Dreams',
    },
  })
})

const question = (changes: Partial<FeedSurveyFormData>): FeedSurveyFormData => ({
  key: 'key',
  type: 'Input',
  required: false,
  label: null,
  value: null,
  title: null,
  description: null,
  imageUrl: null,
  placeholder: null,
  helpText: null,
  errorMessage: null,
  condition: [],
  items: [],
  hiddenLabel: false,
  ...changes,
})

function surveyOf(first: Partial<FeedSurveyFormData>, second: Partial<FeedSurveyFormData> = {}): FeedSurveyBloc {
  const form = [question(first), question(second), question({}), question({ type: 'Submit' })]
  return new FeedSurveyBloc(form, new FeedItemBloc({}))
}

const when = (op: string, key: string, goto: number | null, action = 'goto'): FeedSurveyFormConditionData => ({
  op,
  key,
  action,
  goto,
})

test.each<[string, number, readonly FeedSurveyFormConditionData[]]>([
  ['a condition for the selected item', 2, [when('=', 'b', 3)]],
  ['a condition for another item', 1, [when('=', 'a', 3)]],
  ['a "!=" condition for another item', 3, [when('!=', 'a', null, 'submit')]],
  ['two matching conditions', 2, [when('=', 'a', 1), when('=', 'b', 3), when('=', 'b', 4)]],
  [
    'three conditions with invalid targets before a valid one',
    2,
    [when('=', 'b', 0), when('=', 'b', 9), when('=', 'b', null), when('=', 'b', 3)],
  ],
  ['an unknown operator and action', 1, [when('<', 'b', 3), when('=', 'b', 3, 'dance')]],
])('with %s, continues at index %i', (_, index, condition) => {
  const items = ['a', 'b'].map((key, position) => ({ key, label: key, value: position + 1 }))
  const radio = surveyOf({ type: 'RadioButton', items, condition })
  answer(radio, { value: 2 })
  const checked = items.map((item) => ({ ...item, value: item.key === 'b' }))
  const checkbox = surveyOf({ type: 'Checkbox', items: checked, condition })
  answer(checkbox)
  expect([radio.state.index, checkbox.state.index]).toEqual([index, index])
})

test('ignores a condition for a checkbox that does not exist', () => {
  const items = [{ key: 'a', label: 'a', value: false }]
  const survey = surveyOf({ type: 'Checkbox', items, condition: [when('!=', 'gone', 3)] })
  answer(survey)
  expect(survey.state.index).toBe(1)
})

test.each<[Partial<FeedSurveyFormData>, unknown, 'empty' | 'email' | null]>([
  [{ required: true }, '', 'empty'],
  [{ required: true }, 'Mali', null],
  [{}, '', null],
  [{ type: 'Email' }, '', null],
  [{ type: 'Email' }, 'mali@velmor', 'email'],
  [{ type: 'Email' }, 'mali@velmor.example', null],
  [{ type: 'Email' }, "Mali.O'Neil+news@mail.velmor.co.th", null],
  [{ type: 'Email' }, 'mailto:mali@velmor.example,thanks', 'email'],
  [{ type: 'Email' }, 'mali@velmor.example.', 'email'],
  [{ type: 'Stars', required: true }, null, null],
])('validates a question with %j: the answer %j has the error %j', (first, value, answerError) => {
  const survey = surveyOf(first)
  answer(survey, { value })
  expect(survey.state).toMatchObject({ answerError, index: answerError ? 0 : 1 })
})

test('validates answers while the user types if autoValidated is set', () => {
  const required = question({ required: true })
  const survey = new FeedSurveyBloc([required], new FeedItemBloc({}), { autoValidated: true })
  const errorAfterTyping = (value: string) => {
    survey.add(new FeedSurveyQuestionEdited({ question: { ...required, value } }))
    return survey.state.answerError
  }
  expect([errorAfterTyping('Mali'), errorAfterTyping('')]).toEqual([null, 'empty'])
})

test('lists the positions of checked items in the order in which they were checked', () => {
  const items = ['a', 'b', 'c'].map((key) => ({ key, label: key, value: key === 'b' }))
  let checkbox = question({ type: 'Checkbox', items })
  const values = [2, 0, 1].map((position) => {
    const [item = null] = checkbox.items.slice(position)
    if (item) checkbox = withToggledItem(checkbox, item)
    return checkbox.value
  })
  expect(values).toEqual([
    [1, 2],
    [1, 2, 0],
    [2, 0],
  ])
  expect(checkbox.items.map(({ value }) => value)).toEqual([true, false, true])
})

test('requires an answer to a question with an errorMessage only if it is the first question', () => {
  const survey = surveyOf({ errorMessage: 'A name will do' }, { errorMessage: 'A name will do' })
  answer(survey)
  expect(survey.state).toMatchObject({ index: 0, answerError: 'empty' })
  answer(survey, { value: 'Mali' })
  answer(survey)
  expect(survey.state.index).toBe(2)
})
