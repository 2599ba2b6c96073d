import { accepted } from '../../api/load_and_send'
import type { NotificationData } from '../../api/notifications/notification'
import { NotificationRepository } from '../../api/notifications/notification_repository'
import { emptyPagedState, PagedList, type PagedState } from '../../api/paged_list'
import type { PageReply } from '../../api/pagination'
import { Bloc, type Emit, EventOf } from '../../core/bloc'
import { userRepository } from '../../session/user_repository'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import { attempt } from '../../telemetry/error_log'

export class NotificationFetched extends EventOf<NotificationBloc> {}
export class NotificationLoadMore extends EventOf<NotificationBloc> {}
export class UpdateRead extends EventOf<NotificationBloc, { id: number }> {}

/** If the server sends no `id`, the app makes up a negative one. The server can't mark this notification as read. */
export type Notification = Omit<NotificationData, 'id'> & { readonly id: number }

export class NotificationBloc extends Bloc<PagedState<Notification>> {
  private readonly pages = new PagedList((page) => this.getNotifications(page))
  /** Notifications that the user has read. The server may still return them as unread. */
  private readonly readIds = new Set<number>()

  constructor(private readonly notifications = new NotificationRepository()) {
    super(emptyPagedState)
    this.on(NotificationFetched, (_, emit) => this.pages.loadFirst(emit))
    this.on(NotificationLoadMore, (_, emit) => this.pages.loadNext(this, emit))
    this.on(UpdateRead, this.onRead)
  }

  private async onRead({ id }: UpdateRead, emit: Emit<PagedState<Notification>>) {
    const entry = this.state.items.find((item) => item.id === id)
    if (!entry || entry.isRead) return
    this.readIds.add(id)
    emit({ items: this.state.items.map(this.asRead) })
    if (id < 0) return
    const isSaved = await attempt(async () => {
      accepted(await this.sendRead(id))
      return true
    })
    if (!isSaved) this.readIds.delete(id)
    notificationSummaryBloc().getNotificationSummary()
  }

  private sendRead(id: number) {
    return userRepository.isGuest ? this.notifications.updateIsReadForGuest(id) : this.notifications.updateIsRead(id)
  }

  private async getNotifications(page: number): Promise<PageReply<Notification>> {
    const reply = await (userRepository.isGuest
      ? this.notifications.getNotificationsForGuest(page)
      : this.notifications.getNotifications(userRepository, page))
    const entries = reply.data.map(({ id, ...entry }, index) => ({
      ...entry,
      id: id ?? -(entry.notificationId ?? 100 * page + index),
    }))
    return { ...reply, data: entries.map(this.asRead) }
  }

  private readonly asRead = (entry: Notification): Notification =>
    this.readIds.has(entry.id) ? { ...entry, isRead: true } : entry
}
