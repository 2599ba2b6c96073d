import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { userRepository } from '../../../session/user_repository'
import {
  LoginBloc,
  LoginEmailChanged,
  LoginPageLoaded,
  LoginPasswordChanged,
  type LoginState,
  LoginSubmitted,
} from './login_bloc'

const sandbox = useSandbox()
const signIn = '/api/users/sign-in'
const unverified = { status: 'error', code: 'USER_NOT_VERIFIED', message: 'Not verified' }

beforeEach(() => userRepository.endSession())

function fillIn(bloc: LoginBloc, email: string, password: string): void {
  bloc.add(new LoginEmailChanged({ email }))
  bloc.add(new LoginPasswordChanged({ password }))
}

function submit(email: string, password: string, bloc = new LoginBloc()): Promise<LoginState> {
  fillIn(bloc, email, password)
  return stateAfter(bloc, new LoginSubmitted(), ({ status }) => status !== 'pure' && status !== 'submissionInProgress')
}

test('signs in once if the button is tapped twice', async () => {
  const bloc = new LoginBloc()
  const outcome = submit('member@velmor.example', 'velmor123', bloc)
  bloc.add(new LoginSubmitted())
  expect((await outcome).status).toBe('submissionSuccess')
  expect(sandbox.requests(signIn)).toHaveLength(1)
  expect(userRepository).toMatchObject({ username: 'member@velmor.example', profileId: null, isGuest: false })
})

test.each<[string, email: string, password: string, fault: object | null, Partial<LoginState>]>([
  ['a short password', 'a@b', '12345', null, { status: 'invalid' }],
  ['an empty email', '', 'velmor123', null, { status: 'invalid' }],
  ['a wrong password', 'member@velmor.example', 'velmor124', null, { errorCode: 'INCORRECT_CREDENTIALS' }],
  ['an unconfirmed email', 'unverified@velmor.example', 'velmor123', null, { errorCode: 'USER_NOT_VERIFIED' }],
  ['a lost connection', 'a@b', 'velmor123', { drop: true }, { isOffline: true, errorMessage: null }],
  ['HTTP 400', 'a@b', 'velmor123', { status: 400, body: unverified }, { errorCode: '', errorMessage: '' }],
  ['HTTP 401', 'a@b', 'velmor123', { status: 401, body: unverified }, { isOffline: false, errorMessage: '' }],
  ['a response without a member', 'a@b', 'velmor123', { body: { status: 'success', data: [] } }, { errorMessage: '' }],
  ['a response without a token', 'a@b', 'velmor123', { body: { status: 'success', data: [{ memberId: 5 }] } }, {}],
])('fails with %s, and can be retried', async (_, email, password, fault, expected) => {
  if (fault) sandbox.addFaults({ path: signIn, ...fault, times: 1 })
  const bloc = new LoginBloc()
  expect(await submit(email, password, bloc)).toMatchObject({ status: 'submissionFailure', ...expected })
  expect(userRepository.getToken()).toBeNull()
  expect((await submit('member@velmor.example', 'velmor123', bloc)).status).toBe('submissionSuccess')
})

test('does not sign in if the page closes before the response', async () => {
  const bloc = new LoginBloc()
  fillIn(bloc, 'member@velmor.example', 'velmor123')
  bloc.add(new LoginSubmitted())
  bloc.close()
  await untilIdle()
  expect(sandbox.requests(signIn)).toHaveLength(1)
  expect(userRepository.getToken()).toBeNull()
})

test('fails if the account cannot be loaded', async () => {
  sandbox.addFaults(
    { path: signIn, body: { status: 'success', data: [{ token: 'of-a-member' }] } },
    { path: '/api/users/account', body: { status: 'error', message: 'Not now' } },
  )
  const state = await submit('member@velmor.example', 'velmor123')
  expect(state).toMatchObject({ status: 'submissionFailure', errorMessage: 'Not now' })
})

test('validates the initial email, and loads campaigns', async () => {
  const bloc = new LoginBloc()
  const state = await stateAfter(
    bloc,
    new LoginPageLoaded({ email: 'no address' }),
    ({ campaigns }) => campaigns.length > 0,
  )
  expect(state).toMatchObject({ status: 'invalid', email: { value: 'no address', error: 'validation.email' } })
})
