import { act, renderHook } from '@testing-library/react-native'
import { useCountDown } from './count_down'

test('the end is told once, and never when it had come before', () => {
  jest.useFakeTimers()
  const onEnd = jest.fn()
  const end = Date.now() + 5000
  const open = () => renderHook(() => useCountDown(end, onEnd))
  const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000))

  const { result, unmount } = open()
  wait(2)
  expect([result.current, onEnd.mock.calls.length]).toEqual([3, 0])
  wait(60)
  expect([result.current, onEnd.mock.calls.length]).toEqual([0, 1])
  unmount()
  open()
  wait(60)
  expect(onEnd).toHaveBeenCalledTimes(1)
})
