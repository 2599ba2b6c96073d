import { countDown, setDelayFactor } from './wait'

test('the countdown skips numbers after the phone has slept, and reaches 0 even if the clock is set back', () => {
  jest.useFakeTimers({ now: 0 })
  setDelayFactor(1)
  const seen: number[] = []
  countDown(30, (remaining) => seen.push(remaining))
  jest.advanceTimersByTime(2000)
  jest.setSystemTime(20_000) // the phone has slept until now
  jest.advanceTimersByTime(2000)
  jest.setSystemTime(0)
  jest.advanceTimersByTime(60_000)
  expect(seen).toEqual([29, 28, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0])
})
