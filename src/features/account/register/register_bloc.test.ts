import { testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { accounts } from '../../../../sandbox/world/accounts'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import type { RegisterPageArguments } from '../route_arguments'
import {
  RegisterBirthdateChanged,
  RegisterConfirmPasswordChanged,
  RegisterConsentsChanged,
  RegisterContinued,
  RegisterEmailChanged,
  RegisterFirstnameChanged,
  RegisterLastnameChanged,
  RegisterPageLoaded,
  RegisterPasswordChanged,
} from '../sign_up_bloc'
import {
  RegisterBloc,
  RegisterGenderChanged,
  RegisterHeightChanged,
  RegisterPhoneChanged,
  RegisterWeightChanged,
} from './register_bloc'

const sandbox = useSandbox()
const signUp = '/api/users/account'
const guestAccount = '/api/guest/public-account'

beforeEach(() => userRepository.beginSession({ publicAccountId: 'old', publicAccountToken: 'old-token' }))

async function filledForm(source?: RegisterPageArguments): Promise<RegisterBloc> {
  const bloc = new RegisterBloc(source)
  await stateAfter(bloc, new RegisterPageLoaded(), ({ pageStatus }) => pageStatus === 'success')
  for (const event of [
    new RegisterFirstnameChanged({ text: ' Mali ' }),
    new RegisterLastnameChanged({ text: 'Chan' }),
    new RegisterGenderChanged({ text: 'female' }),
    new RegisterBirthdateChanged({ text: '05/01/1990' }),
    new RegisterHeightChanged({ text: '170.5' }),
    new RegisterWeightChanged({ text: '52' }),
    new RegisterPhoneChanged({ text: '0812345678' }),
    new RegisterEmailChanged({ text: 'mali@velmor.example' }),
    new RegisterPasswordChanged({ text: 'velmor123' }),
    new RegisterConfirmPasswordChanged({ text: 'velmor123' }),
    new RegisterConsentsChanged({ acceptedKeys: ['privacy-consent', 'marketing-consent'] }),
  ]) {
    bloc.add(event)
  }
  return bloc
}

const send = (bloc: RegisterBloc) =>
  stateAfter(bloc, new RegisterContinued(), ({ status }) => status !== 'submissionInProgress')

const signUpEvents = [
  { event: 'sign_up', parameters: { method: 'default' } },
  { event: 'campaign_details', parameters: { source: 'sign_up', medium: 'app', campaign: '12' } },
]

test('creates one account if the button is tapped twice, and replaces the guest account', async () => {
  const bloc = await filledForm({ campaignId: 12 })
  const outcome = send(bloc)
  bloc.add(new RegisterContinued())
  expect((await outcome).status).toBe('submissionSuccess')

  expect(sandbox.requests(signUp).map(({ body }) => body)).toEqual([
    {
      email: 'mali@velmor.example',
      firstName: 'Mali',
      lastName: 'Chan',
      gender: 'female',
      birthDate: '1990-01-05',
      height: 170.5,
      weight: 52,
      phone: '0812345678',
      password: 'velmor123',
      campaignId: 12,
      consentAccepted: [
        { key: 'privacy-consent', status: true },
        { key: 'research-consent', status: false },
        { key: 'marketing-consent', status: true },
      ],
      app: 'dna',
    },
  ])
  expect(sandbox.outbox()).toMatchObject([{ to: 'mali@velmor.example' }])
  expect(phone.events().slice(-2)).toEqual(signUpEvents)
  expect(userRepository.publicAccountToken).toMatch(/^guest-/)
})

test('succeeds even if the guest account cannot be replaced', async () => {
  sandbox.addFaults({ path: guestAccount, drop: true })
  expect((await send(await filledForm())).status).toBe('submissionSuccess')
  expect(userRepository.publicAccountToken).toBe('old-token')
})

test('keeps members signed in when they create another account', async () => {
  await userRepository.beginSession({ token: 'member-token' })
  expect((await send(await filledForm())).status).toBe('submissionSuccess')
  expect(sandbox.requests(guestAccount)).toEqual([])
})

test('sends no request until the form is complete and the terms are accepted', async () => {
  expect((await send(new RegisterBloc())).status).toBe('invalid')

  const bloc = await filledForm()
  bloc.add(new RegisterPasswordChanged({ text: 'another' }))
  expect(await send(bloc)).toMatchObject({
    status: 'invalid',
    confirmPassword: { error: 'validation.passwordNotMatch' },
  })
  bloc.add(new RegisterConfirmPasswordChanged({ text: 'another' }))
  bloc.add(new RegisterConsentsChanged({ acceptedKeys: ['marketing-consent'] }))
  expect((await send(bloc)).status).toBe('invalid')
  expect(sandbox.requests(signUp)).toEqual([])
})

test('reports the error of the server, and clears it if the connection is lost afterwards', async () => {
  const bloc = await filledForm()
  bloc.add(new RegisterEmailChanged({ text: 'member@velmor.example' }))
  expect(await send(bloc)).toMatchObject({ errorMessage: 'Email already exists', isEmailTaken: true })
  sandbox.addFaults({ path: signUp, drop: true })
  expect(await send(bloc)).toMatchObject({ errorMessage: null, isEmailTaken: false })
})

test('succeeds on the next attempt if the account was created but the response was lost', async () => {
  const bloc = await filledForm({ campaignId: 12 })
  sandbox.addFaults(
    { path: signUp, loseResponse: true, times: 1 },
    { path: '/api/users/sign-in', drop: true, times: 1 },
  )
  const eventCount = phone.events().length
  expect(await send(bloc)).toMatchObject({ status: 'submissionFailure', errorMessage: null })
  expect(await send(bloc)).toMatchObject({ status: 'submissionSuccess' })
  expect(phone.events().slice(eventCount)).toEqual(signUpEvents)
  const afterRestart = await filledForm()
  expect(await send(afterRestart)).toMatchObject({ status: 'submissionSuccess' })
})

testSingleRequest('sign-up', sandbox, {
  call: signUp,
  lookup: '/api/users/sign-in',
  start: async () => {},
  count: () => accounts.members.length,
  send: async (taps) => {
    const bloc = await filledForm()
    for (let tap = 1; tap < taps; tap += 1) bloc.add(new RegisterContinued())
    const { status, errorMessage } = await send(bloc)
    return status === 'submissionSuccess' ? 'done' : errorMessage === null ? 'unclear' : 'refused'
  },
})

test('fails to load without consents, and can be reloaded', async () => {
  const bloc = new RegisterBloc()
  const load = () => stateAfter(bloc, new RegisterPageLoaded(), ({ pageStatus }) => pageStatus !== 'inProgress')
  sandbox.addFaults({ path: '/api/consent/', body: { status: 'success' }, times: 1 })
  expect((await load()).pageStatus).toBe('failure')
  expect((await load()).pageStatus).toBe('success')
})

test('allows the sign-up without any consent if all consents are optional', async () => {
  sandbox.addFaults({ path: '/api/consent/', body: { status: 'success', data: [{ key: 'marketing-consent' }] } })
  const bloc = await filledForm()
  bloc.add(new RegisterConsentsChanged({ acceptedKeys: [] }))
  expect((await send(bloc)).status).toBe('submissionSuccess')
})
