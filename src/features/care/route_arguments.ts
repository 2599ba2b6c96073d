import type { CareBillingData } from '../../api/care/billing'
import type { CarePackageData } from '../../api/care/package_catalog'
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
  /** Code of a voucher. Customers with a voucher do not have to pay. */
  readonly activationCode?: string
  readonly selectedProfileId?: number | null
  readonly discountCode?: string | null
  /** Skips the profile step. Also skips the address step if `address` is complete. */
  readonly forceCheckout?: boolean
  readonly isConsultComplete?: boolean | null
  readonly address?: CareShippingAddress | null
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
  /** The receipt takes the price per month from these packages. */
  readonly packages?: readonly CarePackageData[]
}

export interface CareSubscriptionRedeemCodeSuccessPageArguments {
  readonly subscriber: string
  readonly carePackge: CarePackage
  readonly cycle: number
  readonly activationDetail: ActivationDetail
  readonly packageDetail?: ActivationValidatePackageDetail | null
}

export interface CareConsultPaymentSuccessPageArguments {
  readonly shouldShowTakeQuizButton: boolean
  /** Empty if the response to the payment was lost. */
  readonly consultPackageChargeData: Partial<CarePreConsultPackageChargeData>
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

/** Contains either `vitaminData`, or a `cycleId` to load the data. */
export interface CareCalendarPageArguments {
  readonly vitaminData?: VitaminData | null
  /** Texts from the server. The page does not use them. */
  readonly wording?: ReadonlyMap<string, string>
  readonly cycleId?: number
  /** Day of the cycle, counted from 1. */
  readonly day?: number
}

export interface CareCalendarEditArguments {
  readonly availableDate?: AvailableDate | null
  readonly cycleData?: VitaminDataCycleData | null
  readonly canStartNow?: boolean
}
