import { DioVelmorClient } from '../client'
import { anyObject, listOf } from '../fields'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import { type CareCardData, readCards } from './card'

export class CareCardRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  async getCards(): Promise<Reply<readonly CareCardData[]>> {
    const reply = await this.client.get('care/card/all').then(readReply(listOf(anyObject)))
    return { ...reply, data: readCards(reply.data) }
  }

  closeCard(cardName: string, payload?: Readonly<Record<string, unknown>>): Promise<Reply<null>> {
    return this.client.post(path`care/card/${cardName}/close`, payload).then(readOutcome)
  }
}
