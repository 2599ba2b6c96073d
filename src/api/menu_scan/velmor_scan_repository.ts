import { DioVelmorClient } from '../client'
import { type Infer, model, text } from '../fields'
import { type Reply, readReply } from '../reply'

const velmorScanPrivacyData = model({
  velmorScanIcon: text,
  privacyImage: text,
  privacyTitle: text,
  privacyTitleColor: text,
  privacyContent: text,
  welcomeImage: text,
  welcomeTitle: text,
  welcomeTitleColor: text,
  welcomeContent: text,
})
/** The words and pictures with which the scan of menus introduces itself. Colours are numbers in text form. */
export type VelmorScanPrivacyData = Infer<typeof velmorScanPrivacyData>

/** The calls of the scan of menus. */
export class VelmorScanRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getVelmorScanPrivacy(): Promise<Reply<VelmorScanPrivacyData | null>> {
    return this.client.get('ai/food-suggest/privacy').then(readReply(velmorScanPrivacyData))
  }
}
