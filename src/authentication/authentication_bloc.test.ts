import type { Fault } from '../../sandbox/controls'
import { until, untilIdle, useSandbox } from '../../sandbox/test_helpers'
import { AccountRepository } from '../api/accounts/account_repository'
import type { EventOf } from '../core/bloc'
import { phone } from '../platform/phone'
import { pushMessaging } from '../platform/push_messaging'
import { secureTextStore, textStore } from '../platform/text_store.node'
import { appData } from '../session/app_data'
import { AppConfig } from '../session/build_settings'
import type { SessionEnd } from '../session/session_end'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'
import {
  AppCheckServerStatus,
  AppLoaded,
  AuthenticationBloc,
  AuthenticationLogoutRequested,
  type AuthenticationState,
  AuthenticationStatusChanged,
  PublicAccountCreated,
} from './authentication_bloc'
import { AuthenticationRepository } from './authentication_repository'
import { setCurrentProfile } from './current_profile'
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

async function restart(): Promise<void> {
  await Promise.all([sharedPrefs.init(), appData.init()])
  userRepository.load()
}

async function signIn(): Promise<void> {
  const { data } = await new AuthenticationRepository().logInWithEmail(email, 'velmor123')
  await userRepository.beginSession({ memberId: data[0]?.memberId, username: email, token: data[0]?.token })
  const account = await new AccountRepository().getAccount()
  if (account.data) await setCurrentProfile(account.data)
}

async function continueAsGuest(): Promise<void> {
  await statesAfter(new PublicAccountCreated())
}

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

async function advanceClock(milliseconds: number, start: () => void): Promise<void> {
  jest.useFakeTimers()
  start()
  await jest.advanceTimersByTimeAsync(milliseconds)
  jest.useRealTimers()
}

const summary = (states: AuthenticationState[]) => states.map(({ status }) => status).join(' ')

type Visitor = 'new user' | 'guest' | 'member'
const prepare = { 'new user': async () => {}, guest: continueAsGuest, member: signIn }

const noFault = () => {}
const tokenIs = (status: 'renewed' | 'revoked') => () => sandbox.changeState({ tokens: { [email]: status } })
const faultAt = (path: string, fault: object) => () => sandbox.addFaults({ path, ...fault })
const noNetwork = faultAt('/', { drop: true })

test.each<[Visitor, string, () => void, string, boolean]>([
  ['new user', 'no problem', noFault, 'unauthenticated', false],
  ['new user', 'no connection', noNetwork, 'unauthenticated', false],
  ['guest', 'no problem', noFault, 'public', true],
  ['guest', 'no connection', noNetwork, 'unauthenticated', true],
  ['guest', 'revoked token', faultAt('/api/guest/register-fcm', { status: 401 }), 'public public', true],
  ['member', 'no problem', noFault, 'authenticated', true],
  ['member', 'no connection', noNetwork, 'authenticated', true],
  ['member', 'renewed token', tokenIs('renewed'), 'authenticated', true],
  ['member', 'revoked token', tokenIs('revoked'), 'unauthenticated', false],
  ['member', 'rejected registration', faultAt(registration, { body: { status: 'error' } }), 'unauthenticated', true],
  ['member', 'HTTP 500', faultAt(registration, { status: 500 }), 'authenticated', true],
  ['member', 'HTTP 503 from the status page', faultAt('/status', { status: 503 }), 'authenticated', true],
  ['member', 'invalid status page', faultAt('/status', { body: '<html>' }), 'authenticated', true],
  ['member', 'empty profile', faultAt(profileCall, { body: { status: 'success', data: {} } }), 'authenticated', true],
  ['member', 'invalid response', faultAt(registration, { body: { data: 5 } }), 'authenticated', true],
])('starts the app for a %s with %s', async (visitor, _, change, status, isSessionKept) => {
  await prepare[visitor]()
  await restart()
  change()

  const states = await statesAfter(new AppLoaded({ language: 'th' }))

  expect(summary(states)).toBe(`loading ${status}`)
  expect(states.at(-1)?.user?.profileId).toBe(status === 'authenticated' ? 2001 : undefined)
  expect(userRepository.getToken() !== null).toBe(isSessionKept)
  await restart()
  expect(userRepository.getToken() !== null).toBe(isSessionKept)
})

