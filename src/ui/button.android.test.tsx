import { act, fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import { View } from 'react-native'
import { Button } from './button'
import { DialogHost } from './dialogs/dialog_host'
import { openDialog } from './dialogs/dialog_stack'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('../telemetry/error_log', () => ({ logError: jest.fn() }))

const onPress = jest.fn()
const pay = (changes?: object) => <Button label="Pay" isIrreversible onPress={onPress} {...changes} />
const passTime = (milliseconds: number) => act(async () => jest.advanceTimersByTime(milliseconds))

/** Vertical position of the button. */
let top = 0
Object.defineProperties(View.prototype, { offsetLeft: { get: () => 0 }, offsetTop: { get: () => top } })

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
})
afterEach(() => jest.useRealTimers())

test.each<[string, () => unknown]>([
  [
    'appears',
    () => {
      screen.unmount()
      render(pay())
    },
  ],
  [
    'is enabled',
    async () => {
      screen.rerender(pay({ isDisabled: true }))
      await passTime(5000)
      screen.rerender(pay())
    },
  ],
  ['replaces another button', () => screen.rerender(pay({ label: 'Pay 300 THB' }))],
  [
    'is uncovered',
    async () => {
      const { close } = openDialog('dialog', () => null)
      await passTime(5000)
      close()
    },
  ],
  [
    'moves',
    () => {
      top += 100
    },
  ],
])('ignores a second tap after a button that pays %s', async (_, change) => {
  render(pay())
  await passTime(5000)
  await change()
  await passTime(800)
  fireEvent.press(screen.getByRole('button'))
  expect(onPress).not.toHaveBeenCalled()
  expect(screen.getByRole('button')).toBeEnabled()
  await passTime(400)
  fireEvent.press(screen.getByRole('button'))
  expect(onPress).toHaveBeenCalledTimes(1)
})

test('waits longer if the user has just tapped the same place', async () => {
  const view = (button?: ReactElement) => (
    <DialogHost>
      <View testID="page">{button}</View>
    </DialogHost>
  )
  const touch = (pageX: number) =>
    fireEvent(screen.getByTestId('page'), 'touchStart', {
      nativeEvent: { timestamp: Date.now(), touches: [{ pageX, pageY: 700 }] },
    })
  function tap(x: number): void {
    touch(x)
    fireEvent.press(screen.getByRole('button'))
  }
  render(view())
  touch(180)
  screen.rerender(view(pay()))
  await passTime(2000)
  tap(190)
  expect(onPress).not.toHaveBeenCalled()
  tap(320)
  expect(onPress).toHaveBeenCalledTimes(1)
  await passTime(400)
  tap(190)
  expect(onPress).toHaveBeenCalledTimes(2)
})
