import { buildSettings } from '../../sandbox/build_settings'
import {
  AuthenticationBloc,
  AuthenticationLogoutRequested,
  type AuthenticationStatus,
  AuthenticationStatusChanged,
} from '../authentication/authentication_bloc'
import { build, installBuildSettings } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { installRoutes } from '../ui/navigation/navigation'
import { readAppLink } from './app_link'
import { readFeedNotificationData } from './feed_notification_data'
import { chooseFirstScreen, type StartConditions } from './first_screen'
import { listenToAuthentication } from './first_screen_listener'
import { emptyLaunch, type Launch } from './launch'

const site = 'http://127.0.0.1:4000'

beforeAll(() => {
  installBuildSettings(buildSettings(4000, 'dna'))
})

const users = {
  'new user': { status: 'unauthenticated', hasProfile: false, hasKit: false },
  guest: { status: 'public', hasProfile: false, hasKit: false },
  member: { status: 'authenticated' },
  'member without kit': { status: 'authenticated', hasKit: false },
  'member without profile': { status: 'authenticated', hasProfile: false },
  'unverified member': { status: 'verify', hasProfile: false },
} satisfies Record<string, Partial<StartConditions>>

/** The user opens the app with a link (string), with a push message (object), or normally (undefined). */
type Opening = string | object | undefined

function screenOf(who: keyof typeof users, opening: Opening, overrides: Partial<StartConditions> = {}) {
  const { isLaunchHandled, ...screen } = chooseFirstScreen({
    serverStatus: 'NORMAL',
    isCare: false,
    hasProfile: true,
    hasKit: true,
    canUpgradePackage: false,
    link: typeof opening === 'string' ? readAppLink(new URL(opening, site).href) : null,
    message: typeof opening === 'object' ? readFeedNotificationData(opening) : null,
    ...users[who],
    ...overrides,
  })
  expect(isLaunchHandled).toBe(true)
  return screen
}

const link = (path: string, queryParameters = {}) => ['/link', { path, queryParameters }] as const
const dashboard = (tab: string) => ['/dashboard', { tab }] as const
const confirmation = (path: string) => ['/confirm-email', { uri: site + path }] as const
const newPassword = ['/reset-password', { token: 'abc' }] as const
const introduction = ['/dna-pre-onboarding-page', {}] as const
const profiles = ['/switch-profile', {}] as const

test.each<[keyof typeof users, Opening, readonly [route: string, values: object]]>([
  ['new user', undefined, introduction],
  ['guest', undefined, dashboard('report')],
  ['member', undefined, dashboard('feed')],
  ['member without kit', undefined, dashboard('report')],
  ['member without profile', undefined, profiles],
  ['unverified member', undefined, ['/confirm-email', {}]],

  ['new user', '/verify-account/abc', confirmation('/verify-account/abc')],
  ['guest', '/redirect?path=/verify-account/abc', confirmation('/verify-account/abc')],
  ['member without profile', '/verify-account/abc', confirmation('/verify-account/abc')],
  ['new user', '/reset-password/abc', newPassword],
  ['guest', '/redirect?path=/reset-password/abc', newPassword],
  ['member', '/reset-password/abc', newPassword],
  ['new user', '/reset-password/', ['/reset-password', { token: '' }]],
  ['new user', '/th/verify-account/abc', confirmation('/th/verify-account/abc')],
  ['member', '/app/th/reset-password/abc', newPassword],
  ['guest', '/forgot-password', ['/forgot-password', {}]],
  ['member without profile', '/forgot-password', ['/forgot-password', {}]],
  ['new user', '/login', ['/login', {}]],
  ['guest', '/register', ['/register', {}]],
  ['member', '/login', link('/login')],

  ['new user', '/home', introduction],
  ['guest', '/home', dashboard('feed')],
  ['member', '/home', dashboard('feed')],
  ['member', '/marketplace/product/home-kit', link('/marketplace/product/home-kit')],
  ['new user', '/report/heart', introduction],
  ['guest', '/report/heart', link('/report/heart')],
  ['member without profile', '/report/heart', profiles],
  ['new user', '/coupon-scan/X?metadata=3', link('/coupon-scan/X', { metadata: '3' })],
  ['member without profile', '/coupon-scan/X', link('/coupon-scan/X')],
  ['member', '/redirect?path=/feed/12', link('/feed/12', { path: '/feed/12' })],
  ['member', 'velmordna://app/feed/12', link('/feed/12')],
  ['guest', '/redirect', link('/redirect')],
  ['guest', '/redirect?path=http://', link('/redirect', { path: 'http://' })],
  ['member', 'https://foreign.example/reset-password/abc', dashboard('feed')],

  ['new user', { type: 'NEWSFEED', postId: '7' }, introduction],
  ['guest', { type: 'newsfeed', postId: '7', notificationId: 'x' }, ['/feed', { id: '7', notificationId: null }]],
  ['member', { type: 'NEWSFEED', postId: '7', notificationId: '3' }, ['/feed', { id: '7', notificationId: 3 }]],
  ['guest', { type: 'REPORT', productKey: 'heart/1' }, ['/link', { path: '/report/heart%2F1' }]],
  ['guest', { type: 'REPORT' }, dashboard('report')],
  ['member', { type: 'NAVIGATE', path: '/my-coupons' }, ['/link', { path: '/my-coupons' }]],
  ['member without kit', { type: 'NAVIGATE' }, dashboard('feed')],
  ['member', { type: 'UPGRADE_PACKAGE' }, dashboard('feed')],
  ['member without profile', { type: 'NEWSFEED', postId: '7' }, profiles],
  ['guest', { type: 5 }, dashboard('report')],
])('for a %s who opens the app with %j, the first screen is %j', (who, opening, [route, values]) => {
  expect(screenOf(who, opening)).toEqual({ route, values })
})

