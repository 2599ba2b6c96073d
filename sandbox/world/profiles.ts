/*
 * Holds the profiles of all accounts in one list and finds them by account or by ID. Lookups of a
 * single profile end in `requireProfile`, so callers get a profile or a `RefusedCall`, never
 * undefined. Results are the stored objects themselves, so changes to them last until the reset.
 */
import { fullNameOf as nameOf } from '../../src/core/text_format'
import { type Member, type Profile, profiles } from '../data/people'
import { RefusedCall } from '../replies'
import { newId, resettableState } from './resettable_state'

/**
 * The clone keeps the imported sample data unchanged, so that a reset can start from it again.
 */
export const people = resettableState(() => ({ profiles: structuredClone(profiles) }))

/** All profiles of an account, one per person. */
export function familyOf({ memberId }: Pick<Member, 'memberId'>): Profile[] {
  return people.profiles.filter((profile) => profile.memberId === memberId)
}

export function mainProfileOf(member: Pick<Member, 'memberId'>): Profile {
  return requireProfile(familyOf(member).find(({ isMain }) => isMain))
}

/** Throws if the profile belongs to another account. */
export function ownProfile(member: Member, profileId: number): Profile {
  // Searching only the family makes a profile of another account look the same as a missing one.
  return requireProfile(familyOf(member).find((profile) => profile.profileId === profileId))
}

export function profileWith(id: number): Profile {
  return requireProfile(people.profiles.find(({ profileId }) => profileId === id))
}

function requireProfile(profile: Profile | undefined): Profile {
  if (profile) return profile
  throw new RefusedCall('PROFILE_NOT_FOUND', 'This profile does not exist.')
}

type About = Pick<Profile, 'firstName' | 'lastName' | 'gender' | 'birthDate' | 'height' | 'weight' | 'phone'>

/**
 * `about` is spread last, so its optional fields replace the defaults, even `isMain`.
 */
export function addProfile({ memberId }: Member, about: About & Partial<Profile>): Profile {
  const profile = {
    profileId: newId(),
    memberId,
    isMain: false,
    biologicalSex: null,
    bloodGroup: null,
    ethnicity: [],
    profileImage: null,
    kitCode: null,
    isQuizDone: false,
    updatedAt: new Date().toISOString(),
    ...about,
  }
  people.profiles.push(profile)
  return profile
}

type Name = Pick<Profile, 'firstName' | 'lastName'>

export function fullNameOf({ firstName, lastName }: Name): string {
  return nameOf(firstName, lastName)
}

export function shortNameOf({ firstName, lastName }: Name): string {
  // Chinese names are abbreviated to the family name.
  if (/^[\u3400-\u9fff]+$/.test(lastName)) return lastName.slice(0, 1)
  // Spreading splits by code points, so a character made of two UTF-16 units stays whole. An empty
  // name adds nothing: “Ana” without a last name gives “A”.
  return `${[...firstName][0] ?? ''}${[...lastName][0] ?? ''}`.toUpperCase()
}
