import { useState } from 'react'
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native'
import { clamp } from '../../core/clamp'
import { Text } from '../text'
import { NetworkImage } from './network_image'

export function ImageSlider({ urls }: { readonly urls: readonly string[] }) {
  const screen = useWindowDimensions()
  const [width, setWidth] = useState(screen.width)
  const [index, setIndex] = useState(0)
  if (urls.length === 0) return null
  const height = Math.min(screen.width, 500)

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
    setIndex(clamp(Math.round(nativeEvent.contentOffset.x / width), 0, urls.length - 1))
  }
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <ScrollView
        horizontal
        tabIndex={0}
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={onScroll}
        testID="image_slider"
      >
        {urls.map((url) => (
          <NetworkImage key={url} url={url} width={width} height={height} />
        ))}
      </ScrollView>
      {urls.length > 1 && (
        <View style={styles.counter}>
          <Text kind="footnote" color="textSoft">{`${index + 1}/${urls.length}`}</Text>
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  counter: {
    position: 'absolute',
    right: 16,
    bottom: 16,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 30,
    backgroundColor: '#F7F7F7',
  },
})
