import { dayText, type ServerDate } from '../../core/server_date'
import { DioVelmorClient } from '../client'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import { type VitaminData, vitaminData } from './supplement_plan'

export class CareSupplementRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getCycle(cycleId: number): Promise<Reply<VitaminData | null>> {
    return this.client.get(path`care/card/vitaminPlan/${cycleId}`).then(readReply(vitaminData))
  }

  /** Records that the member has taken today's supplements. */
  addActivity(careMemberId: number): Promise<Reply<null>> {
    return this.client.post('care/activity', { careMemberId }).then(readOutcome)
  }

  startCycle(careMemberId: number, cycleId: number, startDate: ServerDate): Promise<Reply<null>> {
    const body = { careMemberId, cycleId, startDate: dayText(startDate) }
    return this.client.post('care/startCycle', body).then(readOutcome)
  }

  /** Changes the start date of a cycle, even after the cycle has started. */
  editStartCycle(careMemberId: number, cycleId: number, startDate: ServerDate): Promise<Reply<null>> {
    const body = { careMemberId, cycleId, startDate: dayText(startDate) }
    return this.client.post('care/editStartCycle', body).then(readOutcome)
  }
}
