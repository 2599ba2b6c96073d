import { act, render } from '@testing-library/react-native'
import { buildSettings } from '../../../sandbox/build_settings'
import { build, installBuildSettings } from '../../session/build_settings'
import { WebPageView } from './web_page_view'

let latestProps: Record<string, (event: object) => unknown> & { source?: { uri: string; headers: object } } = {}
let views = 0

jest.mock('react-native-webview', () => {
  const { useState } = require('react')
  return {
    WebView: (properties: typeof latestProps) => {
      useState(() => mockOnView())
      mockOnProperties(properties)
      return null
    },
  }
})
const mockOnView = () => {
  views += 1
}
const mockOnProperties = (properties: typeof latestProps) => {
  latestProps = properties
}
jest.mock('../../authentication/current_profile', () => ({}))
jest.mock('../../state/launch_url', () => ({}))
jest.mock('../../telemetry/error_log', () => ({}))
jest.mock('../../core/console_log', () => ({ initLogger: () => ({ info: jest.fn(), warning: jest.fn() }) }))
jest.mock('../pages/server_not_response_widget', () => ({}))

const companySite = 'http://127.0.0.1:4000'
const otherSite = 'https://other-site.example'
const secretHeaders = { 'x-access-token': 'secret' }

beforeAll(() => installBuildSettings(buildSettings(4000, 'dna')))

const loads = (url: string) => () => {
  latestProps.onLoadStart?.({ nativeEvent: { url } })
  latestProps.onLoad?.({})
}
const startsLoading = (url: string) => () => latestProps.onLoadStart?.({ nativeEvent: { url } })
const navigatesTo = (url: string) => () => latestProps.onShouldStartLoadWithRequest?.({ url })
const opensWindow = (targetUrl: string) => () => latestProps.onOpenWindow?.({ nativeEvent: { targetUrl } })
const sendsMessage = (message: object, url: string) => () =>
  latestProps.onMessage?.({ nativeEvent: { data: JSON.stringify(message), url } })
const target = `${companySite}/api/users/logout`

test.each([
  ['a link on a company page', [loads(companySite), navigatesTo(target)], secretHeaders],
  ['a redirect by the company', [navigatesTo(target)], secretHeaders],
  [
    'a new window from a company page',
    [loads(companySite), sendsMessage({ goTo: target }, companySite)],
    secretHeaders,
  ],
  ['a new window from a frame in a company page', [loads(companySite), opensWindow(target)], {}],
  ['a link on another site', [navigatesTo(otherSite), loads(otherSite), navigatesTo(target)], {}],
  ['a redirect by another site', [navigatesTo(otherSite), navigatesTo(target)], {}],
  [
    'a redirect by the company that another site has opened',
    [loads(otherSite), navigatesTo(`${companySite}/redirect`), navigatesTo(target)],
    {},
  ],
  [
    'a form that another site is sending to the company',
    [loads(otherSite), startsLoading(companySite), navigatesTo(target)],
    {},
  ],
  [
    'a link on a company page that another site has opened',
    [loads(otherSite), navigatesTo(companySite), loads(companySite), navigatesTo(target)],
    secretHeaders,
  ],
])('%s opens a company page with the headers %o', async (_, steps, headers) => {
  render(<WebPageView url={`${companySite}/`} headers={secretHeaders} language={null} hasProgressBar={false} />)
  for (const step of steps) await act(async () => step())
  expect(latestProps.source).toEqual({ uri: target, headers })
})

test('accepts calls from an HTML document until it opens another site, but not from frames in it', async () => {
  const ask = jest.fn(() => 'answer')
  render(<WebPageView html="<html></html>" handlers={{ ask }} hasProgressBar={false} />)
  const { DOCUMENT_URL } = build()
  const calls = async (url: string) => {
    ask.mockClear()
    await act(async () => sendsMessage({ call: 1, name: 'ask' }, url)())
    return ask.mock.calls.length
  }
  await act(async () => loads(DOCUMENT_URL)())
  expect([await calls(DOCUMENT_URL), await calls(otherSite)]).toEqual([1, 0])
  await act(async () => navigatesTo(otherSite)())
  expect([await calls(DOCUMENT_URL), await calls(otherSite)]).toEqual([0, 0])
})

test('uses separate web views for company pages and other sites', async () => {
  views = 0
  render(<WebPageView url={`${companySite}/`} headers={secretHeaders} language={null} hasProgressBar={false} />)
  const viewsAfter = async (url: string) => {
    await act(async () => navigatesTo(url)())
    await act(async () => loads(url)())
    return views
  }
  expect([
    await viewsAfter(`${companySite}/a`),
    await viewsAfter(otherSite),
    await viewsAfter('https://bank.example'),
    await viewsAfter(`${companySite}/b`),
    await viewsAfter(`${companySite}/c`),
  ]).toEqual([1, 2, 2, 3, 3])
})

test('sends the headers and keeps the history if a bank returns to a payment page of the company', async () => {
  views = 0
  const start = `${companySite}/api/payment/now`
  const paymentPath = '/api/payment/'
  render(
    <WebPageView url={start} headers={secretHeaders} {...{ paymentPath }} language={null} hasProgressBar={false} />,
  )
  const headers: unknown[] = []
  for (const url of ['https://bank.example', `${companySite}/api/payment/done`, otherSite, target]) {
    await act(async () => navigatesTo(url)())
    headers.push(latestProps.source?.headers)
    await act(async () => loads(url)())
  }
  expect(headers).toEqual([{}, secretHeaders, {}, {}])
  expect(views).toBe(1)
})

test('lets pages open any web address by themselves if `canNavigateFreely` is set', async () => {
  const interceptNavigation = jest.fn((url: string) => url.includes('chat'))
  const bank = 'https://bank.example/'
  render(
    <WebPageView
      url={bank}
      canNavigateFreely
      interceptNavigation={interceptNavigation}
      language={null}
      hasProgressBar={false}
    />,
  )
  await act(async () => loads(bank)())
  const addresses = [
    `${bank}code`,
    otherSite,
    companySite,
    'https://chat.example',
    'file:///etc/hosts',
    'bank-app://pay',
  ]
  expect(addresses.map((url) => navigatesTo(url)())).toEqual([true, true, true, false, false, false])
  expect(interceptNavigation).toHaveBeenCalledTimes(addresses.length)
  expect(latestProps.source).toEqual({ uri: bank, headers: {} })
})
