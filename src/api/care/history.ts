import { carePackages } from '../../session/care_package'
import { enumByName, type Infer, int, model, text, thaiDate } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { careCycleStatuses } from './subscription'

/** A parcel goes through these statuses in this order. */
export const careTrackingStatuses = [
  'PENDING',
  'PRESCRIBED',
  'PREPARING',
  'APPROVED',
  'PACKED',
  'SHIPPING',
  'SUCCESS',
] as const
export type CareTrackingStatus = (typeof careTrackingStatuses)[number]

export const careSubscriptionHistoryData = model({
  cycleId: int,
  package: enumByName(carePackages),
  trackingStatus: enumByName(careTrackingStatuses),
  prescribedBy: text,
  approvedBy: text,
  /** Recipient and address, separated by a line break. */
  shippingAddress: text,
  shippingCompany: text,
  trackingNo: text,
  cycleStartDate: thaiDate,
  cycleEndDate: thaiDate,
  ...eachIfReadable({ cycleStatus: enumByName(careCycleStatuses), startDate: text, endDate: text }),
})
export type CareSubscriptionHistoryData = Infer<typeof careSubscriptionHistoryData>
