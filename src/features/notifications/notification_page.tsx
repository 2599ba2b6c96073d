import { useCallback, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image } from 'react-native'
import { useBloc } from '../../ui/bloc_hooks'
import { EmptyContent } from '../../ui/pages/empty_content'
import { Page } from '../../ui/pages/page'
import { PagedListView } from '../../ui/pages/paged_list_view'
import { type Notification, NotificationBloc, NotificationFetched, NotificationLoadMore } from './notification_bloc'
import { NotificationItemWidget } from './notification_item_widget'

export function NotificationPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new NotificationBloc())
  useEffect(() => bloc.add(new NotificationFetched()), [bloc])
  const renderItem = useCallback(
    (notification: Notification) => <NotificationItemWidget notification={notification} bloc={bloc} />,
    [bloc],
  )
  return (
    <Page title={t('notificationPage.title')}>
      <PagedListView
        bloc={bloc}
        onReload={() => bloc.add(new NotificationFetched())}
        onLoadMore={() => bloc.add(new NotificationLoadMore())}
        renderItem={renderItem}
        whenEmpty={<NoNotifications />}
        testID="notification_list"
      />
    </Page>
  )
}

function NoNotifications() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={<Image source={require('../../../assets/images/notifications-empty.png')} style={picture} />}
      text={t('notificationPage.noNotifications')}
    />
  )
}

const picture = { width: 225, height: 195 }
