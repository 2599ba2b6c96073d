import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import * as v from 'valibot'
import { type Area, bodyOf, callerOf, endSession, memberOf, success } from '../replies'
import { accountOf, mainProfileOf, ownProfile } from './profiles'
import { newMemberToken } from './sign_in'

const device = v.object({
  fcmToken: v.nullable(v.string()),
  appVersion: v.nullable(v.string()),
  deviceInfo: v.nullable(v.string()),
})

/** Phones that get push messages: those of members, and those of guests. */
export const deviceArea: Area = (world) =>
  new Hono()
    .post('/api/users/register-fcm', async (c) => {
      const member = memberOf(world, c)
      const registration = await bodyOf(c, v.object({ ...device.entries, profileId: v.optional(v.number()) }))
      const profile = registration.profileId
        ? ownProfile(world, member, registration.profileId)
        : mainProfileOf(world, member)
      const { memberId, profileId, kitId, kitCode, firstName, lastName, shortName, profileImage } = accountOf(
        world,
        profile,
      )
      const owner = { memberId, profileId, kitId, kitCode, firstName, lastName, shortName, profileImage }
      const answer = { ...registered(registration), ...owner }

      const session = callerOf(world, c)
      if (session.kind === 'guest' || !session.isDueForRenewal) return success(c, answer)
      endSession(world, c)
      return success(c, answer, { message: 'Renewed', token: newMemberToken(world, member) })
    })
    .post('/api/guest/public-account', async (c) => {
      await bodyOf(c, v.object({ ...device.entries, language: v.nullable(v.string()) }))
      const uuid = randomUUID()
      const token = `guest-${uuid}`
      world.sessions.set(token, { kind: 'guest', uuid })
      return success(c, { uuid, token })
    })
    .post('/api/guest/register-fcm', async (c) => {
      callerOf(world, c)
      return success(c, registered(await bodyOf(c, device)))
    })
    .get('/api/guest/logout', (c) => {
      callerOf(world, c)
      endSession(world, c)
      return success(c)
    })

function registered({ fcmToken, appVersion, deviceInfo }: v.InferOutput<typeof device>) {
  const now = new Date().toISOString()
  return { id: 1, isActive: true, appName: 'velmor', fcmToken, appVersion, deviceInfo, createdAt: now, updatedAt: now }
}
