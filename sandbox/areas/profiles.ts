import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { ethnicities, ethnicitiesIn } from '../data/ethnicities'
import type { Profile } from '../data/people'
import { bodyOf, httpError, jsonOf, requestLanguage, success } from '../replies'
import { accountRecord } from '../world/account_record'
import { accounts, addMember, callerOf, memberOf } from '../world/accounts'
import { mailLink } from '../world/mails'
import { addProfile, familyOf, mainProfileOf, ownProfile } from '../world/profiles'
import { moveOrdersToAccount } from '../world/shop_orders'
import { serveUpload, storeUpload } from '../world/uploads'

const text = v.nullable(v.string())
const number = v.nullable(v.number())

const person = v.object({
  firstName: v.pipe(v.string(), v.nonEmpty()),
  lastName: v.string(),
  gender: text,
  birthDate: v.pipe(v.string(), v.isoDate()),
  height: number,
  weight: number,
  phone: text,
})

/** Fields that the forms for profiles and kits have in common. */
export const personOfProfile = v.object({
  ...person.entries,
  biologicalSex: text,
  bloodGroup: text,
  ethnicity: v.array(v.picklist(ethnicities.map(({ id }) => id))),
})

const signUp = v.object({
  ...person.entries,
  email: v.pipe(v.string(), v.toLowerCase(), v.email()),
  password: v.pipe(v.string(), v.minLength(6)),
  campaignId: number,
  consentAccepted: v.array(v.object({ key: text, status: v.boolean() })),
  app: v.picklist(['dna', 'care']),
})

const owner = { memberId: v.number(), profileId: v.number(), profileImage: text }
const change = v.union([v.object({ ...owner, ...personOfProfile.entries }), v.strictObject(owner)])

export const calls = new Hono()
  .get('/api/users/account', (c) => success(c, recordFor(c, mainProfileOf(memberOf(c)))))
  .get('/api/users/account/memberProfile/:profileId', (c) => {
    const profile = ownProfile(memberOf(c), Number(c.req.param('profileId')))
    return success(c, recordFor(c, profile))
  })
  .get('/api/users/v2/profiles', (c) =>
    success(
      c,
      familyOf(memberOf(c)).map((profile) => recordFor(c, profile)),
    ),
  )
  .post('/api/users/v2/select-profile', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
    const record = accountRecord(ownProfile(memberOf(c), profileId))
    const { memberId, kitId, isPremium, canUpgradePackage, partnerIds } = record
    const now = new Date().toISOString()
    const rights = { isPremium, canUpgradePackage, partnerIds }
    return success(c, {
      ...{ id: profileId, memberId, kitId, ...rights },
      ...{ action: 'SELECT_PROFILE', createdAt: now, updatedAt: now, data: { profileId } },
    })
  })
  .post('/api/users/account', async (c) => {
    const { email, password, campaignId, consentAccepted, app, ...about } = await bodyOf(c, signUp)
    const member = addMember({ email, password, isEmailVerified: false })
    mailLink(c, member, 'verify-account')
    const profile = addProfile(member, { ...about, isMain: true })
    const caller = accounts.sessionsByToken.get(c.req.header('x-access-token') ?? '')
    if (caller?.kind === 'guest') moveOrdersToAccount(caller.uuid, profile)
    return success(c, recordFor(c, profile))
  })
  .post('/api/users/addProfile', async (c) => {
    const body = v.object({ ...personOfProfile.entries, mainProfile: v.literal(false) })
    const { mainProfile, ...about } = await bodyOf(c, body)
    return success(c, recordFor(c, addProfile(memberOf(c), about)))
  })
  .patch('/api/users/profile', async (c) => {
    const { memberId, profileId, ...about } = await bodyOf(c, change)
    const profile = ownProfile(memberOf(c), profileId)
    Object.assign(profile, about, { updatedAt: new Date().toISOString() })
    return success(c, recordFor(c, profile))
  })
  .post('/api/users/profiles/upload-profile-images/:profileId', async (c) => {
    ownProfile(memberOf(c), Number(c.req.param('profileId')))
    const { file } = await c.req.parseBody()
    if (!(file instanceof File)) throw httpError(400, { status: 'error', message: 'file: not an upload' })
    return success(c, null, { link: storeUpload('people', file) })
  })
  .get('/cdn/people/:name', serveUpload)
  .get('/api/users/ethnicity', (c) => {
    callerOf(c)
    return jsonOf(c, { ethnicity: ethnicitiesIn(requestLanguage(c)), min: 1, max: 2 })
  })

const recordFor = (c: Context, profile: Profile) => accountRecord(profile, requestLanguage(c))
