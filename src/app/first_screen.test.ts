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
import { chooseFirstScreen, type Situation } from './first_screen'
import { followAuthentication } from './first_screen_listener'
import { type Launch, ordinaryLaunch } from './launch'

const site = 'http://127.0.0.1:4000'

beforeAll(() => {
  installBuildSettings(buildSettings(4000, 'dna'))
})

const people = {
  nobody: { status: 'unauthenticated', hasProfile: false, hasKit: false },
  guest: { status: 'public', hasProfile: false, hasKit: false },
  member: { status: 'authenticated' },
  'member without kit': { status: 'authenticated', hasKit: false },
  'member without profile': { status: 'authenticated', hasProfile: false },
  'somebody who confirms an address': { status: 'verify', hasProfile: false },
} satisfies Record<string, Partial<Situation>>

/** What opens the app: nothing, a link or a message. */
type Opening = string | object | undefined

function begin(who: keyof typeof people, opening: Opening, more: Partial<Situation> = {}) {
  const { usesLaunch, ...screen } = chooseFirstScreen({
    serverStatus: 'NORMAL',
    isCare: false,
    hasProfile: true,
    hasKit: true,
    canUpgradePackage: false,
    link: typeof opening === 'string' ? readAppLink(new URL(opening, site).href) : null,
    message: typeof opening === 'object' ? readFeedNotificationData(opening) : null,
    ...people[who],
    ...more,
  })
  expect(usesLaunch).toBe(true)
  return screen
}

const link = (path: string, queryParameters = {}) => ['/link', { path, queryParameters }] as const
const dashboard = (tab: string) => ['/dashboard', { tab }] as const
const confirmation = (path: string) => ['/confirm-email', { uri: site + path }] as const
const newPassword = ['/reset-password', { token: 'abc' }] as const
const introduction = ['/dna-pre-onboarding-page', {}] as const
const profiles = ['/switch-profile', {}] as const

test.each<[keyof typeof people, Opening, readonly [route: string, values: object]]>([
  ['nobody', undefined, introduction],
  ['guest', undefined, dashboard('report')],
  ['member', undefined, dashboard('feed')],
  ['member without kit', undefined, dashboard('report')],
  ['member without profile', undefined, profiles],
  ['somebody who confirms an address', undefined, ['/confirm-email', {}]],

  ['nobody', '/verify-account/abc', confirmation('/verify-account/abc')],
  ['guest', '/redirect?path=/verify-account/abc', confirmation('/verify-account/abc')],
  ['member without profile', '/verify-account/abc', confirmation('/verify-account/abc')],
  ['nobody', '/reset-password/abc', newPassword],
  ['guest', '/redirect?path=/reset-password/abc', newPassword],
  ['member', '/reset-password/abc', newPassword],
  ['nobody', '/reset-password/', ['/reset-password', { token: '' }]],
  ['guest', '/forgot-password', ['/forgot-password', {}]],
  ['member without profile', '/forgot-password', ['/forgot-password', {}]],
  ['nobody', '/login', ['/login', {}]],
  ['guest', '/register', ['/register', {}]],
  ['member', '/login', link('/login')],

  ['nobody', '/home', introduction],
  ['guest', '/home', dashboard('feed')],
  ['member', '/home', dashboard('feed')],
  ['member', '/marketplace/product/home-kit', link('/marketplace/product/home-kit')],
  ['nobody', '/report/heart', introduction],
  ['guest', '/report/heart', link('/report/heart')],
  ['member without profile', '/report/heart', profiles],
  ['nobody', '/coupon-scan/X?metadata=3', link('/coupon-scan/X', { metadata: '3' })],
  ['member without profile', '/coupon-scan/X', link('/coupon-scan/X')],
  ['member', '/redirect?path=/feed/12', link('/feed/12', { path: '/feed/12' })],
  ['member', 'velmordna://app/feed/12', link('/feed/12')],
  ['guest', '/redirect', link('/redirect')],
  ['guest', '/redirect?path=http://', link('/redirect', { path: 'http://' })],
  ['member', 'https://foreign.example/reset-password/abc', dashboard('feed')],

  ['nobody', { type: 'NEWSFEED', postId: '7' }, introduction],
  ['guest', { type: 'newsfeed', postId: '7', notificationId: 'x' }, ['/feed', { id: '7', notificationId: null }]],
  ['member', { type: 'NEWSFEED', postId: '7', notificationId: '3' }, ['/feed', { id: '7', notificationId: 3 }]],
  ['guest', { type: 'REPORT', productKey: 'heart/1' }, ['/link', { path: '/report/heart%2F1' }]],
  ['guest', { type: 'REPORT' }, dashboard('report')],
  ['member', { type: 'NAVIGATE', path: '/my-coupons' }, ['/link', { path: '/my-coupons' }]],
  ['member without kit', { type: 'NAVIGATE' }, dashboard('feed')],
  ['member', { type: 'UPGRADE_PACKAGE' }, dashboard('feed')],
  ['member without profile', { type: 'NEWSFEED', postId: '7' }, profiles],
  ['guest', { type: 5 }, dashboard('report')],
])('%s opens the app by %j and gets to %j', (who, opening, [route, values]) => {
  expect(begin(who, opening)).toEqual({ route, values })
})

