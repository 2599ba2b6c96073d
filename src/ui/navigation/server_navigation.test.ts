import { buildSettings } from '../../../sandbox/build_settings'
import { phone } from '../../platform/phone'
import { installBuildSettings } from '../../session/build_settings'
import { push, pushNamed } from './navigation'
import { onNavigateTo } from './server_navigation'

jest.mock('./navigation', () => ({ push: jest.fn(), pushNamed: jest.fn() }))

installBuildSettings(buildSettings(4000, 'dna'))

const url = 'https://velmor.example/sale?id=12&name=x&size=1.5'

test.each<[string, string, object, unknown]>([
  ['/report/heart', 'NAVIGATE', {}, ['push', '/link', { path: '/report/heart' }]],
  ['/profile', 'Route', {}, ['pushNamed', '/profile']],
  ['/feed', 'route_with_arguments', { uri: new URL(url) }, ['pushNamed', '/feed', { id: 12, name: 'x', size: '1.5' }]],
  ['/feed', 'route_with_arguments', { url }, undefined],
  [url, 'open_browser', { url }, url],
  [url, 'open_browser', {}, undefined],
  ['', 'open_browser', { url: 'javascript:alert(1)' }, undefined],
  ['/feed', 'dance', { url, uri: new URL(url) }, undefined],
])('handles "%s" with type "%s"', async (value, type, target, expected) => {
  phone.openedUrls.length = 0
  jest.clearAllMocks()
  await onNavigateTo(value, type, target)
  const opened = [
    ...jest.mocked(push).mock.calls.map((call) => ['push', ...call]),
    ...jest.mocked(pushNamed).mock.calls.map((call) => ['pushNamed', ...call]),
    ...phone.openedUrls,
  ]
  expect(opened).toEqual(expected === undefined ? [] : [expected])
})
