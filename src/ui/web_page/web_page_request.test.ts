import { buildSettings } from '../../../sandbox/build_settings'
import { installBuildSettings } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { sessionHeaders, withLanguage } from './web_page_request'

beforeAll(() => installBuildSettings(buildSettings(80, 'dna')))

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
