import * as v from 'valibot'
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
import { eachIfReadable } from '../readable_fields'
import { billingStatuses, type CareBillingData, careBillingAddOn } from './billing'

/** Bill for a change to a different package or subscription length. */
export const careSubscriptionUpgradeData = model({
  billingId: int,
  referenceId: text,
  packageName: text,
  cycleNo: int,
  basePrice: num,
  totalAmount: num,
  discountCoupon: num,
  discountLifetime: num,
  paymentType: enumByText(paymentTypes),
  /** Amount that the customer has paid for the current package. */
  paidAmount: num,
  /** Part of `paidAmount` for the months that have started. */
  currentUsedPrice: num,
  /** Part of `paidAmount` for the remaining months. */
  remainPaidPrice: num,
  /** Price of the remaining months in the new package. */
  newPackagePrice: num,
  totalDiscount: num,
  /** Number of paid months that have started. */
  currentCycle: int,
  /** Number of all paid months. */
  allCycle: int,
  addOn: careBillingAddOn,
  qrLink: text,
  billingStatus: text,
  startBillingDate: lenientDate,
  endBillingDate: lenientDate,
  createdAt: lenientThaiDate,
  ...eachIfReadable({
    packageCycleId: int,
    careMemberId: int,
    discountCoin: num,
    originalPaidAmount: num,
    newPackagePriceDiscount: num,
    currentCouponId: int,
    token: text,
    billingType: text,
    updatedAt: lenientThaiDate,
    modifiedBy: text,
    activationId: int,
    addOnId: int,
  }),
})
export type CareSubscriptionUpgradeData = Infer<typeof careSubscriptionUpgradeData>

export function billingOfUpgrade(upgrade: CareSubscriptionUpgradeData): CareBillingData {
  const toThaiTime = (date: ServerDate | null) => date && inThaiTime(date)
  return {
    ...upgrade,
    careMemberFullName: null,
    packageName: v.parse(enumByName(carePackages), upgrade.packageName),
    billingStatus: v.parse(enumByName(billingStatuses), upgrade.billingStatus),
    startBillingDate: toThaiTime(upgrade.startBillingDate),
    endBillingDate: toThaiTime(upgrade.endBillingDate),
  }
}

export const careCouponValidateData = model({
  discountAmount: num,
  discountCoupon: num,
  userDiscountCoupon: num,
  userDiscountLifetime: num,
  originalPrice: num,
  totalAmount: num,
  addOn: careBillingAddOn,
  coupons: listOf(model({ couponCode: text, couponAmount: num })),
  ...eachIfReadable({ discountType: text }),
})
export type CareCouponValidateData = Infer<typeof careCouponValidateData>
export type CareCouponValidateCouponData = CareCouponValidateData['coupons'][number]
