import { useState } from 'react'
import { View } from 'react-native'
import { type Notification, NotificationBloc } from '../../src/features/notifications/notification_bloc'
import { NotificationItemWidget } from '../../src/features/notifications/notification_item_widget'

const message: Notification = {
  id: 1,
  notificationId: 1,
  kitId: null,
  isRead: false,
  scheduledTime: { moment: Date.UTC(2027, 0, 5, 9, 30), clock: 'utc' },
  title: 'Your sleep report is ready รายงานการนอนของคุณพร้อมแล้ว 你的睡眠報告已準備好',
  body: 'See what your genes say about your nights, and which habits help you most.',
  data: null,
}

export function Messages() {
  const [bloc] = useState(() => new NotificationBloc())
  const bare = { ...message, id: 4, scheduledTime: null, body: null, title: 'Happy new year!' }
  return (
    <View>
      {[message, { ...message, id: 2, title: 'Sleep 睡眠' }, { ...message, id: 3, isRead: true }, bare].map(
        (notification) => (
          <NotificationItemWidget key={notification.id} notification={notification} bloc={bloc} />
        ),
      )}
    </View>
  )
}
