import { fullNameOf as nameOf } from '../../src/core/text_format'
import { type Member, type Profile, profiles } from '../data/people'
import { RefusedCall } from '../replies'
import { newId, partOfWorld } from './parts'

export const people = partOfWorld(() => ({ profiles: structuredClone(profiles) }))

/** The profiles of an account: one for each person. */
export function familyOf({ memberId }: Pick<Member, 'memberId'>): Profile[] {
  return people.profiles.filter((profile) => profile.memberId === memberId)
}

export function mainProfileOf(member: Pick<Member, 'memberId'>): Profile {
  return found(familyOf(member).find(({ isMain }) => isMain))
}

/** Nobody reaches the profile of another family. */
export function ownProfile(member: Member, profileId: number): Profile {
  return found(familyOf(member).find((profile) => profile.profileId === profileId))
}

export function profileWith(id: number): Profile {
  return found(people.profiles.find(({ profileId }) => profileId === id))
}

function found(profile: Profile | undefined): Profile {
  if (profile) return profile
  throw new RefusedCall('PROFILE_NOT_FOUND', 'This profile does not exist.')
}

type About = Pick<Profile, 'firstName' | 'lastName' | 'gender' | 'birthDate' | 'height' | 'weight' | 'phone'>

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
  // In Chinese the name of the family says enough.
  if (/^[\u3400-\u9fff]+$/.test(lastName)) return lastName.slice(0, 1)
  return `${[...firstName][0] ?? ''}${[...lastName][0] ?? ''}`.toUpperCase()
}
