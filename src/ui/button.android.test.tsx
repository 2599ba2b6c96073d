import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { View } from 'react-native'
import { Button } from './button'
import { openDialog } from './dialogs/dialog_stack'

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
  await passTime(1000)
  fireEvent.press(screen.getByRole('button'))
  expect(onPress).not.toHaveBeenCalled()
  expect(screen.getByRole('button')).toBeEnabled()
  await passTime(1000)
  fireEvent.press(screen.getByRole('button'))
  expect(onPress).toHaveBeenCalledTimes(1)
})