test('opens Care activation links for all users, but only in the Care app', () => {
  const [route, values] = link('/care-register/abc')
  for (const who of Object.keys(users) as (keyof typeof users)[]) {
    expect(screenOf(who, '/care-register/abc', { isCare: true })).toEqual({ route, values })
  }
  expect(screenOf('new user', '/care-register/abc').route).toBe('/dna-pre-onboarding-page')
})

test('opens the upgrade page from a message if the member can upgrade', () => {
  expect(screenOf('member', { type: 'UPGRADE_PACKAGE' }, { canUpgradePackage: true }).route).toBe('/upgrade-package')
})

test('opens the URL of a message outside the app, unless the user has to sign in or select a profile first', () => {
  const url = 'https://velmor.example/news'
  expect(screenOf('guest', { type: 'OPEN_BROWSER', url })).toMatchObject({ route: '/dashboard', externalUrl: url })
  expect(screenOf('member', { type: 'OPEN_BROWSER', url })).toMatchObject({ values: { tab: 'feed' }, externalUrl: url })
  expect(screenOf('member', { type: 'OPEN_BROWSER', url: '/news' }).externalUrl).toBe(`${build().BASE_URL}/news`)
  expect(screenOf('member', { type: 'OPEN_BROWSER', url: 'tel:191' }).externalUrl).toBe('tel:191')
  expect(screenOf('new user', { type: 'OPEN_BROWSER', url }).externalUrl).toBeUndefined()
  expect(screenOf('member without profile', { type: 'OPEN_BROWSER', url }).externalUrl).toBeUndefined()
})

test('opens the launch link after start-up has finished, and only once, even if iOS reports it twice', async () => {
  const shown: string[] = []
  installRoutes((route) => {
    shown.push(route)
    return null
  })
  const bloc = new AuthenticationBloc()
  const setStatus = (status: AuthenticationStatus) => bloc.add(new AuthenticationStatusChanged({ status }))
  let resolveLaunch = (_: Launch): void => {}
  const { open, stop } = listenToAuthentication(
    bloc,
    new Promise((resolve) => {
      resolveLaunch = resolve
    }),
  )

  setStatus('verify')
  setStatus('unauthenticated')
  expect(shown).toEqual([])
  const launch = { link: readAppLink(`${site}/reset-password/abc`), message: null }
  resolveLaunch(launch)
  await Promise.resolve()
  open(launch)
  expect(shown).toEqual(['/reset-password'])

  setStatus('unknown')
  setStatus('unauthenticated')
  stop()
  setStatus('verify')
  expect(shown).toEqual(['/reset-password', '/dna-pre-onboarding-page'])
})

test('opens no screen after a sign-in, and the welcome page after a sign-out', async () => {
  const shown: string[] = []
  installRoutes((route) => {
    shown.push(route)
    return null
  })
  const bloc = new AuthenticationBloc()
  listenToAuthentication(bloc, Promise.resolve(emptyLaunch))
  bloc.add(new AuthenticationStatusChanged({ status: 'unauthenticated' }))
  await Promise.resolve()
  await userRepository.beginSession({ token: 'of-a-member', memberId: 1 })
  bloc.add(new AuthenticationStatusChanged({ status: 'authenticated' }))
  expect(shown).toEqual(['/dna-pre-onboarding-page'])

  const signedOut = new Promise((resolve) => bloc.subscribe(resolve))
  bloc.add(new AuthenticationLogoutRequested())
  await signedOut
  expect(shown).toEqual(['/dna-pre-onboarding-page', '/dna-on-boarding-page'])
  bloc.close()
})

test('repeats a failed start-up when the user taps a link', async () => {
  const shown: string[] = []
  installRoutes((route) => {
    shown.push(route)
    return null
  })
  await userRepository.beginSession({ token: 'of-a-member', memberId: 1 })
  const bloc = new AuthenticationBloc()
  const { open } = listenToAuthentication(bloc, Promise.resolve(emptyLaunch))
  bloc.add(new AuthenticationStatusChanged({ status: 'unauthenticated' }))
  await Promise.resolve()
  open({ link: readAppLink(`${site}/feed/12`), message: null })
  expect(bloc.state.status).toBe('loading')
  await new Promise((resolve) => bloc.subscribe(resolve))
  expect(shown).toEqual(['/dna-pre-onboarding-page', '/switch-profile'])
  bloc.close()
})

test('does not use the link during start-up or while the server is down', () => {
  const link = readAppLink(`${site}/marketplace/update-cart`)
  const situation = { ...users.guest, isCare: false, canUpgradePackage: false, link, message: null }
  expect(chooseFirstScreen({ ...situation, status: 'loading', serverStatus: 'NORMAL' })).toEqual({
    route: '/',
    values: {},
    isLaunchHandled: false,
  })
  expect(chooseFirstScreen({ ...situation, status: 'unknown', serverStatus: 'OUTAGE' })).toEqual({
    route: '/server_offline_page',
    values: { serverStatus: 'OUTAGE' },
    isLaunchHandled: false,
  })
})
