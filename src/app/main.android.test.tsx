import { render, screen, waitFor } from '@testing-library/react-native'
import { AppRegistry } from 'react-native'
import firebaseSettings from '../../firebase.json'
import { buildSettings } from '../../sandbox/build_settings'
import { installBuildSettings } from '../session/build_settings'

jest.mock('@react-native-firebase/analytics', () => mockNative({ logScreenView: mockLogScreenView }))
jest.mock('@react-native-firebase/crashlytics', () => mockNative())
jest.mock('@react-native-firebase/messaging', () =>
  mockNative({ onMessage: mockListenToMessages, onNotificationOpenedApp: () => () => {} }),
)
jest.mock('expo-notifications', () =>
  mockNative({
    AndroidImportance: {},
    AndroidNotificationPriority: {},
    addNotificationResponseReceivedListener: () => ({ remove: () => {} }),
    scheduleNotificationAsync: mockShowNotification,
    setNotificationChannelAsync: mockCreateChannel,
  }),
)
jest.mock('react-native-fbsdk-next', () => require('react-native-fbsdk-next/jest/mocks').default)
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('expo-sqlite/kv-store', () => ({ SQLiteStorage: mockStorage }))

const mockLogScreenView = jest.fn(async () => {})
const mockListenToMessages = jest.fn((..._: unknown[]) => () => {})
const mockCreateChannel = jest.fn((..._: unknown[]) => {})
const mockShowNotification = jest.fn(async () => {})

test('starts on Android without a network connection', async () => {
  globalThis.XMLHttpRequest = RequestWithoutNetwork as unknown as typeof XMLHttpRequest
  installBuildSettings(buildSettings(0, 'dna', 0))
  const register = jest.spyOn(AppRegistry, 'registerComponent')
  require('./main')
  const App = register.mock.lastCall?.[1]()
  if (!App) throw new Error('No component is registered')
  render(<App />)

  const firstScreen = { screen_name: 'dna_pre_on_boarding_page', screen_class: 'dna_pre_on_boarding_page' }
  await waitFor(() => expect(mockLogScreenView).toHaveBeenCalledWith(null, firstScreen))
  expect(await screen.findAllByText(/\w/)).not.toEqual([])

  // Android shows the first push message in this channel, even if the app is closed.
  const channel = JSON.parse(`"${firebaseSettings['react-native'].messaging_android_notification_channel_id}"`)
  expect(mockCreateChannel.mock.calls).toEqual([[channel, expect.anything()]])

  const [, onMessage] = mockListenToMessages.mock.lastCall ?? []
  if (typeof onMessage !== 'function') throw new Error('No listener for push messages is registered')
  await onMessage({ notification: { title: 'New report' }, data: { id: '7', type: 'NEWSFEED', postId: '3' } })
  await waitFor(() => expect(mockShowNotification).toHaveBeenCalledTimes(1))
  expect(mockShowNotification).toHaveBeenCalledWith({
    identifier: '7',
    content: expect.objectContaining({
      title: 'New report',
      data: { payload: expect.stringContaining('"postId":"3"') },
    }),
    trigger: { channelId: channel },
  })
})

class RequestWithoutNetwork {
  onerror: ((event: object) => void) | null = null
  open() {}
  setRequestHeader() {}
  abort() {}
  send() {
    setTimeout(() => this.onerror?.({ message: 'Network request failed' }))
  }
}

function mockNative(functions: object = {}): object {
  const returnNull = () => null
  return new Proxy(functions, { get: (target, name) => Reflect.get(target, name) ?? returnNull })
}

function mockStorage() {
  const texts = new Map<string, string>()
  return {
    getItemSync: (name: string) => texts.get(name) ?? null,
    setItemAsync: async (name: string, text: string) => texts.set(name, text),
    removeItemAsync: async (name: string) => texts.delete(name),
  }
}
