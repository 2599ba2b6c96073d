import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { signInAs } from '../../../../sandbox/visitors'
import type { FeedSurveyFormConditionData, FeedSurveyFormData } from '../../../api/news/post'
import { FeedItemBloc, FeedItemFetched, FeedItemSurveyAnswerSubmitted } from '../feed_item/feed_item_bloc'
import {
  FeedSurveyBackPressed,
  FeedSurveyBloc,
  FeedSurveyNextPressed,
  FeedSurveyQuestionEdited,
  withTurned,
} from './feed_survey_bloc'

const sandbox = useSandbox()

function answer(survey: FeedSurveyBloc, changes: Partial<FeedSurveyFormData> = {}): void {
  const question = survey.state.questions[survey.state.index]
  if (!question) throw new Error('The survey is at its end')
  survey.add(new FeedSurveyQuestionEdited({ question: { ...question, ...changes } }))
  survey.add(new FeedSurveyNextPressed())
}

test('a survey with branches is answered, corrected, and sent again when it got lost', async () => {
  await signInAs('member@velmor.example')
  const post = new FeedItemBloc({ id: '137' })
  const { feed } = await stateAfter(post, new FeedItemFetched(), ({ pageStatus }) => pageStatus === 'success')
  const survey = new FeedSurveyBloc(feed?.surveyForm ?? [], post)
  const keyNow = () => survey.state.questions[survey.state.index]?.key
  survey.add(new FeedSurveyNextPressed())
  expect(keyNow()).toBe('rested')
  answer(survey, { value: 1 })
  expect(keyNow()).toBe('hours') // who sleeps well need not say what keeps them awake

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
  expect(keyNow()).toBe('reasons')
  const items = survey.state.questions[1]?.items.map((item) => ({ ...item, value: item.key === 'noise' }))
  answer(survey, { items })
  for (const value of [undefined, true, 'Dreams']) answer(survey, value === undefined ? {} : { value })
  expect(keyNow()).toBeUndefined()

  const isSettled = ({ status }: { readonly status: string }) => /Success|Failure/.test(status)
  sandbox.faults({ path: '/api/newsfeeds/post/137', status: 500 })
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

/** A survey of this question, two more, and the page that closes it. */
function surveyOf(first: Partial<FeedSurveyFormData>, second: Partial<FeedSurveyFormData> = {}): FeedSurveyBloc {
  const form = [question(first), question(second), question({}), question({ type: 'Submit' })]
  return new FeedSurveyBloc(form, new FeedItemBloc({}))
}

const to = (op: string, key: string, goto: number | null, action = 'goto'): FeedSurveyFormConditionData => ({
  op,
  key,
  action,
  goto,
})

test.each<[string, number, readonly FeedSurveyFormConditionData[]]>([
  ['the choice', 2, [to('=', 'b', 3)]],
  ['another choice', 1, [to('=', 'a', 3)]],
  ['any but one', 3, [to('!=', 'a', null, 'submit')]],
  ['the first that holds', 2, [to('=', 'a', 1), to('=', 'b', 3), to('=', 'b', 4)]],
  ['one that leads nowhere', 2, [to('=', 'b', 0), to('=', 'b', 9), to('=', 'b', null), to('=', 'b', 3)]],
  ['what nobody knows', 1, [to('<', 'b', 3), to('=', 'b', 3, 'dance')]],
])('conditions on %s lead to page %i', (_, index, condition) => {
  const items = ['a', 'b'].map((key, place) => ({ key, label: key, value: place + 1 }))
  const radio = surveyOf({ type: 'RadioButton', items, condition })
  answer(radio, { value: 2 })
  const ticked = items.map((item) => ({ ...item, value: item.key === 'b' }))
  const checkbox = surveyOf({ type: 'Checkbox', items: ticked, condition })
  answer(checkbox)
  expect([radio.state.index, checkbox.state.index]).toEqual([index, index])
})

test('a condition on a box that the question does not have never holds', () => {
  const items = [{ key: 'a', label: 'a', value: false }]
  const survey = surveyOf({ type: 'Checkbox', items, condition: [to('!=', 'gone', 3)] })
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
  [{ type: 'Stars', required: true }, null, null],
])('after %j, the text %j is answered with %j', (first, value, fault) => {
  const survey = surveyOf(first)
  answer(survey, { value })
  expect(survey.state).toMatchObject({ fault, index: fault ? 0 : 1 })
})

test('a form can check answers while they are typed', () => {
  const required = question({ required: true })
  const survey = new FeedSurveyBloc([required], new FeedItemBloc({}), { autoValidated: true })
  const typed = (value: string) => {
    survey.add(new FeedSurveyQuestionEdited({ question: { ...required, value } }))
    return survey.state.fault
  }
  expect([typed('Mali'), typed('')]).toEqual([null, 'empty'])
})

test('ticked boxes are named by their places, in the order in which they were ticked', () => {
  const items = ['a', 'b', 'c'].map((key) => ({ key, label: key, value: key === 'b' }))
  let asked = question({ type: 'Checkbox', items })
  const values = [2, 0, 1].map((place) => {
    const [item = null] = asked.items.slice(place)
    if (item) asked = withTurned(asked, item)
    return asked.value
  })
  expect(values).toEqual([
    [1, 2],
    [1, 2, 0],
    [2, 0],
  ])
  expect(asked.items.map(({ value }) => value)).toEqual([true, false, true])
})

test('only the first question may ask in its own words', () => {
  const survey = surveyOf({ errorMessage: 'A name will do' }, { errorMessage: 'A name will do' })
  answer(survey)
  expect(survey.state).toMatchObject({ index: 0, fault: 'empty' })
  answer(survey, { value: 'Mali' })
  answer(survey)
  expect(survey.state.index).toBe(2)
})
