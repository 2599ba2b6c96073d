import { Hono } from 'hono'
import * as v from 'valibot'
import { announcements, unreadNotifications } from '../data/notifications'
import { type Area, bodyOf, callerOf, memberOf, success } from '../replies'

const number = v.nullable(v.number())

/** What the operator has sent to people, and how much of it they have read. */
export const notificationArea: Area = (world) =>
  new Hono()
    .post('/api/notifications/summary/', async (c) => {
      const { memberId } = memberOf(world, c)
      const { profileId } = await bodyOf(c, v.object({ kitId: number, memberId: number, profileId: number }))
      const unread = (id: number | null) => unreadNotifications[id ?? 0] ?? 0
      const family = world.profiles.filter((profile) => profile.memberId === memberId)
      const ofAccount = family.reduce((sum, profile) => sum + unread(profile.profileId), 0)
      return success(c, [{ profileNotifications: `${unread(profileId)}`, accountNotifications: `${ofAccount}` }])
    })
    .post('/api/guest/notifications-summary/', (c) => {
      callerOf(world, c)
      return success(c, [{ profileNotifications: '1', accountNotifications: '1' }])
    })
    .post('/api/notifications/push-notification/log', async (c) => {
      callerOf(world, c)
      await bodyOf(c, v.object({ notificationId: v.number(), profileId: number }))
      return success(c)
    })
    .get('/api/app-announcement', (c) => {
      const fcmToken = c.req.query('fcmToken') ?? ''
      return success(
        c,
        announcements.filter(({ id }) => !world.seenAnnouncements.has(`${fcmToken} ${id}`)),
      )
    })
    .post('/api/app-announcement/history', async (c) => {
      const seen = v.object({ fcmToken: v.string(), appAnnouncementID: v.number() })
      const { fcmToken, appAnnouncementID } = await bodyOf(c, seen)
      world.seenAnnouncements.add(`${fcmToken} ${appAnnouncementID}`)
      return success(c)
    })
