import type { CareConsultStatusData, CareSubscriptionData, ConsultStatus } from '../../../api/care/subscription'
import type { ServerDate } from '../../../core/server_date'

const HOUR = 3_600_000

export interface Consultation {
  readonly status: Exclude<ConsultStatus, 'SUCCESS'>
  readonly details: CareConsultStatusData | null
  readonly isPrescribed: boolean
  /** Action of the main button. Null if the button is disabled. */
  readonly action: 'book' | 'reschedule' | 'join' | null
  /** True if the card explains how to join the call. */
  readonly hasInstructions: boolean
}

/** Returns the consultation for the home page, or null if it is over or the member has not paid yet. */
export function consultationOf(subscription: CareSubscriptionData | null, now = Date.now()): Consultation | null {
  const { careMember, consultStatus: details = null, currentCycle } = subscription ?? {}
  const status = details?.status ?? 'INITIAL'
  if (careMember?.isConsultComplete == null || details?.isArchive || status === 'SUCCESS') return null
  const cycleStatus = currentCycle?.cycleStatus ?? 'PENDING'
  // `hoursAhead` is negative after the start of the call. Members can still join then.
  const hoursAhead = details?.scheduleDate ? (momentOf(details.scheduleDate) - now) / HOUR : Number.POSITIVE_INFINITY
  return {
    status,
    details,
    isPrescribed: cycleStatus !== 'PENDING',
    action: actionOf(status, hoursAhead < 24),
    hasInstructions: status === 'APPROVED' && hoursAhead >= 25,
  }
}

function actionOf(status: Consultation['status'], isNear: boolean): Consultation['action'] {
  switch (status) {
    case 'INITIAL':
      return 'book'
    case 'APPROVED':
      return isNear ? 'join' : 'reschedule'
    case 'DECLINED':
      return 'reschedule'
    default:
      return null
  }
}

/** A date without a time means midnight in the time zone of the device. */
const momentOf = (date: ServerDate): number =>
  'moment' in date ? date.moment : new Date(`${date.day}T00:00:00`).getTime()
