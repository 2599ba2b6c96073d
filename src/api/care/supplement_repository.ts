import { dayText, type ServerDate } from '../../core/server_date'
import { DioVelmorClient } from '../client'
import { type Reply, readOutcome } from '../reply'

/** The supplements of a Care member, taken cycle by cycle. */
export class CareSupplementRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** Today's supplements are taken. */
  addActivity(careMemberId: number): Promise<Reply<null>> {
    return this.client.post('care/activity', { careMemberId }).then(readOutcome)
  }

  startCycle(careMemberId: number, cycleId: number, startDate: ServerDate): Promise<Reply<null>> {
    const body = { careMemberId, cycleId, startDate: dayText(startDate) }
    return this.client.post('care/startCycle', body).then(readOutcome)
  }
}
