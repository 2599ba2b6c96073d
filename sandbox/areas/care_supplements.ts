import { Hono } from 'hono'
import * as v from 'valibot'
import { daysPerCycle } from '../data/care_members'
import { bodyOf, RefusedCall, success } from '../replies'
import { thaiMidnight } from '../thai_midnight'
import { memberOf } from '../world/accounts'
import { openCyclesOf, ownCareMember } from '../world/care_members'

/** So long after the planned day a cycle may begin. */
const MAX_DELAY = 14

/** Taking the supplements of Care, a cycle at a time. */
export const calls = new Hono()
  .post('/api/care/activity', async (c) => {
    const { careMemberId } = await bodyOf(c, v.object({ careMemberId: v.number() }))
    const [cycle] = openCyclesOf(ownCareMember(memberOf(c), careMemberId))
    if (cycle?.cycleStatus !== 'ONGOING') throw new RefusedCall('CYCLE_NOT_STARTED', 'Your cycle has not started yet.')
    return success(c)
  })
  .post('/api/care/startCycle', async (c) => {
    const day = v.pipe(v.string(), v.isoDate())
    const start = v.object({ careMemberId: v.number(), cycleId: v.number(), startDate: day })
    const { careMemberId, cycleId, startDate } = await bodyOf(c, start)
    const { cycles } = ownCareMember(memberOf(c), careMemberId)
    const cycle = cycles.find((other) => other.cycleId === cycleId)
    if (!cycle || !['PENDING', 'SHIPPING'].includes(cycle.cycleStatus)) {
      throw new RefusedCall('CYCLE_STARTED', 'This cycle has already started.')
    }
    if (cycle.trackingStatus !== 'SUCCESS') {
      throw new RefusedCall('PARCEL_ON_ITS_WAY', 'Your supplements have not reached you yet.')
    }
    const from = thaiMidnight(0, `${startDate}T00:00:00+07:00`)
    const taken = cycles.find((other) => other.cycleStatus === 'ONGOING')
    const earliest = taken ? thaiMidnight(1, taken.cycleEndDate) : thaiMidnight()
    if (from < earliest || from > thaiMidnight(MAX_DELAY, earliest)) {
      throw new RefusedCall('DATE_NOT_AVAILABLE', 'Your cycle can’t start on this day.')
    }
    cycle.cycleStartDate = from
    cycle.cycleEndDate = thaiMidnight(daysPerCycle - 1, from)
    if (from <= thaiMidnight()) cycle.cycleStatus = 'ONGOING'
    return success(c)
  })
