import { carePackages, paymentTypes } from '../../session/care_package'
import { enumByName, enumByText, type Infer, int, lenientThaiDate, model, num, text, thaiDate } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const billingStatuses = ['PENDING', 'FAILED', 'EXPIRED', 'SUCCESS'] as const
export type BillingStatus = (typeof billingStatuses)[number]

/** Something that is bought with a package, such as a DNA kit. */
export const careBillingAddOn = model({ title: text, price: num, type: text, ...eachIfReadable({ id: int }) })
export type CareBillingAddOn = Infer<typeof careBillingAddOn>

/** What is paid for some months of Care. */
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
  /** How many months it pays for. */
  cycleNo: int,
  /** Picture of the code with which a QR bill is paid. */
  qrLink: text,
  paymentType: enumByText(paymentTypes),
  addOn: careBillingAddOn,
  createdAt: thaiDate,
  ...eachIfReadable({ careMemberId: int, careMemberFullName: text }),
})
export type CareBillingData = Infer<typeof careBillingData>

const DAY = 24 * 60 * 60 * 1000

/** The QR code can still be paid. Codes are valid for a day. */
export function isCodeGood({ qrLink, billingStatus, createdAt }: CareBillingData): boolean {
  const isOld = createdAt !== null && 'moment' in createdAt && Date.now() - createdAt.moment >= DAY
  return qrLink !== null && billingStatus !== 'EXPIRED' && !isOld
}

/** The card is being charged, perhaps for a renewal or a new subscription, and the bank has not decided yet. */
export const isPendingByCard = ({ billingStatus, paymentType }: CareBillingData): boolean =>
  billingStatus === 'PENDING' && paymentType === 'creditCard'

export const careChargeData = model({
  /** The bill that was charged; one that is paid by QR code now has its code. */
  chargeData: careBillingData,
  /** Only when the money has arrived. */
  successBilling: careBillingData,
  ...eachIfReadable({ chargeStatus: text }),
})
export type CareChargeData = Infer<typeof careChargeData>

export const careRenewData = model({
  /** "ACTIVE" when the subscription goes on, "INACTIVE" when a new one has to be bought. */
  type: text,
  ...eachIfReadable({ currentBilling: careBillingData }),
})
export type CareRenewData = Infer<typeof careRenewData>
