import { act, render } from '@testing-library/react-native'
import { buildSettings } from '../../../sandbox/build_settings'
import { build, installBuildSettings } from '../../session/build_settings'
import { WebPageView } from './web_page_view'

/** What the native view was last given. */
let native: Record<string, (event: object) => unknown> & { source?: { uri: string; headers: object } } = {}
let views = 0

jest.mock('react-native-webview', () => {
  const { useState } = require('react')
  return {
    WebView: (properties: typeof native) => {
      useState(() => mockOnView())
      mockOnProperties(properties)
      return null
    },
  }
})
const mockOnView = () => {
  views += 1
}
const mockOnProperties = (properties: typeof native) => {
  native = properties
}
jest.mock('../../authentication/current_profile', () => ({}))
jest.mock('../../state/launch_url', () => ({}))
jest.mock('../../telemetry/error_log', () => ({}))
jest.mock('../../core/console_log', () => ({ initLogger: () => ({ info: jest.fn(), warning: jest.fn() }) }))
jest.mock('../pages/server_not_response_widget', () => ({}))

const operator = 'http://127.0.0.1:4000'
const stranger = 'https://stranger.example'
const told = { 'x-access-token': 'secret' }

beforeAll(() => installBuildSettings(buildSettings(4000, 'dna')))

const shows = (url: string) => () => {
  native.onLoadStart?.({ nativeEvent: { url } })
  native.onLoad?.({})
}
const begins = (url: string) => () => native.onLoadStart?.({ nativeEvent: { url } })
const leadsTo = (url: string) => () => native.onShouldStartLoadWithRequest?.({ url })
const opensWindow = (targetUrl: string) => () => native.onOpenWindow?.({ nativeEvent: { targetUrl } })
const says = (message: object, url: string) => () =>
  native.onMessage?.({ nativeEvent: { data: JSON.stringify(message), url } })
const target = `${operator}/api/users/logout`

test.each([
  ['a page of the operator', [shows(operator), leadsTo(target)], told],
  ['an address of the operator', [leadsTo(target)], told],
  ['a window that such a page opens', [shows(operator), says({ goTo: target }, operator)], told],
  ['a window that a frame in it opens', [shows(operator), opensWindow(target)], {}],
  ['a stranger', [leadsTo(stranger), shows(stranger), leadsTo(target)], {}],
  ['an address of a stranger', [leadsTo(stranger), leadsTo(target)], {}],
  ['a stranger by way of the operator', [shows(stranger), leadsTo(`${operator}/redirect`), leadsTo(target)], {}],
  ['a stranger whose form is on its way', [shows(stranger), begins(operator), leadsTo(target)], {}],
  ['a page to which a stranger has led', [shows(stranger), leadsTo(operator), shows(operator), leadsTo(target)], told],
])('%s leads to the operator, who learns %o', async (_, steps, headers) => {
  render(<WebPageView url={`${operator}/`} headers={told} language={null} hasProgressBar={false} />)
  for (const step of steps) await act(async () => step())
  expect(native.source).toEqual({ uri: target, headers })
})

test('a document can call the app until it leads elsewhere, and a stranger’s frame in it never', async () => {
  const ask = jest.fn(() => 'told')
  render(<WebPageView html="<html></html>" handlers={{ ask }} hasProgressBar={false} />)
  const { DOCUMENT_URL } = build()
  const calls = async (url: string) => {
    ask.mockClear()
    await act(async () => says({ call: 1, name: 'ask' }, url)())
    return ask.mock.calls.length
  }
  await act(async () => shows(DOCUMENT_URL)())
  expect([await calls(DOCUMENT_URL), await calls(stranger)]).toEqual([1, 0])
  await act(async () => leadsTo(stranger)())
  expect([await calls(DOCUMENT_URL), await calls(stranger)]).toEqual([0, 0])
})

test('the pages of the operator share no history with those of others', async () => {
  views = 0
  render(<WebPageView url={`${operator}/`} headers={told} language={null} hasProgressBar={false} />)
  const viewsUpTo = async (url: string) => {
    await act(async () => leadsTo(url)())
    await act(async () => shows(url)())
    return views
  }
  expect([
    await viewsUpTo(`${operator}/a`),
    await viewsUpTo(stranger),
    await viewsUpTo('https://bank.example'),
    await viewsUpTo(`${operator}/b`),
    await viewsUpTo(`${operator}/c`),
  ]).toEqual([1, 2, 2, 3, 3])
})

test('pages that are free lead on by themselves, wherever on the web', async () => {
  const onNavigation = jest.fn((url: string) => url.includes('chat'))
  const bank = 'https://bank.example/'
  render(<WebPageView url={bank} isFree onNavigation={onNavigation} language={null} hasProgressBar={false} />)
  await act(async () => shows(bank)())
  const addresses = [`${bank}code`, stranger, operator, 'https://chat.example', 'file:///etc/hosts', 'bank-app://pay']
  expect(addresses.map((url) => leadsTo(url)())).toEqual([true, true, true, false, false, false])
  expect(onNavigation).toHaveBeenCalledTimes(addresses.length)
  expect(native.source).toEqual({ uri: bank, headers: {} })
})
