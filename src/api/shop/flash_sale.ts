import { bool, deviceMoment, enumByName, type Infer, int, model, required } from '../fields'
import { localized } from '../localized_text'
import { hasPassed } from './discount'

export const flashSalesStatusData = model({
  isActive: bool,
  status: enumByName(['COMING_SOON', 'LIVE', 'ENDED']),
  /** A picture in each language. */
  bannerUrl: localized,
  /** The count-down is urgent when fewer minutes than these remain. */
  finalCountdownMins: int,
  startsAt: required(deviceMoment),
  endsAt: required(deviceMoment),
})
export type FlashSalesStatusData = Infer<typeof flashSalesStatusData>

export const hasEnded = ({ status, endsAt }: FlashSalesStatusData): boolean => status === 'ENDED' || hasPassed(endsAt)

export const hasStarted = ({ status, startsAt }: FlashSalesStatusData): boolean =>
  status === 'LIVE' && hasPassed(startsAt)

/** Whether there is an end to count down to. */
export const isRunning = (sale: FlashSalesStatusData): boolean => hasStarted(sale) && !hasEnded(sale)

export const shouldShowBanner = (sale: FlashSalesStatusData): boolean =>
  sale.isActive === true && sale.status !== null && sale.bannerUrl !== null && !hasEnded(sale)
