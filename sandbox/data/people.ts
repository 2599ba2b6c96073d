/*
 * Holds the sandbox accounts and the profiles that belong to them. A member may have several
 * profiles, tied to it by `memberId`, and a profile is tied to a kit by `kitCode`. The helpers
 * fill in defaults and an entry then overrides what differs, so the spread has to come first. Both
 * lists are built while the module loads and many fields are writable, so a change to an entry is
 * seen by all code that imports it.
 */
import type { AppName } from '../../src/session/build_settings'
import { type Localized, localized } from './localized'

export interface Member {
  readonly memberId: number
  /** In lower case. */
  readonly email: string
  /**
   * Starts as the shared `password`, but each member has a field of its own, so changing one
   * leaves the others alone.
   */
  password: string
  isEmailVerified: boolean
}

export interface Profile {
  readonly profileId: number
  readonly memberId: number
  /**
   * True for exactly one profile of each member. `profile` sets it to false, so the first profile
   * of a new member has to override it.
   */
  readonly isMain: boolean
  firstName: string
  lastName: string
  gender: string | null
  biologicalSex: string | null
  birthDate: string
  bloodGroup: string | null
  height: number | null
  weight: number | null
  /** IDs from `ethnicities.ts`. */
  ethnicity: number[]
  phone: string | null
  profileImage: string | null
  /**
   * Has to match a `kitCode` in `kits.ts`, which the compiler does not check. Null means that the
   * profile has no kit.
   */
  kitCode: string | null
  /** Missing if Velmor itself sold the kit. */
  partner?: { readonly partnerName: string; readonly bannerUrl: Localized; readonly bannerBgUrl: string }
  isQuizDone: boolean
  updatedAt: string
}

/** Password of all `members`. */
export const password = 'velmor123'

export const members: Member[] = [
  member(1001, 'member@velmor.example'),
  member(1002, 'nokit@velmor.example'),
  member(1003, 'lab@velmor.example'),
  member(1004, 'care@velmor.example'),
  { ...member(1005, 'unverified@velmor.example'), isEmailVerified: false },
  // Selected a Care package at a clinic, and has not used the app yet.
  member(1006, 'clinic@velmor.example'),
]

/**
 * Keyed by app, then by email address, with a note on what the account shows. The addresses have
 * to match those in `members`. The compiler checks only that each app has an entry.
 */
export const accountsToTry: Readonly<Record<AppName, Readonly<Record<string, string>>>> = {
  dna: {
    'member@velmor.example': 'DNA reports, and a family whose kits are at different stages',
    'lab@velmor.example': 'a kit in the laboratory',
    'nokit@velmor.example': 'no kit yet: sample reports only',
    'unverified@velmor.example': 'an email address that is not confirmed yet',
  },
  care: {
    'care@velmor.example': 'a Care subscription: supplements, deliveries, payments',
    'member@velmor.example': 'no subscription yet; the quiz begins with the DNA reports',
    'nokit@velmor.example': 'no subscription and no DNA kit',
    'unverified@velmor.example': 'an email address that is not confirmed yet',
  },
}

export const profiles: Profile[] = [
  {
    ...profile(2001, 1001, 'Napat', 'Srisuwan', '1988-06-14', 'male'),
    profileImage: '/cdn/portraits/napat.svg',
    isMain: true,
    bloodGroup: 'O',
    height: 174,
    weight: 71.5,
    phone: '0812345671',
    kitCode: 'VD24A10387',
  },
  {
    ...profile(2002, 1001, 'พลอยไพลิน', 'ศรีสุวรรณ', '1990-02-27', 'female'),
    profileImage: '/cdn/portraits/ploypailin.svg',
    bloodGroup: 'A',
    height: 162,
    weight: 52,
    phone: '0812345672',
    kitCode: 'VD24A10388',
  },
  {
    ...profile(2003, 1001, 'Tawan', 'Srisuwan', '2015-11-03', 'male'),
    height: 138,
    weight: 33,
    kitCode: 'VD25C20514',
  },
  { ...profile(2004, 1001, 'มาลี', 'ศรีสุวรรณ', '1958-09-21', 'female'), bloodGroup: 'B', height: 155, weight: 58 },
  {
    ...profile(2005, 1002, 'Kanya', 'Wongsakul', '1995-04-09', 'female'),
    isMain: true,
    height: 160,
    weight: 49,
    phone: '0898765432',
  },
  {
    ...profile(2006, 1003, 'ธนวัฒน์', 'เจริญผล', '1982-12-30', 'male'),
    isMain: true,
    bloodGroup: 'AB',
    height: 169,
    weight: 78,
    phone: '0861112233',
    kitCode: 'VD25C20777',
    partner: {
      partnerName: 'Harbour Hospital',
      bannerUrl: localized(
        '/cdn/banners/harbour-hospital-en.svg',
        '/cdn/banners/harbour-hospital-th.svg',
        '/cdn/banners/harbour-hospital-zh.svg',
      ),
      bannerBgUrl: '/cdn/banners/harbour-hospital.svg',
    },
  },
  {
    ...profile(2007, 1004, 'Siriporn', 'Maneerat', '1979-08-17', 'female'),
    profileImage: '/cdn/portraits/siriporn.svg',
    isMain: true,
    bloodGroup: 'O',
    height: 158,
    weight: 55,
    phone: '0844455566',
    kitCode: 'VD24B11902',
    isQuizDone: true,
  },
  { ...profile(2008, 1005, 'Daniel', 'Hughes', '1991-01-25', 'male'), isMain: true },
  { ...profile(2009, 1006, 'Arisa', 'Thongchai', '1986-03-22', 'female'), isMain: true, phone: '0823344556' },
]

/**
 * Reads `password` while `members` is being built, so that constant must stay above the list.
 */
function member(memberId: number, email: string): Member {
  return { memberId, email, password, isEmailVerified: true }
}

/**
 * Gives a profile without kit, measurements or finished quiz. `biologicalSex` copies `gender`, and
 * the ethnicity starts as ID 1, which is Thai in `ethnicities.ts`. Each call makes a new array for
 * it, so adding an ID to one profile does not touch another.
 */
function profile(
  profileId: number,
  memberId: number,
  firstName: string,
  lastName: string,
  birthDate: string,
  gender: 'male' | 'female',
): Profile {
  return {
    profileId,
    memberId,
    isMain: false,
    firstName,
    lastName,
    gender,
    biologicalSex: gender,
    birthDate,
    bloodGroup: null,
    height: null,
    weight: null,
    ethnicity: [1],
    phone: null,
    profileImage: null,
    kitCode: null,
    isQuizDone: false,
    updatedAt: '2024-12-02T09:05:00.000Z',
  }
}
