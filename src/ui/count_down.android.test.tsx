import { act, renderHook } from '@testing-library/react-native'
import { useCountDown } from './count_down'

test('useCountDown calls onEnd once, and never for an end time in the past', () => {
  jest.useFakeTimers()
  const onEnd = jest.fn()
  const end = Date.now() + 5000
  const start = () => renderHook(() => useCountDown(end, onEnd))
  const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000))

  const { result, unmount } = start()
  wait(2)
  expect([result.current, onEnd.mock.calls.length]).toEqual([3, 0])
  wait(60)
  expect([result.current, onEnd.mock.calls.length]).toEqual([0, 1])
  unmount()
  start()
  wait(60)
  expect(onEnd).toHaveBeenCalledTimes(1)
})
