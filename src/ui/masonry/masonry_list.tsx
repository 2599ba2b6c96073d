import {
  memo,
  type ReactElement,
  type ReactNode,
  startTransition,
  useCallback,
  useEffect,
  useRef,
  useState,
} from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { deepEqual } from '../../core/deep_equal'
import { useRefreshControl } from '../pages/scroll_content'
import { space } from '../theme'
import { masonryOf, placesOf, towards, withHeight } from './masonry'

interface MasonryListProps<Item> {
  readonly items: readonly Item[]
  readonly columnCount: number
  /** A function that stays the same draws an item again only when that has changed. */
  readonly renderItem: (item: Item) => ReactElement
  /** Stands above the first items, and scrolls with them. */
  readonly top?: ReactNode
  readonly onRefresh: () => void
  readonly testID?: string
}

/** So far above and below the screen, in points, there are items: they are made while nobody scrolls. */
const ABOVE = 3000
const BELOW = 7000
/** The list has come to rest when it has not moved for so many milliseconds. */
const REST = 150

/**
 * A long list in columns, whose items are as high as they need. Neither its beginning nor its memory depends on how
 * many there are.
 */
export function MasonryList<Item>({ items, columnCount, renderItem, top, onRefresh, testID }: MasonryListProps<Item>) {
  const [masonry, setMasonry] = useState(() => masonryOf(columnCount, items.length))
  const screen = useRef({ offset: 0, height: 0, listTop: 0, restsAt: 0 }).current

  const fill = useCallback(() => {
    const { offset, height, listTop, restsAt } = screen
    if (height === 0) return // another tab is in front
    const isMoving = Date.now() < restsAt
    const from = offset - listTop - (isMoving ? height : ABOVE)
    const to = offset - listTop + height + (isMoving ? height : BELOW)
    const reach = { from, to, keepsOthers: isMoving, columnCount, itemCount: items.length }
    startTransition(() =>
      setMasonry((now) => {
        const next = towards(now, reach)
        return deepEqual(now, next) ? now : next
      }),
    )
  }, [screen, items, columnCount])

  // Each step shows what the next one is.
  useEffect(fill)

  const rest = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(rest.current), [])
  function follow(offset: number): void {
    screen.offset = offset
    screen.restsAt = Date.now() + REST
    clearTimeout(rest.current)
    rest.current = setTimeout(fill, REST)
    fill()
  }

  const onHeight = useCallback((place: number, column: number, height: number) => {
    if (height > 0) startTransition(() => setMasonry((now) => withHeight(now, place, column, height)))
  }, [])
  const refreshControl = useRefreshControl(onRefresh)
  const places = placesOf(masonry.rows)
  return (
    <ScrollView
      refreshControl={refreshControl}
      scrollEventThrottle={50}
      onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.y)}
      onLayout={({ nativeEvent }) => {
        screen.height = nativeEvent.layout.height
        fill()
      }}
      contentContainerStyle={styles.content}
      testID={testID}
    >
      {top}
      <View
        onLayout={({ nativeEvent }) => {
          screen.listTop = nativeEvent.layout.y
        }}
      >
        {masonry.rows.map(({ columns }, place) => {
          const isAlive = place >= masonry.first && place < masonry.end
          const { height, leads } = places[place] ?? {}
          return isAlive ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: rows have no other name than their place
            <RowView key={place} {...{ place, columns, leads, items, renderItem, onHeight }} />
          ) : (
            // biome-ignore lint/suspicious/noArrayIndexKey: rows have no other name than their place
            <View key={place} style={{ height }} />
          )
        })}
      </View>
    </ScrollView>
  )
}

interface RowProps {
  readonly place: number
  readonly columns: readonly (readonly number[])[]
  readonly leads?: readonly number[]
  readonly items: readonly unknown[]
  readonly renderItem: (item: never) => ReactElement
  readonly onHeight: (place: number, column: number, height: number) => void
}

const RowView = memo(function RowView({ place, columns, leads, items, renderItem, onHeight }: RowProps) {
  return (
    <View style={styles.row}>
      {columns.map((column, number) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: columns have no other name than their place
          key={number}
          style={[styles.column, { marginTop: leads?.[number] }]}
          onLayout={({ nativeEvent }) => onHeight(place, number, nativeEvent.layout.height)}
        >
          {column.map(
            (index) =>
              index < items.length && (
                <View key={index} style={styles.item}>
                  {renderItem(items[index] as never)}
                </View>
              ),
          )}
        </View>
      ))}
    </View>
  )
}, deepEqual)

const styles = StyleSheet.create({
  content: { paddingBottom: space.xl },
  // Each column is as high as its items, whatever stands beside it.
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s, paddingHorizontal: space.m },
  column: { flex: 1 },
  item: { paddingBottom: space.s },
})
