import CircleCheck from 'lucide-react-native/icons/circle-check'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { timeStamp } from '../../core/date_format'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { useLanguage } from '../../ui/texts'
import { colorStyles, colors, column, radius, space } from '../../ui/theme'
import { type Notification, type NotificationBloc, UpdateRead } from './notification_bloc'
import { openNotification } from './open_notification'

interface NotificationItemProps {
  readonly notification: Notification
  readonly bloc: NotificationBloc
}

export const NotificationItemWidget = memo(function NotificationItemWidget({
  notification,
  bloc,
}: NotificationItemProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const { id, isRead, scheduledTime, title, body } = notification
  const time = scheduledTime && timeStamp(scheduledTime, language)

  function open(): void {
    bloc.add(new UpdateRead({ id }))
    void openNotification(notification)
  }
  const label = [!isRead && t('notificationPage.unread'), title, body, time].filter(Boolean).join(', ')
  return (
    <Tappable
      role="button"
      aria-label={label}
      onPress={open}
      testID={`notification_${isRead ? 'read' : 'unread'}`}
      style={[styles.item, !isRead && styles.unread]}
    >
      <View style={styles.mark}>
        {isRead ? <CircleCheck size={22} color={colorStyles.system_grey_3} aria-hidden /> : <View style={styles.dot} />}
      </View>
      <View style={styles.texts}>
        {time && (
          <Text kind="footnote" color="textSoft">
            {time}
          </Text>
        )}
        <Text kind="headline" style={isRead && styles.readTitle}>
          {title ?? ''}
        </Text>
        <Text kind="subheadline" color="textSoft">
          {body ?? ''}
        </Text>
      </View>
    </Tappable>
  )
})

const styles = StyleSheet.create({
  item: {
    ...column,
    flexDirection: 'row',
    gap: 12,
    padding: space.m,
    borderBottomWidth: 1,
    borderColor: '#EFEFEF',
    backgroundColor: colors.surface,
  },
  unread: { backgroundColor: colors.field },
  mark: { width: 22, height: 22, alignItems: 'center', justifyContent: 'center' },
  dot: {
    width: 20,
    height: 20,
    borderWidth: 5,
    borderRadius: radius.round,
    borderColor: colors.surface,
    backgroundColor: colors.accent,
  },
  texts: { flex: 1, gap: space.xs },
  readTitle: { fontWeight: '400' },
})
