import type { CardToken } from './areas/card_vault'
import type { CareConsultation, CareMember } from './care_members'
import { savedCards } from './data/cards'
import { careMembers, consultations } from './data/care_members'
import { healthInformation, type InformationAnswer } from './data/care_questionnaire'
import { locations } from './data/locations'
import { kits, members, profiles } from './data/people'

/*
 * Everything that the operator's servers remember. Each area reads and changes it; a reset builds it anew.
 */

export const serverStatuses = ['NORMAL', 'MAINTENANCE', 'INCIDENT', 'OUTAGE'] as const
export const kitStatuses = ['INITIAL', 'PROCESSING', 'READY'] as const
export const featureNames = [
  'marketplace',
  'velmorScan',
  'coupon',
  'discountCoupon',
  'coinDisplay',
  'referral',
  'careCard',
] as const
export const carePackages = ['standard', 'silver', 'gold', 'healthProblems'] as const

export interface Member {
  readonly memberId: number
  /** In lower case, as all addresses are kept. */
  readonly email: string
  password: string
  isEmailVerified: boolean
}

export interface Profile {
  readonly profileId: number
  readonly memberId: number
  readonly isMain: boolean
  firstName: string
  lastName: string
  gender: string | null
  biologicalSex: string | null
  birthDate: string
  bloodGroup: string | null
  height: number | null
  weight: number | null
  /** Ids of the list that `users/ethnicity` hands out. */
  ethnicity: number[]
  phone: string | null
  profileImage: string | null
  kitCode: string | null
  /** The quiz of Care. */
  isQuizDone: boolean
}

/** What a customer has chosen outside the app and only needs to pay. */
export interface CareCheckout {
  readonly memberId: number
  readonly profileId: number
  readonly packageName: (typeof carePackages)[number]
  readonly cycle: number
  readonly couponCode: string | null
  readonly isConsultComplete: boolean | null
  readonly address: {
    readonly address: string
    readonly subDistrict: string
    readonly district: string
    readonly province: string
    readonly zipCode: string
    readonly country: string
    readonly phone: string
  } | null
}

export interface Kit {
  readonly kitId: number
  readonly kitCode: string
  readonly packageId: number
  readonly packageName: string
  readonly isPremium: boolean
  status: (typeof kitStatuses)[number]
}

/** Whom an access token belongs to. */
export type Session =
  | { readonly kind: 'guest'; readonly uuid: string }
  | { readonly kind: 'member'; readonly member: Member; isDueForRenewal: boolean }

export type MailPurpose = 'verify-account' | 'reset-password'

export interface Mail {
  readonly to: string
  readonly subject: string
  /** What the button in the mail opens. */
  readonly link: string
}

export interface SavedCard {
  readonly id: number
  /** Without leading zeros. */
  readonly lastDigits: number
  readonly cardBrand: string
  readonly expirationMonth: number
  readonly expirationYear: number
  readonly email: string
  readonly fullName: string
  readonly country: string
  readonly createdAt: string
  readonly updatedAt: string
}

export interface World {
  serverStatus: (typeof serverStatuses)[number]
  features: Record<(typeof featureNames)[number], boolean>
  isOnboardingEnabled: boolean
  /** Key of the location that the caller's address is taken for. */
  location: string
  members: Member[]
  profiles: Profile[]
  kits: Kit[]
  /** Whoever has or had a Care subscription. */
  careMembers: CareMember[]
  /** With the doctors of Care. */
  consultations: CareConsultation[]
  /** What people have told the doctors about their health, by the id of the profile. */
  healthInformation: Map<number, readonly InformationAnswer[]>
  /** Somebody pays a QR code of Care just before the app asks about it for this time. */
  qrPaidAtCheck: number
  sessions: Map<string, Session>
  outbox: Mail[]
  /** The codes of the links in those mails; each is good for one use. */
  mailedCodes: Map<string, { readonly member: Member; readonly purpose: MailPurpose }>
  /** Photos by the path under which they are handed out. */
  uploads: Map<string, File>
  banner: { readonly type: 'modal' | 'popup' | 'banner'; isDismissed: boolean; lastViewedAt: string | null } | null
  /** Ids of the profiles whose consultation before a subscription is paid. */
  paidConsultations: readonly number[]
  /** What lies in the cart, by profile; null for guests. */
  carts: Map<number | null, readonly { readonly product_id: number; readonly quantity: number }[]>
  /** Push tokens with the ids of the announcements that these phones have shown. */
  seenAnnouncements: Set<string>
  /** Keys of the quizzes that were begun. */
  quizzes: Set<string>
  /** What the payment gateway has handed out, by the id of the token. */
  cardTokens: Map<string, CardToken>
  /** The card with which a member pays unless another one is given, by the member's id. */
  savedCards: Map<number, SavedCard>
  /** For whatever is made from now on. */
  nextId: number
}

export function newWorld(): World {
  return {
    serverStatus: 'NORMAL',
    features: {
      marketplace: true,
      velmorScan: true,
      coupon: true,
      discountCoupon: true,
      coinDisplay: true,
      referral: true,
      careCard: true,
    },
    isOnboardingEnabled: true,
    location: locations[0].key,
    members: structuredClone(members),
    profiles: structuredClone(profiles),
    kits: structuredClone(kits),
    careMembers: careMembers(),
    consultations: consultations(),
    healthInformation: new Map(healthInformation),
    qrPaidAtCheck: 2,
    sessions: new Map(),
    outbox: [],
    mailedCodes: new Map(),
    uploads: new Map(),
    banner: { type: 'banner', isDismissed: false, lastViewedAt: null },
    paidConsultations: [],
    carts: new Map(),
    seenAnnouncements: new Set(),
    quizzes: new Set(),
    cardTokens: new Map(),
    savedCards: new Map(savedCards),
    nextId: 9001,
  }
}
