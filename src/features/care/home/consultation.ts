import type { CareConsultStatusData, CareSubscriptionData, ConsultStatus } from '../../../api/care/subscription'
import type { ServerDate } from '../../../core/server_date'

const HOUR = 3_600_000

export interface Consultation {
  readonly status: Exclude<ConsultStatus, 'SUCCESS'>
  readonly details: CareConsultStatusData | null
  /** The doctor has prescribed what to take. */
  readonly isPrescribed: boolean
  /** What the main button leads to; null: it only tells how things stand. */
  readonly action: 'book' | 'reschedule' | 'join' | null
  /** There is time to tell how to get into the call. */
  readonly hasInstructions: boolean
}

/** How things stand with the doctor's call; null when it is over, and before anything was paid. */
export function consultationOf(subscription: CareSubscriptionData | null, now = Date.now()): Consultation | null {
  const { careMember, consultStatus: details = null, currentCycle } = subscription ?? {}
  const status = details?.status ?? 'INITIAL'
  if (careMember?.isConsultComplete == null || details?.isArchive || status === 'SUCCESS') return null
  const cycleStatus = currentCycle?.cycleStatus ?? 'PENDING'
  // A call that has begun counts as near, however long ago.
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

/** A day without a time begins as the clock of this phone has it. */
const momentOf = (date: ServerDate): number =>
  'moment' in date ? date.moment : new Date(`${date.day}T00:00:00`).getTime()