test.each<[Visitor, string, number]>([
  ['new user', 'unauthenticated', 7000],
  ['guest', 'public', 2000],
  ['member', 'authenticated', 2000],
])('starts the app for a %s even if the server never responds', async (visitor, status, time) => {
  await prepare[visitor]()
  sandbox.addFaults({ path: '/', hang: true })
  const bloc = new AuthenticationBloc()
  await advanceClock(time, () => bloc.add(new AppLoaded()))
  expect(bloc.state.status).toBe(status)
})

test.each<[string, () => void, Partial<AuthenticationState>]>([
  ['an outage', () => sandbox.changeState({ serverStatus: 'OUTAGE' }), { serverStatus: 'OUTAGE' }],
  ['a revoked token', tokenIs('revoked'), { sessionEnd: { cause: 'tokenRefused' } }],
  [
    'a new profile',
    () => userRepository.update({ isPremium: false }),
    { status: 'authenticated', user: expect.objectContaining({ isPremium: true }) },
  ],
])('reports %s even if the response arrives after the start has timed out', async (_, change, expected) => {
  await signIn()
  change()
  const release = sandbox.hold('/')
  const bloc = new AuthenticationBloc()
  await advanceClock(2000, () => bloc.add(new AppLoaded()))
  expect(bloc.state.status).toBe('authenticated')
  release()
  await untilIdle()
  expect(bloc.state).toMatchObject(expected)
})

test('keeps another member signed in if the late response refuses the previous member', async () => {
  await signIn()
  const release = sandbox.hold(registration, { body: { status: 'error' } })
  const bloc = new AuthenticationBloc()
  await advanceClock(2000, () => bloc.add(new AppLoaded()))
  await untilIdle()
  await userRepository.beginSession({ token: 'of-another-member' })
  release()
  await untilIdle()
  expect(bloc.state.status).toBe('authenticated')
})

const profileList = '/api/users/v2/profiles'
const closed = { status: 403, body: { message: 'This profile was closed.' } }

test.each<[Visitor, string, () => void, SessionEnd['cause'] | null]>([
  ['member', 'a revoked token', tokenIs('revoked'), 'tokenRefused'],
  ['member', 'a closed profile', faultAt('/api', closed), 'profileClosed'],
  ['member', 'a single rejected request', faultAt(profileList, closed), null],
  ['member', 'a single request with a refused token', faultAt(profileList, { status: 401 }), null],
  ['member', 'the login page of a public network', faultAt('/api', { status: 403, body: '<html>' }), null],
  ['member', 'a wrong password', faultAt('/api/users/check-password', { status: 401 }), null],
  ['guest', 'a deleted account', faultAt('/api', { status: 401 }), 'tokenRefused'],
  ['guest', 'requests that only members can send', noFault, null],
])('reports the end of a session only if it has ended, and only once: %s, %s', async (visitor, _, change, cause) => {
  await prepare[visitor]()
  const bloc = new AuthenticationBloc()
  await statesAfter(new AppLoaded(), bloc)
  change()
  const states: AuthenticationState[] = []
  bloc.subscribe((_, now) => states.push(now))

  const accounts = new AccountRepository()
  const calls = [accounts.getProfiles(), accounts.getProfiles(), accounts.checkPassword(email, 'mistyped')]
  await Promise.allSettled(calls)
  await untilIdle()

  expect(states.map(({ sessionEnd }) => sessionEnd?.cause)).toEqual(cause ? [cause] : [])
  bloc.close()
})

test('keeps the first reason for the end of the session if more requests fail', async () => {
  await signIn()
  const bloc = new AuthenticationBloc()
  await statesAfter(new AppLoaded(), bloc)
  for (const fault of [closed, { status: 401 }]) {
    sandbox.addFaults({ path: '/api', ...fault })
    await new AccountRepository().getProfiles().catch(() => {})
    await untilIdle()
    expect(bloc.state.sessionEnd?.cause).toBe('profileClosed')
  }
  bloc.close()
})

