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
import { atScrollEnd } from '../scroll_listener'
import { Text } from '../text'
import { colors, space } from '../theme'
import { whyItFailed } from '../why_it_failed'
import { LoadedContent } from './loaded_content'
import { useRefreshControl } from './scroll_content'

interface PagedListViewProps<Item, State> {
  readonly bloc: Bloc<State & PagedState<Item>>
  /** Asks for the first page. */
  readonly onReload: () => void
  /** Asks for the next page: also when there is none, and when it is on its way. */
  readonly onLoadMore: () => void
  /** A function that stays the same draws a row again only when its item has changed. */
  readonly renderItem: (item: Item, index: number) => ReactElement
  /** Stands above the first item. */
  readonly top?: ReactElement
  readonly whenEmpty: ReactElement
  /** What the reader finds below the last item. */
  readonly ending?: string
  readonly onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
}

/** A long list that comes in pages, and keeps only those rows alive that are near the screen. */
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
  const refreshControl = useRefreshControl(onReload)
  // An item that changes has its own row drawn again, and not the list.
  const renderRow = useCallback(
    ({ item: id, index }: { readonly item: number; readonly index: number }) => (
      <Row {...{ bloc, id, index, renderItem }} />
    ),
    [bloc, renderItem],
  )

  const list = useRef<FlashListRef<number>>(null)
  useBlocListener(bloc, (before, now) => {
    const hasBegunAnew = before.status === 'inProgress' && now.status === 'success'
    if (hasBegunAnew) list.current?.scrollToOffset({ offset: 0, animated: false })
  })

  // The end is noticed in time for the next page to be there; one that has failed, when the reader comes to it.
  const askAgain = atScrollEnd(onLoadMore).onScroll
  const isThere = status === 'success' || ids.length > 0
  return (
    <>
      {!isThere && top}
      <LoadedContent status={status} errorMessage={errorMessage} onReload={onReload} data={isThere ? ids : null}>
        {() => (
          <FlashList
            ref={list}
            data={ids}
            keyExtractor={String}
            renderItem={renderRow}
            ListHeaderComponent={top}
            ListEmptyComponent={whenEmpty}
            ListFooterComponent={ids.length > 0 ? <Ending {...{ bloc, onLoadMore, ending }} /> : null}
            refreshControl={refreshControl}
            onEndReached={onLoadMore}
            onEndReachedThreshold={1.5}
            scrollEventThrottle={32}
            onScroll={(event) => {
              onScroll?.(event)
              askAgain(event)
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
  const item = useBlocState(bloc, (state) => state.items.find((one) => one.id === id))
  return item && renderItem(item, index)
}

function Ending<Item, State extends PagedState<Item>>({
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
          <Text kind="footnote" color="textSoft" centred>
            {whyItFailed(errorMessage)}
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
