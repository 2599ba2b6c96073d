import { bool, type Infer, int, lenientDate, model, text } from '../fields'
import { eachIfReadable, listOfReadable } from '../readable_fields'
import { paymentStatus } from '../shop/order'

const packageDetail = {
  description: text,
  discountLabel: text,
  expiredInDays: int,
  /** Gradient from left to right, as ARGB numbers. */
  colors: listOfReadable(int),
  isRecommend: bool,
  ...eachIfReadable({
    /** Number of scans in the package. */
    credit: int,
  }),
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
export type VelmorScanPackage = Infer<typeof velmorScanPackage>

export const velmorScanCurrentPackage = model({
  status: text,
  ...eachIfReadable({ id: int, packageId: int, packageType: text, startDate: text, endDate: text }),
})
export type VelmorScanCurrentPackage = Infer<typeof velmorScanCurrentPackage>

export const velmorScanHistory = model({
  orderHash: text,
  paymentStatus,
  ...eachIfReadable({
    packageKey: text,
    amount: int,
    lastDigits: text,
    createdAt: lenientDate,
    expirationDate: lenientDate,
    packageDetail: model(eachIfReadable({ ...packageDetail, label: model({ en: text, th: text }) })),
    paymentMethodKey: text,
    currency: text,
  }),
})
export type VelmorScanHistory = Infer<typeof velmorScanHistory>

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
