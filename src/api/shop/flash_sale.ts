import { bool, deviceMoment, enumByName, type Infer, int, model, required } from '../fields'
import { localized } from '../localized_text'
import { isPast } from './discount'

export const flashSalesStatusData = model({
  isActive: bool,
  status: enumByName(['COMING_SOON', 'LIVE', 'ENDED']),
  bannerUrl: localized,
  /** The countdown blinks during the last `finalCountdownMins` minutes. */
  finalCountdownMins: int,
  startsAt: required(deviceMoment),
  endsAt: required(deviceMoment),
})
export type FlashSalesStatusData = Infer<typeof flashSalesStatusData>

export const hasEnded = ({ status, endsAt }: FlashSalesStatusData): boolean => status === 'ENDED' || isPast(endsAt)

export const hasStarted = ({ status, startsAt }: FlashSalesStatusData): boolean => status === 'LIVE' && isPast(startsAt)

export const isFlashSaleRunning = (sale: FlashSalesStatusData): boolean => hasStarted(sale) && !hasEnded(sale)

export const shouldShowBanner = (sale: FlashSalesStatusData): boolean =>
  sale.isActive === true && sale.status !== null && sale.bannerUrl !== null && !hasEnded(sale)
