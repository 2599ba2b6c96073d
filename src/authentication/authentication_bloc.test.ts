import { until, untilIdle, useSandbox } from '../../sandbox/for_tests'
import { AccountRepository } from '../api/accounts/account_repository'
import type { EventOf } from '../core/bloc'
import { pushMessaging } from '../platform/push_messaging'
import { secureTextStore, textStore } from '../platform/text_store.node'
import { appData } from '../session/app_data'
import type { SessionEnd } from '../session/session_end'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'
import {
  AppCheckServerStatus,
  AppLoaded,
  AuthenticationBloc,
  AuthenticationLogoutRequested,
  type AuthenticationState,
  PublicAccountCreated,
} from './authentication_bloc'
import { AuthenticationRepository } from './authentication_repository'
import { makeCurrentProfile } from './current_profile'
import { registerPushToken } from './push_registration'
import { SessionUpdated, sessionBloc } from './session_bloc'

const sandbox = useSandbox()
const email = 'member@velmor.example'
const registration = '/api/users/register-fcm'
const profileCall = '/api/users/account/memberProfile'

beforeEach(async () => {
  textStore.texts.clear()
  secureTextStore.texts.clear()
  await restart()
})

/** The app is opened anew and knows what the device has kept. */
async function restart(): Promise<void> {
  await Promise.all([sharedPrefs.init(), appData.init()])
  userRepository.load()
}

async function signIn(): Promise<void> {
  const { data } = await new AuthenticationRepository().logInWithEmail(email, 'velmor123')
  await userRepository.beginSession({ memberId: data[0]?.memberId, username: email, token: data[0]?.token })
  const account = await new AccountRepository().getAccount()
  if (account.data) await makeCurrentProfile(account.data)
}

async function goOnAsGuest(): Promise<void> {
  await statesAfter(new PublicAccountCreated())
}

/** All states that follow the event, until nothing more comes. */
async function statesAfter(
  event: EventOf<AuthenticationBloc>,
  bloc = new AuthenticationBloc(),
): Promise<AuthenticationState[]> {
  const states: AuthenticationState[] = []
  const stop = bloc.subscribe((_, now) => states.push(now))
  bloc.add(event)
  for (let seen = -1; seen < states.length || bloc.state.status === 'loading'; await untilIdle()) seen = states.length
  stop()
  return states
}

/** Lets this much time pass in no time. */
async function during(milliseconds: number, start: () => void): Promise<void> {
  jest.useFakeTimers()
  start()
  await jest.advanceTimersByTimeAsync(milliseconds)
  jest.useRealTimers()
}

const summary = (states: AuthenticationState[]) => states.map(({ status }) => status).join(' ')

type Visitor = 'new user' | 'guest' | 'member'
const arrive = { 'new user': async () => {}, guest: goOnAsGuest, member: signIn }

const isAsEver = () => {}
const tokenIs = (fate: 'renewed' | 'revoked') => () => sandbox.state({ tokens: { [email]: fate } })
const serverAt = (path: string, fault: object) => () => sandbox.faults({ path, ...fault })
const noNetwork = serverAt('/', { drop: true })

test.each<[Visitor, string, () => void, string, boolean]>([
  ['new user', 'opens the app', isAsEver, 'unauthenticated', false],
  ['new user', 'has no network', noNetwork, 'unauthenticated', false],
  ['guest', 'comes back', isAsEver, 'public', true],
  ['guest', 'has no network', noNetwork, 'unauthenticated', true],
  ['guest', 'was signed out', serverAt('/api/guest/register-fcm', { status: 401 }), 'public public', true],
  ['member', 'comes back', isAsEver, 'authenticated', true],
  ['member', 'has no network', noNetwork, 'authenticated', true],
  ['member', 'gets a new token', tokenIs('renewed'), 'authenticated', true],
  ['member', 'was signed out', tokenIs('revoked'), 'unauthenticated', false],
  ['member', 'is refused', serverAt(registration, { body: { status: 'error' } }), 'unauthenticated', true],
  ['member', 'meets a 500', serverAt(registration, { status: 500 }), 'authenticated', true],
  ['member', 'meets a 503', serverAt('/status', { status: 503 }), 'authenticated', true],
  ['member', 'gets a web page', serverAt('/status', { body: '<html>' }), 'authenticated', true],
  [
    'member',
    'gets an empty profile',
    serverAt(profileCall, { body: { status: 'success', data: {} } }),
    'authenticated',
    true,
  ],
  ['member', 'gets nonsense', serverAt(registration, { body: { data: 5 } }), 'authenticated', true],
])('a %s who %s', async (visitor, _, change, status, isSessionKept) => {
  await arrive[visitor]()
  await restart()
  change()

  const states = await statesAfter(new AppLoaded({ language: 'th' }))

  expect(summary(states)).toBe(`loading ${status}`)
  expect(states.at(-1)?.user?.profileId).toBe(status === 'authenticated' ? 2001 : undefined)
  expect(userRepository.getToken() !== null).toBe(isSessionKept)
  await restart()
  expect(userRepository.getToken() !== null).toBe(isSessionKept)
})

