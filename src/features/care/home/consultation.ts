import type { CareConsultStatusData, CareSubscriptionData, ConsultStatus } from '../../../api/care/subscription'
import type { ServerDate } from '../../../core/server_date'

const HOUR = 3_600_000

export interface Consultation {
  readonly status: Exclude<ConsultStatus, 'SUCCESS'>
  readonly details: CareConsultStatusData | null
  readonly isPrescribed: boolean
  /** Null if the main button is disabled. */
  readonly action: 'book' | 'reschedule' | 'join' | null
  readonly hasInstructions: boolean
}

/** Returns null if the consultation is over, or if the member has not paid yet. */
export function consultationOf(subscription: CareSubscriptionData | null, now = Date.now()): Consultation | null {
  const { careMember, consultStatus: details = null, currentCycle } = subscription ?? {}
  const status = details?.status ?? 'INITIAL'
  if (careMember?.isConsultComplete == null || details?.isArchive || status === 'SUCCESS') return null
  const cycleStatus = currentCycle?.cycleStatus ?? 'PENDING'
  // Negative if the call has already started. Members can still join the call.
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
    case 'PENDING':
    case 'FOLLOWUP':
      return null
  }
}

/** Converts a date to milliseconds. A date without a time means midnight in the time zone of the device. */
const momentOf = (date: ServerDate): number =>
  'moment' in date ? date.moment : new Date(`${date.day}T00:00:00`).getTime()
