import type { Announcement } from '../../api/notifications/announcement'
import { userRepository } from '../../session/user_repository'

/** Parameters for analytics events. */
export function announcementParameters({ id, type }: Announcement) {
  return { appAnnouncementID: id, type, profileId: userRepository.profileId }
}
