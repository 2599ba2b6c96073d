import { Hono } from 'hono'
import * as v from 'valibot'
import { announcements, unreadNotifications } from '../data/notifications'
import { bodyOf, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { changeEach } from '../world/changes'
import { partOfWorld } from '../world/parts'
import { familyOf } from '../world/profiles'

const number = v.nullable(v.number())

const announced = partOfWorld(() => ({
  /** Ids of the announcements that a phone has shown, by its push token. */
  seen: new Map<string, readonly number[]>(),
}))

/** What the operator has sent to people, and how much of it they have read. */
export const calls = new Hono()
  .post('/api/notifications/summary/', async (c) => {
    const member = memberOf(c)
    const { profileId } = await bodyOf(c, v.object({ kitId: number, memberId: number, profileId: number }))
    const unread = (id: number | null) => unreadNotifications[id ?? 0] ?? 0
    const ofAccount = familyOf(member).reduce((sum, profile) => sum + unread(profile.profileId), 0)
    return success(c, [{ profileNotifications: `${unread(profileId)}`, accountNotifications: `${ofAccount}` }])
  })
  .post('/api/guest/notifications-summary/', (c) => {
    callerOf(c)
    return success(c, [{ profileNotifications: '1', accountNotifications: '1' }])
  })
  .post('/api/notifications/push-notification/log', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object({ notificationId: v.number(), profileId: number }))
    return success(c)
  })
  .get('/api/app-announcement', (c) => {
    const fcmToken = c.req.query('fcmToken') ?? ''
    return success(
      c,
      announcements.filter(({ id }) => !seenOn(fcmToken).includes(id)),
    )
  })
  .post('/api/app-announcement/history', async (c) => {
    const seen = v.object({ fcmToken: v.string(), appAnnouncementID: v.number() })
    const { fcmToken, appAnnouncementID } = await bodyOf(c, seen)
    announced.seen.set(fcmToken, [...seenOn(fcmToken), appAnnouncementID])
    return success(c)
  })

export const changes = {
  /** By push token: the announcements that this phone has shown. */
  seenAnnouncements: changeEach(v.array(v.number()), (fcmToken, ids) => {
    announced.seen.set(fcmToken, ids)
  }),
}

function seenOn(fcmToken: string): readonly number[] {
  return announced.seen.get(fcmToken) ?? []
}
