import type { CareBillingData } from '../../api/care/billing'
import type { CarePackageData } from '../../api/care/package_catalogue'
import type { CarePreConsultPackageChargeData, CarePreConsultPackageData } from '../../api/care/pre_consultation'
import type { CareShippingAddress } from '../../api/care/shipping'
import type { CareSubscriptionMember } from '../../api/care/subscription'
import type { AvailableDate, VitaminData, VitaminDataCycleData } from '../../api/care/supplement_plan'
import type { ActivationDetail, ActivationValidatePackageDetail } from '../../api/care/voucher'
import type { CarePackage } from '../../session/care_package'

export interface CareSelectPackagePageArguments {
  /** Route of the previous page. */
  readonly from?: string
}

export interface CareSubscriptionPageArguments {
  readonly selectedPackage: CarePackageData
  readonly selectedCycle: number
  /** Code of a voucher that replaces the payment. */
  readonly activationCode?: string
  readonly selectedProfileId?: number | null
  readonly discountCode?: string | null
  /** Skips the choice of the profile and, if `address` is complete, the address form. */
  readonly forceCheckout?: boolean
  readonly isConsultComplete?: boolean | null
  readonly address?: CareShippingAddress | null
  /** Callers can pass this code, but the checkout ignores it. */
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
  /** All packages for sale. The receipt takes the price per month from them. */
  readonly packages?: readonly CarePackageData[]
}

export interface CareSubscriptionRedeemCodeSuccessPageArguments {
  /** Full name of the subscriber. */
  readonly subscriber: string
  readonly carePackge: CarePackage
  readonly cycle: number
  readonly activationDetail: ActivationDetail
  readonly packageDetail?: ActivationValidatePackageDetail | null
}

export interface CareConsultPaymentSuccessPageArguments {
  readonly shouldShowTakeQuizButton: boolean
  /** Null if the payment succeeded but its response was lost. */
  readonly consultPackageChargeData: CarePreConsultPackageChargeData | null
  readonly consultPackageData: CarePreConsultPackageData
}

export interface CareAppointmentPageArguments {
  /** Reschedules an existing consultation. */
  readonly onlyBooking?: boolean
  /** Books a follow-up consultation. */
  readonly bookFreeConsult?: boolean
  /** Asks the health questions, but does not offer a consultation. */
  readonly onlySurvey?: boolean
}

/**
 * The supplement card on the Care home page passes `vitaminData`. Links pass `cycleId` and `day`, and the page loads
 * the data.
 */
export interface CareCalendarPageArguments {
  readonly vitaminData?: VitaminData | null
  /** Texts from the card that opened this page. The page ignores them, because it has its own texts. */
  readonly wording?: ReadonlyMap<string, string>
  readonly cycleId?: number
  /** Number of a day in the cycle, counted from 1. */
  readonly day?: number
}

export interface CareCalendarEditArguments {
  readonly availableDate?: AvailableDate | null
  readonly cycleData?: VitaminDataCycleData | null
  readonly canStartNow?: boolean
}
