import { DioVelmorClient } from '../client'
import { type Infer, lenientDate, model, text } from '../fields'
import { path } from '../path'
import { type Reply, readReply } from '../reply'

/** "DONE", "PROCESSING", or something else for a step that is still to come. */
const step = model({ status: text, date: lenientDate })

/** A DNA kit on its way through the laboratory. */
const kitRecord = model({
  /** "READY" as soon as the reports are there. */
  status: text,
  tracking: model({ registered: step, arrivedAtVelmor: step, arrivedAtLab: step, reportIsReady: step }),
})
type KitRecord = Infer<typeof kitRecord>

export class KitRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getTracking(kitCode: string): Promise<Reply<KitRecord | null>> {
    return this.client.get(path`report/tracking/${kitCode}`).then(readReply(kitRecord))
  }
}
