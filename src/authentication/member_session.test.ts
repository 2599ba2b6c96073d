import { useSandbox } from '../../sandbox/test_helpers'
import type { Login } from '../api/accounts/sign_in'
import { phone } from '../platform/phone'
import { appData } from '../session/app_data'
import { AppConfig } from '../session/build_settings'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'
import { AuthenticationLogoutRequested, authenticationBloc } from './authentication_bloc'
import { AuthenticationRepository } from './authentication_repository'
import { type FirstProfile, startMemberSession } from './member_session'

const sandbox = useSandbox()
const email = 'member@velmor.example'
const guest = { publicAccountId: 'a-guest', publicAccountToken: 'token-of-a-guest' }

beforeEach(async () => {
  await Promise.all([sharedPrefs.init(), appData.init()])
  await userRepository.beginSession(guest)
})

async function signIn(): Promise<Login> {
  const { data } = await new AuthenticationRepository().logInWithEmail(email, 'velmor123')
  return data[0] ?? { token: null, memberId: null, username: null, fullName: null, shortName: null }
}

test.each<[string, isTokenOnly: boolean, FirstProfile, profileId: number | null, paths: string[]]>([
  ['a normal sign-in', false, null, null, []],
  ['a confirmed email address', true, null, null, ['/api/users/account']],
  ['a sign-in before a purchase', false, 'own', 2001, ['/api/users/account']],
  ['a link to a profile', true, 2002, 2002, ['/api/users/account/memberProfile/2002']],
])('starts a complete session after %s', async (_, isTokenOnly, profile, profileId, paths) => {
  const { token, ...person } = await signIn()

  await startMemberSession(isTokenOnly ? { token } : { token, ...person }, profile)

  const { memberId, username } = person
  expect(userRepository).toMatchObject({ token, memberId, username, profileId, publicAccountToken: null })
  expect(userRepository.firstName).not.toBe('Guest')
  expect(appData.values.fullname).toBe(userRepository.fullname)
  expect(authenticationBloc().state).toMatchObject({ status: 'authenticated', user: { memberId, profileId } })
  const calls = sandbox.requests('/api/users/account')
  expect(calls.map(({ path }) => path).slice(0, paths.length)).toEqual(paths)
  for (const call of calls) expect(call.headers['x-access-token']).toBe(token)

  const nextStatus = new Promise((resolve) => authenticationBloc().subscribe((_, now) => resolve(now.status)))
  authenticationBloc().add(new AuthenticationLogoutRequested())
  expect(await nextStatus).toBe('unauthenticated')
})

test('keeps the guest session if the sign-in fails', async () => {
  const { token } = await signIn()
  sandbox.addFaults({ path: '/api/users/account', body: { status: 'error', message: 'Not now' }, times: 1 })
  await expect(startMemberSession({ token })).rejects.toThrow('Not now')
  sandbox.addFaults({ path: '/api/users/account', drop: true })
  await expect(startMemberSession({ token })).rejects.toThrow()
  await expect(startMemberSession({ token: null })).rejects.toThrow()
  sandbox.addFaults({ path: '/api/users/account', body: { status: 'success', data: {} } })
  for (const profile of ['own', 2002] as const) {
    await expect(startMemberSession({ token, memberId: 1001, username: email }, profile)).rejects.toThrow()
  }
  expect(userRepository).toMatchObject({ ...guest, token: null })
})

test('signs the member in, and subscribes to messages for all members, even if the push registration fails', async () => {
  phone.topics.clear()
  sandbox.addFaults({ path: '/api/users/register-fcm', status: 500 })
  await startMemberSession(await signIn())
  expect(authenticationBloc().state.status).toBe('authenticated')
  expect([...phone.topics]).toEqual([AppConfig.ALL_MEMBERS_TOPIC])
})
