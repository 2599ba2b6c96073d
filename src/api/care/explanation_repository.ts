import { DioVelmorClient } from '../client'
import { fromKey, type Infer, int, model, text } from '../fields'
import { localized } from '../localized_text'
import { type Reply, readReply } from '../reply'

const twoParts = model({ first: text, second: text })

const careExplanation = model({
  /** Length of a cycle in days. */
  cycle: int,
  explanation: model({
    cycle: model({ title: localized, description: localized }),
    payment: model({ en: twoParts, th: twoParts, hk: fromKey('zh-HK', twoParts) }),
  }),
})
type CareExplanation = Infer<typeof careExplanation>

/** In a separate file, so that the app does not load the other Care repositories at startup. */
export class CareExplanationRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getCareExplanation(): Promise<Reply<CareExplanation | null>> {
    return this.client.get('care/explanation').then(readReply(careExplanation))
  }
}
