import { dayText, type ServerDate } from '../../core/server_date'
import { DioVelmorClient } from '../client'
import { anyObject, listOf } from '../fields'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import { type CareCardData, readCards } from './card'
import { type VitaminData, vitaminData } from './supplement_plan'

/** The cards of the Care home, and the supplement plans that they show. */
export class CareCardRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  async getCards(): Promise<Reply<readonly CareCardData[]>> {
    const reply = await this.client.get('care/card/all').then(readReply(listOf(anyObject)))
    return { ...reply, data: readCards(reply.data) }
  }

  /** What the server wants to know besides depends on the card. */
  closeCard(cardName: string, payload?: Readonly<Record<string, unknown>>): Promise<Reply<null>> {
    return this.client.post(path`care/card/${cardName}/close`, payload).then(readOutcome)
  }

  getCycle(cycleId: number): Promise<Reply<VitaminData | null>> {
    return this.client.get(path`care/card/vitaminPlan/${cycleId}`).then(readReply(vitaminData))
  }

  /** Lets a cycle begin on another day. */
  editStartCycle(careMemberId: number, cycleId: number, startDate: ServerDate): Promise<Reply<null>> {
    const body = { careMemberId, cycleId, startDate: dayText(startDate) }
    return this.client.post('care/editStartCycle', body).then(readOutcome)
  }
}
