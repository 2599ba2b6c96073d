import type { Session } from '../../session/app_data'
import type { UserIds } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { type Infer, listOf, model, text } from '../fields'
import { type PageReply, readPage } from '../pagination'
import { type Reply, readOutcome, readReply } from '../reply'
import { type NotificationData, notificationData, type UpdateRead, updateRead } from './notification'

/** Numbers of unread notifications, sent as strings. */
export const summary = model({ accountNotifications: text, profileNotifications: text })
type Summary = Infer<typeof summary>

export class NotificationRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getNotifications({ memberId, profileId }: UserIds, page = 1): Promise<PageReply<NotificationData>> {
    const body = { profileId, memberId, page }
    return this.client.post('notifications/getByUserInfo/', body).then(readPage(notificationData))
  }

  getNotificationsForGuest(page = 1): Promise<PageReply<NotificationData>> {
    return this.client.post('guest/notification-log', { page }).then(readPage(notificationData))
  }

  updateIsRead(id: number): Promise<Reply<UpdateRead | null>> {
    return this.client.post('notifications/updateIsRead', { notificationId: id }).then(readReply(updateRead))
  }

  updateIsReadForGuest(id: number): Promise<Reply<UpdateRead | null>> {
    return this.client.post('guest/notification-updateIsRead', { notificationId: id }).then(readReply(updateRead))
  }

  getNotificationSummary({
    kitId,
    memberId,
    profileId,
  }: UserIds & Pick<Session, 'kitId'>): Promise<Reply<readonly Summary[]>> {
    const body = { kitId, memberId, profileId }
    return this.client.post('notifications/summary/', body).then(readReply(listOf(summary)))
  }

  getNotificationSummaryForGuest(): Promise<Reply<readonly Summary[]>> {
    return this.client.post('guest/notifications-summary/').then(readReply(listOf(summary)))
  }

  /** Records that the user has opened a push message. */
  logPushNotification(notificationId: number, profileId: number | null): Promise<Reply<null>> {
    return this.client.post('notifications/push-notification/log', { notificationId, profileId }).then(readOutcome)
  }
}
