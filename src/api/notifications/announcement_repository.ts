import { DioVelmorClient } from '../client'
import { listOf } from '../fields'
import { type Reply, readOutcome, readReply } from '../reply'
import { type Announcement, announcement } from './announcement'

/** The server uses `fcmToken` to remember which announcements the phone has already shown. */
export class AnnouncementRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getAnnouncement(fcmToken: string): Promise<Reply<readonly Announcement[]>> {
    return this.client.get('app-announcement', { query: { fcmToken } }).then(readReply(listOf(announcement)))
  }

  createAnnouncementHistory(fcmToken: string, appAnnouncementID: number): Promise<Reply<null>> {
    return this.client.post('app-announcement/history', { fcmToken, appAnnouncementID }).then(readOutcome)
  }
}
