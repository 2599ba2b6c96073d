import { buildSettings } from '../../sandbox/build_settings'
import { installBuildSettings } from '../session/build_settings'
import { readAppLink } from './app_link'
import { screenOfTappedLink } from './link_route'

const site = 'http://127.0.0.1:4000'
beforeAll(() => installBuildSettings(buildSettings(4000, 'dna')))

const newUser = { isMember: false, isGuest: false, hasProfile: false, isCare: false }
const users = {
  'new user': newUser,
  guest: { ...newUser, isGuest: true },
  member: { ...newUser, isMember: true, hasProfile: true },
  'member without profile': { ...newUser, isMember: true },
}

/** Each row has a link, and the screen that it opens for each of the four `users`. "" means that no screen opens. */
test.each([
  ['/home', '/login', '/dashboard', '/dashboard', '/switch-profile'],
  ['/login', '/login', '/login', '/dashboard', '/switch-profile'],
  ['/register', '/register', '/register', '/dashboard', '/switch-profile'],
  ['/upgrade-now', '/login', '/login', '', '/switch-profile'],
  ['/forgot-password', ...Array(4).fill('/forgot-password')],
  ['/reset-password/abc', ...Array(4).fill('/reset-password')],
  ['/redirect?path=/reset-password/abc', ...Array(4).fill('/reset-password')],
  ['/verify-account/abc', ...Array(4).fill('/confirm-email')],
  ['/th/verify-account/abc', ...Array(4).fill('/confirm-email')],
  ['/coupon-scan/X', ...Array(4).fill('/link')],
  ['/feed/42', '', '/link', '/link', '/switch-profile'],
  ['/marketplace/product/home-kit', '/login', '/link', '/link', '/switch-profile'],
  ['/redirect?path=/report/heart', '', '/link', '/link', '/switch-profile'],
  ['/care-register/abc', '', '/link', '/link', '/switch-profile'],
  ['/', '', '/link', '/link', '/switch-profile'],
])('a tap on %s opens the right screen for each user', (path, ...routes) => {
  const link = readAppLink(site + path)
  const openedRoutes = Object.values(users).map((user) => (link && screenOfTappedLink(link, user)?.route) ?? '')
  expect(openedRoutes).toEqual(routes)
})

test('opens Care activation links for all users of the Care app', () => {
  const link = readAppLink('velmorcare://app/care-register/abc')
  for (const user of Object.values(users)) {
    expect(link && screenOfTappedLink(link, { ...user, isCare: true })).toMatchObject({
      route: '/link',
      values: { path: '/care-register/abc' },
    })
  }
})
