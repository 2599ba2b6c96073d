import { FlashList, type FlashListRef } from '@shopify/flash-list'
import { type ReactElement, useCallback, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import {
  ActivityIndicator,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import type { PagedState } from '../../api/paged_list'
import type { Bloc } from '../../core/bloc'
import { useBlocListener, useBlocState } from '../bloc_hooks'
import { Button } from '../button'
import { failureMessage } from '../failure_message'
import { atScrollEnd } from '../scroll_listener'
import { Text } from '../text'
import { colors, space } from '../theme'
import { LoadedContent } from './loaded_content'
import { useRefreshControl } from './scroll_content'

interface PagedListViewProps<Item, State> {
  readonly bloc: Bloc<State & PagedState<Item>>
  readonly onReload: () => void
  /** Called when the user reaches the end of the list, even if there is no next page. */
  readonly onLoadMore: () => void
  /** Memoize this function to avoid re-rendering all rows. */
  readonly renderItem: (item: Item, index: number) => ReactElement
  /** Scrolls with the list. */
  readonly top?: ReactElement
  readonly whenEmpty: ReactElement
  readonly ending?: string
  readonly onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
}

export function PagedListView<Item extends { readonly id: number }, State extends PagedState<Item>>({
  bloc,
  onReload,
  onLoadMore,
  renderItem,
  top,
  whenEmpty,
  ending,
  onScroll,
  style,
  testID,
}: PagedListViewProps<Item, State>) {
  const status = useBlocState(bloc, (state) => state.status)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const ids = useBlocState(bloc, (state) => state.items.map(({ id }) => id))
  const refreshControl = useRefreshControl(onReload, { refreshesAtOnce: true })
  // If an item changes, only the row of this item re-renders.
  const renderRow = useCallback(
    ({ item: id, index }: { readonly item: number; readonly index: number }) => (
      <Row {...{ bloc, id, index, renderItem }} />
    ),
    [bloc, renderItem],
  )

  const list = useRef<FlashListRef<number>>(null)
  useBlocListener(bloc, (before, now) => {
    const hasReloaded = before.status === 'inProgress' && now.status === 'success'
    if (hasReloaded) list.current?.scrollToOffset({ offset: 0, animated: false })
  })

  // If the next page fails to load, try again when the user reaches the end of the list.
  const retryAtEnd = atScrollEnd(onLoadMore).onScroll
  const isLoaded = status === 'success' || ids.length > 0
  return (
    <>
      {!isLoaded && top}
      <LoadedContent status={status} errorMessage={errorMessage} onReload={onReload} data={isLoaded ? ids : null}>
        {() => (
          <FlashList
            ref={list}
            data={ids}
            keyExtractor={String}
            renderItem={renderRow}
            ListHeaderComponent={top}
            ListEmptyComponent={whenEmpty}
            ListFooterComponent={ids.length > 0 ? <ListEnd {...{ bloc, onLoadMore, ending }} /> : null}
            refreshControl={refreshControl}
            onEndReached={onLoadMore}
            onEndReachedThreshold={1.5}
            scrollEventThrottle={32}
            onScroll={(event) => {
              onScroll?.(event)
              retryAtEnd(event)
            }}
            contentContainerStyle={style}
            testID={testID}
          />
        )}
      </LoadedContent>
    </>
  )
}

interface RowProps<Item, State> extends Pick<PagedListViewProps<Item, State>, 'bloc' | 'renderItem'> {
  readonly id: number
  readonly index: number
}

function Row<Item extends { readonly id: number }, State extends PagedState<Item>>({
  bloc,
  id,
  index,
  renderItem,
}: RowProps<Item, State>) {
  const item = useBlocState(bloc, (state) => state.items.find((item) => item.id === id))
  return item && renderItem(item, index)
}

function ListEnd<Item, State extends PagedState<Item>>({
  bloc,
  onLoadMore,
  ending,
}: Pick<PagedListViewProps<Item, State>, 'bloc' | 'onLoadMore' | 'ending'>) {
  const { t } = useTranslation()
  const hasMore = useBlocState(bloc, (state) => state.page < state.totalPage)
  const nextPage = useBlocState(bloc, (state) => state.nextPage)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  if (!hasMore) return ending ? <Text style={styles.ending}>{ending}</Text> : null
  return (
    <View style={styles.more}>
      {nextPage === 'failure' && (
        <>
          <Text kind="footnote" color="textSoft" centered>
            {failureMessage(errorMessage)}
          </Text>
          <Button label={t('app.tryAgain')} kind="secondary" onPress={onLoadMore} testID="load_more" />
        </>
      )}
      {nextPage === 'inProgress' && (
        <ActivityIndicator color={colors.primary} accessibilityLabel={t('dialog.pleaseWait')} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  more: { minHeight: 100, alignItems: 'center', justifyContent: 'center', padding: space.m },
  ending: { padding: space.l, paddingBottom: space.xl, textAlign: 'center' },
})