test.each<[string, () => unknown]>([
  ['gets a new token', () => registerPushToken()],
  ['signs out', () => new AuthenticationRepository().logOut()],
])('ignores a refused token if the member %s before the response arrives', async (_, change) => {
  await signIn()
  const bloc = new AuthenticationBloc()
  await statesAfter(new AppLoaded(), bloc)
  sandbox.changeState({ tokens: { [email]: 'renewed' } })
  sandbox.addFaults({ path: profileList, status: 401 })
  const release = sandbox.hold(registration)

  const settled = Promise.allSettled([new AccountRepository().getProfiles(), change()])
  await untilIdle()
  release()
  await settled
  await untilIdle()

  expect(bloc.state.sessionEnd).toBeNull()
  bloc.close()
})

test('creates a guest account even if the push service does not respond', async () => {
  userRepository.fcmToken = null
  const pushToken = jest.spyOn(pushMessaging, 'token').mockReturnValue(new Promise(() => {}))
  const bloc = new AuthenticationBloc()
  await advanceClock(3000, () => bloc.add(new PublicAccountCreated()))
  await until(() => bloc.state.createPublicAccountStatus === 'created')
  pushToken.mockRestore()
})

test('reports an outage immediately, even if only the status page responds', async () => {
  sandbox.changeState({ serverStatus: 'OUTAGE' })
  sandbox.addFaults({ path: '/api', hang: true })
  expect(await statesAfter(new AppLoaded())).toMatchObject([{ status: 'loading' }, { serverStatus: 'OUTAGE' }])
})

test('sends a renewed token with the next request', async () => {
  await signIn()
  const { token } = userRepository
  sandbox.changeState({ tokens: { [email]: 'renewed' } })
  await statesAfter(new AppLoaded())
  const [request] = sandbox.requests(`${profileCall}/2001`)
  expect(userRepository.token).not.toBe(token)
  expect(request?.headers['x-access-token']).toBe(userRepository.token)
})

test.each(['MAINTENANCE', 'INCIDENT', 'OUTAGE'] as const)(
  'blocks the app during the server status %s',
  async (serverStatus) => {
    await signIn()
    const bloc = new AuthenticationBloc()
    sandbox.changeState({ serverStatus })
    expect(await statesAfter(new AppLoaded(), bloc)).toMatchObject([
      { status: 'loading' },
      { status: 'unknown', serverStatus },
    ])
    expect(await statesAfter(new AppCheckServerStatus(), bloc)).toEqual([])
    sandbox.changeState({ serverStatus: 'NORMAL' })
    sandbox.addFaults({ path: '/status/', hang: true, times: 1 })
    expect(await statesAfter(new AppCheckServerStatus(), bloc)).toEqual([])
    expect(summary(await statesAfter(new AppCheckServerStatus(), bloc))).toBe('loading authenticated')
    expect(await statesAfter(new AppCheckServerStatus(), bloc)).toEqual([])
  },
)

test.each<[Visitor, string]>([
  ['member', '/api/users/logout'],
  ['guest', '/api/guest/logout'],
])('deletes the data of a %s after signing out', async (visitor, call) => {
  await prepare[visitor]()
  const token = userRepository.getToken()
  await sharedPrefs.update({ isAcceptPrivacyVelmorScan: true, country: 'HK', currency: 'HKD' })
  await pushMessaging.subscribeToTopic(AppConfig.ALL_MEMBERS_TOPIC)
  sessionBloc().add(new SessionUpdated({ couponCode: 'WELCOME100' }))
  sandbox.addFaults({ path: call, hang: true })
  tokenIs('renewed')()
  const release = sandbox.hold(registration)
  new AuthenticationBloc().add(new AuthenticationStatusChanged({ status: 'authenticated' }))
  await untilIdle()

  const states = await statesAfter(new AuthenticationLogoutRequested())
  release()
  await untilIdle()

  expect(states).toMatchObject([{ status: 'unauthenticated', user: null }])
  expect(sandbox.requests(call)).toMatchObject([{ headers: { 'x-access-token': token } }])
  expect({ ...userRepository.getUser(), fullname: userRepository.fullname }).toMatchObject({
    memberId: null,
    fullname: 'Guest',
  })
  expect([sharedPrefs.values.isAcceptPrivacyVelmorScan, sessionBloc().state.couponCode]).toEqual([true, null])
  expect([...textStore.texts.keys(), ...secureTextStore.texts.keys()]).toEqual(['preferences'])
  expect(phone.topics).toEqual(new Set())
  expect(userRepository.country).toBe('HK')
  const next = sandbox.requests('/api/location').at(-1)
  expect(next?.headers).not.toHaveProperty('x-access-token')
  expect(next?.headers).not.toHaveProperty('profile-id')
})

