import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet, View } from 'react-native'
import { Button } from './button'
import { openDialog } from './dialogs/dialog_stack'

const onPress = jest.fn()
const pay = (changes?: object) => <Button label="Pay" isSpending onPress={onPress} {...changes} />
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
    'becomes enabled',
    async () => {
      screen.rerender(pay({ isDisabled: true }))
      await passTime(5000)
      screen.rerender(pay())
    },
  ],
  ['changes its label', () => screen.rerender(pay({ label: 'Pay 300 THB' }))],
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
])('a button that pays fades in for a second before it accepts taps each time it %s', async (_, change) => {
  const opacity = () => StyleSheet.flatten(screen.getByRole('button').props.style).opacity ?? 1
  render(pay())
  await passTime(5000)
  expect(opacity()).toBe(1)
  await change()
  await passTime(300)
  const before = opacity()
  await passTime(550)
  fireEvent.press(screen.getByRole('button'))
  expect(onPress).not.toHaveBeenCalled()
  expect(screen.getByRole('button')).toBeEnabled()
  expect(before).toBeLessThan(opacity())
  expect(opacity()).toBeLessThan(1)
  await passTime(150)
  fireEvent.press(screen.getByRole('button'))
  expect(onPress).toHaveBeenCalledTimes(1)
})

test('a button of an unfinished form is announced as disabled, but accepts taps', () => {
  render(<Button label="Save" missing="consent" isBusy={false} onPress={onPress} />)
  expect(screen.getByRole('button')).toBeDisabled()
  expect(screen.getByRole('button').props.accessibilityHint).toBe('missing.consent')
  fireEvent.press(screen.getByRole('button'))
  expect(onPress).toHaveBeenCalledTimes(1)
})
