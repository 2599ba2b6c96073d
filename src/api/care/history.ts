import { carePackages } from '../../session/care_package'
import { enumByName, type Infer, int, model, text, thaiDate } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { careCycleStatuses } from './subscription'

/** How far a parcel has come, in this order. */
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

/** One month of supplements and its parcel. */
export const careSubscriptionHistoryData = model({
  cycleId: int,
  package: enumByName(carePackages),
  trackingStatus: enumByName(careTrackingStatuses),
  prescribedBy: text,
  approvedBy: text,
  /** The recipient, a line break, the address. */
  shippingAddress: text,
  shippingCompany: text,
  trackingNo: text,
  cycleStartDate: thaiDate,
  cycleEndDate: thaiDate,
  ...eachIfReadable({ cycleStatus: enumByName(careCycleStatuses), startDate: text, endDate: text }),
})
export type CareSubscriptionHistoryData = Infer<typeof careSubscriptionHistoryData>
