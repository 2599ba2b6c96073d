import { type ReactNode, useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { clamp } from '../../core/clamp'

interface ScrollToRowProps {
  readonly row: number
  readonly rowHeight: number
  readonly children: ReactNode
}

/** Scrolls to the given row. All rows have the same height. */
export function ScrollToRow({ row, rowHeight, children }: ScrollToRowProps) {
  const view = useRef<ScrollView>(null)
  const offset = useRef(0)
  const [viewHeight, setViewHeight] = useState(0)
  useEffect(() => {
    if (viewHeight === 0) return
    const top = row * rowHeight
    const y = clamp(offset.current, Math.min(top, top + rowHeight - viewHeight), top)
    if (y !== offset.current) view.current?.scrollTo({ y })
  }, [row, rowHeight, viewHeight])
  return (
    <ScrollView
      ref={view}
      onLayout={({ nativeEvent }) => setViewHeight(nativeEvent.layout.height)}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y
      }}
      scrollEventThrottle={16}
      style={styles.view}
    >
      {children}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  view: { flex: 1 },
})
