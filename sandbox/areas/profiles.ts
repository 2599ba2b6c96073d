import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import * as v from 'valibot'
import { careMemberOfProfile, paidBillOf } from '../care_members'
import { ethnicities } from '../data/ethnicities'
import { unreadNotifications } from '../data/notifications'
import { mailLink } from '../mails'
import { type Area, bodyOf, callerOf, httpError, memberOf, Refusal, success } from '../replies'
import type { Member, Profile, World } from '../world'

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

/** What the forms for a profile and for a kit say about somebody. */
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

/** Sign-up, and the profiles that a member account holds: one for each person of the family. */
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
      const { memberId, kitId, isPremium, canUpgradePackage, partnerIds, createdAt, updatedAt } = accountOf(
        world,
        ownProfile(world, memberOf(world, c), profileId),
      )
      const selected = { memberId, kitId, isPremium, canUpgradePackage, partnerIds, createdAt, updatedAt }
      return success(c, { id: profileId, action: 'SELECT_PROFILE', ...selected })
    })
    .post('/api/users/account', async (c) => {
      const { email, password, campaignId, consentAccepted, app, ...about } = await bodyOf(c, signUp)
      const member = addMember(world, { email, password, isEmailVerified: false })
      mailLink(world, member, 'verify-account', c.req.url)
      return success(c, accountOf(world, addProfile(world, member, { ...about, isMain: true })))
    })
    .post('/api/users/addProfile', async (c) => {
      const about = await bodyOf(c, v.object({ ...personOfProfile.entries, mainProfile: v.literal(false) }))
      return success(c, accountOf(world, addProfile(world, memberOf(world, c), about)))
    })
    .patch('/api/users/profile', async (c) => {
      const { memberId, profileId, ...about } = await bodyOf(c, change)
      const profile = ownProfile(world, memberOf(world, c), profileId)
      Object.assign(profile, about)
      return success(c, accountOf(world, profile))
    })
    .post('/api/users/profiles/upload-profile-images/:profileId', async (c) => {
      ownProfile(world, memberOf(world, c), Number(c.req.param('profileId')))
      const { file } = await c.req.parseBody()
      if (!(file instanceof File)) throw httpError(400, { status: 'error', message: 'file: not an upload' })
      const path = `/cdn/people/${randomUUID()}-${encodeURIComponent(file.name)}`
      world.uploads.set(path, file)
      return success(c, null, { link: path })
    })
    .get('/api/users/ethnicity', (c) => {
      callerOf(world, c)
      return c.json({ ethnicity: ethnicities, min: 1, max: 2 })
    })

export function mainProfileOf(world: World, { memberId }: Member): Profile {
  return found(world.profiles.find((profile) => profile.memberId === memberId && profile.isMain))
}

/** Nobody reaches the profile of another family. */
export function ownProfile(world: World, { memberId }: Member, profileId: number): Profile {
  return found(world.profiles.find((profile) => profile.memberId === memberId && profile.profileId === profileId))
}

function found(profile: Profile | undefined): Profile {
  if (profile) return profile
  throw new Refusal('PROFILE_NOT_FOUND', 'This profile does not exist.')
}

export function addMember(world: World, account: Omit<Member, 'memberId'>): Member {
  if (world.members.some(({ email }) => email === account.email)) {
    throw new Refusal('EMAIL_ALREADY_EXISTS', 'Email already exists')
  }
  const member = { memberId: world.nextId++, ...account }
  world.members.push(member)
  return member
}

type About = v.InferOutput<typeof person> & Partial<Profile>

export function addProfile(world: World, { memberId }: Member, about: About): Profile {
  const profile = {
    profileId: world.nextId++,
    memberId,
    isMain: false,
    biologicalSex: null,
    bloodGroup: null,
    ethnicity: [],
    profileImage: null,
    kitCode: null,
    isQuizDone: false,
    ...about,
  }
  world.profiles.push(profile)
  return profile
}

/** The record as which the app sees a profile. */
export function accountOf(world: World, profile: Profile) {
  const { kitCode, isMain, ...about } = profile
  const member = world.members.find(({ memberId }) => memberId === profile.memberId)
  const kit = world.kits.find((other) => other.kitCode === kitCode)
  const care = careMemberOfProfile(world, profile.profileId)
  return {
    ...about,
    username: member?.email,
    email: member?.email,
    shortName: shortNameOf(profile),
    role: 'member',
    ethnicity: ethnicities.filter(({ id }) => profile.ethnicity.includes(id)),
    isMainKit: isMain,
    kitId: kit?.kitId ?? null,
    kitCode,
    kitStatus: kit?.status ?? null,
    packageId: kit?.packageId ?? null,
    packageName: kit?.packageName ?? null,
    isPremium: kit?.isPremium ?? false,
    canUpgradePackage: kit !== undefined && !kit.isPremium,
    careMemberId: care?.careMemberId ?? null,
    carePackage: care && paidBillOf(care) ? care.packageName : null,
    isEmailVerified: member?.isEmailVerified ?? false,
    personalizedToken: `velmor-${profile.memberId}-${profile.profileId}`,
    partnerIds: [],
    notifications: { unread: unreadNotifications[profile.profileId] ?? 0 },
    coinAmount: 0,
    createdAt: '2024-01-15T04:20:00.000Z',
    updatedAt: '2024-12-02T09:05:00.000Z',
  }
}

export function shortNameOf({ firstName, lastName }: Pick<Profile, 'firstName' | 'lastName'>): string {
  return `${[...firstName][0] ?? ''}${[...lastName][0] ?? ''}`.toUpperCase()
}
