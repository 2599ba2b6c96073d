import type { CareBillingData } from '../../api/care/billing'
import type { CarePackageData } from '../../api/care/package_catalogue'
import type { CarePreConsultPackageChargeData, CarePreConsultPackageData } from '../../api/care/pre_consultation'
import type { CareShippingAddress } from '../../api/care/shipping'
import type { CareSubscriptionMember } from '../../api/care/subscription'
import type { AvailableDate, VitaminData, VitaminDataCycleData } from '../../api/care/supplement_plan'
import type { ActivationDetail, ActivationValidatePackageDetail } from '../../api/care/voucher'
import type { CarePackage } from '../../session/care_package'

export interface CareSelectPackagePageArguments {
  /** The route that leads here. */
  readonly from?: string
}

export interface CareSubscriptionPageArguments {
  readonly selectedPackage: CarePackageData
  readonly selectedCycle: number
  /** A voucher that is used in place of a payment. */
  readonly activationCode?: string
  readonly selectedProfileId?: number | null
  readonly discountCode?: string | null
  /** Begins with the payment; the address is known. */
  readonly forceCheckout?: boolean
  readonly isConsultComplete?: boolean | null
  readonly address?: CareShippingAddress | null
  /** Of the link that the checkout was prepared for. */
  readonly presubscriptionCode?: string
}

export interface CarePaymentPageArguments {
  readonly careMemberId: number
  readonly billing: CareBillingData
  readonly careMember: CareSubscriptionMember
  readonly isUpgradeNow: boolean
}

export interface CareSubscriptionSuccessPageArguments {
  readonly currentBilling: CareBillingData
  readonly careMember: CareSubscriptionMember
  /** For the price per cycle. */
  readonly packages?: readonly CarePackageData[]
}

export interface CareSubscriptionRedeemCodeSuccessPageArguments {
  /** The name of who has got it. */
  readonly subscriber: string
  readonly carePackge: CarePackage
  readonly cycle: number
  readonly activationDetail: ActivationDetail
  readonly packageDetail?: ActivationValidatePackageDetail | null
}

export interface CareConsultPaymentSuccessPageArguments {
  readonly shouldShowTakeQuizButton: boolean
  /** Null when the payment went through, but its record got lost. */
  readonly consultPackageChargeData: CarePreConsultPackageChargeData | null
  readonly consultPackageData: CarePreConsultPackageData
}

export interface CareAppointmentPageArguments {
  /** Moves a consultation to another time. */
  readonly onlyBooking?: boolean
  readonly bookFreeConsult?: boolean
  readonly onlySurvey?: boolean
}

/** A card hands over its plan; a link names cycle and day. */
export interface CareCalendarPageArguments {
  readonly vitaminData?: VitaminData | null
  /** The texts of the card, by their keys. */
  readonly wording?: ReadonlyMap<string, string>
  readonly cycleId?: number
  readonly day?: number
}

export interface CareCalendarEditArguments {
  readonly availableDate?: AvailableDate | null
  readonly cycleData?: VitaminDataCycleData | null
  readonly canStartNow?: boolean
}
