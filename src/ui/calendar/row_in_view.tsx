import { type ReactNode, useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { clamp } from '../../core/clamp'

interface RowInViewProps {
  readonly row: number
  readonly rowHeight: number
  readonly children: ReactNode
}

/** Rows of one height that take the room there is, and scroll in it: only as far as brings this row into view. */
export function RowInView({ row, rowHeight, children }: RowInViewProps) {
  const view = useRef<ScrollView>(null)
  const offset = useRef(0)
  const [room, setRoom] = useState(0)
  useEffect(() => {
    if (room === 0) return
    const top = row * rowHeight
    const y = clamp(offset.current, Math.min(top, top + rowHeight - room), top)
    if (y !== offset.current) view.current?.scrollTo({ y })
  }, [row, rowHeight, room])
  return (
    <ScrollView
      ref={view}
      onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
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
