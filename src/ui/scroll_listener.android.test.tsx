import { fireEvent, render, screen } from '@testing-library/react-native'
import { ScrollView } from 'react-native'
import { ScrollListener } from './scroll_listener'

const scrolledTo = (y: number) => ({
  nativeEvent: { contentOffset: { y }, contentSize: { height: 900 }, layoutMeasurement: { height: 600 } },
})

test.each([
  [true, 290, 0],
  [true, 300, 1],
  [false, 300, 0],
])('ScrollListener with isEnabled=%s, scrolled to %i, calls onLoadMore %i times', (isEnabled, y, times) => {
  const onLoadMore = jest.fn()
  const onScroll = jest.fn()
  render(
    <ScrollListener isEnabled={isEnabled} onLoadMore={onLoadMore}>
      <ScrollView onScroll={onScroll} testID="list" />
    </ScrollListener>,
  )
  fireEvent.scroll(screen.getByTestId('list'), scrolledTo(y))
  expect([onLoadMore.mock.calls.length, onScroll.mock.calls.length]).toEqual([times, 1])
})
