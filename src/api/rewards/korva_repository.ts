import { DioVelmorClient } from '../client'
import { type Infer, listOf, model, text } from '../fields'
import { type Reply, readReply } from '../reply'

/** Information about the partner cafes. */
export const korvaData = model({ bannerUrl: text, logoUrl: text, description: text, branches: listOf(text) })
export type KorvaData = Infer<typeof korvaData>

export class KorvaRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getKorvaQRContent(): Promise<Reply<KorvaData | null>> {
    return this.client.get('users/korva-qr-content').then(readReply(korvaData))
  }
}
