import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, StyleSheet, View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { SegmentedControl } from '../../../ui/forms/segmented_control'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { pageContent, useRefreshControl } from '../../../ui/pages/scroll_content'
import { colors, column, space } from '../../../ui/theme'
import { CoinTransactionCard } from './coin_transaction_card'
import { OnVelmorCoinsHistoryLoaded, VelmorCoinsHistoryBloc } from './velmor_coins_history_bloc'

export function VelmorCoinsHistory() {
  const { t } = useTranslation()
  const [tab, setTab] = useState<'earning' | 'spending'>('earning')
  const bloc = useBloc(() => new VelmorCoinsHistoryBloc())
  const load = () => bloc.add(new OnVelmorCoinsHistoryLoaded())
  useEffect(() => bloc.add(new OnVelmorCoinsHistoryLoaded()), [bloc])
  const refreshControl = useRefreshControl(load)
  const { status, errorMessage, ...history } = useBlocState(bloc, (state) => state)
  const emptyText = tab === 'earning' ? 'noEarningHistory' : 'noSpendingHistory'
  return (
    <Page title={t('velmorCoinsHistoryPage.title')}>
      <View style={styles.choice}>
        <SegmentedControl
          label={t('velmorCoinsHistoryPage.title')}
          segments={[
            { value: 'earning', label: t('velmorCoinsHistoryPage.earning') },
            { value: 'spending', label: t('velmorCoinsHistoryPage.spending') },
          ]}
          chosen={tab}
          onChosen={setTab}
        />
      </View>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          <FlatList
            key={tab}
            data={history[tab]}
            keyExtractor={(_, index) => `${index}`}
            renderItem={({ item }) => <CoinTransactionCard transaction={item} />}
            ListEmptyComponent={<EmptyContent text={t(`velmorCoinsRedeem.${emptyText}`)} />}
            refreshControl={refreshControl}
            style={styles.list}
            contentContainerStyle={[pageContent, styles.content]}
            testID="coin_history"
          />
        )}
      </LoadedContent>
    </Page>
  )
}

const styles = StyleSheet.create({
  choice: { ...column, paddingHorizontal: space.m, paddingBottom: space.s },
  list: { backgroundColor: colors.field },
  content: { gap: 12 },
})
