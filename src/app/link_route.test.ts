import { buildSettings } from '../../sandbox/build_settings'
import { installBuildSettings } from '../session/build_settings'
import { readAppLink } from './app_link'
import { screenOfLaterLink } from './link_route'

const site = 'http://127.0.0.1:4000'
beforeAll(() => installBuildSettings(buildSettings(4000, 'dna')))

const nobody = { isMember: false, isGuest: false, hasProfile: false, isCare: false }
const readers = {
  nobody,
  guest: { ...nobody, isGuest: true },
  member: { ...nobody, isMember: true, hasProfile: true },
  'member without profile': { ...nobody, isMember: true },
}

/** Where a link leads while the app runs, for each of them; "" leaves them where they are. */
test.each([
  ['/home', '/login', '/dashboard', '/dashboard', '/switch-profile'],
  ['/login', '/login', '/login', '/dashboard', '/switch-profile'],
  ['/register', '/register', '/register', '/dashboard', '/switch-profile'],
  ['/upgrade-now', '/login', '/login', '', '/switch-profile'],
  ['/forgot-password', ...Array(4).fill('/forgot-password')],
  ['/reset-password/abc', ...Array(4).fill('/reset-password')],
  ['/redirect?path=/reset-password/abc', ...Array(4).fill('/reset-password')],
  ['/verify-account/abc', ...Array(4).fill('/confirm-email')],
  ['/coupon-scan/X', ...Array(4).fill('/link')],
  ['/marketplace/product/home-kit', '/login', '/link', '/link', '/switch-profile'],
  ['/redirect?path=/report/heart', '/login', '/link', '/link', '/switch-profile'],
  ['/care-register/abc', '/login', '/link', '/link', '/switch-profile'],
  ['/', '', '/link', '/link', '/switch-profile'],
])('a tap on %s', (path, ...routes) => {
  const link = readAppLink(site + path)
  const found = Object.values(readers).map((reader) => (link && screenOfLaterLink(link, reader)?.route) ?? '')
  expect(found).toEqual(routes)
})

test('a code to start Care with is good for everybody in the Care app', () => {
  const link = readAppLink('velmorcare://app/care-register/abc')
  for (const reader of Object.values(readers)) {
    expect(link && screenOfLaterLink(link, { ...reader, isCare: true })).toMatchObject({
      route: '/link',
      values: { path: '/care-register/abc' },
    })
  }
})