test('loads the region at the first start, and keeps it if a later response contains none', async () => {
  sandbox.changeState({ location: 'HK' })
  await statesAfter(new AppLoaded())
  const region = { country: 'HK', currency: 'HKD', countryCodes: ['HK', 'MO'] }
  expect(userRepository).toMatchObject(region)
  sandbox.addFaults({ path: '/api/location', body: { status: 'success' } })
  await statesAfter(new AppLoaded())
  expect(userRepository).toMatchObject(region)
})

test('keeps the selected region at the next start', async () => {
  userRepository.setRegion({ key: 'HK', currency: 'HKD', countryCodes: ['HK', 'MO'] })
  await statesAfter(new AppLoaded())
  expect(userRepository).toMatchObject({ country: 'HK', currency: 'HKD' })
})

test.each([
  ['guest', 'public', { path: '/status/', drop: true }],
  ['member', 'authenticated', { path: registration, body: { status: 'error' } }],
] as const)('continues the session of a %s after a failed start', async (visitor, status, fault) => {
  await prepare[visitor]()
  const token = userRepository.getToken()
  const bloc = new AuthenticationBloc()
  sandbox.addFaults({ ...fault, times: 1 })
  expect(summary(await statesAfter(new AppLoaded(), bloc))).toBe('loading unauthenticated')
  expect((await statesAfter(new PublicAccountCreated(), bloc)).at(-1)?.status).toBe(status)
  expect(userRepository.getToken()).toBe(token)
})

test.each<[string, Omit<Fault, 'path'>, 'guest' | 'member']>([
  ['rejects it again', { body: { status: 'error' } }, 'guest'],
  ['rejects it with an HTTP error', { status: 403 }, 'guest'],
  ['fails', { status: 503 }, 'member'],
  ['has too many requests', { status: 429 }, 'member'],
  ['does not respond', { drop: true }, 'member'],
])('if the server has rejected the stored login, and then %s, the guest button works', async (_, fault, user) => {
  await signIn()
  const bloc = new AuthenticationBloc()
  sandbox.addFaults({ path: registration, body: { status: 'error' }, times: 1 })
  expect(summary(await statesAfter(new AppLoaded(), bloc))).toBe('loading unauthenticated')
  sandbox.addFaults({ path: registration, ...fault })
  await statesAfter(new PublicAccountCreated(), bloc)
  expect([userRepository.isGuest, userRepository.token !== null]).toEqual([user === 'guest', user === 'member'])
})

test('keeps the session of a member who signs in while the guest account is created', async () => {
  const bloc = new AuthenticationBloc()
  const release = sandbox.hold('/api/guest/public-account')
  bloc.add(new PublicAccountCreated())
  await until(() => sandbox.requests('/api/guest/public-account').length > 0)
  await signIn()
  const { token } = userRepository
  release()
  await untilIdle()
  expect(userRepository).toMatchObject({ token, publicAccountToken: null })
  expect(bloc.state.status).not.toBe('public')
})

test('creates a guest account at the second attempt', async () => {
  const bloc = new AuthenticationBloc()
  sandbox.addFaults({ path: '/api/guest/public-account', status: 500, times: 1 })
  const progress = async () =>
    (await statesAfter(new PublicAccountCreated(), bloc)).map((state) => state.createPublicAccountStatus)
  expect(await progress()).toEqual(['creating', 'error'])
  expect(await progress()).toEqual(['creating', 'created'])
  expect(userRepository.isGuest).toBe(true)
})
