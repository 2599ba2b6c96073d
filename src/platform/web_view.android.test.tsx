import { act, render } from '@testing-library/react-native'
import { Platform } from 'react-native'
import { type WebPage, WebView } from './web_view'

/** The latest props of the native view. */
let native: Record<string, (event: object) => unknown> & { source?: object }
let views = 0
const mockInjected: string[] = []

jest.mock('react-native-webview', () => {
  const { useImperativeHandle, useState } = require('react')
  return {
    WebView: ({ ref, ...properties }: { ref: unknown }) => {
      useImperativeHandle(ref, () => ({ injectJavaScript: (script: string) => mockInjected.push(script) }))
      useState(() => {
        mockOnView()
      })
      mockOnProperties(properties as typeof native)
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

const site = 'https://member.velmor.example'
const mayNavigate = jest.fn(() => false)
const onCall = jest.fn(async () => '1.0.0')
const onProgress = jest.fn()
const view = (page: WebPage) => (
  <WebView page={page} mayNavigate={mayNavigate} onCall={onCall} onProgress={onProgress} onFailed={() => {}} />
)
const startLoading = (url: string) => native.onLoadStart?.({ nativeEvent: { url } })
const mayLoad = (url: string, more: object = {}) => native.onShouldStartLoadWithRequest?.({ url, ...more })

beforeEach(() => {
  jest.clearAllMocks()
  views = 0
})
afterEach(() => {
  Platform.OS = 'android'
})

test('allows anchors and forms, and passes all other navigation to the app', () => {
  render(view({ url: `${site}/a` }))
  startLoading(`${site}/a`)
  native.onLoad?.({})
  expect(mayLoad(`${site}/a#top`)).toBe(true)
  expect(mayLoad(`${site}/a`, { navigationType: 'formsubmit', isTopFrame: true })).toBe(true)
  expect(mayNavigate).not.toHaveBeenCalled()
  for (const url of [`${site}/b`, `${site}/a`, 'velmordna://app/home', 'tel:191']) {
    expect(mayLoad(url)).toBe(false)
    expect(mayNavigate).toHaveBeenLastCalledWith({ url, from: site })
  }
})

test('allows pages requested by the app and web pages in iframes on iOS', () => {
  Platform.OS = 'ios'
  render(view({ url: site }))
  expect(mayLoad(`${site}/`, { isTopFrame: true, navigationType: 'other' })).toBe(true)
  expect(mayLoad('https://video.example/', { isTopFrame: false })).toBe(true)
  expect(mayLoad('velmordna://app/home', { isTopFrame: false })).toBe(false)
  expect(mayNavigate).not.toHaveBeenCalled()
  expect(mayLoad('https://elsewhere.example/', { isTopFrame: true, navigationType: 'other' })).toBe(false)
  expect(mayNavigate).toHaveBeenCalledTimes(1)
})

test('loads a new URL in the current native view, and the same URL in a new native view', () => {
  const { rerender } = render(view({ url: `${site}/a`, headers: { language: 'th' } }))
  expect(native.source).toEqual({ uri: `${site}/a`, headers: { language: 'th' } })
  rerender(view({ url: `${site}/b` }))
  expect([views, native.source]).toEqual([1, { uri: `${site}/b`, headers: {} }])
  rerender(view({ url: `${site}/b` }))
  expect(views).toBe(2)
  // Page b opens another page. Then the app requests page b again.
  startLoading(`${site}/sent`)
  rerender(view({ url: `${site}/b` }))
  expect(views).toBe(3)
})

test('ignores the load events of a canceled navigation', () => {
  render(view({ url: site }))
  const progressTo = (progress: number) => native.onLoadProgress?.({ nativeEvent: { progress } })
  const complete = () => {
    progressTo(1)
    native.onLoad?.({})
  }
  complete()
  progressTo(0.1)
  expect(onProgress.mock.calls).toEqual([[0.1]])
  startLoading(`${site}/`)
  complete()
  expect(onProgress).toHaveBeenLastCalledWith(1)
})

test('uses the origin of `url` for a page with `html`', () => {
  render(view({ url: site, html: '<p>News</p>' }))
  startLoading('about:blank')
  mayLoad('velmordna://app/home')
  expect(mayNavigate).toHaveBeenCalledWith({ url: 'velmordna://app/home', from: site })
})

test('passes a call and its response between page and app, and ignores invalid messages', async () => {
  render(view({ url: site }))
  const send = (data: string) =>
    act(async () => native.onMessage?.({ nativeEvent: { data, url: 'https://evil.example' } }))
  await send('{"call":7,"name":"GetAppVersion","values":[]}')
  expect(onCall).toHaveBeenCalledWith({ name: 'GetAppVersion', values: [], from: 'https://evil.example' })
  expect(mockInjected.join()).toContain('answer(7, "1.0.0")')
  for (const message of ['{', 'null', '[]', '{"call":"7"}', '{"goTo":"https://evil.example"}']) await send(message)
  expect(onCall).toHaveBeenCalledTimes(1)
  expect(mayNavigate).not.toHaveBeenCalled()
})
