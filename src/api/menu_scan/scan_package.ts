import { bool, type Infer, int, lenientDate, model, text } from '../fields'
import { eachIfReadable, readableOf } from '../readable_fields'
import { paymentStatus } from '../shop/order'

/** Fields of packages on offer and of purchased ones. */
const packageDetail = {
  description: text,
  discountLabel: text,
  expiredInDays: int,
  /** Gradient from left to right, as ARGB numbers. */
  colors: readableOf(int),
  isRecommend: bool,
  /** How many scans it brings. */
  ...eachIfReadable({ credit: int }),
}

export const velmorScanPackage = model({
  id: int,
  key: text,
  /** In baht. */
  price: int,
  packageDetail: model({ ...packageDetail, label: text, pricePerScanLabel: text }),
  ...eachIfReadable({
    packageType: text,
    productKey: text,
    paymentPlanType: text,
    packagePlan: text,
    duration: int,
    name: text,
    isActive: bool,
    createdAt: text,
    updatedAt: text,
  }),
})
/** A number of scans for a price. */
export type VelmorScanPackage = Infer<typeof velmorScanPackage>

/** The package from which somebody scans. */
export const velmorScanCurrentPackage = model({
  status: text,
  ...eachIfReadable({ id: int, packageId: int, packageType: text, startDate: text, endDate: text }),
})
export type VelmorScanCurrentPackage = Infer<typeof velmorScanCurrentPackage>

/** A package that was bought, or is being paid. Whether it is paid must be known whatever else is wrong with the record. */
export const velmorScanHistory = model({
  orderHash: text,
  paymentStatus,
  ...eachIfReadable({
    packageKey: text,
    amount: int,
    /** Of the card. */
    lastDigits: text,
    createdAt: lenientDate,
    /** Until then its scans can be used. */
    expirationDate: lenientDate,
    packageDetail: model(eachIfReadable({ ...packageDetail, label: model({ en: text, th: text }) })),
    paymentMethodKey: text,
    currency: text,
  }),
})
export type VelmorScanHistory = Infer<typeof velmorScanHistory>

/** The package that the member owns after the purchase. */
const userPackageResult = model(
  eachIfReadable({
    id: int,
    profileId: int,
    packageId: int,
    packageType: text,
    status: text,
    startDate: text,
    endDate: text,
    createdAt: text,
    updatedAt: text,
  }),
)

export const velmorScanBuyPackage = model({
  paymentOrder: velmorScanHistory,
  ...eachIfReadable({ userPackageResult }),
})
export type VelmorScanBuyPackage = Infer<typeof velmorScanBuyPackage>
