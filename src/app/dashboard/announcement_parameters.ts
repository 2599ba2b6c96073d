import type { Announcement } from '../../api/notifications/announcement'
import { userRepository } from '../../session/user_repository'

/** Returns the parameters that all analytics events about an announcement have. */
export function announcementParameters({ id, type }: Announcement) {
  return { appAnnouncementID: id, type, profileId: userRepository.profileId }
}
