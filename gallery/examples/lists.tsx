import { StyleSheet, View } from 'react-native'
import { emptyPagedState, PagedList, type PagedState } from '../../src/api/paged_list'
import { Bloc, EventOf } from '../../src/core/bloc'
import { useBloc } from '../../src/ui/bloc_hooks'
import { PagedListView } from '../../src/ui/pages/paged_list_view'
import { ListRow } from '../../src/ui/row'
import { Text } from '../../src/ui/text'

export const PagesOfRows = () => <Rows count={60} />
export const PagesThatFail = () => <Rows count={60} isFailing />
export const NoRows = () => <Rows count={0} />

class Fetched extends EventOf<RowsBloc> {}
class LoadMore extends EventOf<RowsBloc> {}

class RowsBloc extends Bloc<PagedState<{ readonly id: number }>> {
  constructor(count: number, isFailing: boolean) {
    super(emptyPagedState)
    const pages = new PagedList(async (page) => ({
      isSuccess: page === 1 || !isFailing,
      status: null,
      message: null,
      code: null,
      data: Array.from({ length: Math.min(count, 10) }, (_, index) => ({ id: (page - 1) * 10 + index + 1 })),
      pagination: { page, total: count, totalPage: Math.ceil(count / 10) },
    }))
    this.on(Fetched, (_, emit) => pages.loadFirst(emit))
    this.on(LoadMore, (_, emit) => pages.loadNext(this, emit))
    this.add(new Fetched())
  }
}

function Rows({ count, isFailing = false }: { readonly count: number; readonly isFailing?: boolean }) {
  const bloc = useBloc(() => new RowsBloc(count, isFailing))
  return (
    <View style={styles.screen}>
      <PagedListView
        bloc={bloc}
        onReload={() => bloc.add(new Fetched())}
        onLoadMore={() => bloc.add(new LoadMore())}
        renderItem={renderRow}
        whenEmpty={<Text centered>0</Text>}
        ending="60 / 60"
        testID="rows"
      />
    </View>
  )
}

const renderRow = ({ id }: { readonly id: number }) => <ListRow label={`${id}`} onPress={() => {}} />

const styles = StyleSheet.create({ screen: { height: 600 } })
