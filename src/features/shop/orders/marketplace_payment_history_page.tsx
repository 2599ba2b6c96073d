import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { openShop } from '../../../ui/navigation/go_home'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { pageContent, useRefreshControl } from '../../../ui/pages/scroll_content'
import { MarketplacePaymentHistoryBloc, MarketplacePaymentHistoryFetched } from './marketplace_payment_history_bloc'
import { OrderHistoryCard } from './order_history_card'

export function MarketplacePaymentHistoryPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplacePaymentHistoryBloc())
  const { status, errorMessage, orders } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new MarketplacePaymentHistoryFetched())
  useEffect(() => bloc.add(new MarketplacePaymentHistoryFetched()), [bloc])
  const refreshControl = useRefreshControl(load)
  return (
    <Page title={t('marketplacePaymentHistoryPage.title')} home={openShop}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          <FlatList
            data={orders}
            keyExtractor={({ orderHash }, index) => orderHash ?? `at ${index}`}
            renderItem={({ item, index }) => <OrderHistoryCard orderData={item} initiallyExpanded={index === 0} />}
            ListEmptyComponent={NoOrders}
            refreshControl={refreshControl}
            contentContainerStyle={pageContent}
            testID="orders"
          />
        )}
      </LoadedContent>
    </Page>
  )
}

function NoOrders() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      text={t('marketplacePaymentHistoryPage.emptyHistory')}
      button={
        <Button label={t('marketplacePaymentHistoryPage.emptyShopNowButton')} kind="outlined" onPress={openShop} />
      }
    />
  )
}
