import { NotificationRepository } from '../api/notifications/notification_repository'
import { Bloc, type Emit, EventOf, shared } from '../core/bloc'
import { wholeNumberOf } from '../core/number_format'
import { localNotifications } from '../platform/local_notifications'
import { userRepository } from '../session/user_repository'

class SummaryAsked extends EventOf<NotificationSummaryBloc> {}
class ProfileNotificationsCounted extends EventOf<NotificationSummaryBloc, { count: number }> {}

/** Unread notifications of the current profile, and of all profiles of the account. */
type NotificationSummaryState = { readonly profile: number; readonly account: number }

/** The bell, the button that changes the profile, and the app's icon show these numbers. */
export class NotificationSummaryBloc extends Bloc<NotificationSummaryState> {
  /** Null until it is known what a former run of the app has left on the icon. */
  private badge: number | null = null
  /** Whose numbers these are. */
  private reader: number | string | null = null

  constructor(private readonly notifications = new NotificationRepository()) {
    super({ profile: 0, account: 0 })
    this.on(SummaryAsked, this.onSummaryAsked, 'restartable')
    this.on(ProfileNotificationsCounted, ({ count }, emit) => emit({ profile: count }))
  }

  /** Asks the servers anew. */
  getNotificationSummary(): void {
    this.add(new SummaryAsked())
  }

  setProfileNotifications(count: number): void {
    this.add(new ProfileNotificationsCounted({ count }))
  }

  private async onSummaryAsked(_: SummaryAsked, emit: Emit<NotificationSummaryState>) {
    const { memberId, profileId, publicAccountId } = userRepository
    const token = userRepository.getToken()
    const reader = memberId ?? publicAccountId
    const hasLeft = this.reader !== null && this.reader !== reader
    this.reader = reader
    if (token === null || hasLeft) {
      emit({ profile: 0, account: 0 })
      await this.showBadge(0)
    }
    if (token === null) return

    const { isSuccess, data } = userRepository.isGuest
      ? await this.notifications.getNotificationSummaryForGuest()
      : await this.notifications.getNotificationSummary(userRepository)
    const [summary] = data
    const isSomebodyElse = userRepository.getToken() !== token || userRepository.profileId !== profileId
    if (!isSuccess || !summary || isSomebodyElse) return
    emit({
      profile: wholeNumberOf(summary.profileNotifications) ?? 0,
      account: wholeNumberOf(summary.accountNotifications) ?? 0,
    })
    await this.showBadge(this.state.account)
  }

  private async showBadge(count: number): Promise<void> {
    if (count === this.badge) return
    this.badge = count
    await localNotifications.showBadge(count)
  }
}

/** The one controller of these numbers; every screen shares it. */
export const notificationSummaryBloc = shared(() => new NotificationSummaryBloc())