test.each<[Visitor, string]>([
  ['new user', 'unauthenticated'],
  ['guest', 'public'],
  ['member', 'authenticated'],
])('a %s whose network swallows every call is not kept waiting', async (visitor, status) => {
  await arrive[visitor]()
  sandbox.faults({ path: '/', hang: true })
  const bloc = new AuthenticationBloc()
  await during(7000, () => bloc.add(new AppLoaded()))
  expect(bloc.state.status).toBe(status)
})

test.each<[string, () => void, Partial<AuthenticationState>]>([
  ['are down', () => sandbox.state({ serverStatus: 'OUTAGE' }), { serverStatus: 'OUTAGE' }],
  ['have ended the session', tokenIs('revoked'), { sessionEnd: { cause: 'tokenRefused' } }],
])('servers that are too slow to be waited for still get to say that they %s', async (_, change, expected) => {
  await signIn()
  change()
  const release = sandbox.hold('/')
  const bloc = new AuthenticationBloc()
  await during(7000, () => bloc.add(new AppLoaded()))
  expect(bloc.state.status).toBe('authenticated')
  release()
  await untilIdle()
  expect(bloc.state).toMatchObject(expected)
})

const profileList = '/api/users/v2/profiles'
const closed = { status: 403, body: { message: 'This profile was closed.' } }

test.each<[Visitor, string, () => void, SessionEnd['cause'] | null]>([
  ['member', 'whose token is refused', tokenIs('revoked'), 'tokenRefused'],
  ['member', 'whose profile is closed', serverAt('/api', closed), 'profileClosed'],
  ['member', 'whom one call turns away', serverAt(profileList, closed), null],
  ['member', 'whose network asks for a sign-in', serverAt('/api', { status: 403, body: '<html>' }), null],
  ['member', 'who mistypes the password', serverAt('/api/users/check-password', { status: 401 }), null],
  ['guest', 'whose account is gone', serverAt('/api', { status: 401 }), 'tokenRefused'],
  ['guest', 'who asks for what only members have', isAsEver, null],
])('a %s %s: the end of the session is told once, or not at all', async (visitor, _, change, cause) => {
  await arrive[visitor]()
  const bloc = new AuthenticationBloc()
  await statesAfter(new AppLoaded(), bloc)
  change()
  const told: AuthenticationState[] = []
  bloc.subscribe((_, now) => told.push(now))

  const accounts = new AccountRepository()
  const calls = [accounts.getProfiles(), accounts.getProfiles(), accounts.checkPassword(email, 'mistyped')]
  await Promise.allSettled(calls)
  await untilIdle()

  expect(told.map(({ sessionEnd }) => sessionEnd?.cause)).toEqual(cause ? [cause] : [])
  bloc.close()
})

test('while the end of the session is being told, nothing takes its place', async () => {
  await signIn()
  const bloc = new AuthenticationBloc()
  await statesAfter(new AppLoaded(), bloc)
  for (const refusal of [closed, { status: 401 }]) {
    sandbox.faults({ path: '/api', ...refusal })
    await new AccountRepository().getProfiles().catch(() => {})
    await untilIdle()
    expect(bloc.state.sessionEnd?.cause).toBe('profileClosed')
  }
  bloc.close()
})

test.each<[string, () => unknown]>([
  ['gets a new token', () => registerPushToken()],
  ['signs out', () => new AuthenticationRepository().logOut()],
])('a refusal says nothing to a member who %s meanwhile', async (_, change) => {
  await signIn()
  const bloc = new AuthenticationBloc()
  await statesAfter(new AppLoaded(), bloc)
  sandbox.state({ tokens: { [email]: 'renewed' } })
  sandbox.faults({ path: profileList, status: 401 })
  const release = sandbox.hold(registration)

  const settled = Promise.allSettled([new AccountRepository().getProfiles(), change()])
  await untilIdle()
  release()
  await settled
  await untilIdle()

  expect(bloc.state.sessionEnd).toBeNull()
  bloc.close()
})

test('a guest account does not wait for a push service that is out of reach', async () => {
  userRepository.fcmToken = null
  const token = jest.spyOn(pushMessaging, 'token').mockReturnValue(new Promise(() => {}))
  const bloc = new AuthenticationBloc()
  await during(3000, () => bloc.add(new PublicAccountCreated()))
  await until(() => bloc.state.createPublicAccountStatus === 'created')
  token.mockRestore()
})

test('an outage shows at once, though nothing but the status page answers', async () => {
  sandbox.state({ serverStatus: 'OUTAGE' })
  sandbox.faults({ path: '/api', hang: true })
  expect(await statesAfter(new AppLoaded())).toMatchObject([{ status: 'loading' }, { serverStatus: 'OUTAGE' }])
})

test('a renewed token counts from the next call on', async () => {
  await signIn()
  const { token } = userRepository
  sandbox.state({ tokens: { [email]: 'renewed' } })
  await statesAfter(new AppLoaded())
  const [request] = sandbox.requests(`${profileCall}/2001`)
  expect(userRepository.token).not.toBe(token)
  expect(request?.headers['x-access-token']).toBe(userRepository.token)
})

