import { NotificationRepository } from '../api/notifications/notification_repository'
import { Bloc, type Emit, EventOf, shared } from '../core/bloc'
import { parseWholeNumber } from '../core/number_format'
import { localNotifications } from '../platform/local_notifications'
import { userRepository } from '../session/user_repository'

class SummaryFetched extends EventOf<NotificationSummaryBloc> {}
class ProfileNotificationsUpdated extends EventOf<NotificationSummaryBloc, { count: number }> {}

/** Number of unread notifications of the selected profile, and of all profiles together. */
type NotificationSummaryState = { readonly profile: number; readonly account: number }

export class NotificationSummaryBloc extends Bloc<NotificationSummaryState> {
  /** Number on the app icon. Null until the app has set the number. */
  private badge: number | null = null
  private userId: number | string | null = null

  constructor(private readonly notifications = new NotificationRepository()) {
    super({ profile: 0, account: 0 })
    this.on(SummaryFetched, this.onSummaryFetched, 'restartable')
    this.on(ProfileNotificationsUpdated, ({ count }, emit) => emit({ profile: count }))
  }

  getNotificationSummary(): void {
    this.add(new SummaryFetched())
  }

  setProfileNotifications(count: number): void {
    this.add(new ProfileNotificationsUpdated({ count }))
  }

  private async onSummaryFetched(_: SummaryFetched, emit: Emit<NotificationSummaryState>) {
    const { memberId, profileId, publicAccountId } = userRepository
    const token = userRepository.getToken()
    const userId = memberId ?? publicAccountId
    const hasUserChanged = this.userId !== null && this.userId !== userId
    this.userId = userId
    if (token === null || hasUserChanged) {
      emit({ profile: 0, account: 0 })
      await this.showBadge(0)
    }
    if (token === null) return

    const { isSuccess, data } = userRepository.isGuest
      ? await this.notifications.getNotificationSummaryForGuest()
      : await this.notifications.getNotificationSummary(userRepository)
    const [summary] = data
    const isOutdated = userRepository.getToken() !== token || userRepository.profileId !== profileId
    if (!isSuccess || !summary || isOutdated) return
    emit({
      profile: parseWholeNumber(summary.profileNotifications) ?? 0,
      account: parseWholeNumber(summary.accountNotifications) ?? 0,
    })
    await this.showBadge(this.state.account)
  }

  private async showBadge(count: number): Promise<void> {
    if (count === this.badge) return
    this.badge = count
    await localNotifications.showBadge(count)
  }
}

export const notificationSummaryBloc = shared(() => new NotificationSummaryBloc())
