import type { Announcement } from '../../api/notifications/announcement'
import { userRepository } from '../../session/user_repository'

export function announcementParameters({ id, type }: Announcement) {
  return { appAnnouncementID: id, type, profileId: userRepository.profileId }
}
