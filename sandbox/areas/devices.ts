import { Hono } from 'hono'
import * as v from 'valibot'
import { languages } from '../../src/core/language'
import { bodyOf, success } from '../replies'
import { accountRecord } from '../world/account_record'
import { callerOf, endSession, memberOf, newGuest, newMemberToken } from '../world/accounts'
import { mainProfileOf, ownProfile } from '../world/profiles'

const device = v.object({
  fcmToken: v.nullable(v.string()),
  appVersion: v.nullable(v.string()),
  deviceInfo: v.nullable(v.string()),
})

export const calls = new Hono()
  .post('/api/users/register-fcm', async (c) => {
    const member = memberOf(c)
    const registration = await bodyOf(c, v.object({ ...device.entries, profileId: v.optional(v.number()) }))
    const profile = registration.profileId ? ownProfile(member, registration.profileId) : mainProfileOf(member)
    const record = recordOf(registration, accountRecord(profile))

    const session = callerOf(c)
    if (session.kind === 'guest' || !session.isDueForRenewal) return success(c, record)
    endSession(c)
    return success(c, record, { message: 'Renewed', token: newMemberToken(member) })
  })
  .post('/api/guest/public-account', async (c) => {
    await bodyOf(c, v.object({ ...device.entries, language: v.nullable(v.picklist(languages)) }))
    return success(c, newGuest())
  })
  .post('/api/guest/register-fcm', async (c) => {
    callerOf(c)
    return success(c, await bodyOf(c, device))
  })
  .get('/api/guest/logout', (c) => {
    callerOf(c)
    endSession(c)
    return success(c)
  })

function recordOf(registration: v.InferOutput<typeof device>, owner: ReturnType<typeof accountRecord>) {
  const { memberId, profileId, kitId, kitCode, firstName, lastName, shortName } = owner
  const now = new Date().toISOString()
  return {
    id: profileId,
    ...{ memberId, profileId, kitId, kitCode, firstName, lastName, shortName },
    ...registration,
    isActive: true,
    appName: 'dna',
    createdAt: now,
    updatedAt: now,
  }
}
