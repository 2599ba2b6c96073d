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

/** What another package or length would cost. It is a bill already: paying it makes the change. */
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
  /** For the present package: paid in all, of that for months that are over, and for those to come. */
  paidAmount: num,
  currentUsedPrice: num,
  remainPaidPrice: num,
  /** The months to come in the new package. */
  newPackagePrice: num,
  totalDiscount: num,
  /** How many of all the months that are paid are over. */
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

/** The change as a bill like any other, for the receipt. */
export function billingOfUpgrade(upgrade: CareSubscriptionUpgradeData): CareBillingData {
  const shown = (date: ServerDate | null) => date && inThaiTime(date)
  return {
    ...upgrade,
    careMemberFullName: null,
    packageName: v.parse(enumByName(carePackages), upgrade.packageName),
    billingStatus: v.parse(enumByName(billingStatuses), upgrade.billingStatus),
    startBillingDate: shown(upgrade.startBillingDate),
    endBillingDate: shown(upgrade.endBillingDate),
  }
}

/** What a purchase costs with all discounts. */
export const careCouponValidateData = model({
  discountAmount: num,
  /** Only when the code was accepted. */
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
