import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import type { Account } from '../../../api/accounts/account'
import {
  CareInformationBloc,
  type CareInformationState,
  InformationChanged,
  InformationContinueButtonPressed,
  InformationPageLoaded,
} from './care_information_bloc'
import { type AppointmentInformationInput, emptyForm, errorIn, prefilledForm } from './health_information'

afterEach(() => jest.useRealTimers())

test.each([
  ['1987-08-20', '2027-01-01', '39'],
  ['1987-08-20', '2027-08-19', '39'],
  ['1987-08-20', '2027-08-20', '40'],
  ['1988-02-29', '2027-02-28', '38'],
  ['1988-02-29', '2027-03-01', '39'],
])('for a member born on %s, fills in the age on %s as %s', (birthDate, today, age) => {
  jest.useFakeTimers({ now: new Date(`${today}T12:00`) })
  const account = { birthDate: { day: birthDate }, weight: 55, height: 160 } as Account
  const savedAnswers = [{ question_id: 10, question: null, type: 'text', answer: '71' }]
  expect(prefilledForm(savedAnswers, account, null)).toMatchObject({ age, weight: '55', height: '160', waist: '71' })
})

const sandbox = useSandbox({ app: 'care' })
const savedAnswersCall = '/api/care/questionnaire/information/latest'
const submitCall = '/api/care/questionnaire/information/answer'

const isLoaded = ({ pageStatus }: CareInformationState) => pageStatus === 'success' || pageStatus === 'failure'
const isSettled = ({ status }: CareInformationState) => /invalid|submission(Success|Failure)/.test(status)

async function open(email = 'care@velmor.example') {
  await signInAs(email)
  const bloc = new CareInformationBloc()
  const load = () => stateAfter(bloc, new InformationPageLoaded(), isLoaded)
  const type = (answers: Partial<AppointmentInformationInput>) => bloc.add(new InformationChanged({ answers }))
  const submit = () => stateAfter(bloc, new InformationContinueButtonPressed(), isSettled)
  return { bloc, load, type, submit }
}

const submittedAnswers = () => Object(sandbox.requests(submitCall).at(-1)?.body).answerJSON

test('submits saved answers unchanged, including decimals and the picture', async () => {
  const savedAnswers = [
    { question_id: 2, type: 'text', answer: 'Aspirin' },
    { question_id: 8, type: 'text', answer: '72.5' },
    { question_id: 10, type: 'text', answer: 'null' },
    { question_id: 11, type: 'images', answer: ['https://cdn.velmor.example/report.png'] },
  ]
  sandbox.addFaults({ path: savedAnswersCall, body: { status: 'success', data: savedAnswers } })
  const { load, type, submit } = await open()
  expect((await load()).form).toMatchObject({
    regularMedication: 'Aspirin',
    gender: 'female',
    weight: '72.5',
    waist: '',
  })

  type({ congenitalDisease: 'Asthma' })
  for (const status of ['submissionSuccess', 'submissionSuccess']) {
    expect(await submit()).toMatchObject({ status })
    expect(submittedAnswers()).toEqual([
      { question_id: 1, type: null, choice_id: null, text: 'Asthma' },
      { question_id: 2, type: null, choice_id: null, text: 'Aspirin' },
      { question_id: 3, type: null, choice_id: null, text: '' },
      { question_id: 4, type: null, choice_id: null, text: '' },
      { question_id: 5, type: null, choice_id: null, text: '' },
      { question_id: 6, type: 'single', choice_id: [2], text: null },
      { question_id: 7, type: null, choice_id: null, text: expect.stringMatching(/^4\d$/) },
      { question_id: 8, type: null, choice_id: null, text: '72.5' },
      { question_id: 9, type: null, choice_id: null, text: expect.stringMatching(/^\d{3}$/) },
      { question_id: 10, type: null, choice_id: null, text: 'null' },
      { question_id: 11, type: 'image', choice_id: null, text: null, image_urls: [savedAnswers[3]?.answer[0]] },
    ])
  }
})

test('starts with an empty form if the saved answers fail to load, and keeps typed answers after a reload', async () => {
  const { load, type, submit } = await open()
  sandbox.addFaults({ path: savedAnswersCall, drop: true, times: 9 })
  expect(await load()).toMatchObject({ pageStatus: 'failure', form: emptyForm })
  expect(await submit()).toMatchObject({ status: 'invalid' })
  type({ allergy: 'Peanuts' })
  sandbox.addFaults({ path: savedAnswersCall })
  expect((await load()).form).toMatchObject({ allergy: 'Peanuts', congenitalDisease: 'Migraine', weight: '55' })
})

test('submits the saved picture even if it was not loaded with the page', async () => {
  const { load, type, submit } = await open()
  sandbox.addFaults({ path: savedAnswersCall, status: 500 })
  await load()
  type({ gender: 'none', age: '40', weight: '60', height: '170' })
  const savedAnswers = [{ question_id: 11, type: 'images', answer: ['https://cdn.velmor.example/report.png'] }]
  sandbox.addFaults({ path: savedAnswersCall, body: { status: 'success', data: savedAnswers } })
  expect(await submit()).toMatchObject({ status: 'submissionSuccess' })
  expect(submittedAnswers()).toContainEqual(
    expect.objectContaining({ question_id: 11, image_urls: savedAnswers[0]?.answer }),
  )
})

test('can submit again after a failure', async () => {
  const { load, submit } = await open()
  await load()
  sandbox.addFaults({ path: submitCall, status: 500, times: 1 })
  expect(await submit()).toMatchObject({ status: 'submissionFailure', form: { allergy: 'Shrimp' } })
  expect(await submit()).toMatchObject({ status: 'submissionSuccess' })
})

test.each([
  ['age', { '': 'Required', '0': null, '120': null, '121': 'Invalid' }],
  ['weight', { '': 'Required', '0': 'Invalid', '1': null, '200': null, '200.5': 'Invalid' }],
  ['height', { '': 'Required', '0.5': 'Invalid', '240': null, '241': 'Invalid' }],
  ['gender', { '': 'Required', none: null }],
  ['waist', { '': null, '400': null }],
] as const)('validates the %s', (question, cases) => {
  for (const [answer, error] of Object.entries(cases)) {
    expect([answer, errorIn({ ...emptyForm, [question]: answer }, question)]).toEqual([
      answer,
      error && `validation.${question}${error}`,
    ])
  }
})
