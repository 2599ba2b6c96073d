import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { textIn } from '../data/localized'
import { announcements, type Message } from '../data/notifications'
import { productWith } from '../data/reports'
import { bodyOf, httpError, requestLanguage, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { change, changeEach } from '../world/changes'
import { kitWith } from '../world/kits'
import { messagesOf, type Recipient, readMessage, sendMessage, unreadOf } from '../world/messages'
import { familyOf, ownProfile, profileWith } from '../world/profiles'
import { resettableState } from '../world/resettable_state'

const number = v.nullable(v.number())

const state = resettableState(() => ({
  seenByDevice: new Map<string, readonly number[]>(),
}))

export const calls = new Hono()
  .post('/api/notifications/getByUserInfo/', async (c) => {
    const { profileId, page } = await bodyOf(
      c,
      v.object({ profileId: v.number(), memberId: v.number(), page: v.number() }),
    )
    return pageOf(c, ownProfile(memberOf(c), profileId), page)
  })
  .post('/api/guest/notification-log', async (c) => {
    const { page } = await bodyOf(c, v.object({ page: v.number() }))
    return pageOf(c, guestOf(c), page)
  })
  .post('/api/notifications/updateIsRead', async (c) => {
    const { notificationId } = await bodyOf(c, v.object({ notificationId: v.number() }))
    const isOwn = ({ profileId }: Recipient) => messagesOf({ profileId }).some(({ id }) => id === notificationId)
    const profile = familyOf(memberOf(c)).find(isOwn)
    return success(c, readEntry(profile ?? { profileId: -1 }, notificationId))
  })
  .post('/api/guest/notification-updateIsRead', async (c) => {
    const { notificationId } = await bodyOf(c, v.object({ notificationId: v.number() }))
    return success(c, readEntry(guestOf(c), notificationId))
  })
  .post('/api/notifications/summary/', async (c) => {
    const member = memberOf(c)
    const { profileId } = await bodyOf(c, v.object({ kitId: number, memberId: number, profileId: number }))
    const accountUnread = familyOf(member).reduce((sum, profile) => sum + unreadOf(profile), 0)
    const profileUnread = profileId === null ? 0 : unreadOf({ profileId })
    return success(c, [{ profileNotifications: `${profileUnread}`, accountNotifications: `${accountUnread}` }])
  })
  .post('/api/guest/notifications-summary/', (c) => {
    const unread = `${unreadOf(guestOf(c))}`
    return success(c, [{ profileNotifications: unread, accountNotifications: unread }])
  })
  .post('/api/notifications/push-notification/log', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object({ notificationId: v.number(), profileId: number }))
    return success(c)
  })
  .get('/api/app-announcement', (c) => {
    const caller = callerOf(c)
    const family = caller.kind === 'member' ? familyOf(caller.member) : []
    const hasReports = family.some(({ kitCode }) => kitWith(kitCode)?.status === 'READY')
    const seen = seenOn(c.req.query('fcmToken') ?? '')
    return success(
      c,
      announcements.filter(({ id, key }) => !seen.includes(id) && key !== (hasReports ? 'first-kit' : 'sleep-report')),
    )
  })
  .post('/api/app-announcement/history', async (c) => {
    const seenAnnouncement = v.object({ fcmToken: v.string(), appAnnouncementID: v.number() })
    const { fcmToken, appAnnouncementID } = await bodyOf(c, seenAnnouncement)
    state.seenByDevice.set(fcmToken, [...seenOn(fcmToken), appAnnouncementID])
    return success(c)
  })

export const changes = {
  /** Sends a message to all members and guests. */
  newMessage: change(v.string(), (title) => sendMessage(title)),
  seenAnnouncements: changeEach(v.array(v.number()), (fcmToken, ids) => {
    state.seenByDevice.set(fcmToken, ids)
  }),
}

function seenOn(fcmToken: string): readonly number[] {
  return state.seenByDevice.get(fcmToken) ?? []
}

function guestOf(c: Context): Recipient {
  const caller = callerOf(c)
  if (caller.kind === 'guest') return { profileId: 0, uuid: caller.uuid }
  throw httpError(403, { status: 'error', message: 'This call is for guests.' })
}

function dataFor(c: Context, data: NonNullable<Message['data']>): Message['data'] {
  const report = productWith(`${data.productKey}`)
  return {
    ...data,
    ...(report && { productTitle: textIn(requestLanguage(c), report.name) }),
  }
}

function readEntry(recipient: Recipient, entryId: number) {
  const { id, notificationId, isRead, sentAt } = readMessage(recipient, entryId)
  const createdAt = thaiTime(sentAt)
  const updatedAt = thaiTime(Date.now())
  return { id, kitId: kitOf(recipient), notificationId, isRead, scheduledTime: createdAt, createdAt, updatedAt }
}

const kitOf = ({ profileId }: Recipient): number | null =>
  profileId === 0 ? null : (kitWith(profileWith(profileId).kitCode)?.kitId ?? null)

const PAGE_SIZE = 10
const THAI_OFFSET = 7 * 3_600_000
/** The company's server sends Thai local times, but marks them as UTC with a "Z" at the end. */
const thaiTime = (time: number): string => new Date(time + THAI_OFFSET).toISOString()

function pageOf(c: Context, recipient: Recipient, page: number) {
  const allMessages = messagesOf(recipient)
  const translate = (text: Parameters<typeof textIn>[1]) => textIn(requestLanguage(c), text)
  const shown = allMessages
    .slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE)
    .map(({ title, body, sentAt, isNew, data, ...entry }) => ({
      ...entry,
      data: data && dataFor(c, data),
      title: translate(title),
      body: translate(body),
      kitId: kitOf(recipient),
      scheduledTime: thaiTime(sentAt),
    }))
  return success(c, shown, {
    pagination: { total: allMessages.length, page, totalPage: Math.ceil(allMessages.length / PAGE_SIZE) },
  })
}
