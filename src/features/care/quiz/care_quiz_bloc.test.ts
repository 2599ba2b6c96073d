import { testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { accounts } from '../../../../sandbox/world/accounts'
import type { CareQuizAnswer } from '../../../api/care/quiz'
import { userRepository } from '../../../session/user_repository'
import {
  CareQuizAnswerChanged,
  CareQuizAnswerSubmitted,
  CareQuizBackPressed,
  CareQuizBloc,
  CareQuizCreateAccountPageLoaded,
  CareQuizCreateAccountSubmitted,
  CareQuizLoaded,
  type CareQuizState,
  currentAnswer,
  currentQuestion,
  endsQuiz,
} from './care_quiz_bloc'

const sandbox = useSandbox({ app: 'care' })
const saves = () => sandbox.requests('/api/care/quiz').filter(({ method }) => method === 'PATCH')
const guest = { publicAccountId: 'a-guest', publicAccountToken: 'token-of-a-guest' }

beforeEach(() => userRepository.beginSession(guest))

async function openQuiz(): Promise<CareQuizBloc> {
  const bloc = new CareQuizBloc()
  await stateAfter(bloc, new CareQuizLoaded(), ({ status }) => status === 'success')
  return bloc
}

type AnswerInput = Omit<CareQuizAnswer, 'id'>

function submission(bloc: CareQuizBloc, input?: AnswerInput): CareQuizAnswerSubmitted {
  const { questionNo } = bloc.state
  const id = currentQuestion(bloc.state)?.id ?? 0
  return new CareQuizAnswerSubmitted({ questionNo, answer: input && { id, ...input } })
}

async function answer(bloc: CareQuizBloc, input?: AnswerInput): Promise<CareQuizState> {
  const { questionNo } = bloc.state
  return stateAfter(bloc, submission(bloc, input), (state) => state.questionNo === questionNo + 1)
}

const submit = (bloc: CareQuizBloc, input?: AnswerInput) =>
  stateAfter(bloc, submission(bloc, input), ({ submitStatus }) => ['success', 'failure'].includes(submitStatus))

const choicesOf = (bloc: CareQuizBloc) => currentQuestion(bloc.state)?.quizChoices?.map(({ choiceId }) => choiceId)

test('skips questions that the account of a member already answers', async () => {
  const asGuest = await openQuiz()
  expect(asGuest.state).toMatchObject({ questions: { length: 11 }, questionNo: 1, info: {} })
  await signInAs('member@velmor.example')
  const asMember = await openQuiz()
  expect(asMember.state).toMatchObject({ questions: { length: 7 }, info: { name: 'Napat Srisuwan' } })
})

test('submits all answers and the personal data, and returns a result', async () => {
  const bloc = await openQuiz()
  await answer(bloc)
  await answer(bloc, { answer: 'Mali' })
  await answer(bloc)
  await answer(bloc, { choiceId: 2 })
  await answer(bloc, { answer: '07/03/1990' })
  await answer(bloc, { choiceIds: [3, 5, 7] })
  expect(choicesOf(bloc)).toEqual([3, 5, 7])
  await answer(bloc, { choiceIds: [5, 3, 7] })
  await answer(bloc, { choiceId: 1 })
  await answer(bloc, { choiceId: 3 })
  await answer(bloc, { answer: 'mali@velmor.example' })
  const { submitStatus, quizSubmitSummaryData } = await submit(bloc)
  expect(submitStatus).toBe('success')
  expect(quizSubmitSummaryData?.healthGoalRank?.map(({ name }) => name?.en)).toEqual([
    'Calm and focus',
    'Strong immunity',
    'Weight in balance',
  ])
  expect(saves().at(-1)?.body).toMatchObject({
    userAction: 'get-summarize',
    info: { name: 'Mali', gender: 'female', birthDate: '07/03/1990', email: 'mali@velmor.example' },
    questions: [
      { id: 101, choiceId: null, answer: 'Mali' },
      { id: 103, choiceId: [2], answer: null },
      { id: 104 },
      { id: 105, choiceId: [3, 5, 7] },
      { id: 106, choiceId: [5, 3, 7] },
      { id: 107 },
      { id: 108 },
      { id: 109 },
    ],
  })
})

test('ignores repeated taps on the same step', async () => {
  sandbox.changeState({ careQuizSteps: ['welcome', 'sleep', 'exercise'] })
  const bloc = await openQuiz()
  const first = submission(bloc)
  await answer(bloc)
  bloc.add(first)
  await untilIdle()
  const choice = submission(bloc, { choiceId: 1 })
  bloc.add(choice)
  bloc.add(submission(bloc, { choiceId: 2 }))
  await untilIdle()
  expect(bloc.state).toMatchObject({ questionNo: 3, answers: [{ choiceId: 1 }] })
  const outcome = submit(bloc, { choiceId: 3 })
  bloc.add(submission(bloc, { choiceId: 2 }))
  expect(await outcome).toMatchObject({ submitStatus: 'success' })
  expect(saves()).toHaveLength(2)
  expect(saves()[1]?.body).toMatchObject({ questions: [{ choiceId: [1] }, { choiceId: [3] }] })
})

test('saves each step in turn on a slow connection, even after the page has closed', async () => {
  sandbox.changeState({ careQuizSteps: ['name', 'goals', 'order', 'birthday', 'result'] })
  const release = sandbox.hold('/api/care/quiz', { method: 'PATCH', times: 1 })
  const bloc = await openQuiz()
  await answer(bloc, { answer: 'Mali' })
  await answer(bloc, { choiceIds: [1, 2] })
  await answer(bloc, { choiceIds: [2, 1] })
  await answer(bloc, { answer: '07/03/1990' })
  bloc.add(submission(bloc))
  await untilIdle()
  expect(saves()).toHaveLength(1)
  bloc.close()
  release()
  await untilIdle()
  const sent = saves().map(({ body }) => body as { questions: unknown[]; userAction: string })
  expect(sent.map(({ questions, userAction }) => [questions.length, userAction])).toEqual([
    [1, 'set-variable'],
    [2, 'select-health-goals'],
    [3, 'order-selected-answer'],
    [4, 'set-variable'],
    [4, 'get-summarize'],
  ])
})

test('submits the quiz after a few seconds if an earlier request gets no response', async () => {
  sandbox.changeState({ careQuizSteps: ['name', 'result'] })
  const bloc = await openQuiz()
  const release = sandbox.hold('/api/care/quiz', { method: 'PATCH', times: 1 })
  await answer(bloc, { answer: 'Mali' })
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick'] })
  bloc.add(submission(bloc))
  await jest.advanceTimersByTimeAsync(5000)
  jest.useRealTimers()
  await untilIdle()
  expect(bloc.state.submitStatus).toBe('success')
  release()
})

test('submits all answers after the connection was lost', async () => {
  sandbox.changeState({ careQuizSteps: ['name', 'sleep', 'result'] })
  const bloc = await openQuiz()
  sandbox.addFaults({ path: '/api/care/quiz', drop: true, times: 3 })
  await answer(bloc, { answer: 'Mali' })
  await answer(bloc, { choiceId: 2 })
  expect(await submit(bloc)).toMatchObject({ submitStatus: 'failure', questionNo: 3, errorMessage: null })
  expect(await submit(bloc)).toMatchObject({ submitStatus: 'success' })
  expect(saves().at(-1)?.body).toMatchObject({ questions: [{ answer: 'Mali' }, { choiceId: [2] }] })
})

test('keeps the answers when the user goes back, and adapts later steps to changes', async () => {
  sandbox.changeState({ careQuizSteps: ['goals', 'order', 'result'] })
  const bloc = await openQuiz()
  bloc.add(new CareQuizAnswerChanged({ answer: { id: 105, choiceIds: [7, 3, 5] } }))
  await answer(bloc, { choiceIds: [7, 3, 5] })
  expect(choicesOf(bloc)).toEqual([7, 3, 5])
  expect(currentAnswer(bloc.state)).toBeUndefined()
  // The quiz ignores an answer to a step that is no longer visible.
  bloc.add(new CareQuizAnswerChanged({ answer: { id: 105, choiceIds: [1] } }))
  bloc.add(new CareQuizBackPressed())
  expect(currentAnswer(bloc.state)).toMatchObject({ choiceIds: [7, 3, 5] })
  await answer(bloc, { choiceIds: [3, 7] })
  expect(choicesOf(bloc)).toEqual([3, 7])
  bloc.add(new CareQuizBackPressed())
  bloc.add(new CareQuizBackPressed())
  expect(bloc.state).toMatchObject({ questionNo: 1, answers: { length: 1 } })
})

test('stays on the previous step if the user goes back right after a choice', async () => {
  sandbox.changeState({ careQuizSteps: ['welcome', 'sleep', 'exercise'] })
  const bloc = await openQuiz()
  await answer(bloc)
  bloc.add(submission(bloc, { choiceId: 1 }))
  bloc.add(new CareQuizBackPressed())
  await untilIdle()
  expect(bloc.state).toMatchObject({ questionNo: 1, answers: [{ choiceId: 1 }] })
})

describe('email check', () => {
  const check = (bloc: CareQuizBloc, email: string) =>
    stateAfter(bloc, submission(bloc, { answer: email }), ({ validateEmailStatus }) =>
      ['taken', 'free'].includes(validateEmailStatus),
    )

  beforeEach(() => sandbox.changeState({ careQuizSteps: ['email', 'result'] }))

  test('only continues with an email address that has no account', async () => {
    const bloc = await openQuiz()
    expect(await check(bloc, 'care@velmor.example')).toMatchObject({ validateEmailStatus: 'taken' })
    expect(bloc.state).toMatchObject({ questionNo: 1, info: { email: 'care@velmor.example' } })
    await answer(bloc, { answer: 'mali@velmor.example' })
    expect(bloc.state).toMatchObject({ validateEmailStatus: 'free', questionNo: 2, answers: { length: 1 } })
  })

  test('continues if the check fails', async () => {
    const bloc = await openQuiz()
    sandbox.addFaults({ path: '/api/care/quiz/validate-info', status: 500 })
    expect(await answer(bloc, { answer: 'care@velmor.example' })).toMatchObject({ validateEmailStatus: 'free' })
  })
})

test('ends the quiz at the result if the profile has paid for a pre-consultation', async () => {
  sandbox.changeState({ careQuizSteps: ['welcome', 'result'], paidConsultations: [2001] })
  await signInAs('member@velmor.example')
  const bloc = await openQuiz()
  expect(bloc.state.hasPreConsultPayment).toBe(true)
  await answer(bloc)
  expect(endsQuiz(bloc.state)).toBe(true)
})

test.each([
  ['a server error', { status: 500 }, 'failure'],
  ['a refusal', { body: { status: 'error' } }, 'failure'],
  ['a response without steps', { body: { status: 'success', data: {} } }, 'success'],
])('can be reloaded after %s', async (_, fault, status) => {
  sandbox.addFaults({ path: '/api/care/quiz', ...fault, times: 1 })
  const bloc = new CareQuizBloc()
  const isSettled = (state: CareQuizState) => state.status !== 'inProgress'
  expect(await stateAfter(bloc, new CareQuizLoaded(), isSettled)).toMatchObject({ status, questions: [] })
  expect(await stateAfter(bloc, new CareQuizLoaded(), isSettled)).toMatchObject({ questions: { length: 11 } })
})

describe('account creation', () => {
  const password = 'velmor123'
  const register = (bloc: CareQuizBloc) =>
    stateAfter(
      bloc,
      new CareQuizCreateAccountSubmitted({ password, acceptedConsents: ['privacy-consent'] }),
      ({ createAccountStatus }) => ['success', 'failure'].includes(createAccountStatus),
    )
  const registrations = () => sandbox.requests('/api/care/quiz/register-account')

  async function finishQuiz(email = 'mali@velmor.example', gender = 3): Promise<CareQuizBloc> {
    sandbox.changeState({ careQuizSteps: ['name', 'gender', 'birthday', 'email', 'result'] })
    const bloc = await openQuiz()
    await answer(bloc, { answer: 'Mali' })
    await answer(bloc, { choiceId: gender })
    await answer(bloc, { answer: '07/03/1990' })
    // If the server can't check the email address, the quiz accepts the address.
    sandbox.addFaults({ path: '/api/care/quiz/validate-info', status: 500, times: 1 })
    await answer(bloc, { answer: email })
    await submit(bloc)
    await stateAfter(bloc, new CareQuizCreateAccountPageLoaded(), ({ consents }) => consents.length > 0)
    return bloc
  }

  testSingleRequest('a registration', sandbox, {
    call: '/api/care/quiz/register-account',
    lookup: '/api/users/sign-in',
    start: async () => {},
    count: () => accounts.members.length,
    send: async (taps) => {
      const bloc = await finishQuiz()
      for (let tap = 1; tap < taps; tap += 1) {
        bloc.add(new CareQuizCreateAccountSubmitted({ password, acceptedConsents: ['privacy-consent'] }))
      }
      const { createAccountStatus, errorMessage } = await register(bloc)
      if (createAccountStatus === 'success') return 'done'
      return errorMessage === null ? 'unclear' : 'refused'
    },
  })

  test('uses the personal data from the quiz, and signs in', async () => {
    const bloc = await finishQuiz()
    const outcome = register(bloc)
    bloc.add(new CareQuizCreateAccountSubmitted({ password, acceptedConsents: [] }))
    expect(await outcome).toMatchObject({ createAccountStatus: 'success' })
    expect(JSON.stringify(bloc.state)).not.toContain(password)
    expect(registrations().map(({ body }) => body)).toEqual([
      {
        quizLogKey: expect.any(String),
        info: {
          email: 'mali@velmor.example',
          password,
          firstName: 'Mali',
          lastName: '',
          birthDate: '1990-03-07',
          gender: null,
        },
        consents: [
          { key: 'privacy-consent', status: true },
          { key: 'research-consent', status: false },
          { key: 'marketing-consent', status: false },
        ],
      },
    ])
    expect(userRepository).toMatchObject({
      username: 'mali@velmor.example',
      firstName: 'Mali',
      lastName: '',
      profileId: expect.any(Number),
      publicAccountToken: null,
    })
  })

  test('registers only once if the first sign-in fails', async () => {
    const bloc = await finishQuiz()
    sandbox.addFaults({ path: '/api/users/account', drop: true, times: 1 })
    expect(await register(bloc)).toMatchObject({ createAccountStatus: 'failure' })
    expect(userRepository).toMatchObject({ ...guest, token: null })
    expect(await register(bloc)).toMatchObject({ createAccountStatus: 'success' })
    expect(registrations()).toHaveLength(1)
  })

  test.each([
    ['lost', {}],
    ['empty', { body: { status: 'success' } }],
  ])('signs in to the new account if the response is %s', async (_, answer) => {
    const bloc = await finishQuiz()
    sandbox.addFaults({ path: '/api/care/quiz/register-account', loseResponse: true, ...answer, times: 1 })
    expect(await register(bloc)).toMatchObject({ createAccountStatus: 'success' })
    expect(userRepository).toMatchObject({ username: 'mali@velmor.example', profileId: expect.any(Number) })
  })

  test('fails if the email address already has an account', async () => {
    const bloc = await finishQuiz('care@velmor.example')
    expect(await register(bloc)).toMatchObject({
      createAccountStatus: 'failure',
      isEmailTaken: true,
    })
  })

  test('does not sign in if the response has no token', async () => {
    const bloc = await finishQuiz()
    sandbox.addFaults({ path: '/api/care/quiz/register-account', body: { status: 'success', data: { memberId: 5 } } })
    expect(await register(bloc)).toMatchObject({ createAccountStatus: 'failure' })
    expect(userRepository).toMatchObject({ ...guest, memberId: null })
  })
})
