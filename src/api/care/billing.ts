import { carePackages, paymentTypes } from '../../session/care_package'
import { enumByName, enumByText, type Infer, int, lenientThaiDate, model, num, text, thaiDate } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const billingStatuses = ['PENDING', 'FAILED', 'EXPIRED', 'SUCCESS'] as const
export type BillingStatus = (typeof billingStatuses)[number]

/** An extra product on the bill, such as a DNA kit. */
export const careBillingAddOn = model({ title: text, price: num, type: text, ...eachIfReadable({ id: int }) })
export type CareBillingAddOn = Infer<typeof careBillingAddOn>

/** A bill for `cycleNo` months of Care. */
export const careBillingData = model({
  billingId: int,
  referenceId: text,
  packageName: enumByName(carePackages),
  basePrice: num,
  discountCoupon: num,
  totalDiscount: num,
  totalAmount: num,
  startBillingDate: lenientThaiDate,
  endBillingDate: lenientThaiDate,
  billingStatus: enumByName(billingStatuses),
  cycleNo: int,
  /** URL of the QR code image. */
  qrLink: text,
  paymentType: enumByText(paymentTypes),
  addOn: careBillingAddOn,
  createdAt: thaiDate,
  ...eachIfReadable({ careMemberId: int, careMemberFullName: text }),
})
export type CareBillingData = Infer<typeof careBillingData>

const DAY = 24 * 60 * 60 * 1000

export const isOlderThanOneDay = ({ createdAt }: CareBillingData): boolean =>
  createdAt !== null && 'moment' in createdAt && Date.now() - createdAt.moment >= DAY

export const isQrCodeValid = (bill: CareBillingData): boolean =>
  bill.qrLink !== null && bill.billingStatus !== 'EXPIRED' && !isOlderThanOneDay(bill)

/** Check this after each payment, because the server can report success although the bank has declined the payment. */
export const isDeclined = ({ billingStatus }: CareBillingData): boolean =>
  billingStatus === 'FAILED' || billingStatus === 'EXPIRED'

export const careChargeData = model({
  chargeData: careBillingData,
  /** Null if the payment was not successful. */
  successBilling: careBillingData,
  ...eachIfReadable({ chargeStatus: text }),
})
export type CareChargeData = Infer<typeof careChargeData>

export const careRenewData = model({
  /** "ACTIVE" if the subscription continues, "INACTIVE" if the customer has to buy a new subscription. */
  type: text,
  ...eachIfReadable({ currentBilling: careBillingData }),
})
export type CareRenewData = Infer<typeof careRenewData>
