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
  /** Code from the link that opened the checkout. The app does not use it. */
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
  readonly bookFreeConsult?: boolean
  readonly onlySurvey?: boolean
}

/** Cards pass `vitaminData`. Links pass `cycleId` and `day` instead, and the page loads the data. */
export interface CareCalendarPageArguments {
  readonly vitaminData?: VitaminData | null
  /** Texts of the card that opened the page. Not used, because the page has its own texts. */
  readonly wording?: ReadonlyMap<string, string>
  readonly cycleId?: number
  readonly day?: number
}

export interface CareCalendarEditArguments {
  readonly availableDate?: AvailableDate | null
  readonly cycleData?: VitaminDataCycleData | null
  readonly canStartNow?: boolean
}
