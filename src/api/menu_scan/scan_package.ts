import { bool, type Infer, int, lenientDate, model, text } from '../fields'
import { eachIfReadable, readableOf } from '../readable_fields'
import { paymentStatus } from '../shop/order'

export const velmorScanPackage = model({
  id: int,
  key: text,
  /** In baht. */
  price: int,
  packageDetail: model({
    description: text,
    label: text,
    pricePerScanLabel: text,
    discountLabel: text,
    expiredInDays: int,
    /** From left to right, each a number of alpha, red, green and blue. */
    colors: readableOf(int),
    isRecommend: bool,
  }),
})
/** A number of scans for a price. */
export type VelmorScanPackage = Infer<typeof velmorScanPackage>

/** The package from which somebody scans. */
export const velmorScanCurrentPackage = model({ status: text })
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
    packageDetail: model({ description: text }),
  }),
})
export type VelmorScanHistory = Infer<typeof velmorScanHistory>
