import * as firebase from '@react-native-firebase/messaging'
import { pushMessaging } from './push_messaging'

jest.mock('@react-native-firebase/messaging', () => ({
  getMessaging: jest.fn(),
  getInitialNotification: jest.fn(),
  onNotificationOpenedApp: jest.fn(),
}))

test('opens each push message only once', async () => {
  const opened = jest.fn()
  pushMessaging.onOpened(opened)
  const tap = jest.mocked(firebase.onNotificationOpenedApp).mock.lastCall?.[1]
  const message = (messageId: string) => ({ messageId, data: { id: messageId } }) as never
  const initialMessage = (messageId: string) => {
    jest.mocked(firebase.getInitialNotification).mockResolvedValue(message(messageId))
    return pushMessaging.initialMessage()
  }

  // Android returns a tapped message again when it closes and reopens the window of the app.
  tap?.(message('1'))
  expect(await initialMessage('1')).toBeNull()
  // iOS reports the message that has started the app a second time, as a tapped one.
  expect(await initialMessage('2')).toEqual({ id: '2' })
  tap?.(message('2'))
  tap?.(message('3'))
  expect(opened.mock.calls).toEqual([[{ id: '1' }], [{ id: '3' }]])
})
