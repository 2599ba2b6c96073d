import { act, renderHook } from '@testing-library/react-native'
import { useCountDown } from './count_down'

let mockIsInFront = true
jest.mock('./navigation/in_front', () => ({ useIsInFront: () => mockIsInFront }))

beforeEach(() => {
  mockIsInFront = true
  jest.useFakeTimers()
})
const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000))

test('useCountDown calls onEnd once, and never for an end time in the past', () => {
  const onEnd = jest.fn()
  const end = Date.now() + 5000
  const start = () => renderHook(() => useCountDown(end, onEnd))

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

test('useCountDown does not render a hidden page, and calls onEnd when the user returns', () => {
  const onEnd = jest.fn()
  const end = Date.now() + 5000
  const render = jest.fn(() => useCountDown(end, onEnd))
  const { rerender } = renderHook(render)
  const show = (isInFront: boolean) => {
    mockIsInFront = isInFront
    rerender({})
  }
  show(false)
  const before = render.mock.calls.length
  wait(60)
  expect([render.mock.calls.length - before, onEnd.mock.calls.length]).toEqual([0, 0])
  show(true)
  wait(1)
  expect(onEnd).toHaveBeenCalledTimes(1)
  show(false)
  show(true)
  wait(60)
  expect(onEnd).toHaveBeenCalledTimes(1)
})
