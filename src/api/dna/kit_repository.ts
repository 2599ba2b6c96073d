import { DioVelmorClient } from '../client'
import { anything, bool, type Infer, int, lenientDate, model, num, serverDate, serverMoment, text } from '../fields'
import { path } from '../path'
import { eachIfReadable } from '../readable_fields'
import { type Reply, readReply } from '../reply'

/** `status` is "DONE" or "PROCESSING". Any other value means that the step has not started. */
const step = model({ status: text, date: lenientDate, ...eachIfReadable({ icon: text, image: text }) })

export const kitRecord = model({
  /** "READY" when the reports are available. */
  status: text,
  tracking: model({ registered: step, arrivedAtVelmor: step, arrivedAtLab: step, reportIsReady: step }),
  createdAt: serverMoment,
  ...eachIfReadable({
    id: int,
    kitId: text,
    height: num,
    weight: num,
    note: text,
    firstName: text,
    lastName: text,
    gender: text,
    birthDate: serverDate,
    email: text,
    phone: text,
    isActive: bool,
    biologicalSex: anything,
    isMainKit: bool,
    exerciseFrequency: anything,
    kitRegisteredDate: serverMoment,
    kitArrivedVelmorDate: anything,
    kitArrivedLabDate: anything,
    reportIsReadyDate: anything,
    profileImage: text,
    updatedAt: serverMoment,
    memberId: int,
    productCover: int,
    originId: int,
  }),
})
type KitRecord = Infer<typeof kitRecord>

export class KitRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getTracking(kitCode: string): Promise<Reply<KitRecord | null>> {
    return this.client.get(path`report/tracking/${kitCode}`).then(readReply(kitRecord))
  }
}
