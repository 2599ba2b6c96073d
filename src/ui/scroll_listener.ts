import { cloneElement, type ReactElement } from 'react'
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollViewProps } from 'react-native'

/** Example: `<ScrollView {...atScrollEnd(loadMore)}>`. */
export function atScrollEnd(onLoadMore: () => void, isEnabled = true) {
  return {
    scrollEventThrottle: 100,
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void => {
      const { contentOffset, contentSize, layoutMeasurement } = nativeEvent
      // Positions are rounded, so allow a difference of 1 point.
      const isAtEnd = contentOffset.y + layoutMeasurement.height >= contentSize.height - 1
      if (isEnabled && isAtEnd) onLoadMore()
    },
  }
}

interface ScrollListenerProps {
  readonly isEnabled: boolean
  readonly onLoadMore: () => void
  readonly children: ReactElement<ScrollViewProps>
}

/** For long lists, use `PagedListView` instead. */
export function ScrollListener({ isEnabled, onLoadMore, children }: ScrollListenerProps) {
  const atEnd = atScrollEnd(onLoadMore, isEnabled)
  const onScroll: ScrollViewProps['onScroll'] = (event) => {
    children.props.onScroll?.(event)
    atEnd.onScroll(event)
  }
  return cloneElement(children, { ...atEnd, onScroll })
}