test.each(['MAINTENANCE', 'INCIDENT', 'OUTAGE'] as const)('%s stops the app until it is over', async (serverStatus) => {
  await signIn()
  const bloc = new AuthenticationBloc()
  sandbox.state({ serverStatus })
  expect(await statesAfter(new AppLoaded(), bloc)).toMatchObject([
    { status: 'loading' },
    { status: 'unknown', serverStatus },
  ])
  expect(await statesAfter(new AppCheckServerStatus(), bloc)).toEqual([])
  sandbox.state({ serverStatus: 'NORMAL' })
  sandbox.faults({ path: '/status/', hang: true, times: 1 })
  expect(await statesAfter(new AppCheckServerStatus(), bloc)).toEqual([])
  expect(summary(await statesAfter(new AppCheckServerStatus(), bloc))).toBe('loading authenticated')
  expect(await statesAfter(new AppCheckServerStatus(), bloc)).toEqual([])
})

test.each<[Visitor, string]>([
  ['member', '/api/users/logout'],
  ['guest', '/api/guest/logout'],
])('the log-out of a %s leaves nothing behind', async (visitor, call) => {
  await arrive[visitor]()
  const token = userRepository.getToken()
  await sharedPrefs.update({ isAcceptPrivacyVelmorScan: visitor === 'member' })
  sessionBloc().add(new SessionUpdated({ couponCode: 'WELCOME100' }))
  sandbox.faults({ path: call, hang: true })

  const states = await statesAfter(new AuthenticationLogoutRequested())

  expect(states).toMatchObject([{ status: 'unauthenticated', user: null }])
  expect(sandbox.requests(call)).toMatchObject([{ headers: { 'x-access-token': token } }])
  expect({ ...userRepository.getUser(), fullname: userRepository.fullname }).toMatchObject({
    memberId: null,
    fullname: 'Guest',
  })
  expect([sharedPrefs.values.isAcceptPrivacyVelmorScan, sessionBloc().state.couponCode]).toEqual([false, null])
  expect([...textStore.texts.keys(), ...secureTextStore.texts.keys()]).toEqual(['preferences'])
  const next = sandbox.requests('/api/location').at(-1)
  expect(next?.headers).not.toHaveProperty('x-access-token')
  expect(next?.headers).not.toHaveProperty('profile-id')
})

test('the region is there when somebody new arrives, and a reply without one changes nothing', async () => {
  sandbox.state({ location: 'HK' })
  await statesAfter(new AppLoaded())
  const region = { country: 'HK', currency: 'HKD', countryCodes: ['HK', 'MO'] }
  expect(userRepository).toMatchObject(region)
  sandbox.faults({ path: '/api/location', body: { status: 'success' } })
  await statesAfter(new AppLoaded())
  expect(userRepository).toMatchObject(region)
})

test('a region that was picked stays at the next start', async () => {
  userRepository.setRegion({ key: 'HK', currency: 'HKD', countryCodes: ['HK', 'MO'] })
  await statesAfter(new AppLoaded())
  expect(userRepository).toMatchObject({ country: 'HK', currency: 'HKD' })
})

test.each([
  ['guest', 'public', { path: '/status/', drop: true }],
  ['member', 'authenticated', { path: registration, body: { status: 'error' } }],
] as const)('a %s whom a failed start has left outside goes on as before', async (visitor, status, fault) => {
  await arrive[visitor]()
  const token = userRepository.getToken()
  const bloc = new AuthenticationBloc()
  sandbox.faults({ ...fault, times: 1 })
  expect(summary(await statesAfter(new AppLoaded(), bloc))).toBe('loading unauthenticated')
  expect((await statesAfter(new PublicAccountCreated(), bloc)).at(-1)?.status).toBe(status)
  expect(userRepository.getToken()).toBe(token)
})

test.each([
  { body: { status: 'error', message: 'This account is on hold.' } },
  { status: 403, body: { message: 'This account is on hold.' } },
])('a member whom the servers keep out by %j learns why', async (fault) => {
  await signIn()
  sandbox.faults({ path: registration, ...fault })
  const bloc = new AuthenticationBloc()
  expect(summary(await statesAfter(new AppLoaded(), bloc))).toBe('loading unauthenticated')
  expect(await statesAfter(new PublicAccountCreated(), bloc)).toMatchObject([
    { status: 'unauthenticated', createPublicAccountStatus: 'creating' },
    { status: 'unauthenticated', createPublicAccountStatus: 'error', refusal: 'This account is on hold.' },
  ])
  expect(userRepository.token).not.toBeNull()
})

test('a guest account that is refused can be asked for again', async () => {
  const bloc = new AuthenticationBloc()
  sandbox.faults({ path: '/api/guest/public-account', status: 500, times: 1 })
  const progress = async () =>
    (await statesAfter(new PublicAccountCreated(), bloc)).map((state) => state.createPublicAccountStatus)
  expect(await progress()).toEqual(['creating', 'error'])
  expect(await progress()).toEqual(['creating', 'created'])
  expect(userRepository.isGuest).toBe(true)
})
