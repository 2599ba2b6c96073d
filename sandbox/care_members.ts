import type { VaultCard } from './areas/card_vault'
import { Refusal } from './replies'
import type { carePackages, Member, World } from './world'

export type Tier = (typeof carePackages)[number]

interface CareAddress {
  readonly address: string
  readonly subDistrict: string
  readonly district: string
  readonly province: string
  readonly zipCode: string
  readonly country: string
  readonly phoneNumber: string
}

/** As the app gets it, but for the last two. */
export interface CareBill {
  readonly billingId: number
  readonly referenceId: string
  readonly packageName: Tier
  readonly careMemberId: number
  readonly careMemberFullName: string
  readonly basePrice: number
  readonly discountCoupon: number
  readonly totalDiscount: number
  readonly totalAmount: number
  readonly startBillingDate: string
  readonly endBillingDate: string
  billingStatus: 'PENDING' | 'FAILED' | 'EXPIRED' | 'SUCCESS'
  /** How many months it pays for. */
  readonly cycleNo: number
  qrLink: string | null
  paymentType: 'CC' | 'QR'
  readonly createdAt: string
  /** For a higher package in the months that are already paid. */
  readonly isUpgrade: boolean
  /** How often the app has asked whether the QR code was paid. */
  checks: number
}

/** One month of supplements, and the parcel in which they come. */
export interface CareCycle {
  readonly cycleId: number
  /** Which of the months that were paid together. */
  readonly period: number
  package: Tier
  cycleStatus: 'PENDING' | 'SHIPPING' | 'ONGOING' | 'FINISH' | 'CANCELED'
  cycleStartDate: string
  cycleEndDate: string
  trackingStatus: 'PENDING' | 'PRESCRIBED' | 'PREPARING' | 'APPROVED' | 'PACKED' | 'SHIPPING' | 'SUCCESS'
  prescribedBy: string | null
  approvedBy: string | null
  shippingCompany: string | null
  trackingNo: string | null
  shippingDate: string | null
}

export interface CareConsultation {
  readonly consultId: number
  readonly profileId: number
  status: 'INITIAL' | 'PENDING' | 'APPROVED' | 'DECLINED' | 'FOLLOWUP' | 'SUCCESS'
  /** Day and times as the app shows them. */
  date: string | null
  startAt: string | null
  endAt: string | null
  scheduleDate: string | null
  meetingLink: string | null
  isArchive: boolean
  doctorInfo: { readonly name: string; readonly image: string } | null
}

export interface CareMember {
  readonly careMemberId: number
  readonly profileId: number
  packageName: Tier
  /** How many months are paid at once. */
  cycle: number
  /** What is paid next, when that is another package or length. */
  nextBill: CareBill | null
  paymentType: 'CC' | 'QR'
  /** Null until the first bill is paid. */
  isConsultComplete: boolean | null
  /** What would have been paid next, had the member not cancelled. */
  cancelledBill: CareBill | null
  address: CareAddress
  /** What pays the bills to come, with the token by which the app knows it. */
  card: (VaultCard & { readonly tokenId: string | null; readonly isRefusedAtCharge: boolean }) | null
  /** Both oldest first. */
  bills: CareBill[]
  cycles: CareCycle[]
}

export const daysPerCycle = 30
const DAY = 24 * 60 * 60 * 1000
const THAI_OFFSET = 7 * 60 * 60 * 1000

/** Midnight in Thailand, so many days after this moment. */
export function thaiMidnight(days = 0, from: string | number = Date.now()): string {
  const day = Math.floor((new Date(from).getTime() + THAI_OFFSET) / DAY) + days
  return new Date(day * DAY - THAI_OFFSET).toISOString()
}

/** Nobody reaches the subscription of another family. */
export function ownCareMember(world: World, { memberId }: Member, careMemberId: number): CareMember {
  const found = world.careMembers.find((careMember) => careMember.careMemberId === careMemberId)
  const profile = world.profiles.find(({ profileId }) => profileId === found?.profileId)
  if (found && profile?.memberId === memberId) return found
  throw new Refusal('SUBSCRIPTION_NOT_FOUND', 'This subscription does not exist.')
}

export function careMemberOfProfile(world: World, profileId: number): CareMember | undefined {
  return world.careMembers.find((careMember) => careMember.profileId === profileId)
}

/** The bill of the present months, or of the next ones when that is already due. */
export function currentBillOf({ bills }: CareMember): CareBill | undefined {
  const ofMonths = bills.filter((bill) => !bill.isUpgrade)
  return ofMonths.findLast(({ billingStatus }) => billingStatus !== 'EXPIRED') ?? ofMonths.at(-1)
}

/** The bill that paid for the present months. */
export function paidBillOf({ bills }: CareMember): CareBill | undefined {
  return bills.findLast((bill) => bill.billingStatus === 'SUCCESS')
}

/** Whether another bill follows once the months that are paid are over. */
export function isSubscriptionActive(careMember: CareMember): boolean {
  const paid = paidBillOf(careMember)
  return !careMember.cancelledBill && paid !== undefined && paid.endBillingDate >= thaiMidnight()
}

/** The months that still bring a parcel or are being taken, the present one first. */
export function openCyclesOf({ cycles }: CareMember): CareCycle[] {
  return cycles.filter(({ cycleStatus }) => cycleStatus !== 'FINISH' && cycleStatus !== 'CANCELED')
}
