import { buildSettings } from '../../../sandbox/build_settings'
import { installBuildSettings } from '../../session/build_settings'
import { canCallApp, canReceiveHeaders, isCompanyPage, resultOfNavigation } from './web_page_permissions'

const company = 'https://member.velmor.example'
const other = 'https://other-site.example'
const bank = 'https://bank.example'

beforeAll(() => {
  const BASE_API_URL = 'https://api.velmor.example/v1/'
  installBuildSettings({ ...buildSettings(80, 'dna'), BASE_URL: company, BASE_API_URL })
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

const page = { url: `${company}/news`, isOpenedByTrustedPage: true, hasLoaded: true }
const document = { ...page, url: 'https://document.example', html: '<html></html>' }
const otherPage = { ...page, url: other, isOpenedByTrustedPage: false }
const redirect = { ...page, isOpenedByTrustedPage: false, hasLoaded: false }
const urls = [
  `${company}/account`,
  other,
  'velmordna://app/home',
  'whatsapp://send',
  'velmorcare://app/home',
  'tel:021234567',
  'file:///etc/hosts',
]
const trusted = ['load with headers', 'load in new view', 'openScreen', 'openOtherApp']
const untrusted = ['load in new view', 'load', 'openOtherApp', 'ignore']

test.each([
  ['a company page', page, company, {}, trusted],
  ['an HTML document of the company', document, document.url, {}, trusted],
  ['another site', otherPage, other, {}, untrusted],
  ['a frame in a company page', page, null, {}, untrusted],
  ['a company page to which another site redirects', redirect, company, {}, untrusted],
  [
    'a bank whose page works as in a browser',
    otherPage,
    bank,
    { canNavigateFreely: true },
    ['allow', 'allow', 'openScreen', 'ignore'],
  ],
  [
    'a bank during a payment',
    otherPage,
    bank,
    { paymentPath: '/acc' },
    ['load with headers', 'load', 'openOtherApp', 'ignore'],
  ],
  [
    'a bank during another payment',
    otherPage,
    bank,
    { paymentPath: '/pay' },
    ['load', 'load', 'openOtherApp', 'ignore'],
  ],
])('%s can open web pages and screens of the app only if this is safe', (_, current, from, settings, expected) => {
  const results = urls.map((url) => {
    const result = resultOfNavigation({ url, from }, current, settings)
    if (result.action !== 'load') return result.action
    const hasHeaders = canReceiveHeaders({ url, isOpenedByTrustedPage: result.isOpenedByTrustedPage })
    return `load${hasHeaders ? ' with headers' : ''}${result.needsNewView ? ' in new view' : ''}`
  })
  expect(results).toEqual([...expected, 'ignore', 'openOtherApp', 'ignore'])
})

test('opens no other apps if `canOpenOtherApps` is false', () => {
  const actions = [page, otherPage].map((current) =>
    ['velmordna://app/home', 'mailto:a@velmor.example', 'whatsapp://send'].map(
      (url) => resultOfNavigation({ url, from: current.url }, current, { canOpenOtherApps: false }).action,
    ),
  )
  expect(actions).toEqual([
    ['openScreen', 'ignore', 'ignore'],
    ['openOtherApp', 'ignore', 'ignore'],
  ])
})

test('lets only company pages and documents of the company call the app', () => {
  const callers = [company, other, document.url, 'null', '']
  expect(callers.map((from) => canCallApp(from, page))).toEqual([true, false, false, false, false])
  expect(callers.map((from) => canCallApp(from, document))).toEqual([true, false, true, false, false])
})
