import type { Announcement } from '../../api/notifications/announcement'
import { userRepository } from '../../session/user_repository'

/** What analytics learns of an announcement. */
export function aboutAnnouncement({ id, type }: Announcement) {
  return { appAnnouncementID: id, type, profileId: userRepository.profileId }
}