test('a code to start Care with leads there for everybody, in the Care app only', () => {
  const [route, values] = link('/care-register/abc')
  for (const who of Object.keys(people) as (keyof typeof people)[]) {
    expect(begin(who, '/care-register/abc', { isCare: true })).toEqual({ route, values })
  }
  expect(begin('nobody', '/care-register/abc').route).toBe('/dna-pre-onboarding-page')
})

test('the right to upgrade counts for a message that offers it', () => {
  expect(begin('member', { type: 'UPGRADE_PACKAGE' }, { canUpgradePackage: true }).route).toBe('/upgrade-package')
})

test('a web page opens beside the app, but only a real one, and not before somebody is there', () => {
  const url = 'https://velmor.example/news'
  expect(begin('guest', { type: 'OPEN_BROWSER', url })).toMatchObject({ route: '/dashboard', webPage: url })
  expect(begin('member', { type: 'OPEN_BROWSER', url })).toMatchObject({ values: { tab: 'feed' }, webPage: url })
  expect(begin('member', { type: 'OPEN_BROWSER', url: '/news' }).webPage).toBe(`${build().BASE_URL}/news`)
  expect(begin('member', { type: 'OPEN_BROWSER', url: 'tel:191' }).webPage).toBeUndefined()
  expect(begin('nobody', { type: 'OPEN_BROWSER', url }).webPage).toBeUndefined()
  expect(begin('member without profile', { type: 'OPEN_BROWSER', url }).webPage).toBeUndefined()
})

test('what opened the app waits until start-up has settled, leads somewhere once and never again', async () => {
  const shown: string[] = []
  installRoutes((route) => {
    shown.push(route)
    return null
  })
  const bloc = new AuthenticationBloc()
  const turnTo = (status: AuthenticationStatus) => bloc.add(new AuthenticationStatusChanged({ status }))
  let tell = (_: Launch): void => {}
  const { stop } = followAuthentication(
    bloc,
    new Promise((resolve) => {
      tell = resolve
    }),
  )

  turnTo('verify')
  turnTo('unauthenticated')
  expect(shown).toEqual([])
  tell({ link: readAppLink(`${site}/reset-password/abc`), message: null })
  await Promise.resolve()
  expect(shown).toEqual(['/reset-password'])

  turnTo('unknown')
  turnTo('unauthenticated')
  stop()
  turnTo('verify')
  expect(shown).toEqual(['/reset-password', '/dna-pre-onboarding-page'])
})

test('whoever signs in is led on from there, and comes out at the way in after signing out', async () => {
  const shown: string[] = []
  installRoutes((route) => {
    shown.push(route)
    return null
  })
  const bloc = new AuthenticationBloc()
  followAuthentication(bloc, Promise.resolve(ordinaryLaunch))
  bloc.add(new AuthenticationStatusChanged({ status: 'unauthenticated' }))
  await Promise.resolve()
  await userRepository.beginSession({ token: 'of-a-member', memberId: 1 })
  bloc.add(new AuthenticationStatusChanged({ status: 'authenticated' }))
  expect(shown).toEqual(['/dna-pre-onboarding-page'])

  const isOut = new Promise((resolve) => bloc.subscribe(resolve))
  bloc.add(new AuthenticationLogoutRequested())
  await isOut
  expect(shown).toEqual(['/dna-pre-onboarding-page', '/dna-on-boarding-page'])
  bloc.close()
})

test('a link starts the app anew for those whom a failed start has left outside', async () => {
  const shown: string[] = []
  installRoutes((route) => {
    shown.push(route)
    return null
  })
  await userRepository.beginSession({ token: 'of-a-member', memberId: 1 })
  const bloc = new AuthenticationBloc()
  const { follow } = followAuthentication(bloc, Promise.resolve(ordinaryLaunch))
  bloc.add(new AuthenticationStatusChanged({ status: 'unauthenticated' }))
  await Promise.resolve()
  follow({ link: readAppLink(`${site}/feed/12`), message: null })
  expect(bloc.state.status).toBe('loading')
  await new Promise((resolve) => bloc.subscribe(resolve))
  expect(shown).toEqual(['/dna-pre-onboarding-page', '/switch-profile'])
  bloc.close()
})

test('while start-up looks for its user, or the servers are down, the link waits', () => {
  const link = readAppLink(`${site}/marketplace/update-cart`)
  const arriving = { ...people.guest, isCare: false, canUpgradePackage: false, link, message: null }
  expect(chooseFirstScreen({ ...arriving, status: 'loading', serverStatus: 'NORMAL' })).toEqual({
    route: '/',
    values: {},
    usesLaunch: false,
  })
  expect(chooseFirstScreen({ ...arriving, status: 'unknown', serverStatus: 'OUTAGE' })).toEqual({
    route: '/server_offline_page',
    values: { serverStatus: 'OUTAGE' },
    usesLaunch: false,
  })
})
