import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import {
  CareQuestionnaireBloc,
  type CareQuestionnaireState,
  QuestionBackButtonPressed,
  QuestionChoiceSelected,
  QuestionNextButtonPressed,
  QuestionPageLoaded,
  questionOnScreen,
  selectedChoiceIds,
} from './care_questionnaire_bloc'

const sandbox = useSandbox({ app: 'care' })
const submitCall = '/api/care/questionnaire/question/answer'

const isLoaded = ({ status }: CareQuestionnaireState) => status === 'success' || status === 'failure'
const isSettled = ({ submissionStatus }: CareQuestionnaireState) => /success|failure/.test(submissionStatus)

async function open(questions?: readonly object[]) {
  await signInAs('care@velmor.example')
  if (questions) {
    const data = { surveyId: 1, surveyKey: 'TEST', questions }
    sandbox.addFaults({ path: '/api/care/questionnaire/question/en', body: { status: 'success', data } })
  }
  const bloc = new CareQuestionnaireBloc('en')
  const load = () => stateAfter(bloc, new QuestionPageLoaded(), isLoaded)
  await load()
  /** Selects choices of the current question. Returns the IDs of all selected choices. */
  const choose = (...indexes: number[]) => {
    for (const index of indexes) {
      const choice = questionOnScreen(bloc.state)?.choices.at(index)
      if (choice) bloc.add(new QuestionChoiceSelected({ choice }))
    }
    return selectedChoiceIds(bloc.state)
  }
  const next = () => {
    bloc.add(new QuestionNextButtonPressed())
    return new Promise(setImmediate)
  }
  const send = () => stateAfter(bloc, new QuestionNextButtonPressed(), isSettled)
  return { bloc, load, choose, next, send }
}

test('supports single choices, multiple choices and an exclusive "none of these"', async () => {
  const { bloc, choose, next } = await open()
  await next()
  expect(bloc.state.currentQuestion).toBe(1)
  expect(choose(0, 2)).toEqual([3])
  await next()
  expect(choose(0, 3, 0)).toEqual([4])
  expect(choose(-1)).toEqual([6])
  expect(choose(-1)).toEqual([6])
  expect(choose(1)).toEqual([2])
})

test('keeps answers when the user goes back or restarts, and submits them at the end', async () => {
  const { bloc, load, choose, next, send } = await open()
  const goThrough = async () => {
    for (const index of [0, 1, 2]) {
      if (selectedChoiceIds(bloc.state).length === 0) choose(index)
      await next()
    }
  }
  await goThrough()
  bloc.add(new QuestionBackButtonPressed())
  expect(selectedChoiceIds(bloc.state)).toEqual([3])
  await load()
  expect(bloc.state.currentQuestion).toBe(1)
  await goThrough()
  choose(0)

  sandbox.addFaults({ path: submitCall, status: 500, times: 1 })
  expect(await send()).toMatchObject({ submissionStatus: 'failure', currentQuestion: 4 })
  expect(await send()).toMatchObject({ submissionStatus: 'success' })
  const { answerJSON } = Object(sandbox.requests(submitCall).at(-1)?.body)
  expect(answerJSON).toEqual([
    { question_id: 301, type: 'single', choice_id: [1], text: null },
    { question_id: 302, type: 'multiple', choice_id: [2], text: null },
    { question_id: 303, type: 'single', choice_id: [3], text: null },
    { question_id: 304, type: 'multiple', choice_id: [1], text: null },
  ])
})

test('lets the user skip questions that the app cannot ask', async () => {
  const choices = [{ choice_id: 1, text: 'Yes' }]
  const { bloc, choose, next, send } = await open([
    { question_id: 1, question: 'A photo of your skin?', type: 'image', choices },
    { question_id: 2, question: 'Tell us more', type: 'free-text' },
    { question: 'Nameless', type: 'single', choices },
    { question_id: 301, question: 'Do you smoke?', type: 'single', choices },
  ])
  for (const number of [2, 3, 4]) {
    await next()
    expect(bloc.state.currentQuestion).toBe(number)
  }
  choose(0)
  expect(await send()).toMatchObject({ submissionStatus: 'success' })
  expect(sandbox.requests(submitCall)).toHaveLength(1)
})

test('succeeds without a request if there are no questions', async () => {
  const { bloc } = await open([])
  expect(bloc.state).toMatchObject({ status: 'success', submissionStatus: 'success', surveyId: 1, surveyKey: 'TEST' })
  expect(sandbox.requests(submitCall)).toHaveLength(0)
})
