import { Hono } from 'hono'
import * as v from 'valibot'
import { consentsIn, kitConsents } from '../data/consents'
import { type Kit, kitStatuses } from '../data/kits'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { accountRecord } from '../world/account_record'
import { memberOf } from '../world/accounts'
import { changeEach, requireExisting } from '../world/changes'
import { kitWith } from '../world/kits'
import { addProfile, ownProfile, people } from '../world/profiles'
import { personOfProfile } from './profiles'

const kitCode = v.pipe(v.string(), v.trim(), v.toUpperCase())

export const calls = new Hono()
  .post('/api/users/validate-kit', async (c) => {
    memberOf(c)
    const { packageId, isPremium } = unregisteredKit((await bodyOf(c, v.object({ kitCode }))).kitCode)
    return success(c, { packageId, isPremium })
  })
  .post('/api/users/register-kit', async (c) => {
    const member = memberOf(c)
    const form = v.object({
      ...personOfProfile.entries,
      profileId: v.nullable(v.number()),
      kitCode,
      isMainKit: v.boolean(),
    })
    const { profileId, isMainKit, ...about } = await bodyOf(c, form)
    unregisteredKit(about.kitCode)
    const profile = profileId === null ? addProfile(member, about) : ownProfile(member, profileId)
    Object.assign(profile, about, { updatedAt: new Date().toISOString() })
    return success(c, accountRecord(profile, requestLanguage(c)))
  })
  .post('/api/users/configurations', async (c) => {
    memberOf(c)
    const question = v.object({
      key: v.literal('KIT_REGISTER_ABO_BLOOD_GROUP'),
      keyValue: v.picklist(['disableAtRegisterKit', 'disableAtUpdateProfile']),
    })
    await bodyOf(c, question)
    return success(c, false)
  })
  .get('/api/consent/consents-register-kit', (c) => {
    memberOf(c)
    return success(c, consentsIn(requestLanguage(c), kitConsents))
  })

export const changes = {
  kits: changeEach(v.picklist(kitStatuses), (code, status) => {
    requireExisting(kitWith(code), code).status = status
  }),
}

function unregisteredKit(code: string): Kit {
  const kit = kitWith(code)
  if (!kit) throw new RefusedCall('KIT_NOT_FOUND')
  if (people.profiles.some((profile) => profile.kitCode === code)) throw new RefusedCall('KIT_ALREADY_REGISTERED')
  return kit
}
