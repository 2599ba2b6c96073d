import { testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { accounts } from '../../../../sandbox/world/accounts'
import type { CarePackage } from '../../../session/care_package'
import { userRepository } from '../../../session/user_repository'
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
import type { VoucherFormState } from './sign_in_with_voucher'
import {
  RegisterEmailLoginChanged,
  RegisterLoginPressed,
  RegisterPasswordLoginChanged,
  VoucherLoginBloc,
} from './voucher_login_bloc'
import { RegisterBloc } from './voucher_sign_up_bloc'

const sandbox = useSandbox({ app: 'care' })
const registration = '/api/care/activation/register-account'
const catalog = '/api/care/packages'
const guest = { publicAccountId: 'a-guest', publicAccountToken: 'token-of-a-guest' }

beforeEach(() => userRepository.beginSession(guest))

const isDone = ({ status }: VoucherFormState) => status !== 'submissionInProgress'
const register = (bloc: RegisterBloc) => stateAfter(bloc, new RegisterContinued(), isDone)
const logIn = (bloc: VoucherLoginBloc) => stateAfter(bloc, new RegisterLoginPressed(), isDone)

async function filledForm(packageName: CarePackage | null = 'gold'): Promise<RegisterBloc> {
  const bloc = new RegisterBloc(packageName)
  await stateAfter(bloc, new RegisterPageLoaded(), ({ pageStatus }) => pageStatus === 'success')
  for (const event of [
    new RegisterFirstnameChanged({ text: 'Tai Man ' }),
    new RegisterLastnameChanged({ text: 'Chan' }),
    new RegisterBirthdateChanged({ text: '31/12/1990' }),
    new RegisterEmailChanged({ text: 'mali@velmor.example' }),
    new RegisterConfirmPasswordChanged({ text: 'velmor123' }),
    new RegisterPasswordChanged({ text: 'velmor123' }),
    new RegisterConsentsChanged({ acceptedKeys: ['privacy-consent'] }),
  ]) {
    bloc.add(event)
  }
  return bloc
}

function filledLogin(email: string, password = 'velmor123'): VoucherLoginBloc {
  const bloc = new VoucherLoginBloc('silver')
  bloc.add(new RegisterEmailLoginChanged({ text: email }))
  bloc.add(new RegisterPasswordLoginChanged({ text: password }))
  return bloc
}

test('creates one account, signs the member in, and loads the package of the voucher', async () => {
  const bloc = await filledForm()
  const outcome = register(bloc)
  bloc.add(new RegisterContinued())
  expect(await outcome).toMatchObject({ status: 'submissionSuccess', packageData: { name: 'gold' } })
  expect(sandbox.requests(registration).map(({ body }) => body)).toEqual([
    {
      info: {
        email: 'mali@velmor.example',
        password: 'velmor123',
        firstName: 'Tai Man',
        lastName: 'Chan',
        birthDate: '1990-12-31',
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
    firstName: 'Tai Man',
    profileId: expect.any(Number),
    publicAccountToken: null,
  })
})

test.each([
  ['the packages cannot be loaded', { path: catalog, drop: true, times: 1 }, null],
  [
    'the account cannot be loaded',
    { path: '/api/users/account', body: { status: 'error', message: 'Not now' }, times: 1 },
    'Not now',
  ],
])('does not sign in if %s, and reuses the created account on the next attempt', async (_, fault, errorMessage) => {
  const bloc = await filledForm()
  sandbox.addFaults(fault)
  expect(await register(bloc)).toMatchObject({ status: 'submissionFailure', errorMessage })
  expect(userRepository).toMatchObject({ ...guest, token: null })
  expect(await register(bloc)).toMatchObject({ status: 'submissionSuccess', packageData: { name: 'gold' } })
  expect(sandbox.requests(registration)).toHaveLength(1)
})

test.each([null, { memberId: 5 }])('asks the user to sign in if the response contains no token (%j)', async (data) => {
  const bloc = await filledForm()
  sandbox.addFaults({ path: registration, body: { status: 'success', data }, times: 1 })
  expect(await register(bloc)).toMatchObject({ status: 'submissionSuccess', needsSignIn: true })
  expect(userRepository).toMatchObject({ ...guest, token: null })
  bloc.add(new RegisterEmailChanged({ text: 'new@velmor.example' }))
  expect(await register(bloc)).toMatchObject({ needsSignIn: false, packageData: { name: 'gold' } })
})

test('continues with the created account if the response is lost', async () => {
  const bloc = await filledForm()
  sandbox.addFaults({ path: registration, loseResponse: true, times: 1 })
  expect(await register(bloc)).toMatchObject({ status: 'submissionSuccess', packageData: { name: 'gold' } })
})

testSingleRequest('sign-up with a Care voucher', sandbox, {
  call: registration,
  lookup: '/api/users/sign-in',
  start: async () => {},
  count: () => accounts.members.length,
  send: async (taps) => {
    const bloc = await filledForm()
    for (let tap = 1; tap < taps; tap += 1) bloc.add(new RegisterContinued())
    const { status, errorMessage } = await register(bloc)
    if (status === 'submissionSuccess') return 'done'
    return errorMessage === null ? 'unclear' : 'refused'
  },
})

test('reports that an email is already registered, and accepts another one', async () => {
  const bloc = await filledForm()
  sandbox.addFaults({ path: registration, drop: true, times: 1 })
  expect(await register(bloc)).toMatchObject({ status: 'submissionFailure', errorMessage: null })
  bloc.add(new RegisterEmailChanged({ text: 'care@velmor.example' }))
  expect(await register(bloc)).toMatchObject({ status: 'submissionFailure', isEmailTaken: true })
  bloc.add(new RegisterEmailChanged({ text: 'new@velmor.example' }))
  expect((await register(bloc)).status).toBe('submissionSuccess')
})

test('sends no request until the form is complete and the terms are accepted', async () => {
  expect((await register(new RegisterBloc('gold'))).status).toBe('invalid')
  const bloc = await filledForm()
  bloc.add(new RegisterConsentsChanged({ acceptedKeys: [] }))
  expect((await register(bloc)).status).toBe('invalid')
  expect(sandbox.requests(registration)).toEqual([])
})

test('returns no package if the package of the voucher is no longer sold', async () => {
  expect(await register(await filledForm('healthProblems'))).toMatchObject({
    status: 'submissionSuccess',
    packageData: null,
  })
})

test('signs in with an existing account, and stores the Care member ID', async () => {
  expect(await logIn(filledLogin('care@velmor.example'))).toMatchObject({
    status: 'submissionSuccess',
    packageData: { name: 'silver' },
  })
  expect(userRepository).toMatchObject({ username: 'care@velmor.example', careMemberId: expect.any(Number) })
})

test('keeps the guest session if the login fails', async () => {
  expect((await logIn(filledLogin('care@velmor.example', 'short'))).status).toBe('invalid')
  expect(sandbox.requests('/api/users/sign-in')).toEqual([])
  const refused = await logIn(filledLogin('care@velmor.example', 'something else'))
  expect(refused).toMatchObject({ status: 'submissionFailure', errorMessage: expect.stringContaining('wrong') })
  expect(userRepository).toMatchObject({ ...guest, token: null })
})
