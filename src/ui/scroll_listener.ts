import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native'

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
