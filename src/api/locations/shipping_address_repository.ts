import { build } from '../../session/build_settings'
import { DioVelmorClient } from '../client'
import { type Reply, readReply } from '../reply'
import { type ShippingAddressData, shippingAddressData } from './thai_addresses'

/** All Thai addresses. The file is large, so the app downloads it only once. */
let cachedReply: Reply<ShippingAddressData | null> | undefined

export class ShippingAddressRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  async getShippingAddress(): Promise<Reply<ShippingAddressData | null>> {
    if (cachedReply) return cachedReply
    const file = `${build().CDN_URL}/member/dist/json/address.json`
    const reply = await this.client.get(file).then(readReply(shippingAddressData))
    if (reply.isSuccess && reply.data) cachedReply = reply
    return reply
  }
}
