import { inThaiTime, type ServerDate } from '../../core/server_date'
import { carePackages, paymentTypes } from '../../session/care_package'
import {
  enumByName,
  enumByText,
  type Infer,
  int,
  lenientDate,
  lenientThaiDate,
  listOf,
  model,
  num,
  text,
} from '../fields'
import { billingStatuses, type CareBillingData, careBillingAddOn } from './billing'

/** What another package or length would cost. It is a bill already: paying it makes the change. */
export const careSubscriptionUpgradeData = model({
  billingId: int,
  referenceId: text,
  packageCycleId: int,
  careMemberId: int,
  totalAmount: num,
  discountCoupon: num,
  discountCoin: num,
  discountLifetime: num,
  basePrice: num,
  paymentType: enumByText(paymentTypes),
  originalPaidAmount: num,
  /** For the present package: paid in all, of that for months that are over, and for those to come. */
  paidAmount: num,
  currentUsedPrice: num,
  remainPaidPrice: num,
  /** The months to come in the new package. */
  newPackagePrice: num,
  newPackagePriceDiscount: num,
  totalDiscount: num,
  /** How many of all the months that are paid are over. */
  currentCycle: int,
  allCycle: int,
  cycleNo: int,
  packageName: enumByName(carePackages),
  addOn: careBillingAddOn,
  currentCouponId: int,
  qrLink: text,
  token: text,
  billingStatus: enumByName(billingStatuses),
  startBillingDate: lenientDate,
  endBillingDate: lenientDate,
  billingType: text,
  updatedAt: lenientThaiDate,
  createdAt: lenientThaiDate,
  modifiedBy: text,
  activationId: int,
  addOnId: int,
})
export type CareSubscriptionUpgradeData = Infer<typeof careSubscriptionUpgradeData>

/** The change as a bill like any other, for the receipt. */
export function billingOfUpgrade(upgrade: CareSubscriptionUpgradeData): CareBillingData {
  const shown = (date: ServerDate | null) => date && inThaiTime(date)
  return {
    ...upgrade,
    careMemberFullName: null,
    startBillingDate: shown(upgrade.startBillingDate),
    endBillingDate: shown(upgrade.endBillingDate),
  }
}

/** What a purchase costs with all discounts. */
export const careCouponValidateData = model({
  discountAmount: num,
  /** Only when the code was accepted. */
  discountCoupon: num,
  discountType: text,
  userDiscountCoupon: num,
  userDiscountLifetime: num,
  originalPrice: num,
  totalAmount: num,
  addOn: careBillingAddOn,
  coupons: listOf(model({ couponCode: text, couponAmount: num })),
})
export type CareCouponValidateData = Infer<typeof careCouponValidateData>
