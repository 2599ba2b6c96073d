import { Hono } from 'hono'
import * as v from 'valibot'
import { ethnicities } from '../data/ethnicities'
import { type Area, bodyOf, callerOf, memberOf, Refusal, success } from '../replies'
import type { Member, Profile, World } from '../world'

/** A member account holds a profile for each person of the family. */
export const profileArea: Area = (world) =>
  new Hono()
    .get('/api/users/account', (c) => success(c, accountOf(world, mainProfileOf(world, memberOf(world, c)))))
    .get('/api/users/account/memberProfile/:profileId', (c) => {
      const profile = ownProfile(world, memberOf(world, c), Number(c.req.param('profileId')))
      return success(c, accountOf(world, profile))
    })
    .get('/api/users/v2/profiles', (c) => {
      const { memberId } = memberOf(world, c)
      const family = world.profiles.filter((profile) => profile.memberId === memberId)
      return success(
        c,
        family.map((profile) => accountOf(world, profile)),
      )
    })
    .post('/api/users/v2/select-profile', async (c) => {
      const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
      const account = accountOf(world, ownProfile(world, memberOf(world, c), profileId))
      const { memberId, kitId, isPremium, canUpgradePackage, partnerIds, createdAt, updatedAt } = account
      const flags = { isPremium, canUpgradePackage, partnerIds, createdAt, updatedAt }
      return success(c, { id: profileId, memberId, kitId, ...flags, action: 'SELECT_PROFILE' })
    })
    .get('/api/users/ethnicity', (c) => {
      callerOf(world, c)
      return c.json({ ethnicity: ethnicities, min: 1, max: 2 })
    })

export function mainProfileOf(world: World, { memberId }: Member): Profile {
  return found(world.profiles.find((profile) => profile.memberId === memberId && profile.isMain))
}

/** Nobody sees the profile of another family. */
export function ownProfile(world: World, { memberId }: Member, profileId: number): Profile {
  return found(world.profiles.find((profile) => profile.memberId === memberId && profile.profileId === profileId))
}

function found(profile: Profile | undefined): Profile {
  if (profile) return profile
  throw new Refusal('PROFILE_NOT_FOUND', 'This profile does not exist.')
}

/** The record as which the app sees a profile. */
export function accountOf(world: World, profile: Profile) {
  const { kitCode, care, isMain, ...person } = profile
  const member = world.members.find(({ memberId }) => memberId === profile.memberId)
  const kit = world.kits.find((other) => other.kitCode === kitCode)
  return {
    ...person,
    username: member?.email,
    email: member?.email,
    shortName: shortNameOf(profile),
    role: 'member',
    ethnicity: ethnicities.filter(({ id }) => profile.ethnicity.includes(id)),
    isMainKit: isMain && kit !== undefined,
    kitId: kit?.kitId ?? null,
    kitCode,
    kitStatus: kit?.status ?? null,
    packageId: kit?.packageId ?? null,
    packageName: kit?.packageName ?? null,
    isPremium: kit?.isPremium ?? false,
    canUpgradePackage: kit !== undefined && !kit.isPremium,
    careMemberId: care?.careMemberId ?? null,
    carePackage: care?.package ?? null,
    isQuizDone: care !== null,
    isEmailVerified: member?.isEmailVerified ?? false,
    personalizedToken: `velmor-${profile.memberId}-${profile.profileId}`,
    partnerIds: [],
    notifications: { unread: 0 },
    coinAmount: 0,
    createdAt: '2024-01-15T04:20:00.000Z',
    updatedAt: '2024-12-02T09:05:00.000Z',
  }
}

export function shortNameOf({ firstName, lastName }: Pick<Profile, 'firstName' | 'lastName'>): string {
  return `${[...firstName][0] ?? ''}${[...lastName][0] ?? ''}`.toUpperCase()
}
