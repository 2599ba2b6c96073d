import type { CareAddress } from './care_members'
import type { CareTier } from './care_packages'

/** A subscription that the customer has selected outside the app, but not paid yet. */
interface CareCheckout {
  readonly memberId: number
  readonly profileId: number
  readonly packageName: CareTier
  readonly cycle: number
  readonly couponCode: string | null
  readonly isConsultComplete: boolean | null
  readonly address: (Omit<CareAddress, 'phoneNumber'> & { readonly phone: string }) | null
}

/** Keyed by the code in the link, such as `velmorcare://app/care-register/NEWCARE`. */
export const careCheckoutLinks: Readonly<Record<string, CareCheckout>> = {
  NEWCARE: {
    memberId: 1006, // clinic@velmor.example
    profileId: 2009,
    packageName: 'silver',
    cycle: 3,
    couponCode: 'WELCOME10',
    isConsultComplete: null,
    address: {
      address: '25 Sukhumvit 39',
      subDistrict: 'Khlong Tan Nuea',
      district: 'Watthana',
      province: 'Bangkok',
      zipCode: '10110',
      country: 'thai',
      phone: '0823344556',
    },
  },
  KNOWNCARE: {
    memberId: 1002, // nokit@velmor.example
    profileId: 2005,
    packageName: 'gold',
    cycle: 1,
    couponCode: null,
    isConsultComplete: null,
    address: null,
  },
}
