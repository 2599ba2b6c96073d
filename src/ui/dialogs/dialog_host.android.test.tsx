import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { DeviceEventEmitter, Text } from 'react-native'
import { usePageBack } from '../navigation/back_press'
import { installRoutes, push, replaceAll } from '../navigation/navigation'
import { Navigator } from '../navigation/navigator'
import { showAppAlertDialog, showProgressDialog } from './alerts'
import { DialogHost } from './dialog_host'
import { showDialog } from './dialog_stack'
import '../texts'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('../../telemetry/error_log', () => ({ logError: jest.fn() }))
jest.mock('../../core/console_log', () => ({ initLogger: () => ({ info: jest.fn() }) }))

const onPageBack = jest.fn(() => true)
const findVisible = (text: string) => screen.queryByText(text, { includeHiddenElements: false })
const pressBack = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'))

beforeEach(async () => {
  installRoutes((route) => ({
    route,
    screenName: route,
    transition: 'standard',
    load: async () => (route === '/dashboard' ? PageWithBackHandler : () => <Text>{route}</Text>),
    values: {},
  }))
  render(
    <DialogHost>
      <Navigator firstRoute="/dashboard" onPageShown={() => {}} />
    </DialogHost>,
  )
  await screen.findByText('/dashboard')
  jest.clearAllMocks()
})

function PageWithBackHandler() {
  usePageBack(onPageBack)
  return <Text>/dashboard</Text>
}

function Counter() {
  const [count, setCount] = useState(0)
  return <Text onPress={() => setCount(count + 1)}>{`pressed ${count}`}</Text>
}

test('hides a dialog behind other pages, and lets the back button close the dialog before the page', async () => {
  const answers: unknown[] = []
  await act(async () => void showDialog(() => <Counter />).then((answer) => answers.push(answer)))
  fireEvent.press(screen.getByText('pressed 0'))
  await act(async () => void push('/feed'))
  expect(findVisible('pressed 1')).toBeNull()

  await pressBack()
  expect(findVisible('pressed 1')).not.toBeNull()
  expect(answers).toEqual([])
  await pressBack()
  expect(answers).toEqual([undefined])
  expect(onPageBack).not.toHaveBeenCalled()
  await pressBack()
  expect(onPageBack).toHaveBeenCalledTimes(1)
})

test('closes a dialog with the VoiceOver escape gesture only if the user can dismiss it', async () => {
  await act(async () => void showDialog(() => <Text>Choose</Text>))
  await act(async () => fireEvent(screen.getByText('Choose'), 'accessibilityEscape'))
  expect(findVisible('Choose')).toBeNull()
  await act(async () => void showDialog(() => <Text>Please wait</Text>, { isDismissible: false }))
  await act(async () => fireEvent(screen.getByText('Please wait'), 'accessibilityEscape'))
  expect(findVisible('Please wait')).not.toBeNull()
})

test('closes a dialog together with its page, even if the user cannot dismiss it', async () => {
  const answers: unknown[] = []
  const ask = () => showDialog(() => <Text>Please wait</Text>, { isDismissible: false })
  await act(async () => void ask().then((answer) => answers.push(answer)))
  await pressBack()
  expect(findVisible('Please wait')).not.toBeNull()
  await act(async () => replaceAll('/login'))
  expect(answers).toEqual([undefined])
  expect(findVisible('/login')).not.toBeNull()
})

test('closes a message with the back button as if the user had tapped its only button', async () => {
  const answers: unknown[] = []
  const show = (...buttons: string[]) =>
    showAppAlertDialog({ content: 'Saved', buttons: buttons.map((label) => ({ label, answer: label })) })
  await act(async () => void show('OK').then((answer) => answers.push(answer)))
  await pressBack()
  await act(async () => void show('No', 'Yes').then((answer) => answers.push(answer)))
  await pressBack()
  expect(answers).toEqual(['OK', undefined])
})

test('blocks quick taps on a new page until the user pauses', async () => {
  jest.useFakeTimers()
  const guard = () => screen.queryByTestId('double_tap_guard')
  await act(async () => void push('/feed'))
  for (let tap = 0; tap < 3; tap += 1) {
    fireEvent(screen.getByTestId('double_tap_guard'), 'touchStart')
    await act(async () => jest.advanceTimersByTime(200))
  }
  expect(guard()).not.toBeNull()
  await act(async () => jest.advanceTimersByTime(100))
  expect(guard()).toBeNull()
  jest.useRealTimers()
})

test('asks the customer to wait for the bank if a card payment takes longer than 10 seconds', async () => {
  jest.useFakeTimers()
  let close = () => {}
  await act(async () => {
    close = showProgressDialog({ isCardPayment: true })
  })
  await act(async () => jest.advanceTimersByTime(9900))
  expect(findVisible('dialog.pleaseWait')).not.toBeNull()
  await act(async () => jest.advanceTimersByTime(200))
  expect(findVisible('dialog.slowBank')).not.toBeNull()
  await act(async () => close())
  jest.useRealTimers()
})
