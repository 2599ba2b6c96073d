import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import type { CareCycle } from '../data/care_members'
import { type Localized, textIn } from '../data/localized'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { care, openCyclesOf, ownCareMember } from '../world/care_members'
import { rescheduleCycle, supplementPlanOf } from '../world/care_plans'

const start = v.object({
  careMemberId: v.number(),
  cycleId: v.number(),
  startDate: v.pipe(v.string(), v.isoDate()),
})

export const calls = new Hono()
  .post('/api/care/activity', async (c) => {
    const { careMemberId } = await bodyOf(c, v.object({ careMemberId: v.number() }))
    const [cycle] = openCyclesOf(ownCareMember(memberOf(c), careMemberId))
    if (cycle?.cycleStatus !== 'ONGOING') throw new RefusedCall('CYCLE_NOT_STARTED', 'Your cycle has not started yet.')
    return success(c)
  })
  .post('/api/care/startCycle', (c) => startCycle(c, ['PENDING', 'SHIPPING']))
  .post('/api/care/editStartCycle', (c) => startCycle(c, ['PENDING', 'SHIPPING', 'ONGOING']))
  .get('/api/care/card/vitaminPlan/:cycleId', (c) => {
    const isRequested = ({ cycleId }: CareCycle) => cycleId === Number(c.req.param('cycleId'))
    const { careMemberId = 0 } = care.members.find(({ cycles }) => cycles.some(isRequested)) ?? {}
    const careMember = ownCareMember(memberOf(c), careMemberId)
    const translate = (text: Localized) => textIn(requestLanguage(c), text)
    return success(
      c,
      careMember.cycles.filter(isRequested).map((cycle) => supplementPlanOf(careMember, cycle, translate))[0],
    )
  })

async function startCycle(c: Context, statuses: readonly CareCycle['cycleStatus'][]): Promise<Response> {
  const { careMemberId, cycleId, startDate } = await bodyOf(c, start)
  const careMember = ownCareMember(memberOf(c), careMemberId)
  const cycle = careMember.cycles.find((candidate) => candidate.cycleId === cycleId)
  if (!cycle || !statuses.includes(cycle.cycleStatus)) {
    throw new RefusedCall('CYCLE_STARTED', 'This cycle has already started.')
  }
  rescheduleCycle(careMember, cycle, startDate)
  return success(c)
}
