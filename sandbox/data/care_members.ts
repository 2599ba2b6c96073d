import { thaiMidnight } from '../thai_midnight'
import type { VaultCard } from './cards'
import type { CareTier } from './care_packages'

export interface CareAddress {
  readonly address: string
  readonly subDistrict: string
  readonly district: string
  readonly province: string
  readonly zipCode: string
  readonly country: string
  readonly phoneNumber: string
}

/** The API does not return `isUpgrade` and `qrCheckCount`. */
export interface CareBill {
  readonly billingId: number
  readonly referenceId: string
  readonly packageName: CareTier
  readonly basePrice: number
  readonly discountCoupon: number
  readonly totalDiscount: number
  readonly totalAmount: number
  readonly startBillingDate: string
  readonly endBillingDate: string
  billingStatus: 'PENDING' | 'FAILED' | 'EXPIRED' | 'SUCCESS'
  /** Number of cycles that the bill pays for. */
  readonly cycleNo: number
  qrLink: string | null
  paymentType: 'CC' | 'QR'
  readonly createdAt: string
  /** True if the member has already paid for the period, and now pays extra for a better package. */
  readonly isUpgrade: boolean
  qrCheckCount: number
}

/** A period of 30 days, for which the member gets one parcel. */
export interface CareCycle {
  readonly cycleId: number
  /** 1 for the first cycle of a bill, 2 for the second cycle … */
  readonly period: number
  package: CareTier
  cycleStatus: 'PENDING' | 'SHIPPING' | 'ONGOING' | 'FINISH' | 'CANCELED'
  cycleStartDate: string
  cycleEndDate: string
  trackingStatus: 'PENDING' | 'PRESCRIBED' | 'PREPARING' | 'APPROVED' | 'PACKED' | 'SHIPPING' | 'SUCCESS'
  prescribedBy: string | null
  approvedBy: string | null
  shippingCompany: string | null
  trackingNo: string | null
}

export const consultationStatuses = ['INITIAL', 'PENDING', 'APPROVED', 'DECLINED', 'FOLLOWUP', 'SUCCESS'] as const

export interface CareConsultation {
  readonly consultId: number
  readonly profileId: number
  status: (typeof consultationStatuses)[number]
  /** Thai time: `date` is a day such as 2024-05-02, and `startAt` is a time such as 10:30. */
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
  packageName: CareTier
  /** Number of cycles that one bill pays for. */
  cycle: number
  /** Set if the member has changed the package or the number of cycles for the next bill. */
  nextBill: CareBill | null
  paymentType: 'CC' | 'QR'
  /** False if the member has paid with a voucher. The subscription then ends automatically. */
  isRecurring: boolean
  /** True if the member has talked to the doctor or skipped the consultation. Null until the first bill is paid. */
  isConsultComplete: boolean | null
  /** Set if the member has canceled the subscription. The member does not have to pay this bill. */
  canceledBill: CareBill | null
  address: CareAddress
  card: (VaultCard & { readonly tokenId: string | null; readonly isRefusedAtCharge: boolean }) | null
  /** Oldest first, like `cycles`. */
  bills: CareBill[]
  cycles: CareCycle[]
}

export const daysPerCycle = 30

export const doctor = { name: 'Dr. Pimchanok Rattanakul', image: '/cdn/care/doctors/pimchanok.png' }

/** After a reset, care@velmor.example is the only subscriber. */
export function careMembers(): CareMember[] {
  return [
    {
      careMemberId: 4001,
      profileId: 2007,
      packageName: 'silver',
      cycle: 3,
      nextBill: null,
      paymentType: 'CC',
      isRecurring: true,
      isConsultComplete: true,
      canceledBill: null,
      address: {
        address: '88/12 Soi Ari 4',
        subDistrict: 'Sam Sen Nai',
        district: 'Phaya Thai',
        province: 'Bangkok',
        zipCode: '10400',
        country: 'thai',
        phoneNumber: '0844455566',
      },
      card: {
        name: 'Siriporn Maneerat',
        brand: 'Visa',
        lastDigits: '0424',
        expirationMonth: 11,
        expirationYear: 2031,
        tokenId: null,
        isRefusedAtCharge: false,
      },
      bills: [
        bill(5001, -75, { packageName: 'standard', cycleNo: 1, basePrice: 1490, paymentType: 'QR' }),
        bill(5002, -40, { packageName: 'silver', cycleNo: 3, basePrice: 6180, paymentType: 'CC' }),
      ],
      cycles: [
        { ...delivered(6001, 1, -75, 'TH0135702468A'), package: 'standard' },
        delivered(6002, 1, -40, 'TH0135709813B'),
        { ...delivered(6003, 2, -10, 'TH0135718824C'), cycleStatus: 'ONGOING' },
        {
          ...delivered(6004, 3, 20, null),
          cycleStatus: 'PENDING',
          trackingStatus: 'PENDING',
          prescribedBy: null,
          approvedBy: null,
          shippingCompany: null,
        },
      ],
    },
  ]
}

export function careConsultations(): CareConsultation[] {
  return [
    {
      consultId: 6501,
      profileId: 2007,
      status: 'SUCCESS',
      date: thaiMidnight(-37).slice(0, 10),
      startAt: '10:00',
      endAt: '10:30',
      scheduleDate: thaiMidnight(-37).replace('T17:00', 'T03:00'), // 10:00 in Thailand
      meetingLink: null,
      isArchive: true,
      doctorInfo: doctor,
    },
  ]
}

function bill(
  billingId: number,
  startDay: number,
  plan: Pick<CareBill, 'packageName' | 'cycleNo' | 'basePrice' | 'paymentType'>,
): CareBill {
  return {
    ...plan,
    billingId,
    referenceId: `VC${billingId}`,
    discountCoupon: 0,
    totalDiscount: 0,
    totalAmount: plan.basePrice,
    startBillingDate: thaiMidnight(startDay),
    endBillingDate: thaiMidnight(startDay + plan.cycleNo * daysPerCycle - 1),
    billingStatus: 'SUCCESS',
    qrLink: null,
    createdAt: thaiMidnight(startDay),
    isUpgrade: false,
    qrCheckCount: 0,
  }
}

function delivered(cycleId: number, period: number, startDay: number, trackingNo: string | null): CareCycle {
  return {
    cycleId,
    period,
    package: 'silver',
    cycleStatus: 'FINISH',
    cycleStartDate: thaiMidnight(startDay),
    cycleEndDate: thaiMidnight(startDay + daysPerCycle - 1),
    trackingStatus: 'SUCCESS',
    prescribedBy: doctor.name,
    approvedBy: 'Pharm. Krit Suwanrat',
    shippingCompany: 'Thailand Post',
    trackingNo,
  }
}
