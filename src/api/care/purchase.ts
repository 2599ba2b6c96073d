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

/** Quote for another package or subscription length. It is also a bill: paying it changes the subscription. */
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
  /** Paid for the current package: in total, for past months, and for the remaining months. */
  paidAmount: num,
  currentUsedPrice: num,
  remainPaidPrice: num,
  /** Price of the remaining months in the new package. */
  newPackagePrice: num,
  totalDiscount: num,
  /** Of the `allCycle` months that were paid, `currentCycle` are over. */
  currentCycle: int,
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

/** Price of a purchase with all discounts. */
export const careCouponValidateData = model({
  discountAmount: num,
  /** Null unless the coupon code was accepted. */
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
