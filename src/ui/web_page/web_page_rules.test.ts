import { buildSettings } from '../../../sandbox/build_settings'
import { installBuildSettings } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { isCompanyPage, sessionHeaders, withLanguage } from './web_page_rules'

beforeAll(() => {
  const [BASE_URL, BASE_API_URL] = ['https://member.velmor.example', 'https://api.velmor.example/v1/']
  installBuildSettings({ ...buildSettings(80, 'dna'), BASE_URL, BASE_API_URL })
})

test.each([
  ['https://member.velmor.example/privacy?x=1', true],
  ['https://MEMBER.velmor.example', true],
  ['https://api.velmor.example/v1/users/account/consent/th', true],
  ['http://member.velmor.example/privacy', false],
  ['https://member.velmor.example:8443/', false],
  ['https://member.velmor.example@evil.example/', false],
  ['https://member.velmor.example.evil.example/', false],
  ['https://evil.example/?https://member.velmor.example/', false],
  ['about:blank', false],
  ['null', false],
  ['', false],
])('isCompanyPage(%j) returns %j', (url, expected) => {
  expect(isCompanyPage(url)).toBe(expected)
})

test.each([
  ['https://a.example/p', 'https://a.example/p?language=en'],
  ['https://a.example/p?language=th', 'https://a.example/p?language=th'],
  ['https://a.example/?q=a%20b&language=th#top', 'https://a.example/?q=a%20b&language=th#top'],
  ['https://a.example/p?sublanguage=x&q=1+1#top', 'https://a.example/p?language=en&sublanguage=x&q=1+1#top'],
])('adds the language if it is missing: %s becomes %s', (url, expected) => {
  expect(withLanguage(url, 'en')).toBe(expected)
})

test('sends "null" as the profile ID of guests', () => {
  Object.assign(userRepository, { publicAccountToken: 'guest-token' })
  expect(sessionHeaders()).toMatchObject({
    'x-access-token': 'guest-token',
    'member-profile-id': 'null',
    'profile-id': 'null',
    'user-country': '',
  })
})
