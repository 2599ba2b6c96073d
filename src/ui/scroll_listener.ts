import { cloneElement, type ReactElement } from 'react'
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollViewProps } from 'react-native'

/** For a ScrollView: `<ScrollView {...atScrollEnd(loadMore)}>` asks for more when its end is reached. */
export function atScrollEnd(onLoadMore: () => void, isEnabled = true) {
  return {
    scrollEventThrottle: 100,
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void => {
      const { contentOffset, contentSize, layoutMeasurement } = nativeEvent
      // Positions are fractions, so the last point may be missing.
      const isAtEnd = contentOffset.y + layoutMeasurement.height >= contentSize.height - 1
      if (isEnabled && isAtEnd) onLoadMore()
    },
  }
}

interface ScrollListenerProps {
  readonly isEnabled: boolean
  readonly onLoadMore: () => void
  /** What scrolls. It may listen itself, too. */
  readonly children: ReactElement<ScrollViewProps>
}

/** Asks for more when the end of a list is reached. Long lists that come in pages take `PagedListView`. */
export function ScrollListener({ isEnabled, onLoadMore, children }: ScrollListenerProps) {
  const atEnd = atScrollEnd(onLoadMore, isEnabled)
  const onScroll: ScrollViewProps['onScroll'] = (event) => {
    children.props.onScroll?.(event)
    atEnd.onScroll(event)
  }
  return cloneElement(children, { ...atEnd, onScroll })
}
