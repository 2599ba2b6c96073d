import { Hono } from 'hono'
import * as v from 'valibot'
import { consentDetails, consentProducts } from '../data/consents'
import { type Area, bodyOf, memberOf, Refusal, success } from '../replies'
import type { Kit, World } from '../world'
import { accountOf, addProfile, ownProfile, personOfProfile } from './profiles'

const kitCode = v.pipe(v.string(), v.trim(), v.toUpperCase())

/** DNA kits: from the code on the box to an owner. */
export const kitArea: Area = (world) =>
  new Hono()
    .post('/api/users/validate-kit', async (c) => {
      memberOf(world, c)
      const { packageId, isPremium } = freeKit(world, (await bodyOf(c, v.object({ kitCode }))).kitCode)
      return success(c, { packageId, isPremium })
    })
    .post('/api/users/register-kit', async (c) => {
      const member = memberOf(world, c)
      const form = v.object({
        ...personOfProfile.entries,
        profileId: v.nullable(v.number()),
        kitCode,
        isMainKit: v.boolean(),
      })
      const { profileId, isMainKit, ...about } = await bodyOf(c, form)
      freeKit(world, about.kitCode)
      // Without a profile, the kit brings its own.
      const profile = profileId === null ? addProfile(world, member, about) : ownProfile(world, member, profileId)
      return success(c, accountOf(world, Object.assign(profile, about)))
    })
    .post('/api/users/configurations', async (c) => {
      memberOf(world, c)
      const question = v.object({
        key: v.literal('KIT_REGISTER_ABO_BLOOD_GROUP'),
        keyValue: v.picklist(['disableAtRegisterKit', 'disableAtUpdateProfile']),
      })
      await bodyOf(c, question)
      return success(c, false)
    })
    .get('/api/report/consentStatuses', (c) => {
      memberOf(world, c)
      return success(c, {
        consentStatuses: consentProducts.map((product) => ({ ...product, consentStatus: true })),
        details: consentDetails[c.req.query('language') ?? ''] ?? consentDetails.en,
        reportSummaryContent: null,
      })
    })

function freeKit(world: World, code: string): Kit {
  const kit = world.kits.find((other) => other.kitCode === code)
  if (!kit) throw new Refusal('KIT_NOT_FOUND', 'We can’t find a kit with this code.')
  if (world.profiles.some((profile) => profile.kitCode === code)) {
    throw new Refusal('KIT_ALREADY_REGISTERED', 'This kit already belongs to somebody.')
  }
  return kit
}
